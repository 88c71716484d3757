import { type FontFaceDefinition, loadAsync } from 'expo-font';
import type { FontFile, Fonts } from './types';

const REGULAR = 400;

/** A phone registers each file with a single weight. This takes the one of its range that is closest to regular. */
const faceOf = ({ file, weights }: FontFile): FontFaceDefinition => ({
  path: file,
  weight: weights && Math.max(weights[0], Math.min(weights[1], REGULAR)),
});

export const fonts: Fonts = {
  register: (files) =>
    loadAsync(
      [...new Set(files.map(({ family }) => family))].map((fontFamily) => ({
        fontFamily,
        fontDefinitions: files.filter(({ family }) => family === fontFamily).map(faceOf),
      })),
    ),
};

import { Asset } from 'expo-asset';
import type { Fonts } from './types';

export const fonts: Fonts = {
  /** The browser fetches a font when something first needs it. */
  async register(files) {
    for (const { family, file, weights = [100, 900], icons } of files) {
      const source = `url("${Asset.fromModule(file).uri}")`;
      // Without the range the browser would make the text of a bold font file bolder still.
      const face = new FontFace(family, source, {
        weight: weights.join(' '),
        display: icons ? 'block' : 'swap',
      });
      document.fonts.add(face);
    }
  },
};

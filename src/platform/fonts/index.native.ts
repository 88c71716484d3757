import { loadAsync } from 'expo-font';
import type { Fonts } from './types';

export const fonts: Fonts = {
  register: (files) =>
    // the first file of a family wins, so it comes last
    loadAsync(Object.fromEntries([...files].reverse().map(({ family, file }) => [family, file]))),
};

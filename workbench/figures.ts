/// <reference types="expo/types/metro-require" />
import { type Figures, figuresOf, measure } from '../bench/figure';

// The second folder's figures need what only a browser has.
const folders = [
  require.context('../bench/figures', false, /\.ts$/),
  require.context('../bench/browserFigures', false, /\.tsx?$/),
];
const find = (wanted: string) =>
  folders.flatMap((files) => files.keys().flatMap((file) => figuresOf(files(file), wanted)));

/** Measures in the browser what `npm run bench` asks for. */
const figures: Figures = {
  names: (wanted: string) => find(wanted).map(({ name }) => name),
  async measure(name: string) {
    const figure = find('').find((one) => one.name === name);
    if (!figure) throw new Error(`There is no figure "${name}"`);
    return measure(figure);
  },
};

Object.assign(globalThis, { figures });

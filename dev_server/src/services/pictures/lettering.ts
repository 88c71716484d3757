import type { Canvas, Colour, Point } from './canvas.ts';

// Each letter is a set of strokes on a grid eight high: pairs of digits are points, "|" lifts the pen.
const strokes: Record<string, string> = {
  A: '08 30 68|15 55',
  B: '04 00 40 51 53 44 04 08 48 57 55 44',
  C: '61 40 20 02 06 28 48 67',
  D: '00 08 38 66 62 30 00',
  E: '50 00 08 58|04 44',
  F: '50 00 08|04 44',
  G: '61 40 20 02 06 28 48 66 64 44',
  H: '00 08|60 68|04 64',
  I: '00 08',
  J: '40 46 38 18 06',
  K: '00 08|50 04 58',
  L: '00 08 48',
  M: '08 00 35 60 68',
  N: '08 00 68 60',
  O: '20 40 62 66 48 28 06 02 20',
  P: '08 00 40 51 53 44 04',
  Q: '20 40 62 66 48 28 06 02 20|45 68',
  R: '08 00 40 51 53 44 04|34 58',
  S: '51 40 10 01 03 14 44 55 57 48 18 07',
  T: '00 60|30 38',
  U: '00 06 28 48 66 60',
  V: '00 38 60',
  W: '00 28 42 68 80',
  X: '00 68|60 08',
  Y: '00 34 60|34 38',
  Z: '00 60 08 68',
  0: '10 40 51 57 48 18 07 01 10',
  1: '02 20 28',
  2: '02 10 40 51 53 08 58',
  3: '01 10 40 51 53 44 55 57 48 18 07|24 44',
  4: '48 40 06 56',
  5: '50 00 03 43 54 57 48 18 07',
  6: '41 30 10 02 07 18 48 57 55 44 14 05',
  7: '00 50 18',
  8: '14 03 01 10 40 51 53 44 14 05 07 18 48 57 55 44',
  9: '17 28 48 56 51 40 10 01 03 14 44 53',
  '-': '04 34',
  '/': '08 40',
  '.': '08 08',
  ',': '08 09',
  ':': '03 03|07 07',
  '?': '01 10 30 41 42 24 25|28 28',
};

const [gridHeight, gap, blank] = [8, 2.6, 3];

const glyphOf = (letter: string) => {
  const lines = (strokes[letter] ?? '')
    .split('|')
    .filter(Boolean)
    .map((line) => line.split(' ').map((pair): Point => [Number(pair[0]), Number(pair[1])]));
  return { lines, width: lines.length ? Math.max(...lines.flat().map(([x]) => x)) : blank };
};

/** Accents and letters without a drawing are left out. */
const glyphsOf = (text: string) =>
  [...text.normalize('NFD').toUpperCase()].filter((letter) => letter === ' ' || strokes[letter]).map(glyphOf);

/** Writes one line of capitals around its middle, made smaller when it is wider than `room`. */
export const write = (
  canvas: Canvas,
  text: string,
  [middle, centre]: Point,
  {
    height,
    colour,
    weight = 0.14,
    room = canvas.width * 0.9,
  }: { height: number; colour: Colour; weight?: number; room?: number },
): void => {
  const glyphs = glyphsOf(text);
  const units = glyphs.reduce((sum, { width }) => sum + width + gap, -gap);
  const scale = Math.min(height / gridHeight, room / Math.max(units, 1));
  let x = middle - (units * scale) / 2;
  for (const { lines, width } of glyphs) {
    for (const line of lines)
      canvas.line(
        line.map(([column, row]): Point => [x + column * scale, centre + (row - gridHeight / 2) * scale]),
        Math.max(1, scale * gridHeight * weight),
        colour,
      );
    x += (width + gap) * scale;
  }
};

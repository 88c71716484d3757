import { Canvas, type Colour, type Point } from './canvas.ts';
import { write } from './lettering.ts';

type Picture = Uint8Array<ArrayBuffer>;

const grounds: Colour[] = ['2F6690', '3A7D44', '9C4A1A', '6B4C9A', 'A23B52', '1F7A7A', '7A5C1E', '4A5568'];

/** Picks one of the choices, for the same text always the same one. */
const pickFor = <T>(text: string, choices: readonly T[]): T => {
  let sum = 7;
  for (const letter of text) sum = (sum * 31 + letter.charCodeAt(0)) % 1_000_003;
  return choices[sum % choices.length] as T;
};

/** A person without a portrait: initials on a colour of their own. */
export const portrait = (initials: string, key: string, width: number): Picture => {
  const canvas = new Canvas(width, width, pickFor(key, grounds));
  write(canvas, initials, [width / 2, width / 2], {
    height: width * 0.4,
    colour: 'FFFFFF',
    room: width * 0.68,
  });
  return canvas.png();
};

export const mapTile = (zoom: string, column: string, row: string): Picture => {
  const size = 256;
  const canvas = new Canvas(size, size, 'F3F1EA');
  for (let at = 0; at < size; at += 64) {
    canvas.box(at, 0, 1, size, 'DDD9CC');
    canvas.box(0, at, size, 1, 'DDD9CC');
  }
  write(canvas, `${zoom}/${column}/${row}`, [size / 2, size / 2], {
    height: 13,
    colour: '8C8778',
    weight: 0.1,
  });
  return canvas.png();
};

export const logo = (): Picture => {
  const canvas = new Canvas(292, 80, 'FFFFFF');
  canvas.polygon(
    [
      [10, 38],
      [44, 10],
      [78, 38],
      [78, 70],
      [10, 70],
    ],
    '0F75BC',
  );
  canvas.line(
    [
      [29, 47],
      [41, 58],
      [60, 35],
    ],
    7,
    'FFFFFF',
  );
  write(canvas, 'QAV', [184, 41], { height: 44, colour: '1D3B53', weight: 0.17 });
  return canvas.png();
};

/** A house with the name of its place below it. */
export const house = (caption: string, width = 640, height = 400): Picture => {
  const canvas = new Canvas(width, height, pickFor(caption, ['CFE5F2', 'DCEBF5', 'F4E3CF', 'D9E6E3']));
  const walls = pickFor(`${caption}walls`, ['E9D8B4', 'D9C3B0', 'F2EDE2', 'BFD0D4', 'C98F6B']);
  const roof = pickFor(`${caption}roof`, ['7B3F2A', '4A5560', '8C5A3C', '5B4A44']);
  const door = pickFor(`${caption}door`, ['2F6690', '9C2F2F', '3A7D44', '5A3E2B']);
  const x = (share: number) => share * width;
  const y = (share: number) => share * height;
  canvas.disc([x(0.84), y(0.17)], y(0.07), 'FBD46D');
  canvas.box(0, y(0.7), width, y(0.3), '86A873');
  canvas.box(x(0.64), y(0.2), x(0.05), y(0.2), '8A6A5C');
  canvas.box(x(0.22), y(0.42), x(0.56), y(0.34), walls);
  canvas.polygon(
    [
      [x(0.17), y(0.44)],
      [x(0.5), y(0.14)],
      [x(0.83), y(0.44)],
    ],
    roof,
  );
  canvas.box(x(0.46), y(0.54), x(0.08), y(0.22), door);
  for (const left of [0.28, 0.62]) {
    canvas.box(x(left), y(0.52), x(0.11), y(0.13), 'FFFFFF');
    canvas.box(x(left + 0.008), y(0.533), x(0.043), y(0.104), '9CC3D5');
    canvas.box(x(left + 0.059), y(0.533), x(0.043), y(0.104), '9CC3D5');
  }
  canvas.polygon(
    [
      [x(0.46), y(0.76)],
      [x(0.54), y(0.76)],
      [x(0.6), height],
      [x(0.4), height],
    ],
    'D8CFBF',
  );
  for (const [at, size] of [
    [0.1, 0.1],
    [0.9, 0.12],
  ] as const) {
    canvas.box(x(at) - 4, y(0.62), 8, y(0.14), '7A5A3C');
    canvas.disc([x(at), y(0.56)], y(size), '4F7F52');
  }
  canvas.box(0, y(0.88), width, y(0.12), '1D3B53');
  write(canvas, caption, [width / 2, y(0.94)], { height: y(0.045), colour: 'FFFFFF' });
  return canvas.png();
};

/** An inspector's photo: a room with its name on it. A marked one has a red ring around the stain. */
export const room = (caption: string, width: number, marked = false): Picture => {
  const height = width * 0.75;
  const canvas = new Canvas(
    width,
    height,
    pickFor(caption, ['E9E2D3', 'D8E2E8', 'DDE5D5', 'EBDDD5', 'E2DDE9']),
  );
  const box = (left: number, top: number, wide: number, high: number, colour: Colour) =>
    canvas.box(left * width, top * height, wide * width, high * height, colour);
  const left = pickFor(`${caption}window`, [0.08, 0.2, 0.32]);
  box(0, 0.7, 1, 0.14, pickFor(`${caption}floor`, ['B08D62', '9AA0A6', '8C6B4F']));
  box(left, 0.18, 0.24, 0.32, 'FFFFFF');
  for (const pane of [0.012, 0.126]) box(left + pane, 0.196, 0.102, 0.288, '9CC3D5');
  box(0.72, 0.32, 0.17, 0.38, pickFor(caption, grounds));
  const stain: Point = [width * 0.66, height * 0.16];
  if (marked) {
    canvas.disc(stain, height * 0.12, 'E10000');
    canvas.disc(stain, height * 0.105, 'F7F3EA');
  }
  canvas.disc(stain, height * 0.05, 'B79B6E');
  box(0, 0.84, 1, 0.16, '1D3B53');
  write(canvas, caption, [width / 2, height * 0.92], { height: height * 0.06, colour: 'FFFFFF' });
  return canvas.png();
};

export const signature = (name: string): Picture => {
  const canvas = new Canvas(480, 160, 'FFFFFF');
  write(canvas, name, [240, 70], { height: 40, colour: '1B3A8A', weight: 0.07 });
  canvas.box(30, 112, 420, 2, '1B3A8A');
  return canvas.png();
};

/** The default picture of a property without a photo. */
export const noProperty = (): Picture => {
  const canvas = new Canvas(250, 160, 'E8ECEF');
  canvas.polygon(
    [
      [75, 72],
      [125, 30],
      [175, 72],
      [175, 115],
      [75, 115],
    ],
    'C3CCD3',
  );
  write(canvas, 'NO PHOTO', [125, 138], { height: 12, colour: '8795A1' });
  return canvas.png();
};

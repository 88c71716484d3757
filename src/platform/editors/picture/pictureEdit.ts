import type { Shape } from '../drawing/shapes';
import { type Box, boxBetween, clamp, type Point, type Size, wholeOf } from './geometry';

/** Each from -100 to 100. */
export type Adjustments = Record<'brightness' | 'contrast' | 'saturation' | 'clarity', number>;

const UNADJUSTED: Adjustments = { brightness: 0, contrast: 0, saturation: 0, clarity: 0 };

/**
 * The changes to a photo, or to every frame of a video. The source is first turned, then mirrored; `size`, `crop` and
 * `shapes` are in the pixels of that result.
 */
export interface PictureEdit {
  size: Size;
  /** Quarter turns, clockwise. */
  turns: number;
  isMirrored: boolean;
  crop: Box;
  adjustments: Adjustments;
  shapes: Shape[];
}

export const uneditedPicture = ({ width, height }: Size): PictureEdit => ({
  size: { width, height },
  turns: 0,
  isMirrored: false,
  crop: wholeOf({ width, height }),
  adjustments: UNADJUSTED,
  shapes: [],
});

/** Moves the crop and the shapes with the picture. */
function carried(
  { crop, shapes }: PictureEdit,
  move: (point: Point) => Point,
  turn: (degrees: number) => number,
) {
  return {
    crop: boxBetween(move(crop), move({ x: crop.x + crop.width, y: crop.y + crop.height })),
    shapes: shapes.map(
      (shape): Shape =>
        'points' in shape
          ? { ...shape, points: shape.points.map(move) }
          : { ...shape, ...move(shape), rotation: turn(shape.rotation) },
    ),
  };
}

export function turnedRight(edit: PictureEdit): PictureEdit {
  const { width, height } = edit.size;
  return {
    ...edit,
    ...carried(
      edit,
      ({ x, y }) => ({ x: height - y, y: x }),
      (degrees) => (degrees + 90) % 360,
    ),
    size: { width: height, height: width },
    turns: (edit.turns + (edit.isMirrored ? 3 : 1)) % 4,
  };
}

export const turnedLeft = (edit: PictureEdit) => turnedRight(turnedRight(turnedRight(edit)));

/** Texts move with the picture, but are not mirrored. */
export function flippedHorizontally(edit: PictureEdit): PictureEdit {
  const { crop, shapes } = carried(
    edit,
    ({ x, y }) => ({ x: edit.size.width - x, y }),
    (degrees) => -degrees,
  );
  return {
    ...edit,
    crop,
    shapes: shapes.map((shape) =>
      shape.kind === 'sticker' ? { ...shape, isMirrored: !shape.isMirrored } : shape,
    ),
    isMirrored: !edit.isMirrored,
  };
}

export function flippedVertically(edit: PictureEdit): PictureEdit {
  const flipped = turnedRight(turnedRight(flippedHorizontally(edit)));
  const upright = (shape: Shape) =>
    shape.kind === 'text' ? { ...shape, rotation: shape.rotation - 180 } : shape;
  return { ...flipped, shapes: flipped.shapes.map(upright) };
}

/** Neither turned, mirrored nor cropped. */
export function untransformed(edit: PictureEdit): PictureEdit {
  let next = edit;
  if (next.isMirrored) next = next.turns === 2 ? flippedVertically(next) : flippedHorizontally(next);
  while (next.turns !== 0) next = turnedRight(next);
  return { ...next, crop: wholeOf(next.size) };
}

/**
 * The edges that a drag moves: -1 is the left or top one, 1 the right or bottom one. With 0 for both, the whole crop
 * moves.
 */
export type Grip = { x: -1 | 0 | 1; y: -1 | 0 | 1 };

/** The crop after a drag of `by`: in whole pixels, inside the picture, no side shorter than `least`. */
export function draggedCrop(crop: Box, size: Size, grip: Grip, by: Point, least: number): Box {
  const isMove = grip.x === 0 && grip.y === 0;
  const along = (start: number, length: number, room: number, edge: number, delta: number) => {
    const [step, shortest] = [Math.round(delta), Math.min(Math.ceil(least), length)];
    if (isMove) return [clamp(start + step, 0, room - length), length] as const;
    if (edge >= 0) return [start, clamp(length + edge * step, shortest, room - start)] as const;
    const next = clamp(start + step, 0, start + length - shortest);
    return [next, start + length - next] as const;
  };
  const [x, width] = along(crop.x, crop.width, size.width, grip.x, by.x);
  const [y, height] = along(crop.y, crop.height, size.height, grip.y, by.y);
  return { x, y, width, height };
}

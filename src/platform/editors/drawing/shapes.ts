import { type Box, boxBetween, middleOf, type Point, type Size } from '../picture/geometry';
import type { Style } from './toolStyles';

interface Styled {
  id: number;
  style: Style;
  /** The pixels that "1%" in its style stands for. */
  unit: number;
}

/** `x` and `y` are its middle; the rotation is in degrees, clockwise. */
type Placed = Styled & Point & Size & { rotation: number };

export type Stroke = Styled & { kind: 'arrow' | 'sharpie'; points: Point[] };
type Outline = Placed & { kind: 'rectangle' | 'ellipse' | 'redact' };
/** Its `width` is where lines wrap. */
export type Label = Placed & { kind: 'text'; text: string };
export type Sticker = Placed & { kind: 'sticker'; image: StickerName | ImageBitmap; isMirrored: boolean };
export type Shape = Stroke | Outline | Label | Sticker;

/** Outlines in a box of 100 × 100. */
export const STICKERS = {
  circle: 'M50 4a46 46 0 1 0 0 92a46 46 0 1 0 0-92z',
  arrow: 'M4 37h52V17l40 33-40 33V63H4z',
  rectangle: 'M4 22h92v56H4z',
  square: 'M6 6h88v88H6z',
};
export type StickerName = keyof typeof STICKERS;

let lastId = 0;

export const unitOf = ({ width, height }: Size) => Math.min(width, height) / 100;

export const wrapWidthOf = (area: Size) => area.width * 0.94;

/** What every new shape on `area` begins with. */
export const styled = (style: Style, area: Size): Styled => ({ id: ++lastId, style, unit: unitOf(area) });

/** The shape that a drag along `path` draws. */
export function drawnShape(kind: (Stroke | Outline)['kind'], base: Styled, path: Point[]): Shape {
  const [from, to] = [path[0]!, path.at(-1)!];
  if (kind === 'sharpie') return { ...base, kind, points: [...path] };
  if (kind === 'arrow') return { ...base, kind, points: [from, to] };
  const box = boxBetween(from, to);
  return { ...base, kind, ...box, ...middleOf(box), rotation: 0 };
}

export const newLabel = (style: Style, area: Box, at: Point): Label => ({
  ...styled(style, area),
  ...at,
  kind: 'text',
  text: '',
  width: wrapWidthOf(area),
  height: 0,
  rotation: 0,
});

export function newSticker(style: Style, area: Box, image: Sticker['image']): Sticker {
  const { width, height } = typeof image === 'string' ? { width: 1, height: 1 } : image;
  const scale = (40 * unitOf(area)) / Math.max(width, height);
  return {
    ...styled(typeof image === 'string' ? style : {}, area),
    ...middleOf(area),
    kind: 'sticker',
    image,
    width: width * scale,
    height: height * scale,
    rotation: 0,
    isMirrored: false,
  };
}

/** In place of the shape with its id, else on top. */
export const withShape = (shapes: Shape[], shape: Shape): Shape[] =>
  shapes.some(({ id }) => id === shape.id)
    ? shapes.map((other) => (other.id === shape.id ? shape : other))
    : [...shapes, shape];

export interface Point {
  x: number;
  y: number;
}

export interface Size {
  width: number;
  height: number;
}

/** `x` and `y` are its top left corner. */
export type Box = Point & Size;

export const clamp = (value: number, min: number, max: number) => Math.min(max, Math.max(min, value));

export const wholeOf = ({ width, height }: Size): Box => ({ x: 0, y: 0, width, height });

export const middleOf = ({ x, y, width, height }: Box): Point => ({ x: x + width / 2, y: y + height / 2 });

export const boxBetween = (a: Point, b: Point): Box => ({
  x: Math.min(a.x, b.x),
  y: Math.min(a.y, b.y),
  width: Math.abs(a.x - b.x),
  height: Math.abs(a.y - b.y),
});

/** The largest box of the shape of `content` in the middle of `room`, `margin` away from its edges. */
export function fitted(content: Size, room: Size, margin = 0): Box & { scale: number } {
  const scale = Math.min(
    (room.width - 2 * margin) / content.width,
    (room.height - 2 * margin) / content.height,
  );
  const [width, height] = [content.width * scale, content.height * scale];
  return { x: (room.width - width) / 2, y: (room.height - height) / 2, width, height, scale };
}

import type { Size } from '@/platform/images/reduction';

export type Point = readonly [x: number, y: number];
export type Stroke = readonly Point[];

/** Upright, as the signer sees it, however the pad lies on the screen. */
export interface Drawing {
  size: Size;
  strokes: readonly Stroke[];
}

/** A turned pad is signed with the screen's left edge up. */
export const uprightSize = (pad: Size, isTurned: boolean): Size =>
  isTurned ? { width: pad.height, height: pad.width } : pad;

export const uprightPoint = ([x, y]: Point, pad: Size, isTurned: boolean): Point =>
  isTurned ? [pad.height - y, x] : [x, y];

/** The strokes on a pad of another size: scaled to fit, in its middle. */
export function strokesWithin({ size: old, strokes }: Drawing, size: Size): readonly Stroke[] {
  if (old.width === size.width && old.height === size.height) return strokes;
  const scale = Math.min(size.width / old.width, size.height / old.height);
  const left = (size.width - old.width * scale) / 2;
  const top = (size.height - old.height * scale) / 2;
  return strokes.map((stroke) => stroke.map(([x, y]) => [left + x * scale, top + y * scale]));
}

const pair = (x: number, y: number) => `${x.toFixed(1)} ${y.toFixed(1)}`;

/** SVG path data: curves through the middles between the points, so that a quick stroke has no corners. */
export function pathOf(stroke: Stroke): string {
  const parts = stroke.map(([x, y], index) => {
    const next = stroke[index + 1];
    const start = index === 0 ? `M${pair(x, y)}` : '';
    // `l0.1 0` makes a dot of a tap: a canvas draws nothing for a path without length.
    const rest = next
      ? `Q${pair(x, y)} ${pair((x + next[0]) / 2, (y + next[1]) / 2)}`
      : `L${pair(x, y)}l0.1 0`;
    return start + rest;
  });
  return parts.join('');
}

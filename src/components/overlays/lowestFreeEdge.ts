/** Where a bar lies, measured from the window's upper edge. */
export interface Span {
  top: number;
  bottom: number;
}

/** A toast of two lines, with its distances. */
const ROOM = 84;
/** A bar that begins above this share of the window, such as a sheet over the whole page, is ignored. */
const HIGHEST = 0.35;

/** The lowest edge, at or above `floor`, on which a toast covers none of the bars. */
export function lowestFreeEdge(spans: readonly Span[], floor: number): number {
  return spans
    .filter(({ top, bottom }) => bottom > top && top > floor * HIGHEST)
    .sort((one, other) => other.top - one.top)
    .reduce((edge, { top, bottom }) => (top < edge && bottom > edge - ROOM ? top : edge), floor);
}

/** Where a bar lies, from the window's upper edge down. */
export interface Span {
  top: number;
  bottom: number;
}

/** A toast of two lines, with its distances. */
const ROOM = 84;
/** What reaches higher, such as a sheet over the whole page, can't be kept clear. */
const HIGHEST = 0.35;

/** The lowest edge, at or above `floor`, on which a toast covers none of the bars. */
export function lowestFreeEdge(spans: readonly Span[], floor: number): number {
  return spans
    .filter(({ top, bottom }) => bottom > top && top > floor * HIGHEST)
    .sort((one, other) => other.top - one.top)
    .reduce((edge, { top, bottom }) => (top < edge && bottom > edge - ROOM ? top : edge), floor);
}

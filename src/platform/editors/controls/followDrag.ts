import type { KeyboardEvent, PointerEvent } from 'react';
import type { Point } from '../picture/geometry';

/** Follows the pointer that went down on an element. Both callbacks get the distance that it has moved since. */
export function followDrag(
  down: PointerEvent<HTMLElement>,
  onMove: (by: Point) => void,
  onEnd: (by: Point) => void,
) {
  if (down.button !== 0) return;
  const { currentTarget: element, clientX, clientY } = down;
  let by: Point | undefined;
  element.setPointerCapture(down.pointerId);
  element.onpointermove = (event) => {
    by = { x: event.clientX - clientX, y: event.clientY - clientY };
    onMove(by);
  };
  element.onlostpointercapture = () => {
    element.onpointermove = null;
    if (by) onEnd(by);
  };
}

const ARROW_KEYS: Record<string, Point> = {
  ArrowLeft: { x: -1, y: 0 },
  ArrowRight: { x: 1, y: 0 },
  ArrowUp: { x: 0, y: -1 },
  ArrowDown: { x: 0, y: 1 },
};

/** Replaces a drag for the keyboard: calls `onStep` for an arrow key. */
export function followArrowKey(event: KeyboardEvent, onStep: (direction: Point) => void) {
  const direction = ARROW_KEYS[event.key];
  if (!direction) return;
  event.preventDefault();
  onStep(direction);
}

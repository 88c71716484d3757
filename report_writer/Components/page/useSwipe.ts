import { useEffect, useRef } from 'react';
import { Platform, useWindowDimensions, type ViewProps } from 'react-native';

interface Point {
  pageX: number;
  pageY: number;
}

interface Touch {
  nativeEvent: Partial<Point> & { changedTouches?: ArrayLike<Point> };
  target: unknown;
}

/** A mouse event is a point itself. */
const pointOf = ({ nativeEvent }: Touch) => nativeEvent.changedTouches?.[0] ?? (nativeEvent as Point);

/** A mouse that is dragged through a field selects its text. */
const isInField = ({ target }: Touch) =>
  Platform.OS === 'web' &&
  target instanceof Element &&
  target.closest('input, textarea, [contenteditable]') !== null;

/**
 * Handlers to spread on a view. They report a sideways move of more than the window's width divided by
 * `divisor`, and no slanting scroll; in the browser a mouse counts as a finger. Put modals beside that view, not inside: their touches
 * would reach it.
 */
export function useSwipe(
  onSwipeLeft?: () => void,
  onSwipeRight?: () => void,
  divisor = 4,
): Pick<ViewProps, 'onTouchStart' | 'onTouchEnd'> {
  const threshold = useWindowDimensions().width / divisor;
  const start = useRef<Point>(undefined);

  // A browser takes a swipe to the right for its own way back, and would leave the app.
  useEffect(() => {
    if (Platform.OS !== 'web') return;
    const sheet = document.head.appendChild(document.createElement('style'));
    sheet.textContent = 'html, body { overscroll-behavior-x: none }';
    return () => sheet.remove();
  }, []);

  const begin = (event: Touch) => {
    const { pageX, pageY } = pointOf(event);
    start.current = isInField(event) ? undefined : { pageX, pageY };
  };
  const end = (event: Touch) => {
    const [from, to] = [start.current, pointOf(event)];
    start.current = undefined;
    if (!from) return;
    const [right, down] = [to.pageX - from.pageX, to.pageY - from.pageY];
    if (Math.abs(right) <= Math.max(threshold, Math.abs(down))) return;
    if (right > 0) onSwipeRight?.();
    else onSwipeLeft?.();
  };
  return {
    onTouchStart: begin,
    onTouchEnd: end,
    ...(Platform.OS === 'web' && { onMouseDown: begin, onMouseUp: end }),
  };
}

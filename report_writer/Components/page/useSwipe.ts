import { useEffect, useRef } from 'react';
import { Platform, useWindowDimensions, type ViewProps } from 'react-native';

interface Touch {
  nativeEvent: { pageX?: number; changedTouches?: ArrayLike<{ pageX: number }> };
  target: unknown;
}

const xOf = ({ nativeEvent }: Touch) => nativeEvent.changedTouches?.[0]?.pageX ?? nativeEvent.pageX;

/** A mouse that is dragged through a field selects its text. */
const isInField = ({ target }: Touch) =>
  Platform.OS === 'web' &&
  target instanceof Element &&
  target.closest('input, textarea, [contenteditable]') !== null;

/**
 * Handlers to spread on a view. They report a sideways move of more than the window's width divided by
 * `divisor`; in the browser a mouse counts as a finger. Put modals beside that view, not inside: their touches
 * would reach it.
 */
export function useSwipe(
  onSwipeLeft?: () => void,
  onSwipeRight?: () => void,
  divisor = 4,
): Pick<ViewProps, 'onTouchStart' | 'onTouchEnd'> {
  const threshold = useWindowDimensions().width / divisor;
  const start = useRef<number | undefined>(undefined);

  // A browser takes a swipe to the right for its own way back, and would leave the app.
  useEffect(() => {
    if (Platform.OS !== 'web') return;
    const sheet = document.head.appendChild(document.createElement('style'));
    sheet.textContent = 'html, body { overscroll-behavior-x: none }';
    return () => sheet.remove();
  }, []);

  const begin = (event: Touch) => {
    start.current = isInField(event) ? undefined : xOf(event);
  };
  const end = (event: Touch) => {
    const [from, to] = [start.current, xOf(event)];
    start.current = undefined;
    if (from === undefined || to === undefined) return;
    if (to - from > threshold) onSwipeRight?.();
    else if (from - to > threshold) onSwipeLeft?.();
  };
  return {
    onTouchStart: begin,
    onTouchEnd: end,
    ...(Platform.OS === 'web' && { onMouseDown: begin, onMouseUp: end }),
  };
}

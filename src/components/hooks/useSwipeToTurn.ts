import { useState } from 'react';
import { PanResponder, Platform, type ViewStyle } from 'react-native';
import { useLatest } from './useLatest';

type SwipeDirection = 'left' | 'right' | 'up' | 'down';

/** In points, before a movement counts as a swipe and not as a tap. */
const LEAST = 30;

// Leaves to the browser only the movements that are no swipes, such as scrolling.
const sideways = (Platform.OS === 'web' ? { touchAction: 'pan-y' } : {}) as ViewStyle;
const anyWay = (Platform.OS === 'web' ? { touchAction: 'none' } : {}) as ViewStyle;

/**
 * Calls `onSwipe` for swipes over a view that gets `handlers` and `style`: to the left or right, with
 * `isVertical` also up or down. Of nested views the innermost takes the swipe.
 */
export function useSwipeToTurn(onSwipe: (direction: SwipeDirection) => void, isVertical = false) {
  const latest = useLatest({ onSwipe, isVertical });
  const [{ panHandlers }] = useState(() =>
    PanResponder.create({
      onMoveShouldSetPanResponder: (_, { dx, dy, numberActiveTouches }) =>
        numberActiveTouches <= 1 &&
        (Math.abs(dx) > Math.abs(dy)
          ? Math.abs(dx) > LEAST
          : latest.current.isVertical && Math.abs(dy) > LEAST),
      onPanResponderTerminationRequest: () => false,
      onPanResponderRelease: (_, { dx, dy }) => {
        const isSideways = Math.abs(dx) > Math.abs(dy) || !latest.current.isVertical;
        if (isSideways) latest.current.onSwipe(dx < 0 ? 'left' : 'right');
        else latest.current.onSwipe(dy < 0 ? 'up' : 'down');
      },
    }),
  );
  return { handlers: panHandlers, style: isVertical ? anyWay : sideways };
}

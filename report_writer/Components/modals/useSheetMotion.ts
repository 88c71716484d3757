import { useEffect, useState } from 'react';
import { Animated, Easing, PanResponder, Platform } from 'react-native';
import { useLatest } from '@/components/hooks/useLatest';

const RISE = 48;
/** A pull this long, or this fast in points per millisecond, closes the sheet. */
const [FAR, FAST] = [80, 0.8];

const settle = (value: Animated.Value, toValue: number) =>
  Animated.timing(value, {
    toValue,
    duration: 180,
    easing: Easing.out(Easing.cubic),
    useNativeDriver: Platform.OS !== 'web',
  }).start();

/**
 * The sheet rises and fades in, and follows a finger downwards. When released it slides back, unless its owner hides
 * it.
 */
export function useSheetMotion(onSwipedDown: (() => void) | undefined) {
  const [offset] = useState(() => new Animated.Value(RISE));
  const [opacity] = useState(() => new Animated.Value(0));
  const swiped = useLatest(onSwipedDown);
  useEffect(() => {
    settle(offset, 0);
    settle(opacity, 1);
  }, [offset, opacity]);

  const [{ panHandlers }] = useState(() =>
    PanResponder.create({
      onStartShouldSetPanResponder: () => swiped.current !== undefined,
      onPanResponderMove: (_, { dy }) => offset.setValue(Math.max(0, dy)),
      onPanResponderRelease: (_, { dy, vy }) => {
        settle(offset, 0);
        if (dy > FAR || (dy > FAR / 4 && vy > FAST)) swiped.current?.();
      },
      onPanResponderTerminate: () => settle(offset, 0),
    }),
  );
  return { offset, opacity, panHandlers };
}

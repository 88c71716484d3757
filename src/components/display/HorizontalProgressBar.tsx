import { useEffect, useState } from 'react';
import { Animated, Easing, Platform, View } from 'react-native';

interface HorizontalProgressBarProps {
  /** The fraction done, 0 to 1. */
  progress?: number;
  /** In milliseconds. */
  duration?: number;
  fillColor?: string;
  unfilledColor?: string;
  borderWidth?: number;
  borderRadius?: number;
  height?: number;
  /** What screen readers say is under way. */
  'aria-label'?: string;
}

/** A bar that fills from the left. */
export function HorizontalProgressBar({
  progress = 0,
  duration = 500,
  fillColor = '#000000',
  unfilledColor = '',
  borderWidth = 1,
  borderRadius = 4,
  height = 6,
  'aria-label': label = 'Progress',
}: HorizontalProgressBarProps) {
  const [track, setTrack] = useState(0);
  const [offset] = useState(() => new Animated.Value(0));
  const done = Math.min(Math.max(progress, 0), 1);

  useEffect(() => offset.setValue(-track), [track, offset]);
  useEffect(() => {
    const toValue = -(track - track * done);
    const useNativeDriver = Platform.OS !== 'web';
    const motion = Animated.timing(offset, {
      toValue,
      duration,
      easing: Easing.in(Easing.cubic),
      useNativeDriver,
    });
    motion.start();
    return () => motion.stop();
  }, [done, track, duration, offset]);

  return (
    <View
      role="progressbar"
      aria-label={label}
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={Math.round(done * 100)}
      onLayout={({ nativeEvent }) => setTrack(nativeEvent.layout.width)}
      style={{
        width: '100%',
        height,
        borderWidth,
        borderColor: '#000000',
        borderRadius,
        overflow: 'hidden',
        ...(unfilledColor && { backgroundColor: unfilledColor }),
      }}
    >
      {track > 0 && (
        <Animated.View
          style={{
            width: track,
            height,
            borderRadius,
            backgroundColor: fillColor,
            transform: [{ translateX: offset }],
          }}
        />
      )}
    </View>
  );
}

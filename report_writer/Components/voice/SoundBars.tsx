/*
 * Animates a row of bars from one looping value, `phase`, which runs from 0 to 1; each bar derives
 * its own vertical scale from it. The loop starts at mounting and stops at unmounting.
 */
import { useEffect, useState } from 'react';
import { Animated, Easing, Platform, StyleSheet, View } from 'react-native';
import { Theme } from '../../Assets/theme';

/**
 * These also serve as React keys, so no height may occur twice.
 */
const HEIGHTS = [22, 40, 62, 80, 64, 42, 24];
const STEPS = Array.from({ length: 13 }, (_, step) => step / 12);

/** A wave that runs through a row of bars while the microphone is open. */
export function SoundBars() {
  const [phase] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const useNativeDriver = Platform.OS !== 'web';
    const wave = Animated.loop(
      Animated.timing(phase, { toValue: 1, duration: 1100, easing: Easing.linear, useNativeDriver }),
    );
    wave.start();
    return () => wave.stop();
  }, [phase]);
  return (
    <View style={styles.picture}>
      {HEIGHTS.map((height, index) => {
        // The scale stays within 0.3 and 1, so the bar of 80 shrinks to about 24. Phases 0 and 1
        // give the same sine, so the loop restarts without a jump; `index` delays each bar by one
        // radian, which makes the wave travel.
        const scaleY = phase.interpolate({
          inputRange: STEPS,
          outputRange: STEPS.map((step) => 0.65 + 0.35 * Math.sin(2 * Math.PI * step - index)),
        });
        return <Animated.View key={height} style={[styles.bar, { height, transform: [{ scaleY }] }]} />;
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  picture: {
    width: 200,
    height: 100,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 10,
  },
  bar: { width: 10, borderRadius: 5, backgroundColor: Theme.SECONDARY_BLUE },
});

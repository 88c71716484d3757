import { useEffect, useState } from 'react';
import { Animated, Platform, StyleSheet } from 'react-native';

const BLINK_MS = 250;

/** Darkens the camera's picture for a moment, as a shutter does: a photo has been taken. */
export function Blink() {
  const [opacity] = useState(() => new Animated.Value(1));
  useEffect(() => {
    const motion = { toValue: 0, duration: BLINK_MS, useNativeDriver: Platform.OS !== 'web' };
    Animated.timing(opacity, motion).start();
  }, [opacity]);
  return <Animated.View style={[StyleSheet.absoluteFill, styles.dark, { opacity }]} />;
}

const styles = StyleSheet.create({ dark: { backgroundColor: 'black', pointerEvents: 'none' } });

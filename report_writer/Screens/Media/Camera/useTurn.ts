/*
 * Turns gravity readings into a rotation style. Each reading becomes an angle, then a fixed turn
 * in degrees, and a new turn starts a one-second animation of the value that the style reads.
 */
import { useEffect, useState } from 'react';
import { Animated, Platform } from 'react-native';
import { gravity } from '@/platform/gravity';
import { useDeviceRotationSensor as orientationOf, TURNS } from './cameraRules';

const TURN_MS = 1000;

function turnWithDevice(degrees: Animated.Value) {
  let turn = 0;
  return gravity.subscribe(({ x, y }) => {
    const toValue = TURNS[orientationOf((Math.atan2(y, x) * 180) / Math.PI)];
    // Without this, each reading would start the animation again, even with the device held still.
    if (toValue === turn) return;
    turn = toValue;
    Animated.timing(degrees, {
      toValue,
      duration: TURN_MS,
      useNativeDriver: Platform.OS !== 'web',
    }).start();
  });
}

/** The screen is locked to portrait: this style turns its controls with the device. */
export function useTurn() {
  const [degrees] = useState(() => new Animated.Value(0));
  useEffect(() => turnWithDevice(degrees), [degrees]);
  return {
    transform: [{ rotate: degrees.interpolate({ inputRange: [-90, 90], outputRange: ['-90deg', '90deg'] }) }],
  };
}

export type Turn = ReturnType<typeof useTurn>;

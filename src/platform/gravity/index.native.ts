import { DeviceMotion } from 'expo-sensors';
import { readingOf } from './readingOf';
import type { Gravity } from './types';

export const gravity: Gravity = {
  subscribe(listener) {
    DeviceMotion.setUpdateInterval(200);
    const subscription = DeviceMotion.addListener(({ accelerationIncludingGravity }) => {
      // On both systems the package gives the direction to the ground, so it is turned by 180 degrees.
      const reading = readingOf(accelerationIncludingGravity, 180);
      if (reading) listener(reading);
    });
    return () => subscription.remove();
  },
};

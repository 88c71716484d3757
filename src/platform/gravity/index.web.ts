import { readingOf } from './readingOf';
import type { Gravity } from './types';

export const gravity: Gravity = {
  subscribe(listener) {
    const onMotion = ({ accelerationIncludingGravity }: DeviceMotionEvent) => {
      // The page turns with the device, the sensor's axes do not.
      const reading = readingOf(accelerationIncludingGravity, screen.orientation?.angle ?? 0);
      if (reading) listener(reading);
    };
    window.addEventListener('devicemotion', onMotion);
    return () => window.removeEventListener('devicemotion', onMotion);
  },
};

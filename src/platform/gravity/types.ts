import type { Off } from '../types';

/** Where "up" is on the screen, in units of gravity: (0, 1) for a device held upright. */
export interface GravityReading {
  x: number;
  y: number;
}

export interface Gravity {
  /** The listener is not called without a sensor, nor while the device lies flat. */
  subscribe(listener: (reading: GravityReading) => void): Off;
}

import type { GravityReading } from './types';

const GRAVITY = 9.81;
/** Below this (about 20 degrees from lying flat), small movements of the hand decide the direction. */
const LEAST_TILT = 0.35;

/**
 * The reading for an acceleration in m/s², turned counterclockwise by `degrees`. Null when it has no clear direction.
 */
export function readingOf(
  acceleration: { x: number | null; y: number | null } | null,
  degrees: number,
): GravityReading | null {
  if (acceleration?.x == null || acceleration.y == null) return null;
  const [x, y] = [acceleration.x / GRAVITY, acceleration.y / GRAVITY];
  if (Math.hypot(x, y) < LEAST_TILT) return null;
  const [sin, cos] = [Math.sin((degrees * Math.PI) / 180), Math.cos((degrees * Math.PI) / 180)];
  return { x: x * cos - y * sin, y: x * sin + y * cos };
}

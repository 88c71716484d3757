/*
 * Checks the camera's rules at their edges: angles on a border, cameras with and without several
 * lenses, and zoom factors out of range.
 */
import { expect, test } from 'vitest';
import { boundedZoom, lensButtons, useDeviceRotationSensor as orientationOf } from './cameraRules';

/**
 * With several lenses and a smallest zoom of 1, factors lie above their labels. The `maxZoom` of 0
 * means none is named.
 */
const CAMERA = { neutralZoom: 1, minZoom: 1, maxZoom: 0, isMultiCam: true, hasFlash: true, hasTorch: true };

test('the orientation at the borders between two', () => {
  expect([90, 45, -45, 135, -135, 180].map((angle) => orientationOf(angle))).toEqual([
    'portrait',
    'landscapeRight',
    'portraitUpsideDown',
    'portrait',
    'landscapeLeft',
    'landscapeLeft',
  ]);
});

// The star marks the selected button.
test.each([
  [{}, '0.5=1* 1=2 2=3'],
  [{ minZoom: 0.6 }, '0.5=0.6 1=1* 2=2'],
  [{ isMultiCam: false }, '1=1* 2=2'],
])('the lens buttons of %o', (more, expected) => {
  const lenses = lensButtons({ ...CAMERA, ...more }, 1);
  expect(
    lenses.map(({ label, zoom, isSelected }) => `${label}=${zoom}${isSelected ? '*' : ''}`).join(' '),
  ).toBe(expected);
});

test('a camera that names no largest zoom stops at 10', () => {
  expect([0.2, 40].map((zoom) => boundedZoom(CAMERA, zoom))).toEqual([1, 10]);
});

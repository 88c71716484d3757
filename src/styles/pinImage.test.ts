import { expect, it } from 'vitest';
import { pinImage } from './pinImage';

it('draws pins from 1 to 25 in three colours', () => {
  const numbers = Array.from({ length: 25 }, (_, index) => index + 1);
  const pins = ['blue', 'green', 'yellow'].flatMap((color) =>
    numbers.map((number) => pinImage(`${color}${number}`)),
  );
  expect(new Set(pins).size).toBe(75);
  expect(pinImage('green25@2x')).toBe(pins[49]);
  expect(pinImage('defaultProfilePic')).toContain('<svg');
});

it.each(['blue26', 'blue0', 'blue-1@2x', '-1@2x', 'Blue1', 'red1', 'blue1@3x', ''])(
  'has no picture for "%s"',
  (key) => {
    expect(pinImage(key)).toBe('');
  },
);

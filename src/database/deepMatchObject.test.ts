import { expect, test } from 'vitest';
import { dayjs } from '@/foundation/format/dates';
import { deepMatchObject } from './deepMatchObject';

test.each<[unknown, unknown, boolean]>([
  // nothing, in all its forms
  [null, undefined, true],
  ['', [], true],
  [null, {}, false],
  [0, null, false],
  // numbers written as text
  ['12.50', 12.5, true],
  [2134, '02134', true],
  ['12 Main', 12, false],
  [' ', 0, false],
  // texts by content: a corrected code must reach the phone
  ['451', '0451', false],
  ['abc', 'ABC', false],
  // kinds
  [true, 1, false],
  [true, '1', false],
  // records and lists
  [{ a: 1 }, { a: 1, b: null }, false],
  [{ a: 1, b: '' }, { a: '1', b: null }, true],
  [[{ rate: 5 }], [{ rate: 6 }], false],
  // dates, which have no keys to compare
  [dayjs('2024-05-01'), dayjs('2024-05-01 00:00:00'), true],
  [dayjs('2024-05-01'), dayjs('2025-05-01'), false],
  [new Date(1), new Date(2), false],
  [dayjs('2024-05-01'), undefined, false],
])('%j and %j: %s', (first, second, same) => {
  expect(deepMatchObject(first, second)).toBe(same);
  expect(deepMatchObject(second, first)).toBe(same);
});

import { expect, it } from 'vitest';
import { areRecipientsValid } from './recipients';

it.each([
  [['ann@example.com', ''], true],
  [['ann@example.com', 'ben@'], false],
  [[''], false],
])('%j can be sent to: %s', (entries, expected) => {
  expect(areRecipientsValid(entries)).toBe(expected);
});

import { expect, it } from 'vitest';
import { showNegativePriceFormat } from './showNegativePriceFormat';

it.each([
  [-1234.5, '$', '-$1,234.50'],
  ['-5', '€', '-€5.00'],
  [-0.004, '$', '-$0.00'],
  [1234567.891, '$', '$1,234,567.89'],
  [0.125, '', '0.13'],
  [null, '$', '$0.00'],
])('%j with "%s" is %s', (amount, label, text) => {
  expect(showNegativePriceFormat(amount, label)).toBe(text);
});

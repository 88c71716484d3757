import { expect, it, vi } from 'vitest';
import { taxRowsOf } from './orderTaxes';

const rowsOf = (orderTaxesDetails: string) => taxRowsOf({ hasTax: true, orderTaxesDetails });

it("reads taxes in the office's notation", () => {
  const text = `(
    { id = 7; name = "State Tax"; rate = 6.25; amount = 12.5; applyToAllStates = 1; },
    { id = 8; name = "City; Tax"; rate = 6.5; amount = 3; applyToAllStates = 0; }
  )`;
  expect(rowsOf(text)).toEqual([
    { id: 7, title: 'State Tax (6.25%)', amount: 12.5 },
    { id: 8, title: 'City, Tax (6.5%)', amount: 3 },
  ]);
});

it('a text that cannot be read gives no rows, and an untaxed order none at all', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  expect(rowsOf('({ id = 7; name = Plain; })')).toEqual([]);
  expect(rowsOf('({ id = 7; amount = -3; })')).toEqual([]);
  expect(warn).toHaveBeenCalledTimes(2);
  expect(taxRowsOf({ hasTax: false, orderTaxesDetails: [{ id: 1, name: 'A', rate: 1, amount: 1 }] })).toEqual(
    [],
  );
});

it('amounts of a list may be texts', () => {
  const tax = { id: 1, name: 'A', rate: 5 };
  const rows = taxRowsOf({
    hasTax: true,
    orderTaxesDetails: [
      { ...tax, amount: '4.5' },
      { ...tax, amount: 'none' },
    ],
  });
  expect(rows.map(({ amount }) => amount)).toEqual([4.5, 0]);
});

import { expect, it } from 'vitest';
import { applyPackagePricing, hasPackagePricing, mergeFees, removeFee, setFee } from './feeList';
import { type Coupon, type FeeSummaryItem, feeTotal, getPrice } from './priceHelpers';

const coupon = (amount: string, applied = true): Coupon => ({
  id: amount,
  name: amount,
  amount: amount.replace('%', ''),
  percentage: amount.endsWith('%'),
  applied,
});
const NO_AMOUNTS = {
  calculatedAmount: 0,
  packageAmount: 0,
  serviceAmount: 0,
  defaultAmount: 0,
  sumAmount: 0,
};
const fee = (name: string, selectedAmount = 0, more: Partial<FeeSummaryItem> = {}): FeeSummaryItem => ({
  ...NO_AMOUNTS,
  id: name,
  name,
  feeId: 1,
  selectedAmount,
  coupons: [],
  ...more,
});
const lowered = (price: number, by: string) =>
  fee('a', price, { coupons: [coupon(by), coupon('99', false)] });
const prices = (fees: FeeSummaryItem[]) =>
  fees.map(({ name, selectedAmount }) => `${name} ${selectedAmount}`);

it.each([
  ['each discount is rounded by itself', [lowered(100.08, '5%'), lowered(100.08, '5%')], 190.16],
  ['half a cent goes up', [lowered(100.1, '5%')], 95.09],
  ['a coupon on a fee of 0 takes off nothing', [fee('a', 400), lowered(0, '25')], 400],
  ['a fixed coupon may exceed its fee', [lowered(10, '25')], -15],
  ['cents add up exactly', [fee('a', 0.1), fee('b', 0.2)], 0.3],
])('the total: %s', (_, fees, total) => expect(feeTotal(fees)).toBe(total));

it('the price of a fee is its first amount, not its greatest', () => {
  expect(getPrice(fee('a', 0, { calculatedAmount: 40, packageAmount: 90 }))).toBe(40);
  expect([25, -5].map((sumAmount) => getPrice(fee('a', 0, { sumAmount })))).toEqual([25, 0]);
  expect(getPrice({ selectedAmount: 0, packageAmount: 30 })).toBe(0);
});

const PAC = 'Pay At Close Fee';

it('pay at close starts at its default until the user says otherwise', () => {
  const sources = { rows: [fee(PAC, 0, { defaultAmount: 50 }), fee('a'), fee('b', 120)], coupons: [] };
  const merged = (stored: FeeSummaryItem[]) =>
    prices(mergeFees({ ...sources, stored, isStoredOrder: false }));
  expect(merged([])).toEqual([`${PAC} 50`, 'b 120', 'a 0']);
  expect(merged([fee(PAC), fee('a', 7), fee('gone', 9)])).toEqual(['a 7', 'b 120', `${PAC} 0`]);
});

it('a stored order keeps the fees and coupons that the office no longer offers, but for pay at close', () => {
  const fees = mergeFees({
    rows: [fee('a')],
    coupons: [coupon('5', false)],
    stored: [fee(PAC, 50), fee('retired', 45, { coupons: [coupon('10')] })],
    isStoredOrder: true,
  });
  expect(prices(fees)).toEqual(['retired 45', 'a 0']);
  expect(fees[0]?.coupons).toEqual([coupon('5', false), coupon('10')]);
  expect([feeTotal(fees), feeTotal(removeFee(fees, 'retired'))]).toEqual([35, 0]);
});

it('package pricing holds until one of its amounts is changed; the list given stays as it was', () => {
  const fees = [fee('a'), fee('b', 0, { packageAmount: 90 }), fee('c', -25)];
  const applied = applyPackagePricing(fees);
  expect(prices(applied)).toEqual(['b 90', 'c -25', 'a 0']);
  const changed = setFee(applied, 'b', 12.345, []);
  expect(changed[0]?.selectedAmount).toBe(12.35);
  expect([fees, applied, changed, []].map(hasPackagePricing)).toEqual([false, true, false, undefined]);
});

import { PAC_FEE_NAME } from '@/foundation/constants/appConstants';
import {
  type Coupon,
  type FeeSummaryItem,
  type FollowedAmount,
  getSelectedPrice,
  roundToCents,
} from './priceHelpers';

type Fees = readonly FeeSummaryItem[];

/** A row of the office's fee summary. */
export type FeeRow = Omit<FeeSummaryItem, 'coupons' | 'takenFrom'>;

/** The company's coupons for one fee. One that is applied stays, also when the company no longer lists it. */
export function offerCoupons(company: readonly Coupon[], chosen: readonly Coupon[] = []): Coupon[] {
  const applied = chosen.filter((coupon) => coupon.applied);
  const holds = (list: readonly Coupon[], id: string) => list.some((coupon) => coupon.id === id);
  return [
    ...company.map((coupon) => ({ ...coupon, applied: holds(applied, coupon.id) })),
    ...applied.filter(({ id }) => !holds(company, id)),
  ];
}

const chargedFirst = (fees: Fees): FeeSummaryItem[] => [
  ...fees.filter((fee) => getSelectedPrice(fee) !== 0),
  ...fees.filter((fee) => getSelectedPrice(fee) === 0),
];

interface FeeSources {
  rows: readonly FeeRow[];
  coupons: readonly Coupon[];
  /** The fees of the draft. */
  stored?: Fees;
  /** The office leaves out retired fees and those of other offices: a stored order must not lose them. */
  isStoredOrder: boolean;
}

function suggestedAmount(row: FeeRow, takenFrom: FollowedAmount): number {
  const atFirst = row.selectedAmount || (row.name === PAC_FEE_NAME && row.defaultAmount) || 0;
  return (takenFrom !== 'selectedAmount' && row[takenFrom]) || atFirst;
}

/**
 * The fees that the office suggests, with what was chosen for the order so far. An amount that was taken from an earlier
 * suggestion is suggested anew.
 */
export function mergeFees({ rows, coupons, stored = [], isStoredOrder }: FeeSources): FeeSummaryItem[] {
  const chosen = new Map(stored.map((fee) => [fee.id, fee]));
  const suggested = rows.map((row) => {
    const choice = chosen.get(row.id);
    const takenFrom = choice ? choice.takenFrom : 'selectedAmount';
    const selectedAmount = takenFrom ? suggestedAmount(row, takenFrom) : getSelectedPrice(choice ?? {});
    return { ...row, selectedAmount, takenFrom, coupons: offerCoupons(coupons, choice?.coupons) };
  });
  const kept = (isStoredOrder ? stored : [])
    .filter((fee) => getSelectedPrice(fee) !== 0 && fee.name !== PAC_FEE_NAME)
    .filter(({ id }) => !rows.some((row) => row.id === id))
    .map((fee) => ({ ...fee, coupons: offerCoupons(coupons, fee.coupons) }));
  return chargedFirst([...suggested, ...kept]);
}

/** A suggested fee that this package does not price may be priced by the next one. */
export const applyPackagePricing = (fees: Fees): FeeSummaryItem[] =>
  chargedFirst(
    fees.map((fee) =>
      fee.packageAmount || (fee.takenFrom && getSelectedPrice(fee) === 0)
        ? { ...fee, selectedAmount: fee.packageAmount ?? 0, takenFrom: 'packageAmount' }
        : fee,
    ),
  );

/** Undefined when the package prices none of the fees. */
export function hasPackagePricing(fees: Fees): boolean | undefined {
  const priced = fees.filter(({ packageAmount }) => packageAmount);
  return priced.length > 0 ? priced.every((fee) => fee.selectedAmount === fee.packageAmount) : undefined;
}

const change = (fees: Fees, id: string, changes: (fee: FeeSummaryItem) => Partial<FeeSummaryItem>) =>
  fees.map((fee) => (fee.id === id ? { ...fee, ...changes(fee) } : fee));

export const setFee = (
  fees: Fees,
  id: string,
  price: number,
  coupons: Coupon[],
  takenFrom?: FollowedAmount,
): FeeSummaryItem[] => change(fees, id, () => ({ selectedAmount: roundToCents(price), coupons, takenFrom }));

export const removeFee = (fees: Fees, id: string): FeeSummaryItem[] =>
  change(fees, id, ({ coupons }) => ({
    selectedAmount: 0,
    coupons: offerCoupons(coupons),
    takenFrom: undefined,
  }));

export const toggleCoupon = (coupons: readonly Coupon[], id: string): Coupon[] =>
  coupons.map((coupon) => (coupon.id === id ? { ...coupon, applied: !coupon.applied } : coupon));

export const removeCoupon = (fees: Fees, feeId: string, couponId: string): FeeSummaryItem[] =>
  change(fees, feeId, ({ coupons }) => ({
    coupons: coupons.map((coupon) => (coupon.id === couponId ? { ...coupon, applied: false } : coupon)),
  }));

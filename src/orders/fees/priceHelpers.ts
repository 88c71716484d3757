import { sumOf, toCents } from '@/foundation/format/cents';
/** A coupon of the company, as one fee offers it. */
export interface Coupon {
  id: string;
  name: string | null;
  /** As typed at the office: money, or a percentage. */
  amount: string | null;
  percentage: boolean;
  applied: boolean;
}

/** The office's amounts that depend on the package and the services of an order. */
export type FollowedAmount = 'selectedAmount' | 'packageAmount' | 'serviceAmount' | 'sumAmount';

/** One fee of an order. The suggested amounts are missing until the office has been asked for them. */
export interface FeeSummaryItem {
  id: string;
  name: string;
  feeId: number;
  /** What the order is charged; 0 when the fee is not on it. */
  selectedAmount: number;
  /** The office's amount that is charged. It follows the package and the services; an amount without it is the user's own. */
  takenFrom?: FollowedAmount;
  calculatedAmount?: number;
  packageAmount?: number;
  serviceAmount?: number;
  defaultAmount?: number;
  sumAmount?: number;
  coupons: Coupon[];
}

type Priced = Partial<Omit<FeeSummaryItem, 'coupons'>>;

export const getSelectedPrice = ({ selectedAmount }: Priced): number => Number(selectedAmount) || 0;

/** The chosen amount, or else the first that the office suggests. A fee without any is an additional one. */
export function getPrice(fee: Priced): number {
  const { selectedAmount, calculatedAmount, packageAmount, serviceAmount, defaultAmount, sumAmount } = fee;
  for (const amount of [selectedAmount, calculatedAmount, packageAmount, serviceAmount, defaultAmount])
    if (amount !== 0) return Number(amount) || 0;
  return Math.max(sumAmount || 0, 0);
}

export const roundToCents = (money: number): number => toCents(money) / 100 || 0;

/** What a coupon takes off a fee, rounded as the office stores it. A fee of 0 is not sent, nor its coupons. */
export function getAmount(fee: Priced, coupon: Pick<Coupon, 'amount' | 'percentage'>): number {
  const price = getSelectedPrice(fee);
  const amount = Number(coupon.amount) || 0;
  if (price === 0) return 0;
  return roundToCents(coupon.percentage ? (price * amount) / 100 : amount);
}

export interface AppliedCoupon {
  fee: FeeSummaryItem;
  coupon: Coupon;
  discount: number;
}

/** A coupon waits unseen while the package or the services of the order leave its fee at 0. */
export const appliedCoupons = (fees: readonly FeeSummaryItem[]): AppliedCoupon[] =>
  fees
    .filter((fee) => !fee.takenFrom || getSelectedPrice(fee) !== 0)
    .flatMap((fee) =>
      fee.coupons
        .filter(({ applied }) => applied)
        .map((coupon) => ({ fee, coupon, discount: getAmount(fee, coupon) })),
    );

/** What the order costs before taxes. */
export const feeTotal = (fees: readonly FeeSummaryItem[]): number =>
  sumOf([...fees.map(getSelectedPrice), ...appliedCoupons(fees).map(({ discount }) => -discount)]);

import type { OrderCouponRow } from '@/database/tables/orders/orderCouponTable';
import { OLD_PAC_FEE_NAME, PAC_FEE_NAME } from '@/foundation/constants/appConstants';

/** One fee of an order. */
export interface Fees {
  price: number;
  name: string;
  /** UUID of the fee. */
  id: string;
  /** Integer id of the fee. */
  feeId: number;
}

export interface CouponRecord {
  id: string;
  intId: number;
  name: string;
  /** As typed: money, or a percentage. */
  amount: string;
  percentage: boolean;
  applied: boolean;
}

/** A coupon as it stands on an order. */
export interface Coupons {
  intId: number;
  id: string;
  orderId: number;
  couponId: number;
  /** Integer id of the fee that it lowers. */
  feeId: number;
  /** The money that it takes off. */
  valueNumber: string;
  /** "0" for a coupon of a fixed amount. */
  originalPercentage: string;
  /** The coupon itself; empty when its record is missing. */
  coupon: CouponRecord[];
}

type Given<T> = { [Field in keyof T]?: T[Field] | null };

/** Reads the coupons of an order from the office's answer as well as from the phone's rows. */
export const toCoupons = (
  applied: Given<OrderCouponRow>,
  coupons: readonly Given<CouponRecord>[],
): Coupons => ({
  intId: applied.intId ?? 0,
  id: applied.id ?? '',
  orderId: applied.orderId ?? 0,
  couponId: applied.couponId ?? 0,
  feeId: applied.feeId ?? 0,
  valueNumber: String(applied.value ?? 0),
  originalPercentage: String(applied.originalPercentage ?? 0),
  coupon: coupons.map(({ id, intId, name, amount, percentage, applied }) => ({
    id: id ?? '',
    intId: intId ?? 0,
    name: name ?? '',
    amount: amount ?? '',
    percentage: Boolean(percentage),
    applied: Boolean(applied),
  })),
});

/** Leaves out fees of 0, except the pay-at-close fee. With `keepAll` they stay. */
export const eliminateUnusedFees = (fees: readonly Fees[], keepAll: boolean): Fees[] =>
  fees.filter(
    ({ name, price }) => name !== OLD_PAC_FEE_NAME && (keepAll || name === PAC_FEE_NAME || price !== 0),
  );

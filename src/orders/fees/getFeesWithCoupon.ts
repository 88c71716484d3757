import type { InspectionDetail } from '@/orders/details/inspectionDetail';
import type { CouponRecord } from './fees';

/** A fee as it is listed, with the coupons that lower it. */
export interface FeeSummaryItem {
  id: string;
  name: string;
  feeId: number;
  selectedAmount: number;
  coupons: CouponRecord[];
}

/** An order's fees for a list. The order brings its coupons along, so that nothing else is asked for. */
export const getFeesWithCoupon = ({
  orderFees,
  orderCoupons,
}: Pick<InspectionDetail, 'orderFees' | 'orderCoupons'>): FeeSummaryItem[] =>
  orderFees.map(({ price, ...fee }) => ({
    ...fee,
    selectedAmount: price,
    coupons: orderCoupons
      .filter(({ feeId }) => feeId === fee.feeId)
      .flatMap(({ coupon }) => coupon.map((applied) => ({ ...applied, applied: true }))),
  }));

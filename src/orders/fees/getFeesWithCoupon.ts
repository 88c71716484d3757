import type { InspectionDetail } from '@/orders/details/inspectionDetail';
import type { FeeSummaryItem } from './priceHelpers';

/** An order's fees with their coupons, for a list. Both are taken from the order, without another request. */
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

import { integer, key, localId, real, text } from '@/database/columns';
import { officeTable, reader } from '@/database/officeTable';
import { TABLE_ORDER_COUPON } from '@/database/schema';

export const ORDER_COUPON_TABLE_STRUCTURE = [
  localId,
  key(integer('intId')),
  key(text('id')),
  integer('orderId'),
  integer('couponId'),
  integer('feeId'),
  real('value'),
  real('originalPercentage'),
];

export const getOrderCoupons = reader(ORDER_COUPON_TABLE_STRUCTURE);
export type OrderCouponRow = ReturnType<typeof getOrderCoupons>[number];

const orderCoupons = officeTable({
  name: TABLE_ORDER_COUPON,
  columns: ORDER_COUPON_TABLE_STRUCTURE,
  logWord: 'oc',
  toRecords: getOrderCoupons,
});

export const insertOrderCoupons = orderCoupons.insert;
export const smartInsertOrderCoupon = orderCoupons.smartInsert;
export const deleteOrderCouponByOrderId = orderCoupons.deleteBy('orderId');

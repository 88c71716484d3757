import { integer, key, localId } from '@/database/columns';
import { db, type Tx } from '@/database/db';
import { asNull } from '@/database/missingValues';
import { officeTable, reader } from '@/database/officeTable';
import { TABLE_ORDER_FEE } from '@/database/schema';

export const ORDER_FEE_TABLE_STRUCTURE = [
  localId,
  key(integer('id')),
  integer('orderId'),
  integer('feeId'),
  integer('value'),
  integer('originalValue'),
];

export const getOrderFees = reader(ORDER_FEE_TABLE_STRUCTURE, 'id', 'orderId', 'feeId', 'value');
export type OrderFeeRow = ReturnType<typeof getOrderFees>[number];

const orderFees = officeTable({
  name: TABLE_ORDER_FEE,
  columns: ORDER_FEE_TABLE_STRUCTURE,
  logWord: 'of',
  toRecords: getOrderFees,
  whenMissing: asNull,
});

export const insertOrderFees = orderFees.insert;
export const updateOrderFee = orderFees.update;
export const smartInsertOrderFee = orderFees.smartInsert;
export const getOrderFeeUpdateQuery = orderFees.updateStatement;
export const fetchOrderFees = orderFees.all('fetch of error ');
export const fetchOrderFeeByOrderId = orderFees.by<number>('orderId');
export const fetchOrderFeeByOrderAndFee = async (orderId: number, feeId: number, on: Tx = db) =>
  (await fetchOrderFeeByOrderId(orderId, on)).filter((fee) => fee.feeId === feeId);
export const fetchMaxOrderFeeId = orderFees.greatest('id');
export const deleteOrderFeeByOrderId = orderFees.deleteBy('orderId');
export const deleteOrderFee = orderFees.deleteAll();

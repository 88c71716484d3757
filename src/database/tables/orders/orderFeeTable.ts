import { integer, key, localId } from '@/database/columns';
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

const orderFees = officeTable({
  name: TABLE_ORDER_FEE,
  columns: ORDER_FEE_TABLE_STRUCTURE,
  logWord: 'of',
  toRecords: getOrderFees,
});

export const insertOrderFees = orderFees.insert;
export const smartInsertOrderFee = orderFees.smartInsert;
export const deleteOrderFeeByOrderId = orderFees.deleteBy('orderId');

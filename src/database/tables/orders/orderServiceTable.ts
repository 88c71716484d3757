import { integer, key, localId, reference } from '@/database/columns';
import { officeTable, reader } from '@/database/officeTable';
import { TABLE_ORDER_SERVICE } from '@/database/schema';

export const ORDER_SERVICE_TABLE_STRUCTURE = [
  localId,
  key(integer('id')),
  integer('orderId'),
  integer('serviceId'),
  reference('orderuuid', 'order'),
  reference('serviceuuid', 'service'),
];

export const getOrderServices = reader(ORDER_SERVICE_TABLE_STRUCTURE);

const orderServices = officeTable({
  name: TABLE_ORDER_SERVICE,
  columns: ORDER_SERVICE_TABLE_STRUCTURE,
  logWord: 'orderService',
  toRecords: getOrderServices,
});

export const insertOrderServices = orderServices.insert;
export const smartInsertOrderService = orderServices.smartInsert;
export const deleteOrderServiceByOrderId = orderServices.deleteBy('orderId');

import { integer, key, localId, reference } from './columns';
import { asNull } from './missingValues';
import { officeTable, reader } from './officeTable';
import { TABLE_ORDER_SERVICE } from './schema';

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
  whenMissing: asNull,
});

export const insertOrderServices = orderServices.insert;
export const smartInsertOrderService = orderServices.smartInsert;
export const deleteOrderServiceByOrderId = orderServices.deleteBy('orderId');

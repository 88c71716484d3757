import { integer, key, localId, reference } from '@/database/columns';
import { asNull } from '@/database/missingValues';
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
export type OrderServiceRow = ReturnType<typeof getOrderServices>[number];

const orderServices = officeTable({
  name: TABLE_ORDER_SERVICE,
  columns: ORDER_SERVICE_TABLE_STRUCTURE,
  logWord: 'orderService',
  toRecords: getOrderServices,
  whenMissing: asNull,
});

export const insertOrderServices = orderServices.insert;
export const updateOrderService = orderServices.update;
export const smartInsertOrderService = orderServices.smartInsert;
export const getOrderServiceUpdateQuery = orderServices.updateStatement;
export const fetchOrderServices = orderServices.all('fetch orderService error ');
export const fetchOrderServicesByOrderId = orderServices.by<number>('orderId');
export const fetchMaxOrderServiceId = orderServices.greatest('id');
export const deleteOrderServiceByOrderId = orderServices.deleteBy('orderId');
export const deleteOrderService = orderServices.deleteAll('OrderService delete successful');

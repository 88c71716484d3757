import { date, integer, key, localId, reference, text } from '@/database/columns';
import { asNull } from '@/database/missingValues';
import { officeTable, reader } from '@/database/officeTable';
import { TABLE_ORDER_PACKAGE } from '@/database/schema';

/** One package an order. */
export const ORDER_PACKAGE_TABLE_STRUCTURE = [
  localId,
  text('id'),
  integer('packageId'),
  key(integer('orderId')),
  reference('packageuuid', 'package'),
  reference('orderuuid', 'order'),
  integer('createdById'),
  date('createdDate'),
];

export const getOrderPackages = reader(ORDER_PACKAGE_TABLE_STRUCTURE);
export type OrderPackageRow = ReturnType<typeof getOrderPackages>[number];

const orderPackages = officeTable({
  name: TABLE_ORDER_PACKAGE,
  columns: ORDER_PACKAGE_TABLE_STRUCTURE,
  logWord: 'orderPackage',
  toRecords: getOrderPackages,
  whenMissing: asNull,
});

export const insertOrderPackages = orderPackages.insert;
export const updateOrderPackage = orderPackages.update;
export const smartInsertOrderPackage = orderPackages.smartInsert;
export const getOrderPackageUpdateQuery = orderPackages.updateStatement;
export const fetchOrderPackages = orderPackages.all('fetch orderPackage error ');
export const fetchOrderPackageByOrderId = orderPackages.by<number>('orderId');
export const fetchMaxOrderPackageId = orderPackages.greatest('id');
export const deleteOrderPackageByOrderId = orderPackages.deleteBy('orderId');
export const deleteOrderPackage = orderPackages.deleteAll('OrderPackage delete successful');

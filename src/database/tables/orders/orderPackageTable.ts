import { date, integer, key, localId, reference, text } from '@/database/columns';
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

const orderPackages = officeTable({
  name: TABLE_ORDER_PACKAGE,
  columns: ORDER_PACKAGE_TABLE_STRUCTURE,
  logWord: 'orderPackage',
  toRecords: getOrderPackages,
});

export const smartInsertOrderPackage = orderPackages.smartInsert;
export const fetchMaxOrderPackageId = orderPackages.greatest('id');
export const deleteOrderPackageByOrderId = orderPackages.deleteBy('orderId');

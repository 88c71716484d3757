import { date, flag, integer, key, localId, real, text } from '@/database/columns';
import { db, type Tx } from '@/database/db';
import { asEmptyText } from '@/database/missingValues';
import { officeTable, reader } from '@/database/officeTable';
import { TABLE_ORDER } from '@/database/schema';
import { INSPECTOR_FIELDS } from '@/foundation/constants/inspectorFields';

export const TORDER_TABLE_STRUCTURE = [
  localId,
  key(integer('orderId')),
  key(text('id')),
  integer('createdById'),
  text('client'),
  text('office'),
  integer('orderTypeId'),
  text('orderType'),
  integer('foundationTypeId'),
  real('grandTotal'),
  ...INSPECTOR_FIELDS.map((field) => integer(field)),
  date('date'),
  text('squareFeet'),
  text('yearBuilt'),
  real('feeTotal'),
  real('couponTotal'),
  real('taxTotal'),
  date('createdDate'),
  date('scheduledDate'),
  date('paidDate'),
  date('signedDate'),
  date('cancelledDate'),
  date('confirmedDate'),
  date('completedDate'),
  date('finalizedDate'),
  integer('duration'),
  text('addressLine1'),
  text('addressLine2'),
  text('city'),
  integer('state'),
  text('zip'),
  text('county'),
  real('latitude'),
  real('longitude'),
  integer('salesPrice'),
  text('buyersAgent'),
  text('sellersAgent'),
  flag('paymentReceived'),
  flag('pacFlag'),
  flag('hasSignature'),
  flag('isInProgress'),
  flag('isCancelled'),
  text('cancelledReason'),
  flag('isOnHold'),
  text('referredReason'),
  flag('isReleased'),
  flag('isReviewed'),
  flag('sendEmailEvents'),
  flag('sendSmsEvents'),
  flag('reorder'),
  text('closingDate'),
  date('kelvyApiDate'),
  text('source'),
  // whether the report writer holds data for the order; the office service knows nothing of it
  flag('rwSync', { defaultValue: '1', keepWhenMissing: true }),
  real('taxesTotal'),
  flag('hasTax'),
  real('feeTaxRate'),
  real('orderFeeTotalNoTaxWithDiscounts'),
  text('orderTaxes'),
  text('orderTaxesDetails'),
];

const asStored = reader(TORDER_TABLE_STRUCTURE);

const parseTaxes = (value: unknown): unknown => {
  if (typeof value !== 'string') return value;
  try {
    return JSON.parse(value);
  } catch {
    return null;
  }
};

export type OrderRow = Omit<
  ReturnType<typeof asStored>[number],
  'squareFeet' | 'yearBuilt' | 'rwSync' | 'orderTaxes' | 'orderTaxesDetails'
> & {
  squareFeet: string;
  yearBuilt: string;
  rwSync: number | boolean | string | null | undefined;
  orderTaxes: unknown;
  orderTaxesDetails: unknown;
};

/** For the office's records and rows alike, so that a sync compares like with like. */
export const toOrders = (records: readonly object[]): OrderRow[] =>
  asStored(records).map((order, i) =>
    Object.assign(order, {
      squareFeet: order.squareFeet || '0',
      yearBuilt: order.yearBuilt || '',
      rwSync: (records[i] as Pick<OrderRow, 'rwSync'>).rwSync,
      orderTaxes: parseTaxes(order.orderTaxes),
      orderTaxesDetails: parseTaxes(order.orderTaxesDetails),
    }),
  );

const orders = officeTable({
  name: TABLE_ORDER,
  columns: TORDER_TABLE_STRUCTURE,
  logWord: 'order',
  toRecords: toOrders,
  whenMissing: asEmptyText,
});

export const updateOrder = orders.update;
export const smartInsertOrder = orders.smartInsert;
export const fetchOrderById = orders.by<string>('id');
export const deleteOrderById = orders.deleteBy('orderId');

/** Of any table: the rows whose key column holds one of the ids. */
export const deleteOrderByIds = async (
  ids: readonly (string | number)[],
  table: string,
  keyColumn: string,
  on: Tx = db,
): Promise<number> =>
  (
    await on.run(`DELETE FROM ${table} WHERE ${keyColumn} IN (SELECT value FROM json_each(?))`, [
      JSON.stringify(ids),
    ])
  ).changes;

/*
 * Fills the local database from the office API. `TABLES` pairs each query with the function that
 * stores its records, and one loop reads and stores them pair by pair. The order controls come
 * last, because their request is built from the order ids that the loop has just stored. A session
 * must exist beforehand: the company key decides the base address, and the requests carry the
 * access token.
 */
import { bulkInsert } from '@/database/bulkWrites';
import { db, type Tx } from '@/database/db';
import { OFFICE_TABLES } from '@/database/officeTables';
import * as schema from '@/database/schema';
import { smartInsertAgent } from '@/database/tables/agentTable';
import { smartInsertClient } from '@/database/tables/clientTable';
import { smartInsertOffice } from '@/database/tables/company/companyOfficeTable';
import { smartInsertFee } from '@/database/tables/company/feeTable';
import { smartInsertOrderControl } from '@/database/tables/company/orderControlTable';
import { smartInsertEvent } from '@/database/tables/eventTable';
import { smartInsertOrderCoupon } from '@/database/tables/orders/orderCouponTable';
import { smartInsertOrderFee } from '@/database/tables/orders/orderFeeTable';
import { smartInsertOrderPackage } from '@/database/tables/orders/orderPackageTable';
import { smartInsertOrderService } from '@/database/tables/orders/orderServiceTable';
import { smartInsertOrder } from '@/database/tables/orders/orderTable';
import { smartInsertUser } from '@/database/tables/userTable';
import { getApiBaseUrl, getWithAccessToken } from '@/foundation/office/apiClient';
import { getCompanyKey } from '@/foundation/storage/sessionGetters';
import { CONTROL_NAMES } from '@/orders/requests/orderRecords';
import { freshDatabase } from './freshDatabase';

/**
 * Gives `inspector1($select=intId)` to `inspector10($select=intId)` and then
 * `state($select=intId)`. `join()` without an argument puts commas between them, as `$expand`
 * needs.
 */
const INTEGER_IDS = [...Array.from({ length: 10 }, (_, i) => `inspector${i + 1}`), 'state']
  .map((relation) => `${relation}($select=intId)`)
  .join();
const UUIDS = ['buyersAgent', 'sellersAgent', 'client', 'orderType', 'office']
  .map((relation) => `${relation}($select=id)`)
  .join();

type Store = (records: object[], on: Tx) => Promise<void>;

/**
 * The columns are looked up when the store runs, not when `TABLES` is built. A table name that
 * `OFFICE_TABLES` lacks therefore fails only at its turn in the loop.
 */
const into =
  (table: string): Store =>
  (records, on) =>
    bulkInsert(records, table, OFFICE_TABLES.find(({ name }) => name === table)!.columns, 50, on);

const TABLES: [query: string, store: Store][] = [
  ['/user?$expand=office($select=*;$expand=state)', smartInsertUser],
  ['/office?$expand=state($select=id)', smartInsertOffice],
  ['/states', into(schema.TABLE_STATE)],
  ['/client', smartInsertClient],
  ['/agent', smartInsertAgent],
  ['/fee', smartInsertFee],
  ['/coupon', into(schema.TABLE_COUPON)],
  ['/order-type', into(schema.TABLE_ORDER_TYPE)],
  ['/foundation-type', into(schema.TABLE_FOUNDATION_TYPE)],
  ['/service', into(schema.TABLE_SERVICE)],
  ['/package', into(schema.TABLE_PACKAGE)],
  ['/package-service?$expand=package($select=id),service($select=id)', into(schema.TABLE_PACKAGE_SERVICE)],
  [
    `/orders?$select=*,grandTotal,hasTax,taxesTotal,feeTaxRate,orderTaxes,orderTaxesDetails&$expand=${INTEGER_IDS},${UUIDS}`,
    smartInsertOrder,
  ],
  ['/event', smartInsertEvent],
  ['/order-coupon', smartInsertOrderCoupon],
  ['/order-note', into(schema.TABLE_ORDER_NOTE)],
  ['/order-package?$expand=package($select=id),order($select=id)', smartInsertOrderPackage],
  ['/order-service?$expand=service($select=id),order($select=id)', smartInsertOrderService],
  ['/order-fee?$select=*,originalValue', smartInsertOrderFee],
];

/** Puts everything that the office holds on the phone, as a finished download leaves it. */
export async function copyOffice(): Promise<void> {
  await freshDatabase();
  const base = getApiBaseUrl(await getCompanyKey());
  // Hands on the parsed body as it is. The queries in `TABLES` must answer with the bare array of
  // records, while the request for order controls has its records under `data`.
  const read = async (query: string) => (await getWithAccessToken(base + query)).json();
  for (const [query, store] of TABLES) {
    // Read before the transaction opens, so that no write transaction stays open during a request.
    // Each list has its own transaction, so a failure further down does not undo the lists before
    // it.
    const records = await read(query);
    await db.writeTransaction((tx) => store(records, tx));
  }
  // Must follow the loop, which fills this table.
  const { rows: orders } = await db.run(`SELECT orderId FROM ${schema.TABLE_ORDER}`);
  // Orders 7 and 8 give `orderIds[]=7&orderIds[]=8`, followed by one `controlNames[]=` term for
  // each control name. Without orders, only the names are sent.
  const terms = [
    ...orders.map(({ orderId }) => `orderIds[]=${orderId}`),
    ...CONTROL_NAMES.map((name) => `controlNames[]=${name}`),
  ];
  await smartInsertOrderControl((await read(`/fetch-multi-custom-widget-value?${terms.join('&')}`)).data);
}

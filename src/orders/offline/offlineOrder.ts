import { db, type Tx } from '@/database/db';
import { clearNumber, nextNumber } from '@/database/queries/provisionalNumbers';
import * as names from '@/database/schema';
import { smartInsertOrder } from '@/database/tables/orders/orderTable';
import { insertSync } from '@/database/tables/syncTable';
import { fetchUserById } from '@/database/tables/userTable';
import { logError } from '@/foundation/logger';
import { getOfficeId, getUserId } from '@/foundation/storage/sessionGetters';
import type { CreateOrderRequestType } from '@/orders/requests/orderBody';
import { newUuid } from '@/platform/uuid';
import { nameRecords } from './changeTexts';
import type { OrderIds } from './offlineOrderParts';
import type { Fields } from './orderFields';
import { writeWaiting } from './orderRows';
import { renewPeopleOf } from './sharedPeople';
import { enter, newRecord, storeWaitingOrder } from './waitingOrder';

export interface OfflineOrder extends OrderIds {
  orderDate?: string;
  duration?: CreateOrderRequestType['duration'];
  /** UUID of the inspector. */
  inspector1ID?: string;
  scheduledDate?: string;
}

export const resultOf = (order: CreateOrderRequestType, { orderId, id }: OrderIds): OfflineOrder => ({
  orderId,
  id,
  orderDate: order.date,
  duration: order.duration,
  inspector1ID: order.inspector1Id,
});

export const enqueue = (process: string, { orderId, id }: OrderIds, tx: Tx) =>
  insertSync(
    { intId: orderId, id, tableName: names.TABLE_ORDER, uploadable: true, synced: false, process },
    tx,
  );

const TOTALS = [
  'feeTotal',
  'couponTotal',
  'taxTotal',
  'grandTotal',
  'taxesTotal',
  'feeTaxRate',
  'orderFeeTotalNoTaxWithDiscounts',
  'orderTaxes',
];

interface NewOrder extends CreateOrderRequestType {
  orderUUID?: string;
  /** Earlier requests with this UUID. The office may have stored one although its answer was lost. */
  tries?: Fields[];
}

async function create({ tries = [], ...order }: NewOrder, tx: Tx): Promise<OfflineOrder> {
  const ids = {
    id: order.orderUUID ?? newUuid(),
    orderId: await nextNumber(names.TABLE_ORDER, 'orderId', tx),
  };
  await clearNumber(ids.orderId, tx);
  const userId = await getUserId();
  const [creator] = await fetchUserById(userId, tx);
  const row = {
    ...Object.fromEntries(TOTALS.map((column) => [column, 0])),
    ...ids,
    createdById: creator?.intId,
    createdDate: order.createdDate || null,
    office: await getOfficeId(),
    source: 'android',
    rwSync: 0,
  };
  await smartInsertOrder([row], tx);
  const request = { createdById: userId, ...order, orderUUID: ids.id };
  const record = enter({ ...newRecord(ids.id), isBooking: true, tries }, request);
  const stored = await storeWaitingOrder(await nameRecords(record, tx), tx);
  await renewPeopleOf(stored, tx);
  await writeWaiting(stored, undefined, tx);
  await enqueue(names.CREATE_ORDER_SYNC_PROCESS, ids, tx);
  return resultOf(order, ids);
}

/**
 * Books an order offline: writes all of its rows and its row in the queue in one transaction. Undefined when that
 * fails.
 */
export async function createOrderOffline(order: NewOrder): Promise<OfflineOrder | undefined> {
  try {
    return await db.writeTransaction((tx) => create(order, tx));
  } catch (error) {
    logError(`Error occured in createOrderOffline:: ${JSON.stringify((error as Error).message)}`);
    return undefined;
  }
}

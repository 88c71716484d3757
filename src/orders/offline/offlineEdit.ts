import { db, type Tx } from '@/database/db';
import * as names from '@/database/schema';
import { fetchOrderById, type OrderRow } from '@/database/tables/orders/orderTable';
import { fetchSyncById, updateSync } from '@/database/tables/syncTable';
import { logError } from '@/foundation/logger';
import type { EditOrderRequestType } from '@/orders/requests/orderBody';
import { nameRecords } from './changeTexts';
import { enqueue, type OfflineOrder, resultOf } from './offlineOrder';
import { recordOlderChanges } from './olderChanges';
import { fieldsOf } from './orderFields';
import { readRows, writeOver, writeWaiting } from './orderRows';
import { renewPeopleOf } from './sharedPeople';
import {
  type BegunEdit,
  enter,
  newRecord,
  readWaitingOrder,
  settledRecord,
  storeWaitingOrder,
  type WaitingOrder,
  withoutRetired,
} from './waitingOrder';

/** The record of an order that did not wait until now. */
async function beginRecord(order: OrderRow, begun: BegunEdit | undefined, tx: Tx): Promise<WaitingOrder> {
  const { id: orderUUID } = order;
  // the user has seen it, and it may be newer than the phone's rows
  if (begun?.isFromOffice) await writeOver(orderUUID, fieldsOf(begun.loaded), order, tx);
  const known = (await readWaitingOrder(orderUUID, tx)) ?? newRecord(orderUUID);
  return { ...settledRecord(known), office: await readRows(orderUUID, tx) };
}

/** The next sync tells whether the office takes it now. */
function asCorrected(record: WaitingOrder, before: WaitingOrder): WaitingOrder {
  const { held, failed } = record;
  const areServicesNew = JSON.stringify(record.changes.services) !== JSON.stringify(before.changes.services);
  const isMended = held?.refusal || (held?.retired.length && areServicesNew);
  return {
    ...(isMended ? withoutRetired(record) : record),
    failed: failed && { ...failed, last: failed.first },
  };
}

async function edit(
  order: EditOrderRequestType,
  begun: BegunEdit | undefined,
  tx: Tx,
): Promise<OfflineOrder | null> {
  const { orderUUID } = order;
  const [row] = await fetchOrderById(orderUUID, tx);
  if (!row) return null;
  const [waiting] = (await fetchSyncById(orderUUID, tx)).filter(
    ({ synced, process }) => !synced && process !== names.DELETE_ORDER_SYNC_PROCESS,
  );
  const known = waiting && (await readWaitingOrder(orderUUID, tx));
  const before = known ?? (await beginRecord(row, begun, tx));
  const entry = { ...order, createdDate: row.createdDate || order.createdDate };
  const record = await nameRecords(asCorrected(enter(before, entry, begun), before), tx);
  const stored = await storeWaitingOrder(record, tx);
  await renewPeopleOf(record, tx);
  await writeWaiting(stored, before, tx);
  if (!waiting) await enqueue(names.EDIT_ORDER_SYNC_PROCESS, row, tx);
  else if (!waiting.uploadable) await updateSync({ ...waiting, uploadable: true }, tx);
  return { ...resultOf(order, row), scheduledDate: order.scheduledDate };
}

/**
 * Changes an order offline: writes all of its rows and its row in the queue in one transaction. Null when the order is
 * not in the phone's database or the change fails. Without `begun` the whole order counts as changed.
 */
export async function editOrderOffline(
  order: EditOrderRequestType,
  begun?: BegunEdit,
): Promise<OfflineOrder | null> {
  try {
    await recordOlderChanges(order.orderUUID);
    return await db.writeTransaction((tx) => edit(order, begun, tx));
  } catch (error) {
    logError(JSON.stringify((error as Error).message));
    return null;
  }
}

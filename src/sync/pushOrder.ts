import { db } from '@/database/db';
import { DELETE_ORDER_SYNC_PROCESS, EDIT_ORDER_SYNC_PROCESS } from '@/database/schema';
import { deleteEditBase } from '@/database/tables/orders/editBaseTable';
import { waitingClientDetails } from '@/database/tables/orders/waitingClientDetailsTable';
import { deleteWaitingTitleCompany } from '@/database/tables/orders/waitingTitleCompanyTable';
import { fetchSyncById, giveUpSync, type SyncRow, updateSync } from '@/database/tables/syncTable';
import { logError } from '@/foundation/logger';
import { getOrderBaseUrl } from '@/foundation/office/apiClient';
import { officePost, officePut, recordUrl, reject, unchecked } from '@/foundation/office/officeRequest';
import { fetchOfficeOrder, type OfficeOrder, storeOfficeOrder } from '@/orders/details/officeOrder';
import { isSameOrder, mergeEdit, noteSentFields, readEditBase, setEditBase } from '@/orders/offline/editBase';
import { moveProvisionalOrder } from '@/orders/offline/moveProvisionalOrder';
import { officeOrderRequest } from '@/orders/offline/officeOrderRequest';
import { waitingOrderRequest } from '@/orders/offline/waitingOrderRequest';
import { saysOrderExists } from '@/orders/requests/acceptedAnswer';
import { lookAtOffice } from '@/orders/requests/lookAtOffice';
import type { EditOrderRequestType } from '@/orders/requests/orderRequest';
import { deleteInspection, type OrderAnswer } from '@/orders/requests/orderRequests';
import { sendChange } from '@/orders/requests/sendChange';
import { type PushOutcome, pushDelete } from './pushOutcome';

const readRequest = (row: SyncRow, isEdit: boolean) =>
  db.readOnlyTransaction((tx) => waitingOrderRequest(String(row.id), isEdit, tx));

/**
 * For an order that was deleted locally before this row was pushed. The queued delete is dropped too when the office
 * does not list the order; it may do so after an unsent create whose response was lost.
 */
async function dropUnsent(row: SyncRow): Promise<PushOutcome> {
  const deletes = (await fetchSyncById(String(row.id))).filter(
    ({ process, synced }) => process === DELETE_ORDER_SYNC_PROCESS && !synced,
  );
  const isGone = deletes.length > 0 && (await lookAtOffice('orders', String(row.id))).is === 'gone';
  const dropped = isGone ? [row, ...deletes] : [row];
  await db.writeTransaction(async (tx) => {
    for (const each of dropped) await updateSync({ ...each, synced: true }, tx);
  });
  return 'settled';
}

/**
 * Completes an accepted push: the office's version replaces the local rows. If the user has edited the order
 * meanwhile, the row stays queued with `sent` as its base. Without `office`, only `orderId` is updated and the
 * next pull brings the rest.
 */
async function settle(
  row: SyncRow,
  sent: EditOrderRequestType,
  orderId: number | undefined,
  office: OfficeOrder | undefined,
): Promise<PushOutcome> {
  return db.writeTransaction(async (tx) => {
    const uuid = String(row.id);
    const now = await waitingOrderRequest(uuid, row.process === EDIT_ORDER_SYNC_PROCESS, tx);
    const number = orderId ?? row.intId;
    if (now && orderId) await moveProvisionalOrder(uuid, orderId, tx);
    if (now && !isSameOrder(now, sent)) {
      await setEditBase(sent, tx);
      await updateSync({ ...row, intId: number, process: EDIT_ORDER_SYNC_PROCESS }, tx);
      return 'again';
    }
    await updateSync({ ...row, intId: number, synced: true }, tx);
    await deleteWaitingTitleCompany(uuid, tx);
    await waitingClientDetails.remove(uuid, tx);
    await deleteEditBase(uuid, tx);
    // No `now` means that the order was deleted locally meanwhile; its delete is queued.
    if (now && office) await storeOfficeOrder(office, tx);
    return 'settled';
  });
}

async function accept(row: SyncRow, sent: EditOrderRequestType, answer: OrderAnswer): Promise<PushOutcome> {
  const office = await fetchOfficeOrder(sent.orderUUID);
  return settle(row, sent, answer.orderId ?? office?.order.orderId, office);
}

async function giveUp(row: SyncRow): Promise<PushOutcome> {
  logError(`The office no longer knows order ${row.id}: its edit is dropped`, 'Sync Error');
  await giveUpSync(row);
  await deleteEditBase(String(row.id), db);
  return 'lost';
}

/** The body of the PUT; null when the office no longer knows the order. Without a base it is the phone's version. */
async function editToSend(phone: EditOrderRequestType): Promise<EditOrderRequestType | null> {
  const base = await readEditBase(phone.orderUUID);
  if (!base) return phone;
  const office = await officeOrderRequest(phone.orderUUID);
  if (!office) return null;
  const merged = mergeEdit(base, phone, office);
  await db.writeTransaction((tx) => noteSentFields(base, phone, tx));
  return merged;
}

export async function syncEditOrder(row: SyncRow): Promise<PushOutcome> {
  const request = await readRequest(row, true);
  if (!request) return dropUnsent(row);
  const { orderUUID } = request;
  const merged = await editToSend(request);
  const sent = merged
    ? await sendChange('edit', 'orders', orderUUID, () =>
        officePut<OrderAnswer, never>(
          'syncEditOrder',
          (key) => recordUrl(getOrderBaseUrl(key), orderUUID),
          merged,
          { read: unchecked, onFailure: reject, logText: 'sync edit order error ' },
        ),
      )
    : await lookAtOffice('orders', orderUUID);
  if (sent.is === 'stored') return accept(row, request, sent.answer);
  if (sent.is === 'gone') return giveUp(row);
  if (sent.is === 'refused') logError(`sync edit order error The office refuses order ${row.id}`);
  return 'waits';
}

/** An earlier try was stored: what the user has changed since the first one goes as an edit. */
async function continueAsEdit(row: SyncRow, orderUUID: string, orderId: unknown): Promise<PushOutcome> {
  // With an edit row the order counts as known to the office, also when the edit fails: it needs its number first.
  if (typeof orderId !== 'number') return 'waits';
  const edit = { ...row, intId: orderId, process: EDIT_ORDER_SYNC_PROCESS };
  await db.writeTransaction(async (tx) => {
    await moveProvisionalOrder(orderUUID, orderId, tx);
    await updateSync(edit, tx);
  });
  return syncEditOrder(edit);
}

export async function syncCreateOrder(row: SyncRow): Promise<PushOutcome> {
  const request = await readRequest(row, false);
  if (!request) return dropUnsent(row);
  const { orderUUID } = request;
  // If the answer is lost, the office may work on the order before the next try, which must not undo that.
  await db.writeTransaction(async (tx) => {
    const base = await readEditBase(orderUUID, tx);
    await (base ? noteSentFields(base, request, tx) : setEditBase(request, tx));
  });
  const sent = await sendChange('create', 'orders', orderUUID, () =>
    officePost<OrderAnswer, never>('syncCreateOrder', getOrderBaseUrl, request, {
      read: unchecked,
      onFailure: reject,
      logText: 'sync create order error ',
    }),
  );
  if (sent.is === 'stored') return accept(row, request, sent.answer);
  const exists = sent.is === 'refused' && saysOrderExists(sent.answer);
  const look = exists ? await lookAtOffice('orders', orderUUID) : sent;
  if (look.is === 'there') return continueAsEdit(row, orderUUID, look.record.orderId);
  // The order of an earlier try has been deleted since: its UUID stays taken, so no further try can succeed.
  if (exists && look.is === 'gone') return giveUp(row);
  if (sent.is === 'refused') logError(`sync create order error The office refuses order ${row.id}`);
  return 'waits';
}

export const syncDeleteOrder = (row: SyncRow): Promise<PushOutcome> =>
  pushDelete(
    row,
    'orders',
    () => deleteInspection(String(row.id)),
    '==>syncDeleteOrder::failed to delete order',
  );

import { db } from '@/database/db';
import { DELETE_ORDER_SYNC_PROCESS, EDIT_ORDER_SYNC_PROCESS } from '@/database/schema';
import { deleteEditBase } from '@/database/tables/editBaseTable';
import { fetchSyncById, giveUpSync, type SyncRow, updateSync } from '@/database/tables/syncTable';
import { deleteWaitingTitleCompany } from '@/database/tables/waitingTitleCompanyTable';
import { logError } from '@/foundation/logger';
import { getOrderBaseUrl } from '@/foundation/office/apiClient';
import { officePost, officePut, recordUrl, reject } from '@/foundation/office/officeRequest';
import { fetchOfficeOrder, type OfficeOrder, storeOfficeOrder } from '@/orders/details/officeOrder';
import { mergeEdit, noteSentFields, readEditBase, setEditBase } from '@/orders/offline/editBase';
import { moveProvisionalOrder } from '@/orders/offline/moveProvisionalOrder';
import { officeOrderRequest } from '@/orders/offline/officeOrderRequest';
import { type WaitingOrderRequest, waitingOrderRequest } from '@/orders/offline/waitingOrderRequest';
import { isAccepted, saysOrderExists } from '@/orders/requests/acceptedAnswer';
import { deleteInspection, type OrderAnswer } from '@/orders/requests/orderRequests';
import { isAtOffice, isUnknown, type PushOutcome, settleDelete } from './pushOutcome';

const readRequest = (row: SyncRow, isEdit: boolean) =>
  db.readOnlyTransaction((tx) => waitingOrderRequest(String(row.id), isEdit, tx));

/** Whether the office knows the order: an answer may have been lost after it was stored. */
const isOrderAtOffice = (uuid: string) => isAtOffice((key) => recordUrl(getOrderBaseUrl(key), uuid));

/**
 * The order was deleted on the phone before it was sent. Its delete goes with it when the office has never
 * heard of the order.
 */
async function dropUnsent(row: SyncRow): Promise<PushOutcome> {
  const deletes = (await fetchSyncById(String(row.id))).filter(
    ({ process, synced }) => process === DELETE_ORDER_SYNC_PROCESS && !synced,
  );
  const dropped = deletes.length > 0 && !(await isOrderAtOffice(String(row.id))) ? [row, ...deletes] : [row];
  await db.writeTransaction(async (tx) => {
    for (const each of dropped) await updateSync({ ...each, synced: true }, tx);
  });
  return 'settled';
}

/**
 * The office has taken the order. Its version takes the place of the phone's, unless the user has gone on
 * changing the order meanwhile; without a connection the order only gets its number, and the next pull
 * brings the rest.
 */
async function settle(
  row: SyncRow,
  sent: WaitingOrderRequest,
  orderId: number | undefined,
  office: OfficeOrder | null | undefined,
): Promise<PushOutcome> {
  return db.writeTransaction(async (tx) => {
    const uuid = String(row.id);
    const now = await waitingOrderRequest(uuid, row.process === EDIT_ORDER_SYNC_PROCESS, tx);
    const number = orderId ?? row.intId;
    if (now && orderId) await moveProvisionalOrder(uuid, orderId, tx);
    if (now && JSON.stringify(now) !== JSON.stringify(sent)) {
      await setEditBase(sent, tx);
      await updateSync({ ...row, intId: number, process: EDIT_ORDER_SYNC_PROCESS }, tx);
      return 'again';
    }
    await updateSync({ ...row, intId: number, synced: true }, tx);
    await deleteWaitingTitleCompany(uuid, tx);
    await deleteEditBase(uuid, tx);
    // deleted since: the delete follows in the queue
    if (now && office) await storeOfficeOrder(office, tx);
    return 'settled';
  });
}

/** An accepted answer names the stored order; when it does not, the office is asked what became of it. */
async function accept(row: SyncRow, sent: WaitingOrderRequest, answer: OrderAnswer): Promise<PushOutcome> {
  const office = await fetchOfficeOrder(answer.id ?? sent.orderUUID);
  if (answer.id || office) return settle(row, sent, answer.orderId ?? office?.order.orderId, office);
  if (office === undefined || row.process !== EDIT_ORDER_SYNC_PROCESS) return 'waits';
  return giveUp(row);
}

async function giveUp(row: SyncRow): Promise<PushOutcome> {
  logError(`The office no longer knows order ${row.id}: its edit is dropped`, 'Sync Error');
  await giveUpSync(row);
  await deleteEditBase(String(row.id), db);
  return 'lost';
}

/** The body of the PUT; null when the office no longer knows the order. Without a base it is the phone's version. */
async function editToSend(phone: WaitingOrderRequest): Promise<WaitingOrderRequest | null> {
  const base = await readEditBase(phone.orderUUID);
  if (!base) return phone;
  const office = await officeOrderRequest(phone.orderUUID);
  if (!office) return null;
  await db.writeTransaction((tx) => noteSentFields(base, phone, tx));
  return mergeEdit(base, phone, office);
}

export async function syncEditOrder(row: SyncRow): Promise<PushOutcome> {
  const request = await readRequest(row, true);
  if (!request) return dropUnsent(row);
  try {
    const merged = await editToSend(request);
    if (!merged) return await giveUp(row);
    const answer = await officePut<OrderAnswer, never>(
      'syncEditOrder',
      (key) => recordUrl(getOrderBaseUrl(key), request.orderUUID),
      merged,
      { onFailure: reject, logText: 'sync edit order error ' },
    );
    if (isAccepted(answer, 'edit')) return await accept(row, request, answer);
  } catch (error) {
    return isUnknown(error) ? giveUp(row) : reject(error);
  }
  logError(`sync edit order error The office refuses order ${row.id}`);
  return 'waits';
}

export async function syncCreateOrder(row: SyncRow): Promise<PushOutcome> {
  const request = await readRequest(row, false);
  if (!request) return dropUnsent(row);
  // If the answer is lost, the row turns into an edit, which must not undo what the office has changed since.
  await db.writeTransaction(async (tx) => {
    const base = await readEditBase(request.orderUUID, tx);
    await (base ? noteSentFields(base, request, tx) : setEditBase(request, tx));
  });
  const answer = await officePost<OrderAnswer, never>('syncCreateOrder', getOrderBaseUrl, request, {
    onFailure: reject,
    logText: 'sync create order error ',
  });
  if (isAccepted(answer, 'create')) return accept(row, request, answer);
  if (saysOrderExists(answer)) {
    const edit = { ...row, process: EDIT_ORDER_SYNC_PROCESS };
    await updateSync(edit);
    return syncEditOrder(edit);
  }
  logError(`sync create order error The office refuses order ${row.id}`);
  return 'waits';
}

export async function syncDeleteOrder(row: SyncRow): Promise<PushOutcome> {
  return settleDelete(
    row,
    () => deleteInspection(String(row.id)),
    '==>syncDeleteOrder::failed to delete order',
  );
}

import { db } from '@/database/db';
import { DELETE_ORDER_SYNC_PROCESS, EDIT_ORDER_SYNC_PROCESS } from '@/database/schema';
import { deleteEditBase } from '@/database/tables/orders/editBaseTable';
import { waitingClientDetails } from '@/database/tables/orders/waitingClientDetailsTable';
import { deleteWaitingTitleCompany } from '@/database/tables/orders/waitingTitleCompanyTable';
import { fetchSyncById, giveUpSync, type SyncRow, updateSync } from '@/database/tables/syncTable';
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

/** An unsent create may be at the office all the same, if its response was lost. */
const isOrderAtOffice = (uuid: string) => isAtOffice((key) => recordUrl(getOrderBaseUrl(key), uuid));

/**
 * For an order that was deleted locally before this row was pushed. The queued delete is dropped too, unless the
 * office has the order.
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
 * Completes an accepted push: the office's version replaces the local rows. If the user has edited the order
 * meanwhile, the row stays queued with `sent` as its base. Without `office`, only `orderId` is updated and the
 * next pull brings the rest.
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
    await waitingClientDetails.remove(uuid, tx);
    await deleteEditBase(uuid, tx);
    // No `now` means that the order was deleted locally meanwhile; its delete is queued.
    if (now && office) await storeOfficeOrder(office, tx);
    return 'settled';
  });
}

/** Reloads the order after an accepted response. If that had no `id`, the reload decides whether it was stored. */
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
  // If the answer is lost, the office may work on the order before the next try, which must not undo that.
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
    const office = await fetchOfficeOrder(request.orderUUID);
    // An earlier try was stored and has been deleted since: its UUID stays taken, so no further try can succeed.
    if (office === null) return giveUp(row);
    // With an edit row the order counts as known to the office, also when the edit fails: it needs its number first.
    const orderId = office?.order.orderId;
    if (!orderId) return 'waits';
    // An earlier try was stored: what the user has changed since the first one goes as an edit.
    const edit = { ...row, intId: orderId, process: EDIT_ORDER_SYNC_PROCESS };
    await db.writeTransaction(async (tx) => {
      await moveProvisionalOrder(request.orderUUID, orderId, tx);
      await updateSync(edit, tx);
    });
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

import { db } from '@/database/db';
import {
  CREATE_ORDER_SYNC_PROCESS,
  DELETE_ORDER_SYNC_PROCESS,
  EDIT_ORDER_SYNC_PROCESS,
} from '@/database/schema';
import { deleteEditBase } from '@/database/tables/orders/editBaseTable';
import { unsentChanges } from '@/database/tables/orders/unsentChangesTable';
import { waitingClientDetails } from '@/database/tables/orders/waitingClientDetailsTable';
import { deleteWaitingTitleCompany } from '@/database/tables/orders/waitingTitleCompanyTable';
import { fetchSyncById, giveUpSync, type SyncRow, updateSync } from '@/database/tables/syncTable';
import { logError, logInfo } from '@/foundation/logger';
import { getOrderBaseUrl, OfficeRequestError } from '@/foundation/office/apiClient';
import { officePost, officePut, recordUrl, reject, unchecked } from '@/foundation/office/officeRequest';
import { fetchOfficeOrder, type OfficeOrder, storeOfficeOrder } from '@/orders/details/officeOrder';
import {
  changedFields,
  FIELD_NAMES,
  isSameOrder,
  mergeEdit,
  noteSentFields,
  readEditBase,
  setEditBase,
} from '@/orders/offline/editBase';
import { bringUpToDate } from '@/orders/offline/heldEdit';
import { moveProvisionalOrder } from '@/orders/offline/moveProvisionalOrder';
import { type OfficeVersion, officeOrderRequest } from '@/orders/offline/officeOrderRequest';
import {
  describeFields,
  forgetRefusal,
  namesOf,
  noteUnsent,
  readUnsentChanges,
} from '@/orders/offline/unsentChanges';
import { waitingOrderRequest } from '@/orders/offline/waitingOrderRequest';
import { messagesOf, saysOrderExists } from '@/orders/requests/acceptedAnswer';
import { lookAtOffice } from '@/orders/requests/lookAtOffice';
import type { EditOrderRequestType } from '@/orders/requests/orderBody';
import { deleteInspection, type OrderAnswer } from '@/orders/requests/orderWrites';
import { retiredRecords } from '@/orders/requests/retiredRecords';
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

interface Accepted {
  /** The request as the phone had it, which the next edit is compared with. */
  sent: EditOrderRequestType;
  answer: OrderAnswer;
  /** Whether it went without its fees and coupons, since the office has retired one. */
  lacksFees?: boolean;
}

/**
 * Completes an accepted push: the office's version replaces the local rows. If the user has edited the order
 * meanwhile, the row stays queued with `sent` as its base. Without `office`, only `orderId` is updated and the
 * next pull brings the rest.
 */
async function settle(
  row: SyncRow,
  { sent, lacksFees }: Accepted,
  orderId: number | undefined,
  office: OfficeOrder | undefined,
): Promise<PushOutcome> {
  return db.writeTransaction(async (tx) => {
    const uuid = String(row.id);
    const leftOut = lacksFees && (await describeFields(['fees'], sent, tx));
    await noteUnsent(uuid, { waiting: undefined, ...(leftOut && { leftOut, isSeen: false }) }, tx);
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

async function accept(row: SyncRow, accepted: Accepted): Promise<PushOutcome> {
  const office = await fetchOfficeOrder(accepted.sent.orderUUID);
  return settle(row, accepted, accepted.answer.orderId ?? office?.order.orderId, office);
}

async function giveUp(row: SyncRow): Promise<PushOutcome> {
  logError(`The office no longer knows order ${row.id}: its edit is dropped`, 'Sync Error');
  await giveUpSync(row);
  await deleteEditBase(String(row.id), db);
  await unsentChanges.remove(String(row.id));
  return 'lost';
}

/** Why the office does not take a change. */
interface Reason {
  /** UUIDs of the retired services and packages that the change itself names. Without any, the order at the office has one. */
  retired?: readonly string[];
  /** The office's own words about the request `sent`. */
  refusal?: string;
  sent?: EditOrderRequestType;
}

/**
 * The change can't be sent for now: the user will be told. What an edit has left alone follows `office`, the office's
 * version, since the edit may wait for days.
 */
async function hold(
  row: SyncRow,
  { retired = [], refusal, sent }: Reason,
  office?: OfficeVersion,
): Promise<PushOutcome> {
  const orderUUID = String(row.id);
  const isBooking = row.process === CREATE_ORDER_SYNC_PROCESS;
  logInfo(`Order ${orderUUID} ${refusal ? 'is refused' : 'names a retired service'}: its change waits`);
  const outcome = await db.writeTransaction(async (tx): Promise<PushOutcome> => {
    const [base, phone] = [
      await readEditBase(orderUUID, tx),
      await waitingOrderRequest(orderUUID, !isBooking, tx),
    ];
    if (!phone) return 'held';
    if (sent && !isSameOrder(phone, sent)) return 'again';
    const changed = base && !isBooking ? changedFields(base, phone) : [];
    const before = await readUnsentChanges(orderUUID, tx);
    const waiting = {
      isBooking,
      retired: await namesOf(retired, orderUUID, tx),
      refusal,
      values: await describeFields(changed, phone, tx),
    };
    // a new reason is shown again
    const isSeen = before?.isSeen && before.waiting?.refusal === refusal;
    await noteUnsent(orderUUID, { waiting, isSeen }, tx);
    return 'held';
  });
  if (office && outcome === 'held')
    await bringUpToDate(office).catch((error) => logError(`bringUpToDate ${orderUUID}: ${error}`));
  return outcome;
}

/** The office refuses the order that was sent. Without words of its own that may be an answer of something else. */
function refuse(
  row: SyncRow,
  sent: EditOrderRequestType,
  answer: OrderAnswer,
  office?: OfficeVersion,
): Promise<PushOutcome> | PushOutcome {
  const change = row.process === CREATE_ORDER_SYNC_PROCESS ? 'create' : 'edit';
  logError(`sync ${change} order error The office refuses order ${row.id}`);
  const refusal = messagesOf(answer);
  return refusal ? hold(row, { refusal, sent }, office) : 'waits';
}

/** With these the office refuses what a request asks for. Others concern the log-in, the address or the traffic. */
const REFUSING = [400, 403, 409, 422];

/** Takes a 4xx for an answer that refuses the order, if the office says why. */
function asRefusal(error: unknown): OrderAnswer {
  const { status = 0, answer } = error instanceof OfficeRequestError ? error : {};
  const refusal = REFUSING.includes(status) && messagesOf(answer);
  return refusal ? { errors: [refusal] } : reject(error);
}

/** As `sendChange`, for an order that waits. */
async function sendOrder(
  kind: 'create' | 'edit',
  { orderUUID }: EditOrderRequestType,
  send: () => Promise<OrderAnswer>,
) {
  const sent = await sendChange(kind, 'orders', orderUUID, send).catch(async (error) => {
    await forgetRefusal(orderUUID);
    throw error;
  });
  if (sent.is === 'there' || sent.is === 'unknown') await forgetRefusal(orderUUID);
  return sent;
}

const putOrder = (order: EditOrderRequestType) =>
  sendOrder('edit', order, () =>
    officePut<OrderAnswer, OrderAnswer>(
      'syncEditOrder',
      (key) => recordUrl(getOrderBaseUrl(key), order.orderUUID),
      order,
      { read: unchecked, onFailure: asRefusal, logText: 'sync edit order error ' },
    ),
  );

export async function syncEditOrder(row: SyncRow): Promise<PushOutcome> {
  const phone = await readRequest(row, true);
  if (!phone) return dropUnsent(row);
  const { orderUUID } = phone;
  const base = await readEditBase(orderUUID);
  const office = await officeOrderRequest(orderUUID);
  if (!office) {
    const look = await lookAtOffice('orders', orderUUID);
    return look.is === 'gone' ? giveUp(row) : 'waits';
  }
  if (office.unread.includes('services')) return hold(row, {}, office);
  const changed = base ? changedFields(base, phone) : FIELD_NAMES;
  const withoutFees = changed.filter((field) => field !== 'fees');
  let lacksFees = changed.includes('fees') && office.unread.includes('fees');
  if (base) await db.writeTransaction((tx) => noteSentFields(base, phone, tx));
  const merged = mergeEdit(lacksFees ? withoutFees : changed, phone, office.request);
  let sent = await putOrder(merged);
  if (sent.is === 'refused') {
    const retired = await retiredRecords(merged, office.request);
    if (retired.services.length > 0) return hold(row, { retired: retired.services }, office);
    if (retired.fees.length > 0) {
      lacksFees = true;
      sent = await putOrder(mergeEdit(withoutFees, phone, office.request));
    }
  }
  if (sent.is === 'stored') return accept(row, { sent: phone, answer: sent.answer, lacksFees });
  if (sent.is === 'gone') return giveUp(row);
  return sent.is === 'refused' ? refuse(row, phone, sent.answer, office) : 'waits';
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

const postOrder = (order: EditOrderRequestType) =>
  sendOrder('create', order, () =>
    officePost<OrderAnswer, OrderAnswer>('syncCreateOrder', getOrderBaseUrl, order, {
      read: unchecked,
      onFailure: asRefusal,
      logText: 'sync create order error ',
    }),
  );

/** Without these fees and coupons. */
const withoutFees = (order: EditOrderRequestType, retired: readonly string[]): EditOrderRequestType => ({
  ...order,
  fees: order.fees?.filter(({ id }) => !retired.includes(id)),
  coupons: order.coupons?.filter(({ cid }) => !retired.includes(cid)),
});

export async function syncCreateOrder(row: SyncRow): Promise<PushOutcome> {
  const request = await readRequest(row, false);
  if (!request) return dropUnsent(row);
  const { orderUUID } = request;
  // If the answer is lost, the office may work on the order before the next try, which must not undo that.
  await db.writeTransaction(async (tx) => {
    const base = await readEditBase(orderUUID, tx);
    await (base ? noteSentFields(base, request, tx) : setEditBase(request, tx));
  });
  let sent = await postOrder(request);
  const exists = sent.is === 'refused' && saysOrderExists(sent.answer);
  let lacksFees = false;
  if (sent.is === 'refused' && !exists) {
    const retired = await retiredRecords(request);
    if (retired.services.length > 0) return hold(row, { retired: retired.services });
    lacksFees = retired.fees.length > 0;
    if (lacksFees) sent = await postOrder(withoutFees(request, retired.fees));
  }
  if (sent.is === 'stored') return accept(row, { sent: request, answer: sent.answer, lacksFees });
  const look = exists ? await lookAtOffice('orders', orderUUID) : sent;
  if (look.is === 'there') return continueAsEdit(row, orderUUID, look.record.orderId);
  // The order of an earlier try has been deleted since: its UUID stays taken, so no further try can succeed.
  if (exists && look.is === 'gone') return giveUp(row);
  return sent.is === 'refused' && !exists ? refuse(row, request, sent.answer) : 'waits';
}

export const syncDeleteOrder = (row: SyncRow): Promise<PushOutcome> =>
  pushDelete(
    row,
    'orders',
    () => deleteInspection(String(row.id)),
    '==>syncDeleteOrder::failed to delete order',
  );

import { db } from '@/database/db';
import { moveProvisionalOrder } from '@/database/queries/provisionalNumbers';
import { DELETE_ORDER_SYNC_PROCESS, EDIT_ORDER_SYNC_PROCESS } from '@/database/schema';
import { fetchSyncById, giveUpSync, type SyncRow, updateSync } from '@/database/tables/syncTable';
import { logError, logInfo } from '@/foundation/logger';
import { getOrderBaseUrl } from '@/foundation/office/apiClient';
import { officePost, officePut, recordUrl, unchecked } from '@/foundation/office/officeRequest';
import { describe, orderTextOf } from '@/orders/offline/changeTexts';
import { fetchOfficeOrder, storeOfficeOrder } from '@/orders/offline/officeOrder';
import { NEVER_READ, officeOrderRequest } from '@/orders/offline/officeOrderRequest';
import { recordOlderChanges } from '@/orders/offline/olderChanges';
import { type FieldName, type Fields, layOver, PEOPLE, valuesOf } from '@/orders/offline/orderFields';
import { dropWaiting, writeAccepted } from '@/orders/offline/orderRows';
import { leaveReplaced } from '@/orders/offline/sharedPeople';
import {
  asKnownToOffice,
  bookingRequest,
  endRecord,
  entered,
  followPeople,
  isEmpty,
  readWaitingOrder,
  settledAt,
  storeWaitingOrder,
  type WaitingOrder,
  without,
  withoutAccepted,
} from '@/orders/offline/waitingOrder';
import { messagesOf, saysOrderExists } from '@/orders/requests/acceptedAnswer';
import { lookAtOffice } from '@/orders/requests/lookAtOffice';
import { withNewPeople } from '@/orders/requests/newPeople';
import { deleteInspection, type OrderAnswer } from '@/orders/requests/orderWrites';
import { retiredRecords } from '@/orders/requests/retiredRecords';
import { type PushOutcome, pushDelete } from './pushOutcome';
import { asRefusal, changeUnlessEdited, followOffice, sendOrder } from './sendOrder';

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
 * The office has taken what was entered. Its version replaces the local rows, under what the user has changed
 * meanwhile: then the row stays queued. Without an answer of the office the next pull brings its version.
 */
async function accept(
  row: SyncRow,
  record: WaitingOrder,
  answer?: OrderAnswer,
  leftOut?: string[],
): Promise<PushOutcome> {
  const { orderUUID } = record;
  const told = leftOut && { leftOut, isSeen: false };
  const order = (told || record.replaced) && { orderText: await orderTextOf(orderUUID) };
  const office = await fetchOfficeOrder(orderUUID);
  const orderId = answer?.orderId ?? office?.order.orderId;
  return db.writeTransaction(async (tx) => {
    const intId = orderId ?? row.intId;
    const now = await readWaitingOrder(orderUUID, tx);
    const rest =
      now && (await storeWaitingOrder({ ...withoutAccepted(now, entered(record)), ...order, ...told }, tx));
    const isDone = !rest || isEmpty(rest.changes);
    await updateSync(
      { ...row, intId, ...(isDone ? { synced: true } : { process: EDIT_ORDER_SYNC_PROCESS }) },
      tx,
    );
    // deleted locally meanwhile: its delete is queued
    if (!rest) return 'settled';
    if (isDone) await endRecord(rest, tx);
    if (orderId) await moveProvisionalOrder(orderUUID, orderId, tx);
    if (office) await storeOfficeOrder(office, tx);
    else if (!isDone) await writeAccepted(rest, entered(record), tx);
    return isDone ? 'settled' : 'again';
  });
}

const feesOf = ({ changes: { fees }, names }: WaitingOrder): Promise<string[]> =>
  describe({ changes: fees ? { fees } : {}, names });

async function giveUp(row: SyncRow): Promise<PushOutcome> {
  logError(`The office no longer knows order ${row.id}: its edit is dropped`, 'Sync Error');
  await db.writeTransaction(async (tx) => {
    await giveUpSync(row, tx);
    await dropWaiting(String(row.id), tx);
  });
  return 'lost';
}

/** The change can't be sent for now: the user will be told. */
async function hold(record: WaitingOrder, held: NonNullable<WaitingOrder['held']>): Promise<PushOutcome> {
  const reason = held.refusal ? 'is refused' : 'names a retired service';
  logInfo(`Order ${record.orderUUID} ${reason}: its change waits`);
  const outcome = await changeUnlessEdited(record, async ({ failed: _, ...now }, tx) => {
    // a new reason is shown again
    const isSeen = now.isSeen && now.held && now.held.refusal === held.refusal;
    await storeWaitingOrder({ ...now, held, isSeen }, tx);
    return 'held' as const;
  });
  if (outcome) await followOffice(record);
  return outcome ?? 'again';
}

/** The office refuses the order. Without words of its own that may be an answer of something else. */
function refuse(record: WaitingOrder, answer: OrderAnswer): Promise<PushOutcome> | PushOutcome {
  const change = record.isBooking ? 'create' : 'edit';
  logError(`sync ${change} order error The office refuses order ${record.orderUUID}`);
  const refusal = messagesOf(answer);
  return refusal ? hold(record, { retired: [], refusal }) : 'waits';
}

const readRecord = async ({ id }: SyncRow): Promise<WaitingOrder | undefined> => {
  await recordOlderChanges(String(id));
  return readWaitingOrder(String(id));
};

export async function syncEditOrder(row: SyncRow): Promise<PushOutcome> {
  const record = await readRecord(row);
  if (!record) return dropUnsent(row);
  const { orderUUID, author } = record;
  const fields = entered(record);
  // all of it was set back, or an earlier try has brought it to the office
  if (isEmpty(fields)) return accept(row, record);
  const office = await officeOrderRequest(orderUUID);
  if (!office) {
    const look = await lookAtOffice('orders', orderUUID);
    return look.is === 'gone' ? giveUp(row) : 'waits';
  }
  // What the office or a colleague makes of these fields later is not to be undone.
  const settled = without(settledAt(record, office.request), ...office.unread, ...NEVER_READ);
  if (!isEmpty(settled)) {
    const names = Object.keys(settled) as FieldName[];
    await changeUnlessEdited(record, (now, tx) =>
      writeAccepted({ ...now, changes: without(now.changes, ...names) }, settled, tx),
    );
    return 'again';
  }
  // Nor is what it makes of the people whose texts the user has changed.
  const followed = followPeople(record, office.request);
  if (followed !== record) {
    const replaced = PEOPLE.filter((role) => record.changes[role] && !followed.changes[role]);
    const there = Object.fromEntries(replaced.map((role) => [role, valuesOf(role, office.request)]));
    await changeUnlessEdited(record, async (now, tx) =>
      writeAccepted(await leaveReplaced(now, office.request, tx), there, tx),
    );
    return 'again';
  }
  if (office.unread.includes('services')) return hold(record, { retired: [] });
  const put = async (sent: Fields) => {
    // This asks the office. `sendOrder` then looks whether the user has changed the order meanwhile.
    const request = await withNewPeople({ ...layOver(office.request, sent), ...author });
    return sendOrder(record, sent, 'edit', () =>
      officePut<OrderAnswer, OrderAnswer>(
        'syncEditOrder',
        (key) => recordUrl(getOrderBaseUrl(key), orderUUID),
        request,
        { read: unchecked, onFailure: asRefusal, logText: 'sync edit order error ' },
      ),
    );
  };
  const acceptWithoutFees = async (answer?: OrderAnswer) => accept(row, record, answer, await feesOf(record));

  let lacksFees = Boolean(fields.fees) && office.unread.includes('fees');
  let sendable = lacksFees ? without(fields, 'fees') : fields;
  if (isEmpty(sendable)) return acceptWithoutFees();
  let sent = await put(sendable);
  if (sent.is === 'refused') {
    const retired = await retiredRecords(layOver(office.request, sendable), office.request);
    if (retired.services.length > 0) return hold(record, { retired: retired.services });
    if (sendable.fees && retired.fees.length > 0) {
      lacksFees = true;
      sendable = without(fields, 'fees');
      if (isEmpty(sendable)) return acceptWithoutFees();
      sent = await put(sendable);
    }
  }
  if (sent.is === 'stored')
    return lacksFees ? acceptWithoutFees(sent.answer) : accept(row, record, sent.answer);
  if (sent.is === 'again') return 'again';
  if (sent.is === 'gone') return giveUp(row);
  return sent.is === 'refused' ? refuse(record, sent.answer) : 'waits';
}

/**
 * An earlier try was stored: what the user has changed since goes as an edit. If it `isUnnoted`, nobody knows what it has
 * brought, and all goes that the office has otherwise.
 */
async function continueAsEdit(row: SyncRow, orderId: unknown, isUnnoted: boolean): Promise<PushOutcome> {
  // With an edit row the order counts as known to the office, also when the edit fails: it needs its number first.
  if (typeof orderId !== 'number') return 'waits';
  const orderUUID = String(row.id);
  const edit = { ...row, intId: orderId, process: EDIT_ORDER_SYNC_PROCESS };
  await db.writeTransaction(async (tx) => {
    const record = await readWaitingOrder(orderUUID, tx);
    if (record) await storeWaitingOrder(asKnownToOffice(isUnnoted ? { ...record, tries: [] } : record), tx);
    await moveProvisionalOrder(orderUUID, orderId, tx);
    await updateSync(edit, tx);
  });
  return syncEditOrder(edit);
}

export async function syncCreateOrder(row: SyncRow): Promise<PushOutcome> {
  const record = await readRecord(row);
  if (!record) return dropUnsent(row);
  const fields = entered(record);
  const post = async (sent: Fields) => {
    // before `sendOrder`, as for an edit
    const request = await withNewPeople(bookingRequest(record, sent));
    return sendOrder(record, sent, 'create', () =>
      officePost<OrderAnswer, OrderAnswer>('syncCreateOrder', getOrderBaseUrl, request, {
        read: unchecked,
        onFailure: asRefusal,
        logText: 'sync create order error ',
      }),
    );
  };
  let sent = await post(fields);
  let leftOut: string[] | undefined;
  if (sent.is === 'refused' && !saysOrderExists(sent.answer)) {
    const retired = await retiredRecords(bookingRequest(record, fields));
    if (retired.services.length > 0) return hold(record, { retired: retired.services });
    if (retired.fees.length > 0) {
      const { fees = [], coupons = [] } = fields.fees ?? {};
      leftOut = await feesOf(record);
      sent = await post({
        ...fields,
        fees: {
          fees: fees.filter(({ id }) => !retired.fees.includes(id)),
          coupons: coupons.filter(({ cid }) => !retired.fees.includes(cid)),
        },
      });
    }
  }
  if (sent.is === 'again') return 'again';
  if (sent.is === 'stored') return accept(row, record, sent.answer, leftOut);
  const exists = sent.is === 'refused' && saysOrderExists(sent.answer);
  const look = exists ? await lookAtOffice('orders', record.orderUUID) : sent;
  if (look.is === 'there')
    return continueAsEdit(row, look.record.orderId, exists && record.tries.length === 0);
  // The order of an earlier try has been deleted since: its UUID stays taken, so no further try can succeed.
  if (exists && look.is === 'gone') return giveUp(row);
  return look.is === 'refused' ? refuse(record, look.answer) : 'waits';
}

export const syncDeleteOrder = (row: SyncRow): Promise<PushOutcome> =>
  pushDelete(
    row,
    'orders',
    () => deleteInspection(String(row.id)),
    '==>syncDeleteOrder::failed to delete order',
  );

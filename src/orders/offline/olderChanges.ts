import { db } from '@/database/db';
import { CREATE_ORDER_SYNC_PROCESS, DELETE_ORDER_SYNC_PROCESS } from '@/database/schema';
import { fetchAgentById } from '@/database/tables/agentTable';
import { fetchLocalClientById } from '@/database/tables/clientTable';
import { fetchLocalOrderControlByOrderId } from '@/database/tables/company/orderControlTable';
import { fetchOrderById } from '@/database/tables/orders/orderTable';
import { fetchSyncById } from '@/database/tables/syncTable';
import { fetchUserByIntId } from '@/database/tables/userTable';
import { withoutUnread } from '@/orders/drafts/orderEditRequest';
import { readOrderDraft } from '@/orders/drafts/readOrderDraft';
import type { ContactRequest, EditOrderRequestType } from '@/orders/requests/orderBody';
import {
  CLEARABLE_FIELDS,
  controlFields,
  FURTHER_PHONES,
  filledFields,
} from '@/orders/requests/requestFields';
import { nameRecords } from './changeTexts';
import { type FieldName, fieldsOf, type PEOPLE, type Values, valuesOf } from './orderFields';
import { enter, newRecord, readWaitingOrder, storeWaitingOrder, without } from './waitingOrder';

/** Reads a record that earlier versions of the app kept for an order. Their tables may still be there. */
async function readOlder<Found>(
  table: string,
  column: string,
  orderUUID: string,
): Promise<Found | undefined> {
  const { rows: tables } = await db.run('SELECT 1 FROM sqlite_master WHERE name = ?', [table]);
  if (tables.length === 0) return undefined;
  const { rows } = await db.run(`SELECT ${column} AS record FROM ${table} WHERE orderuuid = ?`, [orderUUID]);
  return rows[0] && JSON.parse(String(rows[0].record));
}

/**
 * The order as the phone shows it, with what only the older tables have of it. What the phone can't name, as an agent of
 * another branch, is no part of the draft: it is as it was `before` the edit.
 */
async function readOlderRequest(
  orderUUID: string,
  before: Values,
): Promise<EditOrderRequestType | undefined> {
  const draft = await readOrderDraft(orderUUID, 'phone');
  const [order] = await fetchOrderById(orderUUID);
  const loaded = draft.EDIT_SETTINGS?.loaded;
  if (!order || !loaded?.request) return undefined;
  const [author] = order.createdById ? await fetchUserByIntId(order.createdById) : [];
  const title = await readOlder<Values>('WaitingTitleCompany', 'titleCompany', orderUUID);
  const details = await readOlder<ContactRequest>('WaitingClientDetails', 'details', orderUUID);
  // the draft has no answers but "Yes" and "No"
  const controls = controlFields(await fetchLocalOrderControlByOrderId(order.orderId));
  const request = { ...withoutUnread(loaded.request, loaded), ...controls };
  const person = async (key: (typeof PEOPLE)[number]): Promise<ContactRequest | undefined> => {
    const known = request[key]?.id || !order[key] ? request[key] : { id: order[key] };
    // the draft has one number of each
    const [row] = await (key === 'client' ? fetchLocalClientById : fetchAgentById)(known?.id ?? '');
    return known ? { ...known, ...filledFields(row, FURTHER_PHONES) } : undefined;
  };
  const client = await person('client');
  const { foundationTypeId: foundation } = request;
  // the steps of an edit leave out what is empty
  const emptied = CLEARABLE_FIELDS.filter((key) => before[key] && !request[key]);
  return {
    ...request,
    ...Object.fromEntries(emptied.map((key) => [key, ''])),
    ...title,
    client: client && { ...client, ...(details?.id === client.id && details) },
    buyersAgent: await person('buyersAgent'),
    sellersAgent: await person('sellersAgent'),
    orderTypeId: request.orderTypeId || (order.orderTypeId ? before.orderTypeId : ''),
    // "0" stands for none
    foundationTypeId:
      foundation === '0' ? (order.foundationTypeId ? before.foundationTypeId : undefined) : foundation,
    // the steps of an edit have no place on the map
    latitude: order.latitude || undefined,
    longitude: order.longitude || undefined,
    // an empty text would clear the office's date, which the phone may not have
    closingDate: request.closingDate || undefined,
    createdById: author?.id ?? request.createdById,
    createdDate: order.createdDate || request.createdDate,
  };
}

/**
 * Earlier versions of the app kept no record of what was entered. For an order that waits since then, it is made from
 * the phone's rows, with the fields that differ from those before its edit, if these were kept, or with all of them.
 * To be awaited before the order is sent or edited.
 */
export async function recordOlderChanges(orderUUID: string): Promise<void> {
  const [row] = (await fetchSyncById(orderUUID)).filter(
    ({ synced, process }) => !synced && process !== DELETE_ORDER_SYNC_PROCESS,
  );
  const isKnown = !row || (await readWaitingOrder(orderUUID)) || !(await fetchOrderById(orderUUID)).length;
  if (isKnown) return;
  type Base = { request: EditOrderRequestType; sent: FieldName[] };
  const base = await readOlder<Base>('EditBase', 'base', orderUUID);
  const request = await readOlderRequest(orderUUID, base?.request ?? {});
  if (!request) return;
  const isBooking = row.process === CREATE_ORDER_SYNC_PROCESS;
  const known = { ...newRecord(orderUUID), isBooking };
  // of the fields that were sent without an answer, nobody knows what the office has
  if (isBooking && base) known.tries = [without(fieldsOf(base.request), ...base.sent)];
  const record = enter(known, request, isBooking || !base ? undefined : { loaded: base.request });
  for (const name of base?.sent ?? []) record.changes[name] ??= { after: valuesOf(name, request) };
  await db.writeTransaction(async (tx) => {
    if (!(await readWaitingOrder(orderUUID, tx))) await storeWaitingOrder(await nameRecords(record, tx), tx);
  });
}

import { db, type Tx } from '@/database/db';
import * as names from '@/database/schema';
import { fetchAgentById } from '@/database/tables/agentTable';
import { fetchCouponById } from '@/database/tables/company/couponTable';
import { fetchFeeById } from '@/database/tables/company/feeTable';
import { fetchFoundationTypeById } from '@/database/tables/company/foundationTypeTable';
import { fetchOrderTypeById } from '@/database/tables/company/orderTypeTable';
import { fetchPackageById } from '@/database/tables/company/packageTable';
import { fetchServiceById } from '@/database/tables/company/serviceTable';
import { fetchStateById } from '@/database/tables/company/stateTable';
import { deleteEventByIntId, fetchEventsByOrderId, updateEvent } from '@/database/tables/eventTable';
import { fetchOrderById, updateOrder } from '@/database/tables/orders/orderTable';
import { fetchSyncById, updateSync } from '@/database/tables/syncTable';
import { fetchUserById } from '@/database/tables/userTable';
import { logError } from '@/foundation/logger';
import type { ContactRequest, EditOrderRequestType } from '@/orders/requests/orderBody';
import { FIELD_NAMES, type FieldName, fieldsChangedBy, mergeEdit, setEditBase } from './editBase';
import {
  addAppointment,
  columnsOf,
  enqueue,
  intIdOf,
  type OfflineOrder,
  resultOf,
  timesOf,
  writeParts,
} from './offlineOrder';
import { addOrUpdateAgent, addOrUpdateClient, named, type OrderIds } from './offlineOrderParts';
import { noteUnsent, readUnsentChanges } from './unsentChanges';
import { keepClientDetails } from './waitingClient';
import { waitingOrderRequest } from './waitingOrderRequest';

type Find = (uuid: string, tx: Tx) => Promise<object[]>;
type Check = (order: EditOrderRequestType, tx: Tx) => Promise<unknown>;

async function allNamed(find: Find, uuids: readonly (string | undefined)[], tx: Tx): Promise<void> {
  for (const uuid of uuids) if (uuid) await named(find, uuid, tx);
}

/** For the fields that name records of the company. Each throws when the phone lacks one, as it does another branch's. */
const CHECKS: Partial<Record<FieldName, Check>> = {
  orderTypeId: ({ orderTypeId }, tx) => intIdOf(fetchOrderTypeById, orderTypeId, tx),
  foundationTypeId: ({ foundationTypeId }, tx) => intIdOf(fetchFoundationTypeById, foundationTypeId, tx),
  inspector1Id: ({ inspector1Id }, tx) => intIdOf(fetchUserById, inspector1Id, tx),
  address: ({ state }, tx) => intIdOf(fetchStateById, state, tx),
  services: async ({ packageId, servicesId = [] }, tx) => {
    await allNamed(fetchPackageById, [packageId], tx);
    await allNamed(fetchServiceById, servicesId, tx);
  },
  fees: async ({ fees = [], coupons = [] }, tx) => {
    // a retired fee has a price, but no UUID
    for (const { id, price } of fees) if (id || price) await named(fetchFeeById, id, tx);
    const couponIds = coupons.map(({ cid }) => cid);
    await allNamed(fetchCouponById, couponIds, tx);
  },
};

export async function storableFields(order: EditOrderRequestType, tx: Tx): Promise<FieldName[]> {
  const fields: FieldName[] = [];
  for (const field of FIELD_NAMES)
    if (
      await Promise.resolve(CHECKS[field]?.(order, tx)).then(
        () => true,
        () => false,
      )
    )
      fields.push(field);
  return fields;
}

/** The tables of the fees and coupons, each with that of the records to which they refer. */
const CHARGES = [
  [names.TABLE_ORDER_FEE, 'feeId', names.TABLE_FEE, 'feeId'],
  [names.TABLE_ORDER_COUPON, 'couponId', names.TABLE_COUPON, 'intId'],
] as const;
export const CHOICES = [
  [names.TABLE_ORDER_SERVICE, 'serviceId', 'serviceuuid', names.TABLE_SERVICE, 'sid'],
  [names.TABLE_ORDER_PACKAGE, 'packageId', 'packageuuid', names.TABLE_PACKAGE, 'pid'],
] as const;

interface Rewriting {
  /** Records of the company in the other fields are left as they are. */
  fields: readonly FieldName[];
  /**
   * The services and packages that the edit may remove although the phone has no record of them. All others were not
   * shown, so the user can't have removed them.
   */
  shown?: readonly (string | undefined)[] | 'all';
}

/** Removes the services and the package that the request does not name. Gives the request without those that stay. */
async function removeChoices<Order extends EditOrderRequestType>(
  order: Order,
  orderId: number,
  shown: Rewriting['shown'] = [],
  tx: Tx,
): Promise<Order> {
  const wanted = [...(order.servicesId ?? []), order.packageId];
  const kept = new Set<unknown>();
  for (const [table, column, uuid, from, key] of CHOICES) {
    await tx.run(
      `DELETE FROM ${table} WHERE orderId = ?1 AND ${uuid} <> '' AND ${uuid} NOT IN (SELECT value FROM json_each(?2))
       AND (?3 = 'all' OR ${column} IN (SELECT ${key} FROM ${from}) OR ${uuid} IN (SELECT value FROM json_each(?4)))`,
      [
        orderId,
        JSON.stringify(wanted.filter(Boolean)),
        shown === 'all' ? shown : '',
        JSON.stringify(shown === 'all' ? [] : shown.filter(Boolean)),
      ],
    );
    const { rows } = await tx.run(`SELECT ${uuid} AS uuid FROM ${table} WHERE orderId = ?`, [orderId]);
    for (const row of rows) kept.add(row.uuid);
  }
  return {
    ...order,
    servicesId: order.servicesId?.filter((uuid) => !kept.has(uuid)),
    packageId: kept.has(order.packageId) ? undefined : order.packageId,
  };
}

/** An agent who is not in the phone's database was not shown either, and stays. */
async function agentAfterEdit(
  contact: ContactRequest | null | undefined,
  before: string | null,
  tx: Tx,
): Promise<string> {
  if (contact) return (await addOrUpdateAgent(contact, tx))?.id ?? contact.id ?? '';
  return before && (await fetchAgentById(before, tx)).length === 0 ? before : '';
}

/** Writes the request over the rows of the order. Undefined when the order is not in the phone's database. */
export async function rewrite(
  order: EditOrderRequestType,
  { fields, shown }: Rewriting,
  tx: Tx,
): Promise<OrderIds | undefined> {
  const [before] = await fetchOrderById(order.orderUUID, tx);
  if (!before) return undefined;
  // other appointments of the order have a title
  const event = (await fetchEventsByOrderId(before.orderId, tx)).find(({ title }) => !title);
  const ids = { orderId: before.orderId, id: before.id };
  const has = (field: FieldName) => fields.includes(field);

  const client = order.client && (await addOrUpdateClient(order.client, tx));
  const fees = has('fees') ? order.fees : undefined;
  for (const [table, column, from, key] of fees ? CHARGES : [])
    await tx.run(`DELETE FROM ${table} WHERE orderId = ? AND ${column} IN (SELECT ${key} FROM ${from})`, [
      ids.orderId,
    ]);
  const parts = has('services')
    ? await removeChoices(order, ids.orderId, shown, tx)
    : { ...order, servicesId: undefined, packageId: undefined };
  await writeParts({ ...parts, fees, coupons: fees && order.coupons }, ids, tx);
  const clientId = client?.id ?? order.client?.id ?? before.client;
  await keepClientDetails(ids.id, { ...order.client, id: clientId }, tx);

  const columns = await columnsOf(
    {
      ...order,
      orderTypeId: has('orderTypeId') ? order.orderTypeId : undefined,
      foundationTypeId: has('foundationTypeId') ? order.foundationTypeId : undefined,
      inspector1Id: has('inspector1Id') ? order.inspector1Id : undefined,
      state: has('address') ? order.state : undefined,
    },
    tx,
  );
  const isCancelled = order.isCancelled === undefined ? before.isCancelled : Boolean(order.isCancelled);
  // Columns for which the request has no value stay.
  const given = Object.fromEntries(Object.entries(columns).filter(([, value]) => value !== undefined));
  await updateOrder(
    {
      ...before,
      ...given,
      isCancelled,
      ...(has('foundationTypeId') && { foundationTypeId: columns.foundationTypeId }),
      client: clientId,
      buyersAgent: await agentAfterEdit(order.buyersAgent, before.buyersAgent, tx),
      sellersAgent: await agentAfterEdit(order.sellersAgent, before.sellersAgent, tx),
    },
    tx,
  );
  // Only a scheduled order has an event. The calendar would show an unscheduled order with an event twice.
  if (isCancelled || !(order.scheduledDate ?? before.scheduledDate)) {
    if (event) await deleteEventByIntId(event.intId, tx);
  } else if (event) await updateEvent({ ...event, ...timesOf(order) }, tx);
  // The phone of a user who may not see all inspections lacks the events of others.
  else if (!before.scheduledDate || before.isCancelled)
    await addAppointment(order, ids.orderId, columns.inspector1 ?? before.inspector1, tx);
  return ids;
}

/** How an edit began. */
export interface BegunEdit {
  /** The request that would have left the order as the user saw it. */
  loaded: EditOrderRequestType;
  /** It was loaded from the office, and may be newer than the phone's rows. */
  isFromOffice: boolean;
  /** Fields that an unanswered save of this edit may have stored at the office. */
  sent?: FieldName[];
}

/** Writes a version of the office over the phone's rows, as far as the phone has the records, and makes it the base. */
async function startFrom(office: EditOrderRequestType, sent: FieldName[] | undefined, tx: Tx): Promise<void> {
  await rewrite(office, { fields: await storableFields(office, tx), shown: 'all' }, tx);
  const base = await waitingOrderRequest(office.orderUUID, true, tx);
  if (base) await setEditBase(base, tx, sent);
}

/** The request with what a sync has brought since the edit began, in the fields that the user left alone. */
async function withNewerFields(
  order: EditOrderRequestType,
  { loaded }: BegunEdit,
  tx: Tx,
): Promise<EditOrderRequestType> {
  const phone = await waitingOrderRequest(order.orderUUID, true, tx);
  if (!phone) return order;
  const changed = fieldsChangedBy(order, loaded);
  const newer = fieldsChangedBy(phone, loaded).filter((field) => !changed.includes(field));
  return mergeEdit(newer, phone, order);
}

async function edit(
  entered: EditOrderRequestType,
  begun: BegunEdit | undefined,
  tx: Tx,
): Promise<OfflineOrder | null> {
  const order = begun && !begun.isFromOffice ? await withNewerFields(entered, begun, tx) : entered;
  const { orderUUID } = order;
  const [waiting] = (await fetchSyncById(orderUUID, tx)).filter(
    ({ synced, process }) => !synced && process !== names.DELETE_ORDER_SYNC_PROCESS,
  );
  // A second edit before the next push keeps the base of the first.
  if (!waiting) {
    if (begun?.isFromOffice) await startFrom(begun.loaded, begun.sent, tx);
    else {
      const base = await waitingOrderRequest(orderUUID, true, tx);
      if (base) await setEditBase(base, tx);
    }
  }
  const fields = begun ? fieldsChangedBy(entered, begun.loaded) : FIELD_NAMES;
  const unsent = (await readUnsentChanges(orderUUID, tx))?.waiting;
  const retired = unsent?.retired.map(({ id }) => id) ?? [];
  const shown =
    waiting?.process === names.CREATE_ORDER_SYNC_PROCESS
      ? 'all'
      : [...retired, ...(begun?.loaded.servicesId ?? []), begun?.loaded.packageId];
  const ids = await rewrite(order, { fields, shown }, tx);
  if (!ids) return null;
  // The next sync tells whether the office takes it now.
  if (unsent?.refusal || (retired.length > 0 && fields.includes('services')))
    await noteUnsent(orderUUID, { waiting: undefined }, tx);
  if (!waiting) await enqueue(names.EDIT_ORDER_SYNC_PROCESS, ids, tx);
  else if (!waiting.uploadable) await updateSync({ ...waiting, uploadable: true }, tx);
  return { ...resultOf(order, ids), scheduledDate: order.scheduledDate };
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
    return await db.writeTransaction((tx) => edit(order, begun, tx));
  } catch (error) {
    logError(JSON.stringify((error as Error).message));
    return null;
  }
}

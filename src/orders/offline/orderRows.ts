/**
 * The rows of an order that waits: as the office has them, and over these what the user has entered. So a change is taken
 * back by not writing it again, never by writing what was there before it.
 */
import type { Row, Tx } from '@/database/db';
import { makeRoom, nextNumber } from '@/database/queries/provisionalNumbers';
import * as names from '@/database/schema';
import { fetchFoundationTypeById } from '@/database/tables/company/foundationTypeTable';
import { fetchOrderTypeById } from '@/database/tables/company/orderTypeTable';
import { fetchStateById } from '@/database/tables/company/stateTable';
import {
  deleteEventByIntId,
  fetchEventsByOrderId,
  smartInsertEvent,
  updateEvent,
} from '@/database/tables/eventTable';
import { fetchOrderById, type OrderRow, updateOrder } from '@/database/tables/orders/orderTable';
import { fetchUserById } from '@/database/tables/userTable';
import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { insertRows } from '@/platform/sqlite';
import { newUuid } from '@/platform/uuid';
import { setOrderControls, writeFees, writePerson, writeServices } from './offlineOrderParts';
import { type CopiedKey, copiedFrom, type FieldName, type Fields, type Values } from './orderFields';
import { takeBackPeople } from './sharedPeople';
import {
  entered,
  type OrderRows,
  readWaitingOrder,
  removeWaitingOrder,
  storeWaitingOrder,
  type WaitingOrder,
} from './waitingOrder';

/** The notes are no part of an edit. */
const PARTS = names.ORDER_PARTS.filter((table) => table !== names.TABLE_ORDER_NOTE);

export async function readRows(orderUUID: string, tx: Tx): Promise<OrderRows | undefined> {
  const [order] = await fetchOrderById(orderUUID, tx);
  if (!order) return undefined;
  const parts: OrderRows['parts'] = {};
  for (const table of PARTS)
    parts[table] = (await tx.run(`SELECT * FROM ${table} WHERE orderId = ?`, [order.orderId])).rows;
  return { order, parts };
}

/** Meanwhile the order may have got another number, and a report (`rwSync`). */
export async function putBack({ order, parts }: OrderRows, tx: Tx): Promise<void> {
  const [now] = await fetchOrderById(order.id, tx);
  if (!now) return;
  const { orderId } = now;
  await updateOrder({ ...order, orderId, rwSync: undefined }, tx);
  for (const table of PARTS) {
    const rows = (parts[table] ?? []).map(({ localId: _, ...row }): Row => ({ ...row, orderId }));
    await tx.run(`DELETE FROM ${table} WHERE orderId = ?`, [orderId]);
    await makeRoom(table, rows, tx);
    // a later version of the app may have dropped one
    const known = await tx.run('SELECT name FROM pragma_table_info(?)', [table]);
    const columns = known.rows.map(({ name }) => String(name)).filter((name) => rows[0] && name in rows[0]);
    await insertRows(
      tx,
      table,
      columns,
      rows.map((row) => columns.map((column) => row[column] ?? null)),
    );
  }
}

type Columns = { [Column in keyof OrderRow]?: unknown };
type Write = (values: Values, order: OrderRow, tx: Tx) => Promise<Columns> | Columns;

/** "" clears the column. One that the phone can't name, as that of another branch, leaves it as it is. */
const intIdOf = async (
  find: (uuid: string, tx: Tx) => Promise<{ intId: number | null }[]>,
  uuid: string | undefined,
  tx: Tx,
) => (uuid === '' ? null : uuid && (await find(uuid, tx))[0]?.intId);

/** For what has rows of its own. */
const part =
  (write: (values: Values, order: OrderRow, tx: Tx) => Promise<void>): Write =>
  async (values, order, tx) => {
    await write(values, order, tx);
    return {};
  };
const controls = part((values, { orderId }, tx) => setOrderControls(orderId, values, tx));

/** The columns that each field fills, besides those that are copied. Parts of an order are written at once. */
const WRITES: Record<Exclude<FieldName, CopiedKey>, Write> & Partial<Record<FieldName, Write>> = {
  salesPrice: ({ salesPrice }) => ({ salesPrice: Number(salesPrice) }),
  squareFeet: ({ squareFeet }) => ({ squareFeet: String(squareFeet || 0) }),
  orderTypeId: async ({ orderTypeId }, _, tx) => ({
    orderTypeId: await intIdOf(fetchOrderTypeById, orderTypeId, tx),
  }),
  foundationTypeId: async ({ foundationTypeId: uuid }, _, tx) => ({
    foundationTypeId: await intIdOf(fetchFoundationTypeById, !uuid || uuid === '0' ? '' : uuid, tx),
  }),
  inspector1Id: async ({ inspector1Id }, _, tx) => ({
    inspector1: await intIdOf(fetchUserById, inspector1Id, tx),
  }),
  address: async ({ state }, _, tx) => ({ state: await intIdOf(fetchStateById, state, tx) }),
  // every request stamps the date anew: one that is on the schedule keeps its own
  schedule: ({ scheduledDate, isInProgress }, order) =>
    scheduledDate && order.scheduledDate ? {} : { scheduledDate, isInProgress: isInProgress === 1 },
  // an edit can only replace the client
  client: async ({ client }, _, tx) => ({ client: (await writePerson('client', client, tx)) || undefined }),
  buyersAgent: async ({ buyersAgent }, _, tx) => ({
    buyersAgent: await writePerson('buyersAgent', buyersAgent, tx),
  }),
  sellersAgent: async ({ sellersAgent }, _, tx) => ({
    sellersAgent: await writePerson('sellersAgent', sellersAgent, tx),
  }),
  services: part(writeServices),
  fees: part(writeFees),
  gateCode: controls,
  alarmCode: controls,
  lockboxCode: controls,
  utilitiesOn: controls,
  clientAttending: controls,
  occupied: controls,
  // only the record has it
  titleCompany: () => ({}),
};

/** When the appointment begins and ends. */
const timesOf = ({ date, duration }: OrderRow) => ({
  startDate: date,
  endDate: dayjs(date).add(Number(duration), 'minute').format(DATETIME_FORMAT),
});

/** Only a scheduled order has an appointment: with one, the calendar would show an unscheduled order twice. */
async function writeAppointment(order: OrderRow, office: OrderRow | undefined, tx: Tx): Promise<void> {
  const isOn = ({ scheduledDate, isCancelled }: OrderRow) => Boolean(scheduledDate) && !isCancelled;
  // other appointments of the order have a title
  const event = (await fetchEventsByOrderId(order.orderId, tx)).find(({ title }) => !title);
  if (event && !isOn(order)) return void (await deleteEventByIntId(event.intId, tx));
  // it is in the first inspector's calendar
  const ownerId = office ? order.inspector1 : order.createdById;
  const times = timesOf(order);
  if (event) {
    const now = { ...event, ...times, ownerId: (office && ownerId) || event.ownerId };
    if (JSON.stringify(now) !== JSON.stringify(event)) await updateEvent(now, tx);
    return;
  }
  // The phone of a user who may not see all inspections lacks the events of others.
  if (!isOn(order) || (office && isOn(office))) return;
  const intId = await nextNumber(names.TABLE_EVENT, 'intId', tx);
  await smartInsertEvent([{ id: newUuid(), intId, orderId: order.orderId, ownerId, ...times }], tx);
}

/** Writes what was entered over the order's rows. */
export async function writeOver(
  orderUUID: string,
  fields: Fields,
  office: OrderRow | undefined,
  tx: Tx,
): Promise<void> {
  const [order] = await fetchOrderById(orderUUID, tx);
  if (!order) return;
  const columns: Columns = {};
  for (const [name, values] of Object.entries(fields) as [FieldName, Values][]) {
    Object.assign(columns, copiedFrom(values), await WRITES[name]?.(values, order, tx));
  }
  const given = Object.fromEntries(Object.entries(columns).filter(([, value]) => value !== undefined));
  const now = { ...order, ...given } as OrderRow;
  await updateOrder(now, tx);
  await writeAppointment(now, office, tx);
}

/** Takes the order's rows for the office's version, and writes what waits over them. */
export async function keepAsOffice(record: WaitingOrder, tx: Tx): Promise<void> {
  const { orderUUID } = record;
  const now = { ...record, office: await readRows(orderUUID, tx) };
  await storeWaitingOrder(now, tx);
  await writeOver(orderUUID, entered(now), now.office?.order, tx);
}

/** The office has taken these values, but its version could not be read: from now on they are part of what it has. */
export async function writeAccepted(record: WaitingOrder, accepted: Fields, tx: Tx): Promise<void> {
  const { orderUUID, office } = record;
  if (office) await putBack(office, tx);
  await writeOver(orderUUID, accepted, office?.order, tx);
  await keepAsOffice(record, tx);
}

/** For an order that is gone. */
export async function dropWaiting(orderUUID: string, tx: Tx): Promise<void> {
  const record = await readWaitingOrder(orderUUID, tx);
  if (record) await takeBackPeople(record, tx);
  await removeWaitingOrder(orderUUID, tx);
}

/** To be called after every change of an order's record; `before` is the record as it was written last. */
export async function writeWaiting(
  record: WaitingOrder,
  before: WaitingOrder | undefined,
  tx: Tx,
): Promise<void> {
  const { orderUUID, office } = record;
  if (office) await putBack(office, tx);
  // other orders share the people: their records are no part of `office`
  if (before) await takeBackPeople(before, tx, record);
  await writeOver(orderUUID, entered(record), office?.order, tx);
}

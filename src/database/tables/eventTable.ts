import { date, flag, integer, key, localId, type OfficeRecord, text } from '@/database/columns';
import { db, type Tx } from '@/database/db';
import { emptyDates } from '@/database/missingValues';
import { logged, officeTable, reader } from '@/database/officeTable';
import { TABLE_EVENT, TABLE_ORDER } from '@/database/schema';
import { toStoredDate } from '@/database/values';
import { INSPECTOR_FIELDS } from '@/foundation/constants/inspectorFields';
import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import type { Moment } from '@/foundation/format/dates';
import { readMany } from '@/platform/sqlite';

export const EVENT_TABLE_STRUCTURE = [
  localId,
  key(text('id')),
  key(integer('intId')),
  integer('ownerId'),
  integer('recurringId'),
  integer('isRecurring'),
  date('recurringDate'),
  integer('orderId'),
  integer('radonOrderId'),
  integer('radonAppointmentTypeId'),
  integer('radonEquipmentId'),
  date('startDate'),
  date('endDate'),
  text('title'),
  text('description'),
  flag('allDay'),
];

const columnNames = EVENT_TABLE_STRUCTURE.map(({ name }) => name);

const asStored = reader(EVENT_TABLE_STRUCTURE);

/** The place of an event comes with the office's record only: no column keeps it. */
const getEventRows = (records: readonly object[]) =>
  asStored(records).map((event, i) => ({
    ...event,
    location: (records[i] as OfficeRecord).location as string | null | undefined,
  }));
export type EventRow = ReturnType<typeof getEventRows>[number];

const events = officeTable({
  name: TABLE_EVENT,
  columns: EVENT_TABLE_STRUCTURE,
  logWord: 'event',
  logTexts: {
    insert: 'insertEvent error ',
    fetch: 'event fetchMatchingRecords error',
    update: 'update updateEvent error ',
  },
  toRecords: getEventRows,
  whenMissing: emptyDates,
});

export const updateEvent = events.update;
const eventsById = events.by<string>('id');
export const fetchEventById = (uuid: string, on?: Tx): Promise<EventRow[]> =>
  logged('fetch fetchEventById error ', eventsById(uuid, on));
export const fetchEventsByIntId = events.by<number>('intId');
export const fetchEventsByOrderId = events.by<number>('orderId');
export const fetchEventsByRadonOrderId = events.by<number>('radonOrderId');
export const deleteEventByIntId = events.deleteBy('intId');
export const deleteEventByRecurringId = events.deleteBy('recurringId');

const withStoredTimes = (event: OfficeRecord): OfficeRecord =>
  event.startDate && event.endDate
    ? { ...event, startDate: toStoredDate(event.startDate), endDate: toStoredDate(event.endDate) }
    : event;

/** Times may come in any form, also as date values. */
export const smartInsertEvent = (records: readonly object[], on?: Tx): Promise<void> =>
  events.smartInsert((records as readonly OfficeRecord[]).map(withStoredTimes), on);

/** Ends on a later day than it begins. Such events are few, and have an index of their own. */
export const IS_OVERNIGHT = 'substr(endDate, 1, 10) > substr(startDate, 1, 10)';

const inspects = (user: string) =>
  `SELECT 1 FROM ${TABLE_ORDER} WHERE ${user} IN (${INSPECTOR_FIELDS.join()})`;

/**
 * The condition of the events `e` that a calendar shows from one moment to another, as parts of the statement. One that
 * ends at the first moment is over by then. `user` is -1 for the calendar of all; a user's own has all his events but
 * the inspections of orders that he does not inspect. Who inspects no order at all sees these, too.
 */
export const isShown = (from: string, to: string, user: string) =>
  `(startDate BETWEEN ${from} AND ${to} OR ${IS_OVERNIGHT} AND startDate < ${from} AND endDate > ${from})
   AND (${user} < 0 OR ownerId = ${user} AND (
     coalesce(e.orderId, 0) <= 0 OR coalesce(title, '') <> ''
     OR EXISTS (${inspects(user)} AND orderId = e.orderId)
     OR NOT EXISTS (${inspects(user)})))`;

/**
 * The condition of the orders `o` that a user inspects beside the first inspector. The event of an inspection is the
 * first inspector's alone, and the phones of the others may lack it.
 */
export const isAssisted = (user: string) =>
  `${user} IN (${INSPECTOR_FIELDS.slice(1).join()}) AND o.isCancelled IS NOT 1 AND o.scheduledDate <> ''
   AND NOT EXISTS (SELECT 1 FROM ${TABLE_EVENT}
     WHERE orderId = o.orderId AND ownerId = ${user} AND coalesce(title, '') = '')`;

/** What stands in the columns of an event for such an order. */
const asEvent: Record<string, string> = {
  id: 'id',
  orderId: 'orderId',
  ownerId: 'inspector1',
  startDate: 'date',
  endDate: "datetime(date, ifnull(duration, 0) || ' minutes')",
};
const ASSISTED = `SELECT ${columnNames.map((name) => `${asEvent[name] ?? 'NULL'} AS ${name}`).join()}
  FROM ${TABLE_ORDER} o WHERE date BETWEEN ?1 AND ?2 AND ${isAssisted('?3')}`;

/** The events that a calendar shows on these days: those of a user, or all. */
export async function fetchEventBetweenDates(
  firstDay: Moment,
  lastDay: Moment,
  userIntId = -1,
  on: Tx = db,
): Promise<EventRow[]> {
  // a calendar asks for thousands: they leave SQLite as one text
  const select = `SELECT * FROM ${TABLE_EVENT} e WHERE ${isShown('?1', '?2', '?3')}`;
  const [from, to] = [firstDay.startOf('day'), lastDay.endOf('day')].map((at) => at.format(DATETIME_FORMAT));
  const rows = await readMany(on, columnNames, select, [from!, to!, userIntId]);
  if (userIntId > 0) rows.push(...(await readMany(on, columnNames, ASSISTED, [from!, to!, userIntId])));
  return getEventRows(rows);
}

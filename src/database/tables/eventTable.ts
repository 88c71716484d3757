import { date, flag, integer, key, localId, type OfficeRecord, text } from '@/database/columns';
import { db, type Tx, type Value } from '@/database/db';
import { emptyDates } from '@/database/missingValues';
import { logged, officeTable, reader } from '@/database/officeTable';
import { TABLE_EVENT } from '@/database/schema';
import { toStoredDate } from '@/database/values';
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

/**
 * The events that start on these days. With order ids only those of these orders, as order or as radon
 * order, and those that belong to none; with an owner only the owner's.
 */
export async function fetchEventBetweenDates(
  firstDay: Moment,
  lastDay: Moment,
  ownerIntId = -1,
  orderIds: readonly number[] = [],
  on: Tx = db,
): Promise<EventRow[]> {
  const conditions = ['startDate BETWEEN ? AND ?'];
  const args: Value[] = [
    firstDay.startOf('day').format(DATETIME_FORMAT),
    lastDay.endOf('day').format(DATETIME_FORMAT),
  ];
  if (orderIds.length > 0) {
    // one parameter for all ids: a statement takes only so many
    const isListed = 'IN (SELECT value FROM json_each(?))';
    conditions.push(
      `(orderId ${isListed} OR radonOrderId ${isListed} OR (orderId = 0 AND radonOrderId IS NULL))`,
    );
    const ids = JSON.stringify(orderIds);
    args.push(ids, ids);
  }
  if (ownerIntId !== -1) {
    conditions.push('ownerId = ?');
    args.push(ownerIntId);
  }
  // a calendar asks for thousands: they leave SQLite as one text
  const select = `SELECT * FROM ${TABLE_EVENT} WHERE ${conditions.join(' AND ')}`;
  return getEventRows(await readMany(on, columnNames, select, args));
}

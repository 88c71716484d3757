import { db, type Row, type Tx } from '@/database/db';
import { relatedRecords } from '@/database/queries/relatedRecords';
import { TABLE_USER } from '@/database/schema';
import { type EventRow, fetchEventBetweenDates } from '@/database/tables/eventTable';
import { EVENT } from '@/foundation/constants/appConstants';
import type { Moment } from '@/foundation/format/dates';
import { logError } from '@/foundation/logger';
import type { InspectionDetail } from '@/orders/details/inspectionDetail';
import { offlineOrderDetails } from '@/orders/details/offlineOrderDetails';
import { fetchClientById } from '@/people/fetchClientById';
import { network } from '@/platform/network';
import { type CalendarEvent, getCalendarEventType } from './calendarEventModel';
import { addressOf, readMoment } from './entryFields';

const readColors = (rows: Row[]) => rows as { intId: number; calendarBackgroundColor: string | null }[];

/** The calendar entries of events on the phone, with their whole orders. */
async function toLocalCalendarEvents(rows: readonly EventRow[], tx: Tx): Promise<CalendarEvent[]> {
  const orderIds = rows.flatMap(({ orderId, radonOrderId }) => [orderId || [], radonOrderId || []].flat());
  const details = await offlineOrderDetails([...new Set(orderIds)], tx);
  const orders = new Map(details.map((order) => [order.orderId, order]));
  const inspectors = details.map(({ inspector1id }) => inspector1id);
  const { colors } = await relatedRecords(tx, {
    colors: { table: TABLE_USER, column: 'intId', values: inspectors, read: readColors },
  });

  return rows.map((row) => {
    const type = getCalendarEventType(row);
    const order = orders.get(row.orderId ?? 0);
    const radonOrder = orders.get(row.radonOrderId ?? 0);
    return {
      id: row.id,
      intId: row.intId || undefined,
      type,
      recurringType: row.isRecurring || undefined,
      isRecurring: row.isRecurring ?? undefined,
      recurringId: row.recurringId || undefined,
      recurringDate: readMoment(row.recurringDate),
      startDate: readMoment(row.startDate),
      endDate: readMoment(row.endDate),
      allDay: row.allDay || undefined,
      title: row.title || undefined,
      description: row.description || undefined,
      ownerId: row.ownerId || undefined,
      orderId: row.orderId || undefined,
      radonOrderId: row.radonOrderId || undefined,
      radonAppointmentTypeId: row.radonAppointmentTypeId || undefined,
      radonEquipmentId: row.radonEquipmentId || undefined,
      order,
      radonOrder,
      inactive: (!order && !radonOrder?.scheduledDate && type !== EVENT) || undefined,
      address: addressOf(order ?? radonOrder),
      calendarBackgroundColor: colors.of(order?.inspector1id)[0]?.calendarBackgroundColor || undefined,
    };
  });
}

export async function toLocalCalendarEvent(row: EventRow): Promise<CalendarEvent> {
  const [event] = await db.readOnlyTransaction((tx) => toLocalCalendarEvents([row], tx));
  return event as CalendarEvent;
}

/**
 * Fetches the clients that are missing in the phone's database and stores them, so that the next load shows them. The
 * calendar itself never waits for the network.
 */
async function bringMissingClients(events: readonly CalendarEvent[]): Promise<void> {
  if (!network.current()?.connected) return;
  const orders = events.flatMap(({ order, radonOrder }) => [order, radonOrder]) as InspectionDetail[];
  const missing = orders.flatMap((order) => (order?.client ? [] : (order?.clientUUID ?? [])));
  for (const uuid of new Set(missing)) await fetchClientById(uuid);
}

async function fetchEventRows(firstDay: Moment, lastDay: Moment, userIntId: number): Promise<EventRow[]> {
  try {
    return await fetchEventBetweenDates(firstDay, lastDay, userIntId);
  } catch (error) {
    logError(`error in getLocalCalendarEventsFromDB : ${error}`);
    return [];
  }
}

/** The phone's events on these days, as calendar entries; -1 stands for all users. */
export async function getLocalCalendarEvents(
  firstDay: Moment,
  lastDay: Moment,
  userIntId = -1,
): Promise<CalendarEvent[]> {
  const rows = await fetchEventRows(firstDay, lastDay, userIntId);
  const events = await db.readOnlyTransaction((tx) => toLocalCalendarEvents(rows, tx));
  void bringMissingClients(events);
  return events;
}

import { db } from '@/database/db';
import { getLocalUnscheduledInspectionEvent } from '@/database/queries/unscheduledOrders';
import { TABLE_ORDER } from '@/database/schema';
import { DATE_FORMAT } from '@/foundation/format/dateFormats';
import type { Moment } from '@/foundation/format/dates';
import { logError } from '@/foundation/logger';
import { findOwner } from './calendarEntries';
import { fetchEventRows } from './localCalendarEvents';

async function withoutDuration(orderIds: readonly (number | null)[]): Promise<Set<unknown>> {
  const { rows } = await db.run(
    `SELECT orderId FROM ${TABLE_ORDER}
     WHERE orderId IN (SELECT value FROM json_each(?)) AND (duration > 0) IS NOT 1`,
    [JSON.stringify(orderIds)],
  );
  return new Set(rows.map(({ orderId }) => orderId));
}

/**
 * The dates of what `fetchEventData` gives, the earliest first, without reading the orders themselves. A date stands
 * there once for every entry.
 */
export async function getMarkedDatesObject(
  firstDay: Moment,
  lastDay: Moment,
  allUsers: boolean,
): Promise<string[]> {
  try {
    const owner = await findOwner(allUsers);
    if (owner === undefined) return [];
    const events = await fetchEventRows(firstDay, lastDay, owner);
    const left = await withoutDuration(events.map(({ orderId }) => orderId));
    const orders = await getLocalUnscheduledInspectionEvent(firstDay, lastDay, owner);
    return [
      ...events.flatMap(({ orderId, startDate }) => (left.has(orderId) ? [] : (startDate ?? []))),
      ...orders.map(({ date }) => String(date)),
    ]
      .map((date) => date.slice(0, DATE_FORMAT.length))
      .sort();
  } catch (error) {
    logError(`getMarkedDatesObject error : ${error}`);
    return [];
  }
}

/** What the week strip marks. */
export const getMarkedDates = (dates: readonly string[]): Record<string, { marked: true }> =>
  Object.fromEntries(dates.map((date) => [date, { marked: true }]));

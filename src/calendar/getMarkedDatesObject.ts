import { db } from '@/database/db';
import { TABLE_EVENT, TABLE_ORDER } from '@/database/schema';
import { INSPECTOR_PLACES } from '@/foundation/constants/inspectorPlaces';
import { DATE_FORMAT } from '@/foundation/format/dateFormats';
import type { Moment } from '@/foundation/format/dates';
import { logError } from '@/foundation/logger';
import { findOwner } from './calendarEntries';

const ON_DAY = "BETWEEN day.value || ' 00:00:00' AND day.value || ' 23:59:59'";
const INSPECTED = `SELECT 1 FROM ${TABLE_ORDER} WHERE ?2 IN (${INSPECTOR_PLACES.join()})`;

/** The rules of `fetchEventData` as one query, for the days in ?1 and the user in ?2 (-1 for all). */
const MARKED_DAYS = `SELECT day.value AS date FROM json_each(?1) day
  WHERE EXISTS (
    SELECT 1 FROM ${TABLE_EVENT} e
    WHERE e.startDate ${ON_DAY}
      AND (?2 < 0 OR e.ownerId = ?2 AND (
        (e.orderId = 0 AND e.radonOrderId IS NULL)
        OR EXISTS (${INSPECTED} AND orderId IN (e.orderId, e.radonOrderId))
        OR NOT EXISTS (${INSPECTED})))
      AND NOT EXISTS (SELECT 1 FROM ${TABLE_ORDER} WHERE orderId = e.orderId AND (duration > 0) IS NOT 1)
  ) OR EXISTS (
    SELECT 1 FROM ${TABLE_ORDER} o
    WHERE o.date ${ON_DAY} AND o.isCancelled IS NOT 1 AND coalesce(o.scheduledDate, '') = ''
      AND (?2 < 0 OR o.inspector1 = ?2)
  )`;

/** The dates on which `fetchEventData` gives entries, the earliest first. */
export async function getMarkedDatesObject(
  firstDay: Moment,
  lastDay: Moment,
  allUsers: boolean,
): Promise<string[]> {
  try {
    const owner = await findOwner(allUsers);
    if (owner === undefined) return [];
    const days: string[] = [];
    for (let day = firstDay; !day.isAfter(lastDay, 'day'); day = day.add(1, 'day'))
      days.push(day.format(DATE_FORMAT));
    const { rows } = await db.run(MARKED_DAYS, [JSON.stringify(days), owner]);
    return rows.map(({ date }) => String(date));
  } catch (error) {
    logError(`getMarkedDatesObject error : ${error}`);
    return [];
  }
}

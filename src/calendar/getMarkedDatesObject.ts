import { db } from '@/database/db';
import { TABLE_EVENT, TABLE_ORDER } from '@/database/schema';
import { isAssisted, isShown } from '@/database/tables/eventTable';
import { DATE_FORMAT } from '@/foundation/format/dateFormats';
import type { Moment } from '@/foundation/format/dates';
import { logError } from '@/foundation/logger';
import { findOwner } from './calendarEntries';

const MORNING = "day.value || ' 00:00:00'";
const NIGHT = "day.value || ' 23:59:59'";

/** The rules of `fetchEventData` as one query, for the days in ?1 and the user in ?2 (-1 for all). */
const MARKED_DAYS = `SELECT day.value AS date FROM json_each(?1) day
  WHERE EXISTS (
    SELECT 1 FROM ${TABLE_EVENT} e WHERE ${isShown(MORNING, NIGHT, '?2')}
      AND NOT EXISTS (SELECT 1 FROM ${TABLE_ORDER} WHERE orderId = e.orderId AND (duration > 0) IS NOT 1)
  ) OR EXISTS (
    SELECT 1 FROM ${TABLE_ORDER} o
    WHERE o.date BETWEEN ${MORNING} AND ${NIGHT} AND (
      o.isCancelled IS NOT 1 AND coalesce(o.scheduledDate, '') = '' AND (?2 < 0 OR o.inspector1 = ?2)
      OR o.duration > 0 AND ${isAssisted('?2')})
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

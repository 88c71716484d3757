import { getLocalUnscheduledInspectionEvent } from '@/database/queries/unscheduledOrders';
import type { Moment } from '@/foundation/format/dates';
import { logError } from '@/foundation/logger';
import { getData } from '@/foundation/storage/keyValueStorage';
import { findCompanyKey } from '@/foundation/storage/sessionGetters';
import { USER_ID_INT } from '@/foundation/storage/storageKeys';
import { withoutEmptyFields } from '@/orders/details/inspectionDetailFields';
import { mapUnscheduledInspectionToCalendarEvent, type UnscheduledInspection } from './calendarEventMappers';
import type { CalendarEvent } from './calendarEventModel';
import { getLocalCalendarEvents } from './localCalendarEvents';

/** The integer id of the user whose entries are read: -1 for all users, undefined when no user is signed in. */
export async function findOwner(allUsers: boolean): Promise<number | undefined> {
  const userIntId = (await findCompanyKey()) && Number(await getData(USER_ID_INT));
  if (!userIntId) return undefined;
  return allUsers ? -1 : userIntId;
}

/** Unscheduled orders as entries of the days for which they were ordered. */
async function fetchInspections(
  firstDay: Moment,
  lastDay: Moment,
  inspectorIntId: number,
): Promise<CalendarEvent[]> {
  const orders = await getLocalUnscheduledInspectionEvent(firstDay, lastDay, inspectorIntId);
  return orders.map((order) =>
    mapUnscheduledInspectionToCalendarEvent({
      ...withoutEmptyFields<UnscheduledInspection>(order),
      state: order.office.name,
    }),
  );
}

/** An inspection without a duration has no appointment yet. Events without an order are always shown. */
const hasDuration = ({ order }: CalendarEvent): boolean => !order || Number(order.duration) > 0;

/**
 * The calendar's entries for these days, read from the phone's database only: the appointments, then the
 * unscheduled orders. A failed read is logged, and its entries are missing.
 */
export async function fetchEventData(
  firstDay: Moment,
  lastDay: Moment,
  allUsers: boolean,
): Promise<CalendarEvent[]> {
  let entries: CalendarEvent[] = [];
  try {
    const owner = await findOwner(allUsers);
    if (owner === undefined) return [];
    entries = (await getLocalCalendarEvents(firstDay, lastDay, owner)).filter(hasDuration);
    return [...entries, ...(await fetchInspections(firstDay, lastDay, owner))];
  } catch (error) {
    logError(`fetchEventData error : ${error}`);
    return entries;
  }
}

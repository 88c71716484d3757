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

/** Whose appointments are asked for: -1 for everybody's, nothing while nobody is signed in. */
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

/** An inspection without a duration has no appointment yet; what belongs to no order stays. */
const hasDuration = ({ order }: CalendarEvent): boolean => !order || Number(order.duration) > 0;

/**
 * What the calendar shows on these days, always from the phone: the appointments, then the orders that lack
 * their time. What can't be read is logged and missing.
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

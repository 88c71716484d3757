import type { CalendarEvent, CalendarEventType } from '@/calendar/calendarEventModel';
import { OWNER_STACK_TYPE_INSPECTORS, OWNER_STACK_WEEK } from '@/foundation/constants/appConstants';
import * as routes from '@/foundation/constants/routeNames';
import { dayjs, type Moment } from '@/foundation/format/dates';
import { isOnline } from '@/foundation/isOnline';
import { moveTo, type Navigation } from '@/navigation/moves';
import * as helpers from '@/navigation/navigationHelpers';
import { tellUnableToLoad } from '@/navigation/tellUnableToLoad';
import { isKnownRadon } from '@/store/calendar/isKnownRadon';
import type { AppThunk } from '@/store/thunks';

type Opening = (navigation: Navigation, entry: CalendarEvent) => AppThunk<Promise<void>>;

const isAhead = (moment?: Moment | string) => Boolean(moment) && dayjs(moment).isAfter(dayjs());

const eventOf = ({ id, intId = 0, startDate }: CalendarEvent, screenName: string) => ({
  orderId: id,
  id: intId,
  isFuture: isAhead(startDate),
  screenName,
});

const openInspection: Opening = (navigation, { order, startDate }) =>
  helpers.navigateToInspection(navigation, {
    orderUUID: order?.id ?? '',
    orderIntId: order?.orderId ?? 0,
    isScheduled: Boolean(order?.scheduledDate),
    isFuture: isAhead(startDate),
  });

const openings: Record<CalendarEventType, Opening> = {
  SCHEDULED_INSPECTION: openInspection,
  UNSCHEDULED_INSPECTION: openInspection,
  RADON: (navigation, entry) => async (dispatch) => {
    const event = eventOf(entry, routes.RADON_DETAILS);
    const radon = {
      ...event,
      isFuture: event.isFuture || isAhead(entry.radonOrder?.date),
      isKnownRadon: await dispatch(isKnownRadon(entry.radonAppointmentTypeId)),
      orderUUID: entry.radonOrder?.id ?? '',
    };
    return dispatch(helpers.navigateToRadon(navigation, radon));
  },
  ANCILLARY_SERVICE: (navigation, entry) =>
    helpers.navigateToAncillaryService(navigation, eventOf(entry, routes.ANCILLARY_SERVICE_DETAIL)),
  EVENT: (navigation, entry) =>
    helpers.navigateToOtherEvent(navigation, eventOf(entry, routes.CALENDAR_EVENT_DETAIL)),
};

/** Opens the details of a calendar entry, or tells why that can't be. */
export const handleEventClick: Opening = (navigation, entry) => openings[entry.type](navigation, entry);

/**
 * Opens the company's list of appointments, which also has those without room in the timeline. It comes from the
 * office and needs a connection.
 */
export function openMoreAppointments(navigation: Navigation): void {
  const list = { tabActive: OWNER_STACK_TYPE_INSPECTORS, nameOfStat: OWNER_STACK_WEEK };
  if (isOnline()) moveTo(navigation, routes.LIST_OF_APPOINTMENTS_SCREEN, list);
  else tellUnableToLoad('the inspection');
}

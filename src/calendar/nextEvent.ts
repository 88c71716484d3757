import type { OfficeRecord } from '@/database/columns';
import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs, type Moment } from '@/foundation/format/dates';
import { getEventBaseUrl } from '@/foundation/office/apiClient';
import { expandEventsUrl } from '@/foundation/office/officeQueries';
import { nothing, officeGet } from '@/foundation/office/officeRequest';
import { findUserId } from '@/foundation/storage/sessionGetters';
import { toCalendarEvent } from './calendarEventMappers';
import type { CalendarEventType } from './calendarEventModel';
import { getKnownRadonTypeIds } from './radon/radonAppointmentTypes';

/** The user's latest past appointment. Without one every field is absent. */
interface LastEventModel {
  /** UUID of the event. */
  id?: string;
  intId?: number;
  orderId?: number;
  orderUUID?: string;
  radonOrderId?: number;
  radonOrderUUID?: string;
  date?: Moment;
  title?: string;
  address?: string;
  isRecurrence?: boolean;
  isScheduled?: boolean;
  isFuture?: boolean;
  /** Whether it is a radon appointment of a type that the app knows. */
  isKnownRadon?: boolean;
  type?: CalendarEventType;
}

/** The user's next appointment. */
export interface NextEventModel extends LastEventModel {
  startTime?: Moment;
  endTime?: Moment;
}

export function toNextEventModel(answer: OfficeRecord | undefined): NextEventModel {
  const event = answer && toCalendarEvent(answer);
  if (!event) return {};
  const { id, intId, orderId, radonOrderId, title, address, type, startDate, endDate } = event;
  return {
    id,
    intId,
    orderId,
    orderUUID: event.order?.id,
    radonOrderId,
    radonOrderUUID: event.radonOrder?.id,
    title,
    address,
    type,
    date: startDate,
    startTime: startDate,
    endTime: endDate,
    isRecurrence: Number(event.isRecurring) > 0,
    isScheduled: true,
    isFuture: startDate?.isAfter(dayjs()) ?? false,
    isKnownRadon: false,
  };
}

/** The user's first appointment after `from`: `{}` when there is none, undefined when the request fails. */
export async function getNextEvent(from: Moment): Promise<NextEventModel | undefined> {
  const userId = await findUserId();
  if (!userId) return undefined;
  const filter = `startDate ge {${from.format(DATETIME_FORMAT)}} and order/any{duration gt {0}} and user/any{id eq {${userId}}})`;
  return officeGet(
    'getNextEvent',
    (key) => `${getEventBaseUrl(key)}?$filter=${filter}&${expandEventsUrl}&$top=1&$orderby=startDate`,
    { onFailure: nothing, read: ([event]) => toNextEventModel(event) },
  );
}

export function toLastEventModel(
  answer: OfficeRecord | undefined,
  radonTypes: Parameters<typeof getKnownRadonTypeIds>[0],
): LastEventModel {
  const { startTime, endTime, ...event } = toNextEventModel(answer);
  if (!event.id) return event;
  const type = Number(answer?.radonAppointmentTypeId);
  return { ...event, isKnownRadon: type > 0 && getKnownRadonTypeIds(radonTypes).includes(type) };
}

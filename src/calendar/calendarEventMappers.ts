import type { OfficeRecord } from '@/database/columns';
import { EVENT, UNSCHEDULED_INSPECTION } from '@/foundation/constants/appConstants';
import { reportCrashlyticsError } from '@/foundation/crashReporting';
import { withoutEmptyFields } from '@/orders/details/inspectionDetailFields';
import { type CalendarEvent, type CalendarEventOrder, getCalendarEventType } from './calendarEventModel';
import { addressOfEvent, readMoment } from './entryFields';

type AnsweredOrder = Omit<CalendarEventOrder, 'state' | 'date' | 'scheduledDate'> & {
  date?: string;
  scheduledDate?: string;
  office?: { state?: { abbreviation?: string } };
};

function toCalendarEventOrder(answer: AnsweredOrder | undefined): CalendarEventOrder | undefined {
  if (!answer || Array.isArray(answer)) return undefined;
  return {
    ...answer,
    state: answer.office?.state?.abbreviation,
    scheduledDate: readMoment(answer.scheduledDate),
    date: readMoment(answer.date),
  };
}

type AnsweredEvent = Omit<CalendarEvent, 'order' | 'radonOrder'> & {
  order?: AnsweredOrder;
  radonOrder?: AnsweredOrder;
};

/** Reads an event of the office service. The answer's other fields are copied as they are. */
export function toCalendarEvent(answer: OfficeRecord): CalendarEvent | undefined {
  try {
    const event = withoutEmptyFields<AnsweredEvent>(answer);
    const type = getCalendarEventType(event);
    const order = toCalendarEventOrder(event.order);
    const radonOrder = toCalendarEventOrder(event.radonOrder);
    return {
      ...event,
      type,
      order,
      radonOrder,
      recurringType: event.isRecurring,
      recurringDate: readMoment(event.recurringDate),
      startDate: readMoment(event.startDate),
      endDate: readMoment(event.endDate),
      inactive: !order && !radonOrder?.scheduledDate && type !== EVENT,
      address: addressOfEvent({ ...event, order, radonOrder }),
    };
  } catch (error) {
    reportCrashlyticsError(error);
    return undefined;
  }
}

/** An unscheduled order from the phone's database. */
export interface UnscheduledInspection
  extends Omit<CalendarEventOrder, 'date' | 'scheduledDate' | 'id' | 'client'> {
  id: string;
  date?: string;
  scheduledDate?: string;
}

const unscheduledInspectionToCalendarEventOrder = (row: UnscheduledInspection): CalendarEventOrder => ({
  id: row.id,
  orderId: row.orderId,
  addressLine1: row.addressLine1,
  addressLine2: row.addressLine2,
  city: row.city,
  county: row.county,
  zip: row.zip,
  state: row.state,
  latitude: row.latitude,
  longitude: row.longitude,
  scheduledDate: readMoment(row.scheduledDate),
  date: readMoment(row.date),
});

/** The entry starts at the order's `date` and has the order's duration. */
export function mapUnscheduledInspectionToCalendarEvent(row: UnscheduledInspection): CalendarEvent {
  const order = unscheduledInspectionToCalendarEventOrder(row);
  return {
    id: row.id,
    type: UNSCHEDULED_INSPECTION,
    inactive: true,
    orderId: row.orderId,
    order,
    startDate: order.date,
    endDate: order.date?.add(row.duration ?? 0, 'minute'),
    address: addressOfEvent({ orderId: row.orderId, order }),
  };
}

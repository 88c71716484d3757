import {
  ANCILLARY_SERVICE,
  EVENT,
  EVENT_RECURRENCE_TYPES,
  NON_RECURRING,
  RADON,
  SCHEDULED_INSPECTION,
  UNSCHEDULED_INSPECTION,
} from '@/foundation/constants/appConstants';
import type { Moment } from '@/foundation/format/dates';
import type { Contact, InspectionDetail } from '@/orders/details/inspectionDetail';
import type { RadonEquipmentSchedule } from './radon/radonEquipmentSchedule';

export type CalendarEventType =
  | typeof SCHEDULED_INSPECTION
  | typeof UNSCHEDULED_INSPECTION
  | typeof RADON
  | typeof ANCILLARY_SERVICE
  | typeof EVENT;

/** The order of an entry, as part of an event from the office service. Fields that it does not send are absent. */
export interface CalendarEventOrder {
  id?: string;
  orderId?: number;
  addressLine1?: string;
  addressLine2?: string;
  city?: string;
  county?: string;
  zip?: string;
  state?: string;
  latitude?: number;
  longitude?: number;
  /** Absent while the order is unscheduled. */
  scheduledDate?: Moment;
  date?: Moment;
  /** In minutes. */
  duration?: number;
  client?: Contact;
}

/** One entry of the calendar, of any kind. A field without a value is absent, never null. */
export interface CalendarEvent {
  /** UUID of the event; of the order while that is unscheduled. */
  id: string;
  intId?: number;
  type: CalendarEventType;
  startDate?: Moment;
  endDate?: Moment;
  allDay?: boolean;
  /** Not a scheduled appointment: drawn faded. */
  inactive?: boolean;

  /** An inspection has none; an ancillary service of an order has one. */
  title?: string;
  description?: string;
  location?: string;
  address?: string;
  /** Integer id of the user whose event it is. */
  ownerId?: number;

  /** Integer ids of the inspection order and of the radon order. */
  orderId?: number;
  radonOrderId?: number;
  /** An `InspectionDetail` in entries from the phone's database. */
  order?: CalendarEventOrder | InspectionDetail;
  radonOrder?: CalendarEventOrder | InspectionDetail;

  /**
   * Both are the id in `EVENT_RECURRENCE_TYPES`. Without a recurrence, `isRecurring` may be 0 where the other is
   * absent.
   */
  isRecurring?: number;
  recurringType?: number;
  /** Integer id of the series' first event. */
  recurringId?: number;
  /** Last day of the series. */
  recurringDate?: Moment;

  radonAppointmentTypeId?: number;
  radonAppointmentTypeName?: string;
  radonEquipmentId?: number;
  /** The radon record of the appointment, once its details are loaded. */
  otherInfo?: RadonEquipmentSchedule;

  /** The first inspector's colour: six hexadecimal digits without "#", or "eeeeee" when none is chosen. */
  calendarBackgroundColor?: string;
  /** Moves apart the pins at the same spot of the map: 0, 0.5, 1 … */
  anchor?: number;
}

/** An entry with its box in the day view, in pixels. */
export interface DayViewCalendarEvent extends CalendarEvent {
  /** Its place among the day's entries when they are sorted by `byKind`. */
  index: number;
  top: number;
  left: number;
  width: number;
  height: number;
  /** False for an entry beyond the columns that are drawn. */
  display: boolean;
  backgroundColor: string;
  highlightColor: string;
  textColor: string;
}

/** The fields that decide an entry's type. Calendar entries, office events and database rows all have them. */
interface KindFields {
  orderId?: number | null;
  title?: string | null;
  inactive?: boolean;
  radonOrderId?: number | null;
  radonOrder?: unknown;
}

export function getCalendarEventType(event: KindFields): CalendarEventType {
  const isOfOrder = Number(event.orderId) > 0;
  if (isOfOrder && !event.title) return event.inactive ? UNSCHEDULED_INSPECTION : SCHEDULED_INSPECTION;
  if (event.radonOrderId && !Array.isArray(event.radonOrder)) return RADON;
  return isOfOrder ? ANCILLARY_SERVICE : EVENT;
}

/** The label of a recurrence; "" for an unknown one. */
export const getRecurringName = (recurringType?: number | null): string =>
  recurringType
    ? (EVENT_RECURRENCE_TYPES.find(({ id }) => id === recurringType)?.label ?? '')
    : NON_RECURRING;

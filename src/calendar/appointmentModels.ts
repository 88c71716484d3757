import type { OfficeRecord } from '@/database/columns';
import { dayjs, type Moment } from '@/foundation/format/dates';
import { toCalendarEvent } from './calendarEventMappers';
import type { CalendarEventType } from './calendarEventModel';
import { getKnownRadonTypeIds } from './radon/radonAppointmentTypes';

/** The user's last appointment. */
export interface LastEventModel {
  /** UUID of the event. */
  id: string;
  intId?: number;
  orderId?: number;
  orderUUID?: string;
  radonOrderId?: number;
  radonOrderUUID?: string;
  date?: Moment;
  address?: string;
  title?: string;
  isRecurrence: boolean;
  isScheduled: boolean;
  isFuture: boolean;
  isKnownRadon: boolean;
  type: CalendarEventType;
}

/** The user's next appointment. */
export interface NextEventModel extends LastEventModel {
  startTime?: Moment;
  endTime?: Moment;
}

/** Reads an event of the office service. Without one, or when it can't be read, all fields are absent. */
export function toNextEventModel(answer: OfficeRecord | undefined): Partial<NextEventModel> {
  const event = answer && toCalendarEvent(answer);
  if (!event) return {};
  const { id, intId, orderId, order, radonOrderId, radonOrder, title, address, type } = event;
  return {
    id,
    intId,
    orderId,
    orderUUID: order?.id,
    radonOrderId,
    radonOrderUUID: radonOrder?.id,
    date: event.startDate,
    address,
    title,
    isRecurrence: Number(event.isRecurring) > 0,
    isScheduled: true,
    isFuture: event.startDate?.isAfter(dayjs()) ?? false,
    isKnownRadon: false,
    type,
    startTime: event.startDate,
    endTime: event.endDate,
  };
}

export function toLastEventModel(
  answer: OfficeRecord | undefined,
  radonTypes: Parameters<typeof getKnownRadonTypeIds>[0],
): Partial<LastEventModel> {
  const { startTime: _, endTime: __, ...model } = toNextEventModel(answer);
  if (!model.id) return model;
  return {
    ...model,
    isKnownRadon: getKnownRadonTypeIds(radonTypes).includes(Number(answer?.radonAppointmentTypeId)),
  };
}

import type { Moment } from '@/foundation/dates';
import type { CalendarEventType } from './calendarEventModel';

/** The user's latest past appointment. Without one every field is absent. */
export interface LastEventModel {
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

import type { Moment } from '@/foundation/dates';
import type { InspectionDetail } from '@/orders/inspectionDetail';
import type { CalendarEventType } from './calendarEventModel';

export type PinColor = 'blue' | 'green' | 'yellow';

/** A numbered pin of the map. */
export interface MapEvent {
  /** Of the calendar entry. */
  id: string;
  orderUUID?: string;
  radonOrderUUID?: string;
  lat: number;
  long: number;
  startTime?: Moment;
  endTime?: Moment;
  /** "9:00 am - 10:30 am" */
  time: string;
  pinColor: PinColor;
  /** From 1. */
  pinSequence: number;
  address: string;
  summary: string;
  type: CalendarEventType;
  ownerId?: number;
  clientDisplay?: string;
  inspectionDetail?: InspectionDetail;
  /** Sets pins at one spot side by side: 0, 0.5, 1 … */
  anchor?: number;
}

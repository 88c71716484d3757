import { SHORT_TIME_FORMAT_12_HOUR } from '@/foundation/format/dateFormats';
import type { Moment } from '@/foundation/format/dates';
import type { InspectionDetail } from '@/orders/details/inspectionDetail';
import type { CalendarEvent, CalendarEventType } from './calendarEventModel';

type PinColor = 'blue' | 'green' | 'yellow';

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

/** Blue for an order, green for a radon order, yellow for what has no order. */
export function getPinColor({ orderId, radonOrder }: CalendarEvent): PinColor {
  if (orderId && orderId > 0) return 'blue';
  return radonOrder ? 'green' : 'yellow';
}

/** The order whose address is the entry's place. */
export const fetchOrder = ({ orderId, order, radonOrder }: CalendarEvent): CalendarEvent['order'] =>
  orderId && orderId > 0 ? order : radonOrder;

/** The title of an entry's box or card. */
export function summaryOf({ address, orderId, radonOrderId, title, intId }: CalendarEvent): string {
  if (address) return address;
  if (orderId) return `ORDER ID: ${orderId}`;
  if (radonOrderId) return `RADON ORDER ID: ${radonOrderId}`;
  return title || (intId ? `EVENT ID: ${intId}` : '');
}

export const toMapEvent = (
  event: CalendarEvent,
  address: { latitude?: number; longitude?: number },
  pinSequence: number,
  pinColor: PinColor,
): MapEvent => ({
  id: event.id,
  orderUUID: event.order?.id,
  radonOrderUUID: event.radonOrder?.id,
  lat: address.latitude ?? 0,
  long: address.longitude ?? 0,
  startTime: event.startDate,
  endTime: event.endDate,
  time: [event.startDate, event.endDate]
    .flatMap((moment) => moment?.format(SHORT_TIME_FORMAT_12_HOUR) ?? [])
    .join(' - '),
  pinColor,
  pinSequence,
  address: event.address ?? '',
  summary: summaryOf(event),
  type: event.type,
  ownerId: event.ownerId,
  clientDisplay: event.order?.client?.display,
});

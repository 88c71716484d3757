import { toStoredDate } from '@/database/values';
import { dayjs, type Moment } from '@/foundation/format/dates';
import { formatAddress } from '@/foundation/format/formatters';
import type { CalendarEvent } from './calendarEventModel';

/** Reads a date in any form in which the office or the phone keeps it; nothing for an empty one. */
export function readMoment(value: unknown): Moment | undefined {
  const text = toStoredDate(value);
  return text ? dayjs(text) : undefined;
}

export const addressOf = (order: CalendarEvent['order']): string | undefined =>
  order && formatAddress(order.addressLine1, order.addressLine2, order.city, order.zip, order.state);

/** An order's entry never shows the address of a radon order. */
export const addressOfEvent = ({ orderId, order, radonOrderId, radonOrder }: Partial<CalendarEvent>) =>
  (Number(orderId) > 0 ? addressOf(order) : Number(radonOrderId) > 0 ? addressOf(radonOrder) : '') ||
  undefined;

/** Whether the time of an order's draft still holds. */
import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs, type Moment } from '@/foundation/format/dates';
import { isRadonOnly } from '@/orders/drafts/appointmentType';
import type { OrderFilledData } from '@/orders/drafts/drafts';

/** It lay ahead when the user chose it, and does no longer. Who books 9:00 at 9:10 means it. */
export const hasPassedSince = (start: string | undefined, chosenAt: string | undefined, now: Moment) =>
  Boolean(start && chosenAt && chosenAt < start && start < now.format(DATETIME_FORMAT));

const PASSED = 'The inspection time has passed. Please choose another one.';
const OTHER_DURATION = 'The duration has changed. Please choose the inspection time again.';

/**
 * Why the user must choose the time again before the order can be sent. An order that was sent before may be stored
 * with its time.
 */
export function outdatedTime(order: OrderFilledData, now: Moment = dayjs()): string | undefined {
  const { timeSlot, chosenAt } = order.BOOK_INSPECTION_TIME;
  if (!timeSlot?.startTime || order.BOOKING?.orderUUID) return undefined;
  if (isRadonOnly(order)) return undefined;
  if (hasPassedSince(timeSlot.startTime, chosenAt, now)) return PASSED;
  const end = dayjs(timeSlot.startTime).add(Number(order.BOOK_INSPECTION_DURATION.duration), 'minute');
  return chosenAt && end.format(DATETIME_FORMAT) !== timeSlot.endTime ? OTHER_DURATION : undefined;
}

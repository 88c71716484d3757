/** Whether the time of an order's draft still holds. */
import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs, type Moment } from '@/foundation/format/dates';
import { isRadonOnly } from '@/orders/drafts/appointmentType';
import type { OrderFilledData } from '@/orders/drafts/drafts';

type ChosenTime = Pick<OrderFilledData['BOOK_INSPECTION_TIME'], 'timeSlot' | 'chosenAt'>;

/** When the user chose it, it lay ahead. Who books 9:00 at 9:10 means it. */
const layAhead = ({ timeSlot, chosenAt }: ChosenTime) =>
  Boolean(timeSlot?.startTime && chosenAt && chosenAt < timeSlot.startTime);
const isBefore = (time: string | null | undefined, now: Moment) =>
  Boolean(time && time < now.format(DATETIME_FORMAT));

/** The steps after the time may take longer than it lay ahead. */
export const hasBegunSince = (chosen: ChosenTime, now: Moment) =>
  layAhead(chosen) && isBefore(chosen.timeSlot?.startTime, now);
/** The inspection would be over by now. */
export const hasPassedSince = (chosen: ChosenTime, now: Moment) =>
  layAhead(chosen) && isBefore(chosen.timeSlot?.endTime, now);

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
  if (hasPassedSince({ timeSlot, chosenAt }, now)) return PASSED;
  const end = dayjs(timeSlot.startTime).add(Number(order.BOOK_INSPECTION_DURATION.duration), 'minute');
  return chosenAt && end.format(DATETIME_FORMAT) !== timeSlot.endTime ? OTHER_DURATION : undefined;
}

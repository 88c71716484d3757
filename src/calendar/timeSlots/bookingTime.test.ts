import { expect, it } from 'vitest';
import { dayjs } from '@/foundation/format/dates';
import type { OrderFilledData } from '@/orders/drafts/drafts';
import { outdatedTime } from './bookingTime';

const at = (time: string) => `2031-03-04 ${time}:00`;
const timeSlot = { startTime: at('17:00'), endTime: at('18:00') };

it.each<[string, Partial<OrderFilledData>, string, RegExp | undefined]>([
  ['an hour ahead', {}, at('16:00'), undefined],
  ['that has begun meanwhile', {}, at('17:59'), undefined],
  ['that is over', {}, at('18:01'), /^The inspection time has passed/],
  ['on the next morning', {}, '2031-03-05 08:00:00', /^The inspection time has passed/],
  [
    'chosen afterwards',
    { BOOK_INSPECTION_TIME: { timeSlot, chosenAt: at('17:10') } },
    at('17:20'),
    undefined,
  ],
  ['of a stored order', { BOOK_INSPECTION_TIME: { timeSlot } }, at('19:00'), undefined],
  ['that may be booked already', { BOOKING: { orderUUID: 'sent' } }, at('19:00'), undefined],
  ['of radon alone', { TYPE_OF_APPOINTMENT: { type: '3' } }, at('19:00'), undefined],
  [
    'for a duration that has grown',
    { BOOK_INSPECTION_DURATION: { duration: 240 } },
    at('16:00'),
    /^The duration/,
  ],
])('a time %s is asked for again: only if it does not hold', (_, steps, now, told) => {
  const order = {
    TYPE_OF_APPOINTMENT: {},
    BOOK_INSPECTION_DURATION: { duration: 60 },
    BOOK_INSPECTION_TIME: { timeSlot, chosenAt: at('15:00') },
    ...steps,
  } as OrderFilledData;
  const text = outdatedTime(order, dayjs(now));
  if (told) expect(text).toMatch(told);
  else expect(text).toBeUndefined();
});

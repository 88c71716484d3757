import { expect, it } from 'vitest';
import { ANCILLARY_SERVICE, EVENT, RADON } from '@/foundation/constants/appConstants';
import { dayjs } from '@/foundation/format/dates';
import { readableStartOf, timeRangeOf } from './agendaTimes';

const date = '2026-03-04 09:00:00';
const entry = { startTime: dayjs('2026-03-04 13:30:00'), endTime: dayjs('2026-03-04 14:00:00') };

it('a card tells from when to when', () => {
  expect(timeRangeOf({ date, duration: 120 })).toBe('9:00 am - 11:00 am');
  expect(timeRangeOf({ date }), 'no duration').toBe('9:00 am');
  expect(timeRangeOf({ date, duration: 1440 }), 'around the clock').toBe('N/A');
  for (const unknown of [{}, { date: 'soon', duration: 60 }]) expect(timeRangeOf(unknown)).toBe('N/A');
});

it('radon and ancillary services have their own times, other events none', () => {
  const order = { date, duration: 120 };
  expect(timeRangeOf(order, { ...entry, type: RADON })).toBe('1:30 pm - 2:00 pm');
  expect(timeRangeOf(order, { ...entry, type: ANCILLARY_SERVICE })).toBe('1:30 pm - 2:00 pm');
  expect(timeRangeOf(order, { ...entry, type: EVENT })).toBe('N/A');
});

it('an inspection is "Now" from its start to its end', () => {
  const at = (time: string) => readableStartOf({ date, duration: 60 }, dayjs(`2026-03-04 ${time}`));
  expect(at('06:54:30')).toBe('In 2h 5m');
  expect(at('09:59:00')).toBe('Now');
  expect(readableStartOf({}, dayjs()), 'without a date').toBe('N/A');
  expect(readableStartOf({ date: 'soon' }, dayjs())).toBe('');
});

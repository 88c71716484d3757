import { afterEach, expect, it, vi } from 'vitest';
import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import {
  getDateDurationReadableFormat,
  getDateRange,
  getIntervals,
  getTimeByInterval,
  getTimeslots,
  mergeDateTime,
} from './scheduleTimeHelpers';

afterEach(() => {
  vi.useRealTimers();
});

it.each([
  ['2026-12-22 12:05:30', 'In 2h 5m'],
  ['2026-12-22 10:00:59', 'In 0h 0m'],
  ['2026-12-22 10:00:00', 'In 0h 0m'],
  ['2026-12-22 09:59:59', 'Now'],
  // ended an hour ago
  ['2026-12-22 08:00:00', 'Dec 22'],
  ['2026-12-23 00:00:00', 'Tomorrow'],
  ['2026-12-24 00:00:00', 'Dec 24'],
  ['2026-12-21 23:00:00', 'Dec 21'],
  ['nothing', ''],
])('says when an hour from %s begins: %s', (start, expected) => {
  const begin = dayjs(start);
  const now = dayjs('2026-12-22 10:00:00');
  expect(getDateDurationReadableFormat(begin, begin.add(1, 'hour'), now)).toBe(expected);
});

it.each([
  ['2024-05-01', '2:30 pm', '2024-05-01 14:30:00'],
  ['2024-05-01 09:10:11', '12:05 AM', '2024-05-01 00:05:11'],
  ['2024-05-01', '12:00 PM', '2024-05-01 12:00:00'],
  ['2024-05-01', '14:30', '2024-05-01 14:30:00'],
  ['2024-05-01', 'noon', 'Invalid Date'],
])('puts %s at %s', (date, time, expected) => {
  expect(mergeDateTime(date, time).format(DATETIME_FORMAT)).toBe(expected);
});

it('offers durations up to eight hours and marks the selected one', () => {
  const labels = getIntervals(15, 60, '(Default duration)').map(({ label }) => label);
  expect(labels).toHaveLength(32);
  expect(labels.slice(0, 5)).toEqual([
    '15 Minutes',
    '30 Minutes',
    '45 Minutes',
    '1 Hour (Default duration)',
    '1 Hour 15 Minutes',
  ]);
  expect(getIntervals(30).at(-1)).toEqual({ label: '8 Hours', value: '480' });
  expect(getIntervals(25).at(-1)).toEqual({ label: '7 Hours 55 Minutes', value: '475' });
});

it.each([
  [15, 60, 92, '10:45 pm - 11:45 pm'],
  [15, 0, 96, '11:45 pm - 11:45 pm'],
  ['30', '30', 47, '11:00 pm - 11:30 pm'],
  [15, 120, 88, '9:45 pm - 11:45 pm'],
  [1500, 60, 1, '12:00 am - 1:00 am'],
])('offers a start every %s minutes for %s minutes: %i, the last %s', (step, duration, count, last) => {
  // in much of the world a day on which an hour is missing
  vi.useFakeTimers({ now: new Date(2026, 2, 29, 12) });
  const slots = getTimeslots(step, duration);
  expect([slots.length, slots.at(-1)?.label]).toEqual([count, last]);
});

it('a step that leads nowhere ends at once', () => {
  for (const step of [0, -15, Number.NaN])
    expect([getIntervals(step), getTimeslots(step, 60), getTimeByInterval(step)]).toEqual([[], [], []]);
  expect(getTimeByInterval(15)).toHaveLength(96);
  expect(getTimeByInterval(15).slice(47, 49)).toEqual(['11:45 am', '12:00 pm']);
});

it.each([
  ['2026-03-11', 'LastWeek', false, '2026-03-02 00:00:00', '2026-03-08 23:59:59', '3/2-3/8'],
  // asked on a Sunday, a week that begins with Sunday is the one before
  ['2026-03-15', 'ThisWeek', true, '2026-03-08 00:00:00', '2026-03-14 23:59:59', 'This Week'],
  ['2026-03-11', 'NextWeek', false, '2026-03-16 00:00:00', '2026-03-22 23:59:59', 'Next Week'],
])('on %s, %s is a week', (today, name, sundayFirst, first, last, label) => {
  vi.useFakeTimers({ now: dayjs(today).hour(12).toDate() });
  const range = getDateRange(name, sundayFirst)!;
  expect([range.startDate.format(DATETIME_FORMAT), range.endDate.format(DATETIME_FORMAT)]).toEqual([
    first,
    last,
  ]);
  expect(range.label).toBe(label);
  expect(getDateRange('Someday')).toBeUndefined();
});

import { expect, it } from 'vitest';
import { dayjs } from '@/foundation/format/dates';
import * as clock from './timeClock';

const on = (time: string) => `2026-03-02 ${time}`;
const now = dayjs(on('15:00:00'));
const closed = { id: 1, checkInDate: on('09:00:00'), checkOutDate: on('12:00:00') };
const onBreak = { id: 2, checkInDate: on('13:00:00'), lunchStartDate: on('14:00:00'), checkOutDate: null };

it("lists the day's moments and marks where the user stands", () => {
  const entries = clock.toTimeClockEntries([closed, onBreak], now);
  expect(entries.map(({ key, id, type, timeText }) => [key, id, type, timeText])).toEqual([
    [1, 1, 'TIME_CLOCK_IN', '9:00 am'],
    [2, 1, 'TIME_CLOCK_OUT', '12:00 pm'],
    [3, 2, 'TIME_CLOCK_IN', '1:00 pm'],
    [4, 2, 'RECENT_LUNCH_IN', '2:00 pm'],
  ]);
  expect(clock.getWorkedTime([closed, onBreak])).toEqual(['03', '00', '00']);
  expect(clock.toTimeClockEntries([onBreak], now.add(1, 'day')).some((entry) => entry.latestStatus)).toBe(
    false,
  );
});

it.each([
  ['no record', {}, 1],
  ['clocked in', { id: 1, checkInDate: on('09:00:00') }, 2],
  ['on a break', onBreak, 3],
  ['back without a start', { id: 1, checkInDate: on('09:00:00'), lunchStopDate: on('10:00:00') }, 4],
  ['clocked out', closed, 1],
])('%s: the buttons of view %i', (_, record, view) => {
  expect(clock.getTimeClockView(record)).toBe(view);
});

it('lets nobody clock in twice', () => {
  expect([{}, closed, onBreak].map(clock.validateTimeClockAllowed)).toEqual([true, true, false]);
});

it('no time is before the one before it, when a border has set the clock back', () => {
  const record = { id: 1, checkInDate: on('09:00:00') };
  const back = clock.stopBreak(clock.startBreak(record, dayjs(on('08:30:00'))), dayjs(on('08:40:00')));
  expect(clock.clockOut(back, 17, dayjs(on('08:50:00')))).toMatchObject({
    lunchStartDate: on('09:00:00'),
    checkOutDate: on('09:00:00'),
  });
  const afterMidnight: clock.TimeClockRecord = { id: 2, checkInDate: '2026-03-03 00:10:00' };
  expect(clock.clockOut(afterMidnight, 17, dayjs(on('23:50:00'))).checkOutDate).toBe('2026-03-03 00:10:00');
  const stored = { id: 3, checkInDate: on('09:00:00'), checkOutDate: on('07:40:00') };
  expect(clock.getWorkedTime([closed, stored])).toEqual(['03', '00', '00']);
});

it('a night inspection ends when the user clocks out, one that was forgotten when it began', () => {
  const record: clock.TimeClockRecord = { id: 1, checkInDate: on('22:30:00') };
  const outAt = (time: string) => clock.clockOut(record, 17, dayjs(`2026-03-03 ${time}`)).checkOutDate;
  expect([outAt('02:10:00'), outAt('08:00:00')]).toEqual(['2026-03-03 02:10:00', on('22:30:00')]);
});

it.each([
  ['the same day', now, 17, on('15:00:00')],
  ['a later day', now.add(1, 'day'), 17, on('17:00:00')],
  ['a later day, when work began after hours', now.add(1, 'day'), 12, on('14:00:00')],
  ['a later day without office hours', now.add(1, 'day'), Number.NaN, on('14:00:00')],
])('clocks out on %s and ends the open break', (_, moment, endHour, end) => {
  const kept = { ...onBreak };
  expect(clock.clockOut(onBreak, endHour, moment)).toEqual({
    ...kept,
    lunchStopDate: end,
    checkOutDate: end,
  });
  expect(onBreak).toEqual(kept);
});

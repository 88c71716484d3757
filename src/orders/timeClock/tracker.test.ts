import { expect, test } from 'vitest';
import { BREAK_STOP_VIEW, CLOCK_IN_VIEW, CLOCK_OUT_VIEW } from '@/foundation/constants/appConstants';
import { dayjs } from '@/foundation/format/dates';
import { getTrackerView, toWeekRows } from './timeClock';

const wednesday = dayjs('2026-05-13 10:00');
const onBreak = (day: string) => ({
  id: 1,
  checkInDate: `${day} 08:00:00`,
  lunchStartDate: `${day} 09:00:00`,
});

test.each([
  ['2026-05-13', undefined, CLOCK_IN_VIEW],
  ['2026-05-13', onBreak('2026-05-13'), BREAK_STOP_VIEW],
  ['2026-05-12', onBreak('2026-05-12'), CLOCK_OUT_VIEW],
  ['2026-05-12', { ...onBreak('2026-05-12'), checkOutDate: '2026-05-12 17:00:00' }, undefined],
  ['2026-05-12', undefined, undefined],
  ['2026-05-20', undefined, undefined],
])('on %s with %j the tracker offers view %s', (day, latest, view) =>
  expect(getTrackerView(dayjs(day), latest, wednesday)).toBe(view),
);

test('the week runs from Sunday to today, and counts closed records with their breaks', () => {
  const records = [{ ...onBreak('2026-05-11'), checkOutDate: '2026-05-11 12:30:00' }, onBreak('2026-05-13')];
  expect(toWeekRows(records, wednesday).map(({ dayName, seconds }) => `${dayName} ${seconds}`)).toEqual([
    'Sunday 0',
    'Monday 16200',
    'Tuesday 0',
    'Wednesday 0',
  ]);
  expect(toWeekRows([], wednesday)).toHaveLength(7);
});

import { expect, it } from 'vitest';
import type { DayViewCalendarEvent } from '@/calendar/calendarEventModel';
import { SCHEDULED_INSPECTION, UNSCHEDULED_INSPECTION } from '@/foundation/constants/appConstants';
import { dayjs } from '@/foundation/format/dates';
import { countAppointments, dayViewBoxes, hourLines, nowLine, scrollTarget } from './dayViewGeometry';

const box = (fields: Partial<DayViewCalendarEvent>): DayViewCalendarEvent => ({
  id: 'event',
  type: SCHEDULED_INSPECTION,
  index: 0,
  top: 1090,
  left: 0,
  width: 100,
  height: 120,
  display: true,
  backgroundColor: 'blue',
  highlightColor: 'darkblue',
  textColor: 'black',
  ...fields,
});
const at = (time: string) => dayjs(`2026-03-02 ${time}`);

it('labels the hours and marks the line of the present moment', () => {
  const lines = hourLines(at('14:30'));
  expect(lines.map(({ label }) => label).filter((_, hour) => hour % 6 === 0)).toEqual([
    '12 AM',
    '6 AM',
    '12 PM',
    '6 PM',
  ]);
  expect(lines.filter(({ labelLeft }) => labelLeft === 13).map(({ hour }) => hour)).toEqual([
    0, 10, 11, 12, 22, 23,
  ]);
  expect(lines[14]).toMatchObject({
    top: 1690,
    halfTop: 1750,
    labelTop: 1684,
    isNow: false,
    isHalfNow: true,
  });
  expect(nowLine(at('14:30'))).toEqual({ label: '02:30 PM', labelTop: 1743, top: 1750 });

  expect(nowLine(at('09:00'))).toBeNull();
  expect(hourLines(at('09:00')).filter(({ isNow }) => isNow)).toMatchObject([{ label: '9 AM' }]);
});

it('gathers what lies beyond the columns in one box and greys orders that wait to be sent', () => {
  const events = [
    box({ orderId: 7 }),
    box({ orderId: 8 }),
    box({ id: 'first', display: false, top: 1150, height: 30, orderId: 7 }),
    box({ id: 'second', display: false, top: 1090, height: 60 }),
    box({ type: UNSCHEDULED_INSPECTION, display: false, top: 1150, height: 120 }),
  ];
  const { boxes, more } = dayViewBoxes(events, new Set([7]));
  expect(boxes.map(({ backgroundColor }) => backgroundColor)).toEqual(['#F7F7F7', 'blue']);
  expect(more).toMatchObject({ event: { id: 'first' }, count: 3, top: 1090, height: 180 });
  expect(countAppointments(events)).toBe(4);
  expect(dayViewBoxes([box({ display: false, height: 30 })], new Set()).more).toMatchObject({ height: 65 });
});

it.each([
  ['today at the present moment', [box({})], '2026-03-02', 8, 1740],
  ['an empty day at the start of work', [], '2026-03-03', 8, 960],
  ['nowhere without one', [], '2026-03-03', Number.NaN, null],
  ['another day at its first entry', [box({}), box({ top: 10, display: false })], '2026-03-03', 8, 10],
  [
    'not at what goes on from the day before',
    [box({ top: 10, startDate: at('22:00') })],
    '2026-03-03',
    8,
    960,
  ],
])('opens %s', (_, events, day, workdayStart, target) => {
  expect(scrollTarget(events, dayjs(day), at('14:30'), workdayStart)).toBe(target);
});

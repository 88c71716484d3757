import { expect, it } from 'vitest';
import { dayjs } from '@/foundation/format/dates';
import type { OtherEventFilledData } from '@/orders/drafts/drafts';
import { endField, openingSchedule, scheduleOf, scheduleText, withEnd, withStart } from './eventSchedule';
import { occurrencesOf } from './occurrencesOf';

it.each([
  [3, '2027-01-31', '2027-04-30', ['2027-02-28', '2027-03-31', '2027-04-30']],
  [4, '2027-01-10', '2027-12-31', ['2027-04-10', '2027-07-10', '2027-10-10']],
  [5, '2028-02-29', '2032-02-29', ['2029-02-28', '2030-02-28', '2031-02-28', '2032-02-29']],
  [1, '2027-05-03', '2027-05-03', []],
  [0, '2027-05-03', '2027-06-03', []],
])(
  'a series of type %i from %s counts from its first event, up to and including %s',
  (type, first, last, days) => {
    expect(occurrencesOf(`${first} 09:00:00`, `${first} 10:00:00`, type, last)).toEqual(
      days.map((day) => ({ startDate: `${day} 09:00:00`, endDate: `${day} 10:00:00` })),
    );
  },
);

const draft = (OTHER_EVENT_SCHEDULES = {}, isEdit = false) =>
  ({ OTHER_EVENT_SCHEDULES, EDIT_SETTINGS: { isEdit } }) as OtherEventFilledData;

it('a new event is proposed for the day of the draft, half an hour from now', () => {
  const at = (time: string) =>
    openingSchedule(draft({ selectedDate: '2027-03-01' }), dayjs(`2027-03-05 ${time}`));
  expect(at('10:07')).toMatchObject({ start: '10:45 am', end: '11:00 am' });
  expect(at('10:07').day.date()).toBe(1);
  expect(scheduleOf(at('23:20'))).toBeUndefined();
});

it('a stored event keeps its day, and its length when it begins at another time', () => {
  const start = '2027-03-01 23:20';
  const stored = draft({ selectedDate: start, startDateTime: start, endDateTime: '2027-03-02 01:00' }, true);
  const opened = openingSchedule(stored, dayjs('2027-03-05'));
  expect(opened.day.date()).toBe(1);
  expect(endField(opened)).toMatchObject({ value: undefined, otherText: 'Mar 2, 1:00 am' });
  const endOf = (choice: typeof opened) => scheduleOf(choice)?.endDateTime;
  expect(endOf({ ...opened, day: dayjs('2027-03-09') })).toBe('2027-03-10 01:00:00');
  expect(endOf(withStart(opened, '2:00 pm'))).toBe('2027-03-01 15:40:00');
  expect(endOf(withStart(withStart(opened, '2:00 pm'), '11:45 pm'))).toBe('2027-03-02 01:25:00');
  expect(scheduleText(scheduleOf(opened)!)).toBe('March 01, 2027, 11:20 pm-March 02, 2027, 1:00 am');
  expect(scheduleText(scheduleOf(withEnd(opened, '11:45 pm'))!)).toBe('March 01, 2027, 11:20 pm-11:45 pm');
  expect(endOf(withEnd(opened, '11:45 pm'))).toBe('2027-03-01 23:45:00');
  expect(endOf(withEnd(opened, '11:00 pm'))).toBeUndefined();
});

it('an event of several days keeps its last one, whatever end is chosen', () => {
  const [start, end] = ['2027-03-05 10:00', '2027-03-07 11:30'];
  const opened = openingSchedule(
    draft({ selectedDate: start, startDateTime: start, endDateTime: end }, true),
  );
  const shown = (choice: typeof opened) => {
    const { items, value, otherText } = endField(choice);
    return [items.length, items.find((item) => item.value === value)?.label ?? otherText];
  };
  const endOf = (choice: typeof opened) => scheduleOf(choice)?.endDateTime;
  expect(shown(opened)).toEqual([96, 'Mar 7, 11:30 am']);
  expect(endOf(withEnd(opened, '12:00 pm'))).toBe('2027-03-07 12:00:00');
  expect(endOf(withEnd(opened, '9:00 am'))).toBe('2027-03-07 09:00:00');
  const later = withStart(opened, '11:00 pm');
  expect([shown(later), endOf(later)]).toEqual([[96, 'Mar 8, 12:30 am'], '2027-03-08 00:30:00']);
  expect(endOf(withEnd(later, '12:30 am'))).toBe('2027-03-07 00:30:00');
  expect(withEnd(opened, '11:30 am')).toBe(opened);
});

import { describe, expect, it } from 'vitest';
import type { CalendarEvent } from '@/calendar/calendarEventModel';
import { dayjs } from '@/foundation/format/dates';
import { populateEvents } from './dayViewLayout';

/** "A 9:00-10:00": an inspection of that day; without an end when none is given. */
function entry(text: string, more: Partial<CalendarEvent> = {}): CalendarEvent {
  const [id = '', times = ''] = text.split(' ');
  const [startDate, endDate] = times.split('-').map((time) => dayjs(`2024-05-01 ${time.padStart(5, '0')}`));
  return { id, type: 'SCHEDULED_INSPECTION', startDate, endDate, ...more };
}

// a lane of 327 points
const WINDOW = 411;
const DAY = dayjs('2024-05-01 12:00');
const boxes = (...entries: CalendarEvent[]) =>
  Object.fromEntries(populateEvents(entries, DAY, WINDOW).map((box) => [box.id, box]));

describe('boxes', () => {
  it.each<[string[], Record<string, [left: number, width: number]>]>([
    [['A 9:00-10:00', 'B 10:00-11:00'], { A: [0, 327], B: [0, 327] }],
    [['A 9:00-10:00', 'B 9:30-11:00'], { A: [0, 154.5], B: [163.5, 154.5] }],
    [['A 9:00-10:00', 'B 9:30-10:30', 'C 10:00-11:00'], { A: [0, 154.5], B: [163.5, 154.5], C: [0, 154.5] }],
    [
      ['A 9:00-12:00', 'B 9:00-10:00', 'C 9:00-9:30', 'D 10:00-11:00'],
      { A: [0, 95.5], B: [109, 95.5], C: [218, 95.5], D: [109, 204.5] },
    ],
    // An entry without an end overlaps no other.
    [['A 9:00-11:00', 'B 9:30-11:00', 'C 10:00'], { A: [0, 154.5], B: [163.5, 154.5], C: [0, 318] }],
  ])('%j stand side by side where they overlap', (texts, expected) => {
    const laidOut = boxes(...texts.map((text) => entry(text)));
    expect(Object.keys(laidOut).sort()).toEqual(Object.keys(expected));
    for (const [id, [left, width]] of Object.entries(expected)) {
      expect(laidOut[id]?.left, id).toBeCloseTo(left);
      expect(laidOut[id]?.width, id).toBeCloseTo(width);
    }
  });

  it('are hidden from the fourth column on', () => {
    const laidOut = boxes(...[...'ABCDE'].map((id) => entry(`${id} 9:00-10:00`)));
    expect(Object.values(laidOut).map(({ left, width, display }) => [left, width, display])).toEqual([
      [0, 63.75, true],
      [81.75, 63.75, true],
      [163.5, 63.75, true],
      [245.25, 63.75, false],
      [327, 63.75, false],
    ]);
    expect(laidOut.D).toMatchObject({ backgroundColor: '#0F75BC', highlightColor: '#0B5589' });
  });

  it('leave the place of the hidden ones free, however many there are', () => {
    const laidOut = boxes(
      entry('long 9:00-12:00'),
      ...[...'ABCDEF'].map((id) => entry(`${id} 9:00-10:00`)),
      entry('late 11:00-12:00'),
    );
    const width = (3 / 4) * 327;
    expect(laidOut.late).toMatchObject({ left: 327 / 4, width: width - 327 / 4 - 18, display: true });
    expect(laidOut.C).toMatchObject({ left: width, width: 327 / 4 - 18, display: false });
  });

  it('are as high as they last and stand at their time', () => {
    const laidOut = boxes(entry('A 0:00-0:30'), entry('B 9:00'), entry('C 23:30-23:45'));
    expect([laidOut.A, laidOut.B, laidOut.C].map((box) => [box?.top, box?.height])).toEqual([
      [10, 60],
      [1090, 120],
      [2830, 30],
    ]);
  });

  it('are cut at midnight', () => {
    const from = (startDate: string, endDate: string) => ({
      startDate: dayjs(startDate),
      endDate: dayjs(endDate),
    });
    const laidOut = boxes(
      entry('vacation 0:00', from('2024-04-29', '2024-05-04')),
      entry('night 0:00', from('2024-04-30 22:00', '2024-05-01 06:30')),
      entry('party 0:00', from('2024-05-01 20:00', '2024-05-02 02:00')),
    );
    const { vacation, night, party } = laidOut;
    expect([vacation, night, party].map((box) => [box?.top, box?.height, box?.left])).toEqual([
      [10, 24 * 120, 0],
      [10, 6.5 * 120, 163.5],
      [2410, 4 * 120, 163.5],
    ]);
  });

  it('keep their places when they are laid out again', () => {
    const first = populateEvents(
      ['A 9:00-12:00', 'B 9:00-10:00', 'C 9:00-9:30', 'D 10:00-11:00'].map((text) => entry(text)),
      DAY,
      WINDOW,
    );
    const places = (width: number) =>
      populateEvents(first, DAY, width).map(({ id, left, top }) => [id, Math.round(left), top]);
    expect(places(WINDOW)).toEqual(first.map(({ id, left, top }) => [id, Math.round(left), top]));
    expect(places(WINDOW * 2).map(([id]) => id)).toEqual(first.map(({ id }) => id));
  });

  it('stand in the order of their kinds, in the colour of the inspector', () => {
    const kinds = ['ANCILLARY_SERVICE', 'EVENT', 'RADON', 'UNSCHEDULED_INSPECTION'] as const;
    const laidOut = populateEvents(
      [
        ...kinds.map((type) => entry(`${type} 9:00-10:00`, { type, inactive: type.startsWith('UN') })),
        entry('own 9:00-10:00', { calendarBackgroundColor: 'ff8800' }),
        entry('unset 12:00-13:00', { calendarBackgroundColor: 'eeeeee' }),
      ],
      DAY,
      WINDOW,
    );
    expect(laidOut.map(({ id }) => id)).toEqual([
      'own',
      'RADON',
      'EVENT',
      'UNSCHEDULED_INSPECTION',
      'ANCILLARY_SERVICE',
      'unset',
    ]);
    expect(laidOut.map(({ highlightColor }) => highlightColor)).toEqual([
      '#ff8800',
      '#5EAE56',
      '#ebbe00',
      '#0B5589',
      '#0B5589',
      '#0F75BC',
    ]);
    expect(laidOut[3]?.textColor).toBe('#25252566');
  });
});

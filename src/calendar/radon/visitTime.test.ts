import { expect, it } from 'vitest';
import { toStartAndEndDate, writeSlot } from '@/calendar/timeSlots/availableTimeSlots';
import { dayjs } from '@/foundation/format/dates';
import type { OrderFilledData } from '@/orders/drafts/drafts';
import * as rules from './visitTime';

const [BEFORE, AFTER, DROP_AT, PICK_AT] = [1, 2, 3, 4];
const types = ['Drop Before', 'Pickup After', 'Drop @', 'Pickup @'].map((name, index) => ({
  typeId: index + 1,
  name: `Radon ${name} The Inspection`,
}));
const slot = (start: string) => ({
  startTime: dayjs(`2027-03-${start}`),
  endTime: dayjs(`2027-03-${start}`).add(30, 'minute'),
});
const booked = (id: number | undefined, start: string) => ({
  id,
  date: writeSlot(slot(start)).startTime,
  timeSlot: writeSlot(slot(start)),
});

const setting = (
  visit: rules.VisitSetting['visit'],
  radon = {},
  more: Partial<rules.VisitSetting> = {},
): rules.VisitSetting => ({
  visit,
  isEdit: false,
  order: {
    ...({ TYPE_OF_APPOINTMENT: {} } as OrderFilledData),
    BOOK_INSPECTION_DURATION: { duration: 120 },
    BOOK_INSPECTION_TIME: booked(undefined, '14 10:00'),
  },
  radon: { RADON_DROP_OFF: {}, RADON_PICK_UP: {}, ...radon },
  types,
  minutes: 30,
  deploymentHours: 48,
  calendarDay: dayjs('2027-03-14'),
  now: dayjs('2027-03-05 08:00'),
  ...more,
});
const brief = ({ typeId, hasStrip, day, slot: chosen }: rules.VisitChoice) => [
  typeId,
  hasStrip,
  day.date(),
  chosen?.startTime.format('DD HH:mm'),
];

it('a drop-off is proposed two days ahead, never in the past, and must precede the inspection', () => {
  const dropOff = setting('RADON_DROP_OFF');
  expect(brief(rules.openingChoice(dropOff))).toEqual([undefined, false, 14, undefined]);
  expect(brief(rules.chooseType(dropOff, BEFORE))).toEqual([BEFORE, true, 12, undefined]);
  expect(brief(rules.chooseType(dropOff, DROP_AT))).toEqual([DROP_AT, false, 14, '14 10:00']);
  expect(rules.chooseType({ ...dropOff, now: dayjs('2027-03-13') }, BEFORE).day.date()).toBe(13);
  expect(rules.slotsOf(dropOff, dayjs('2027-03-14'), [slot('14 09:00'), slot('14 11:00')])).toEqual([
    slot('14 09:00'),
  ]);
});

it.each([
  [
    'at the inspection after an earlier drop-off',
    booked(BEFORE, '12 09:00'),
    {},
    [PICK_AT, false, 14, '14 10:00'],
    2,
  ],
  [
    'two days after a drop-off at the inspection',
    booked(DROP_AT, '14 10:00'),
    {},
    [AFTER, true, 16, undefined],
    0,
  ],
  [
    'on the time chosen before',
    booked(BEFORE, '12 09:00'),
    booked(AFTER, '18 09:00'),
    [AFTER, true, 18, '18 09:00'],
    2,
  ],
  [
    'without a time that the drop-off has overtaken',
    booked(DROP_AT, '14 10:00'),
    booked(AFTER, '15 09:00'),
    [AFTER, true, 16, undefined],
    0,
  ],
])('a pick-up opens %s', (_, RADON_DROP_OFF, RADON_PICK_UP, opening, cards) => {
  const pickUp = setting('RADON_PICK_UP', { RADON_DROP_OFF, RADON_PICK_UP });
  expect(brief(rules.openingChoice(pickUp))).toEqual(opening);
  expect(rules.typeCardsOf(pickUp)).toHaveLength(cards);
});

it('radon alone has a day of its own for each visit, and nothing takes place at the inspection', () => {
  const alone = { ...setting('RADON_DROP_OFF').order, BOOK_INSPECTION_DURATION: { duration: 0 } };
  const order = { ...alone, BOOK_INSPECTION_TIME: {} };
  const dropOff = setting('RADON_DROP_OFF', {}, { order });
  expect([brief(rules.openingChoice(dropOff)), rules.typeCardsOf(dropOff)]).toEqual([
    [undefined, true, 14, undefined],
    [],
  ]);
  const pickUp = setting('RADON_PICK_UP', { RADON_DROP_OFF: booked(BEFORE, '12 09:00') }, { order });
  expect([brief(rules.openingChoice(pickUp)), rules.typeCardsOf(pickUp)]).toEqual([
    [AFTER, true, 14, undefined],
    [],
  ]);
});

it('an edit opens on the time that the visit has, and lists it although the office does not', () => {
  const edit = setting('RADON_DROP_OFF', { RADON_DROP_OFF: booked(undefined, '03 16:00') }, { isEdit: true });
  const { day, slot: own } = rules.openingChoice(edit);
  expect(rules.slotsOf(edit, day, [], own)).toEqual([slot('03 16:00')]);
  expect(rules.slotsOf(edit, dayjs('2027-03-20'), [slot('20 09:00')], own)).toEqual([slot('20 09:00')]);
});

it('a free time that begins at 23:30 ends on the next day', () => {
  expect(toStartAndEndDate(dayjs('2027-03-14'), [{ startTime: '11:30 PM', endTime: '12:00 AM' }])).toEqual([
    slot('14 23:30'),
  ]);
});

it.each([
  [
    'RADON_PICK_UP',
    ['12 11:00', '13 11:00', '14 11:00'],
    [11, 12],
    'drop-off is on Friday, March 12 at 9:00 am',
  ],
  ['RADON_DROP_OFF', ['11 11:00', '12 11:00', '13 11:00'], [14], 'pick-up is on Sunday, March 14 at 9:00 am'],
] as const)(
  'an edited %s stays on its side of the other visit, and says where that is',
  (visit, times, days, told) => {
    const visits = {
      RADON_DROP_OFF: booked(undefined, '12 09:00'),
      RADON_PICK_UP: booked(undefined, '14 09:00'),
    };
    const edit = setting(visit, visits, { isEdit: true });
    const freeOn = (day: number) => [slot(`${day} 08:30`), slot(`${day} 11:00`)];
    const offered = [11, 12, 13, 14].flatMap((day) =>
      rules.slotsOf(edit, dayjs(`2027-03-${day}`), freeOn(day)),
    );
    expect(
      offered.map(({ startTime }) => startTime.format('DD HH:mm')).filter((time) => /11:00/.test(time)),
    ).toEqual(times);
    const notices = new Map(
      [11, 12, 13, 14].map((day) => [day, rules.orderOfVisits(edit, dayjs(`2027-03-${day}`), freeOn(day))]),
    );
    expect([...notices.keys()].filter((day) => notices.get(day))).toEqual(days);
    expect(notices.get(days[0])).toContain(told);
  },
);

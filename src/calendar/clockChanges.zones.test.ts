import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { dayjs } from '@/foundation/format/dates';
import { populateEvents } from './dayView/dayViewLayout';
import { occurrencesOf } from './events/occurrencesOf';

beforeEach(() => void vi.stubEnv('TZ', 'America/Chicago'));
afterEach(() => void vi.unstubAllEnvs());

it('a weekly series keeps its hour over a clock change, and its end after midnight', () => {
  expect(new Date('2027-03-14T12:00').getTimezoneOffset(), 'the zone').toBe(300);
  expect(occurrencesOf('2027-03-10 23:30:00', '2027-03-11 00:30:00', 2, '2027-03-17')).toEqual([
    { startDate: '2027-03-17 23:30:00', endDate: '2027-03-18 00:30:00' },
  ]);
});

it('a box stands at the hours that its times name, on a day of 23 hours too', () => {
  const boxOf = (startDate: string, endDate: string) => {
    const entry = {
      id: startDate,
      type: 'EVENT',
      startDate: dayjs(startDate),
      endDate: dayjs(endDate),
    } as const;
    const [box] = populateEvents([entry], dayjs('2027-03-14 12:00'), 400);
    return [box?.top, box?.height];
  };
  expect(boxOf('2027-03-14 01:00', '2027-03-14 04:00')).toEqual([130, 360]);
  expect(boxOf('2027-03-13 09:00', '2027-03-16 09:00')).toEqual([10, 24 * 120]);
});

import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { occurrencesOf } from './events/occurrencesOf';

beforeEach(() => void vi.stubEnv('TZ', 'America/Chicago'));
afterEach(() => void vi.unstubAllEnvs());

it('a weekly series keeps its hour over a clock change, and its end after midnight', () => {
  expect(new Date('2027-03-14T12:00').getTimezoneOffset(), 'the zone').toBe(300);
  expect(occurrencesOf('2027-03-10 23:30:00', '2027-03-11 00:30:00', 2, '2027-03-17')).toEqual([
    { startDate: '2027-03-17 23:30:00', endDate: '2027-03-18 00:30:00' },
  ]);
});

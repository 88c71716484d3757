import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { getUserId } from '@/foundation/storage/sessionGetters';
import { signIn, startServices, type TestServices } from '../../../tests/support/services';
import { getAvailableTimeSlots, toTimeSlots } from './availableTimeSlots';

let services: TestServices;
beforeAll(async () => {
  services = await startServices({ now: '2026-05-14 10:00:00' });
  await signIn();
});
afterAll(() => services.close());
beforeEach(() => void vi.spyOn(console, 'error').mockImplementation(() => {}));

const ask = async () =>
  getAvailableTimeSlots(dayjs('2026-05-16 18:00'), dayjs('2026-05-20 03:00'), 120, await getUserId());

it("reads a user's free times, day by day", async () => {
  await services.control('DELETE', '/requests');
  const days = await ask();
  expect(await services.requests()).toEqual([
    expect.stringMatching(
      /availableSlots\?startDate=2026-05-16&endDate=2026-05-20&duration=120&uid=[\w-]+&top=500$/,
    ),
  ]);
  expect(days.length).toBeGreaterThan(0);
  for (const { date, timeSlots } of days)
    for (const { startTime, endTime } of timeSlots) {
      expect(startTime.isSame(date, 'day')).toBe(true);
      expect(endTime.diff(startTime, 'minute')).toBe(120);
    }
});

it('rejects when the office cannot say', async () => {
  await services.control('POST', '/faults', { match: { path: '/availableSlots' }, fault: 'status' });
  await expect(ask()).rejects.toMatchObject({ status: 500 });
});

it('leaves out what it cannot read', () => {
  const slot = (startTime: string, endTime: string) => ({ startTime, endTime });
  const day = toTimeSlots({
    date: '05/14/2024',
    timeSlots: [slot('12:30 AM', '12:00 PM'), slot('soon', '1:00 PM'), slot('1:30 pm', '14:45')],
  });
  expect(
    day?.timeSlots.flatMap(({ startTime, endTime }) =>
      [startTime, endTime].map((at) => at.format(DATETIME_FORMAT)),
    ),
  ).toEqual(['2024-05-14 00:30:00', '2024-05-14 12:00:00', '2024-05-14 13:30:00', '2024-05-14 14:45:00']);
  expect(toTimeSlots({ date: '05/14/2024', timeSlots: [] })?.timeSlots).toEqual([]);
  expect([toTimeSlots(null), toTimeSlots({}), toTimeSlots({ date: 'someday' })]).toEqual([
    undefined,
    undefined,
    undefined,
  ]);
});

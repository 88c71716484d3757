import { expect, it } from 'vitest';
import { dayjs } from '@/foundation/format/dates';
import { inspectionTimes, radonLabel, radonTimes } from './appointmentTexts';

const now = dayjs('2026-03-02 08:00:00');

it.each([
  [{ date: '2026-03-03 09:00:00', duration: 120 }, 'Tomorrow, 9:00 am - 11:00 am'],
  [{ date: '2026-03-03 09:00:00', duration: 1440 }, 'Tomorrow, N/A'],
  [{ date: '2026-03-02 07:00:00', duration: 90 }, 'Now, 7:00 am - 8:30 am'],
  [{}, 'N/A, N/A'],
])('%o', (order, text) => {
  expect(inspectionTimes(order, now)).toBe(text);
});

it('a visit for radon equipment sets it up or fetches it, as the company names its types', () => {
  const visit = { id: 'e1', startDate: now.add(1, 'hour'), endDate: now.add(90, 'minute') };
  expect(radonTimes(visit, now)).toBe('In 1h 0m, 9:00 am - 9:30 am');
  const types = [{ typeId: 3, name: 'Radon Drop @ The Inspection' }];
  const labels = [1, 2, 3, undefined].map((radonAppointmentTypeId) =>
    radonLabel({ ...visit, radonAppointmentTypeId }, types),
  );
  expect(labels).toEqual(['Radon Drop', 'Radon Pick Up', 'Radon Drop', 'Radon Pick Up']);
});

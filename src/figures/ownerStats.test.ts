import { afterAll, beforeAll, beforeEach, expect, it } from 'vitest';
import { dayjs } from '@/foundation/format/dates';
import { quiet } from '../../tests/support/phone';
import { signIn, startServices, type TestServices } from '../../tests/support/services';
import { percentChange, shareOf, wholeAmount } from './amounts';
import { fetchMyCompanyAppointmentDates, loadMyAppointments, loadMyCompanyData } from './ownerStats';

const now = '2026-05-14 10:00:00';
const may = { first: '2026-05-01', last: '2026-05-31' };
let services: TestServices;

const answer = (body: unknown) =>
  services.control('POST', '/faults', {
    match: { path: '/owner-stats' },
    fault: 'status',
    status: 200,
    times: 9,
    body,
  });

beforeAll(async () => {
  services = await startServices({ now });
  await signIn();
});
beforeEach(async () => {
  quiet();
  await services.control('DELETE', '/faults');
});
afterAll(() => services.close());

it("compares the sample company's week with the one before", async () => {
  const { current, previous, rankings } = await loadMyCompanyData('week', dayjs(now));
  expect([wholeAmount(current.revenue, '$'), current.inspections, wholeAmount(current.avgFee, '$')]).toEqual([
    '$6,911',
    12,
    '$576',
  ]);
  const fields = ['revenue', 'inspections', 'avgFee'] as const;
  expect(fields.map((field) => percentChange(current[field], previous[field]))).toEqual([44, 33, 8]);
  const hart = rankings.inspectors.find(({ name }) => name.endsWith('Hart'));
  expect(shareOf(hart?.revenue ?? 0, current.revenue).toFixed(2)).toBe('35.70');
});

it.each([
  [129, 100, 29],
  [100.5, 100, 0],
  [99.5, 100, 0],
  [0, 200, -100],
  [50, -100, 150],
  [500, 0, undefined],
  [0, 0, undefined],
])('%d after %d is a change of %s', (current, previous, change) => {
  expect(percentChange(current, previous)).toBe(change);
});

it('counts missing fees as 0 and keeps the sign of the total', async () => {
  await answer([{ totalFees: '100' }, { totalFees: -1350.5 }, {}, { totalFees: 0 }]);
  const { appointments, totals } = await loadMyAppointments({ ...may, kinds: ['scheduled'] });
  expect(appointments.map(({ totalFees }) => totalFees)).toEqual([100, -1350.5, undefined, 0]);
  expect([totals.revenue, totals.avgFee, -0.2].map((amount) => wholeAmount(amount, '€'))).toEqual([
    '-€1,251',
    '-€313',
    '€0',
  ]);
  expect(shareOf(10, 0)).toBe(0);
});

it.each([
  ['figures', () => loadMyCompanyData('month')],
  ['appointments', () => loadMyAppointments({ ...may, kinds: [] })],
  ['dots', () => fetchMyCompanyAppointmentDates(may)],
])('does not take a refusal for no %s', async (_, load) => {
  await answer({ status: 'error' });
  await expect(load()).rejects.toThrow();
});

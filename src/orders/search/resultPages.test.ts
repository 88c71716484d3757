import { afterAll, afterEach, beforeAll, expect, it, vi } from 'vitest';
import { setNetwork } from '@/platform/network/index.node';
import { openPhone, type Phone } from '../../../tests/support/phone';
import { readRecord, type SearchFilters } from './fastSearch';
import { fetchInspectorList } from './inspectors';
import { listedAppointments, type ResultPage, type ResultSource, searchedAppointments } from './resultPages';
import { resultRows } from './resultRows';

const filters: SearchFilters = {
  searchText: '',
  status: 'all',
  orderStatus: 'scheduled',
  dateFilter: 'all',
  userIds: [],
};
let phone: Phone;

beforeAll(async () => {
  phone = await openPhone({ scenario: 'standard' });
  await phone.sync();
});
afterEach(async () => {
  setNetwork(null);
  await phone.settle();
});
afterAll(() => phone.close());

async function toTheEnd(source: ResultSource, pages: ResultPage[] = []): Promise<ResultPage[]> {
  const page = await source(filters, pages.at(-1));
  return page ? toTheEnd(source, [...pages, page]) : pages;
}
const keysOf = (pages: ResultPage[]) =>
  pages.flatMap(({ upcoming, past }) => [...upcoming, ...past].map(({ key }) => key)).sort();

it('pages to the end with each appointment once, in the lists as in the text search', async () => {
  const listed = keysOf(await toTheEnd(listedAppointments));
  expect(listed.length).toBeGreaterThan(30);
  expect(listed).toEqual([...new Set(listed)]);
  expect(keysOf(await toTheEnd(searchedAppointments))).toEqual(listed);
});

it('starts again when the connection goes between two pages', async () => {
  const online = (await searchedAppointments(filters)) as ResultPage;
  setNetwork(false);
  const local = await toTheEnd(searchedAppointments);
  expect(keysOf(local).length).toBeGreaterThan(15);
  expect(resultRows(await toTheEnd(searchedAppointments, [online]))).toEqual(resultRows(local));
});

it('sends the typed text whole, and does not take a refusal for no results', async () => {
  await phone.fault('GET', '/inspection-search-v2', {
    fault: 'status',
    status: 200,
    body: { status: 'error' },
  });
  const sent = vi.spyOn(globalThis, 'fetch');
  await expect(searchedAppointments({ ...filters, searchText: 'A&B #1', userIds: [5, 7] })).rejects.toThrow();
  const query = new URL(
    String(sent.mock.calls.find(([url]) => String(url).includes('search-v2'))?.[0]),
    'http://localhost',
  ).searchParams;
  expect([query.get('searchText'), query.get('user_ids')]).toEqual(['A&B #1', '5,7']);
});

it('keeps equal days of two years apart, and orders a day by time', () => {
  const past = ['2026-03-05 15:00:00', '2026-03-05 09:00:00', '2020-03-05 12:00:00'].map((date) =>
    readRecord({ type: 'inspection', orderId: date.slice(0, 13), date }),
  );
  const rows = resultRows([{ upcoming: [], past, number: 1 }]);
  expect(rows.map((row) => (row.kind === 'section' ? row.title : row.key))).toEqual([
    'No Upcoming Inspections',
    'Past',
    'Past 2026-03-05',
    'INSPECTION 2026-03-05 09',
    'INSPECTION 2026-03-05 15',
    'Past 2020-03-05',
    'INSPECTION 2020-03-05 12',
  ]);
});

it('offers the colleagues only to a user who may view all inspections', async () => {
  const offeredTo = async (email: string) =>
    fetchInspectorList(Number((await phone.rows('SELECT intId FROM User WHERE email = ?', email))[0]?.intId));
  expect((await offeredTo('owner@example.com')).length).toBeGreaterThan(3);
  expect(await offeredTo('carl@example.com')).toHaveLength(1);
});

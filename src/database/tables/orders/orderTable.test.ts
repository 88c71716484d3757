import { beforeEach, expect, test } from 'vitest';
import { db } from '@/database/db';
import {
  createInspectionQuery,
  getDatesForFilter,
  type InspectionSearchFilters,
} from '@/database/queries/inspectionSearch';
import { getLocalUnscheduledInspectionEvent } from '@/database/queries/unscheduledOrders';
import { smartInsertClient } from '@/database/tables/clientTable';
import { smartInsertOffice } from '@/database/tables/company/companyOfficeTable';
import { smartInsertUser } from '@/database/tables/userTable';
import { dayjs } from '@/foundation/format/dates';
import { freshDatabase } from '../../../../tests/support/freshDatabase';
import { fetchOrderById, smartInsertOrder, toOrders, updateOrder } from './orderTable';

beforeEach(freshDatabase);

const stored = async (columns: string) => (await db.run(`SELECT ${columns} FROM TOrder`)).rows;

test('an order comes back as the office sent it', async () => {
  const order = {
    orderId: 5,
    id: 'uuid',
    zip: '02134',
    isCancelled: false,
    hasTax: true,
    date: '2024-05-01 09:00:00',
  };
  const taxes = [{ id: 1, rate: 8.25 }];
  await smartInsertOrder([{ ...order, orderTaxes: taxes, orderTaxesDetails: [], squareFeet: 0 }]);
  const read = { ...order, orderTaxes: taxes, orderTaxesDetails: null, squareFeet: '0', yearBuilt: '' };
  expect(await fetchOrderById('uuid')).toMatchObject([read]);
  expect(toOrders([{}])).toMatchObject([{ squareFeet: '0', yearBuilt: '', isCancelled: false }]);
});

test('what is missing becomes an empty text, in an update a flag becomes 0', async () => {
  const order = { orderId: 5, id: 'uuid' };
  await smartInsertOrder([order]);
  expect(await stored('isCancelled, paidDate, city')).toEqual([{ isCancelled: '', paidDate: '', city: '' }]);
  await updateOrder(order);
  expect(await stored('isCancelled, paidDate, city')).toEqual([{ isCancelled: 0, paidDate: '', city: '' }]);
});

test('the mark of the report writer survives records that know nothing of it', async () => {
  const order = { orderId: 5, id: 'uuid' };
  await smartInsertOrder([order]);
  expect(await stored('rwSync')).toEqual([{ rwSync: 1 }]);
  await updateOrder({ ...order, rwSync: 0 });
  expect(await stored('rwSync')).toEqual([{ rwSync: 0 }]);
  await updateOrder({ ...order, rwSync: true });
  await smartInsertOrder([{ ...order, city: 'Austin' }]);
  expect(await stored('rwSync, city')).toEqual([{ rwSync: 1, city: 'Austin' }]);
});

const fillInspectors = async () => {
  await db.run("INSERT INTO State (intId, id, name, abbreviation) VALUES (1, 'tx', 'Texas', 'TX')");
  await smartInsertOffice([{ id: 'office', name: 'Main office', state: { id: 'tx' } }]);
  await smartInsertUser([{ intId: 7, id: 'ann', display: 'Ann Lee', calendarBackgroundColor: 'BD0F1E' }]);
  await smartInsertClient([{ id: 'client', first: 'Pat', last: "O'Hare", display: "Pat O'Hare" }]);
};

test('the calendar gets the unscheduled orders of its days, also those whose people are missing', async () => {
  await fillInspectors();
  const day = { office: 'office', client: 'client', inspector1: 7 };
  await smartInsertOrder([
    { ...day, orderId: 1, id: 'last second', date: '2024-05-02 23:59:59' },
    { ...day, orderId: 2, id: 'strangers', date: '2024-05-01 00:00:00', client: 'unknown', inspector1: 99 },
    { ...day, orderId: 3, id: 'cancelled', date: '2024-05-01 08:00:00', isCancelled: true },
    {
      ...day,
      orderId: 4,
      id: 'scheduled',
      date: '2024-05-01 08:00:00',
      scheduledDate: '2024-04-01 08:00:00',
    },
    { ...day, orderId: 5, id: 'day after', date: '2024-05-03 00:00:00' },
    { ...day, orderId: 6, id: 'as tenth', date: '2024-05-01 10:00:00', inspector1: 99, inspector10: 7 },
  ]);
  await db.run("UPDATE TOrder SET scheduledDate = NULL, isCancelled = NULL WHERE id = 'strangers'");
  const [first, last] = [dayjs('2024-05-01 15:00'), dayjs('2024-05-02 03:00')];
  const found = await getLocalUnscheduledInspectionEvent(first, last);
  expect(found.map((order) => order.id)).toEqual(['strangers', 'as tenth', 'last second']);
  expect(found[0]).toMatchObject({
    client: {},
    inspector1: {},
    office: { abbreviation: 'TX', name: 'Texas' },
  });
  expect(found[2]).toMatchObject({ client: { display: "Pat O'Hare" }, inspector1: { display: 'Ann Lee' } });
  const mine = await getLocalUnscheduledInspectionEvent(first, last, 7);
  expect(mine.map((order) => order.id)).toEqual(['last second']);
});

test('the offline search filters, pages and joins names', async () => {
  await fillInspectors();
  const at = (days: number) => dayjs().add(days, 'day').format('YYYY-MM-DD 09:00:00');
  const order = { office: 'office', client: 'client', inspector1: 7, scheduledDate: at(-9) };
  await smartInsertOrder([
    { ...order, orderId: 4510, id: 'a', date: at(-1), paidDate: at(0), city: 'Austin' },
    { ...order, orderId: 2, id: 'b', date: at(1), addressLine1: "12 O'Hare Way", inspector1: 99 },
    { ...order, orderId: 3, id: 'c', date: at(0), scheduledDate: '' },
    { ...order, orderId: 4, id: 'd', date: at(-400) },
    { ...order, orderId: 5, id: 'e', date: at(-2), cancelledDate: at(0), zip: '04510' },
  ]);
  const initial: InspectionSearchFilters = {
    searchText: '',
    status: 'all',
    orderStatus: 'scheduled',
    dateFilter: 'all',
  };
  const search = async (filters: Partial<InspectionSearchFilters>, pageSize = 15, page = 1) => {
    const { sql, args } = createInspectionQuery({ ...initial, ...filters }, pageSize, page);
    return (await db.run(sql, args)).rows;
  };
  const ids = async (...args: Parameters<typeof search>) => (await search(...args)).map((row) => row.orderId);

  expect(await ids({})).toEqual(['b', 'a', 'e']);
  expect(await ids({}, 2, 2)).toEqual(['e']);
  expect(await ids({ searchText: '451' })).toEqual(['a', 'e']);
  expect(await ids({ searchText: "o'hare" })).toEqual(['b']);
  expect(await ids({ status: 'paid' })).toEqual(['a']);
  expect(await ids({ status: 'unpaid', orderStatus: 'cancelled' })).toEqual(['e']);
  expect(await ids({ orderStatus: 'unscheduled' })).toEqual(['c']);
  expect(await ids({ orderStatus: 'deleted' })).toEqual([]);
  expect(await ids({ dateFilter: 'tomorrow' })).toEqual(['b']);
  expect(await ids({ dateFilter: 'whenever' })).toEqual(['b', 'a', 'e', 'd']);
  expect((await search({}))[1]).toMatchObject({
    id: 4510,
    orderId: 'a',
    inspector1Id: 7,
    inspectorName: 'Ann Lee',
    inspectorBGColor: 'BD0F1E',
    name: "Pat O'Hare",
    state: 'TX',
    type: 'inspection',
    inProgress: '',
  });
});

test.each([
  ['thisWeek', '2024-05-05', '2024-04-29', '2024-05-05 23:59:59'], // a Sunday ends its week
  ['thisWeek', '2024-05-06', '2024-05-06', '2024-05-12 23:59:59'],
  ['nextWeek', '2024-12-27', '2024-12-30', '2025-01-05 23:59:59'],
  ['lastMonth', '2024-03-31', '2024-02-01', '2024-02-29 23:59:59'],
  ['last3Month', '2023-05-31', '2023-03-03', '2023-05-31'],
  ['last3Month', '2024-05-31', '2024-03-02', '2024-05-31'],
  ['all', '2024-02-29', '2023-03-01', '2025-03-01'],
])('%s on %s reaches from %s to %s', (filter, today, start, end) => {
  expect(getDatesForFilter(filter, dayjs(today))).toEqual({ start, end });
});

/*
 * Times what the calendar and the start of the app read from a phone that holds 50,000 orders with
 * their clients, fees and events. Most figures share one filled database, and their bare forms run
 * plain SQL for comparable rows without building records. The signed-in variants add stored keys
 * and a store, because their work goes through dispatch or the start routine. The last figure
 * needs no database: it lays out the overlapping boxes of one crowded day.
 */
import { placeSideBySide } from '@/calendar/dayView/placeSideBySide';
import { getLocalCalendarEvents } from '@/calendar/localCalendarEvents';
import { db } from '@/database/db';
import { fetchClientNames } from '@/database/queries/peopleLists';
import { CLIENT_TABLE_STRUCTURE } from '@/database/tables/clientTable';
import { FEE_TABLE_STRUCTURE } from '@/database/tables/company/feeTable';
import { EVENT_TABLE_STRUCTURE } from '@/database/tables/eventTable';
import { ORDER_FEE_TABLE_STRUCTURE } from '@/database/tables/orders/orderFeeTable';
import { TORDER_TABLE_STRUCTURE } from '@/database/tables/orders/orderTable';
import { smartInsertUser } from '@/database/tables/userTable';
import { dayjs } from '@/foundation/format/dates';
import { setData } from '@/foundation/storage/keyValueStorage';
import { COMPANY_KEY, USER_ID_INT } from '@/foundation/storage/storageKeys';
import { readyApp } from '@/root/start/firstLoad';
import { fetchEvents } from '@/store/calendar/calendar';
import { createStore } from '@/store/createStore';
import { fillTable, freshDatabase } from '../../tests/support/freshDatabase';
import { figure } from '../figure';

const ORDERS = 50_000;
const monday = dayjs('2026-05-04');
/**
 * The callback counts from 1, so ids start at 1 and Math.ceil(n / 4) puts rows 1 to 4 in group 1.
 */
const list = <T>(length: number, make: (n: number) => T): T[] =>
  Array.from({ length }, (_, n) => make(n + 1));
const uuid = (kind: string, n: number) => `${kind}-4b1d-47ce-9c5e-${String(n).padStart(12, '0')}`;

/** The orders are spread evenly over the inspectors; 1,500 of their events lie in the three weeks. */
async function fillPhone() {
  await freshDatabase();
  // The first 1,500 rows fall on days 0 to 20, the others on days 30 to 329, outside the three
  // weeks. Times run from 08:00 to 16:19. Row 22 gives day 1 and minute 502, so 2026-05-05
  // 08:22:00. Monday gets the multiples of 21 up to 1,491, which are 71 rows.
  const minute = (n: number) =>
    monday
      .add(n <= 1500 ? n % 21 : (n % 300) + 30, 'day')
      .add(480 + (n % 500), 'minute')
      .format('YYYY-MM-DD HH:mm:ss');
  const orders = list(ORDERS, (n) => ({
    ...{ id: uuid('0e8b52a1', n), orderId: n, date: minute(n), scheduledDate: minute(n), duration: 90 },
    ...{
      client: uuid('c11e57a1', n),
      inspector1: 1 + (n % 20),
      addressLine1: `${n} Oak Street`,
      city: 'Austin',
    },
  }));
  // The ids repeat the client value of the order with the same number, so each order finds its
  // client.
  const clients = list(ORDERS, (n) => ({ id: uuid('c11e57a1', n), first: 'Ann', display: `Ann ${n}` }));
  // Four fees go to each order, one of each kind: rows 1 to 4 belong to order 1 and have the fee
  // ids 2, 3, 4 and 1.
  const fees = list(4 * ORDERS, (n) => ({
    id: n,
    orderId: Math.ceil(n / 4),
    feeId: 1 + (n % 4),
    value: 100,
  }));
  const events = list(ORDERS, (n) => ({
    ...{ id: uuid('e7e57a10', n), intId: n, orderId: n, ownerId: 1 + (n % 20) },
    ...{ startDate: minute(n), endDate: minute(n) },
  }));
  await fillTable('TOrder', TORDER_TABLE_STRUCTURE, orders);
  await fillTable('Client', CLIENT_TABLE_STRUCTURE, clients);
  await fillTable('OrderFee', ORDER_FEE_TABLE_STRUCTURE, fees);
  await fillTable('Event', EVENT_TABLE_STRUCTURE, events);
  await fillTable(
    'Fee',
    FEE_TABLE_STRUCTURE,
    list(4, (n) => ({ id: uuid('fee00000', n), feeId: n, name: `Fee ${n}` })),
  );
  await smartInsertUser(list(20, (n) => ({ id: uuid('05e70000', n), intId: n, display: `User ${n}` })));
}

/** Only reads the rows, without building records from them. */
async function readRows(owner: number, days = 21) {
  // An owner of -1 switches the owner condition off. The dates are compared as text, which works
  // because their fixed format sorts in time order. With days = 1 the range ends on the same
  // Monday at 23:59:59.
  const { rows } = await db.run(
    'SELECT * FROM Event WHERE startDate BETWEEN ? AND ? AND (? = -1 OR ownerId = ?)',
    ['2026-05-04 00:00:00', `${monday.add(days - 1, 'day').format('YYYY-MM-DD')} 23:59:59`, owner, owner],
  );
  // The numbers travel as one JSON text, so the statement has a single parameter however many
  // orders there are.
  const numbers = JSON.stringify(rows.map(({ orderId }) => orderId));
  const listed = 'IN (SELECT value FROM json_each(?))';
  const orders = await db.run(`SELECT * FROM TOrder WHERE orderId ${listed}`, [numbers]);
  await db.run(`SELECT * FROM OrderFee WHERE orderId ${listed}`, [numbers]);
  const clients = JSON.stringify(orders.rows.map(({ client }) => client));
  await db.run(`SELECT * FROM Client WHERE id ${listed}`, [clients]);
}

const weeks = (name: string, owner: number) =>
  figure({
    name,
    prepare: fillPhone,
    // The end day is included: 20 days after Monday is the 21st day, the same range as the default
    // in readRows.
    work: () => getLocalCalendarEvents(monday, monday.add(20, 'day'), owner),
    bare: () => readRows(owner),
  });

export const everybody = weeks('Three calendar weeks with 1,500 events', -1);
/**
 * Owner 7 has the rows where n % 20 is 6, which makes 75 of the 1,500 events.
 */
export const oneUser = weeks('Three calendar weeks of one inspector', 7);

/** The same phone with a signed-in user. */
async function signedInPhone() {
  // This stays replaced for the rest of the process, so logging does not count in the times.
  console.info = () => undefined;
  await fillPhone();
  setData(COMPANY_KEY, 'harborview');
  // The id is stored as text and belongs to one of the twenty users that fillPhone adds.
  setData(USER_ID_INT, '7');
  return createStore();
}

export const day = figure({
  name: 'A day of 71 appointments, for the timeline and the map',
  times: 5,
  prepare: signedInPhone,
  work: (store) => store.dispatch(fetchEvents(monday, monday, true)),
  bare: () => readRows(-1, 1),
});

export const start = figure({
  name: 'What a start reads from the phone',
  times: 5,
  prepare: signedInPhone,
  // There is no reset, so later runs meet the store as earlier ones left it.
  work: (store) => readyApp(store, false),
  async bare() {
    await db.run('SELECT * FROM CompanySettings');
    await db.run('SELECT * FROM OfficeSetting');
  },
});

export const people = figure({
  name: 'The names of 50,000 clients',
  prepare: fillPhone,
  work: fetchClientNames,
  bare: () => db.run('SELECT id, first, last, email, mobilePhone, sendSMS FROM Client'),
});

const ROOM = 327;
const MINUTE_MS = 60_000;

/** A company's busy day: 300 appointments between 8:00 and 19:00. */
const fullDay = () =>
  list(300, (n) => {
    // Starts lie two minutes apart, from 8:02 to 18:00, and lengths run from 60 to 119 minutes.
    // From 9:00 until the last start at least 30 boxes therefore overlap at any moment. The values
    // are milliseconds since midnight, without a date.
    const start = (480 + 2 * n) * MINUTE_MS;
    return { start, end: start + (60 + (n % 60)) * MINUTE_MS };
  });

export const boxes = figure({
  name: '300 boxes in one day',
  prepare: fullDay,
  times: 100,
  work: (day) => placeSideBySide(day, ROOM),
  // Every box gets the full width here, so this costs only the creation of the 300 results.
  bare: (day) => day.map(({ start, end }) => ({ start, end, left: 0, width: ROOM, display: true })),
});

/*
 * Times the local copy of the office's data: storing it, comparing it with what the office sends,
 * and searching it. Records are generated from the table structures, so every column except local
 * ids has a value. The storing figures go through the sync code and are compared with bulk inserts
 * of the same rows, and each pass starts on a fresh database. The comparing and searching figures
 * work on 50,000 stored orders, with plain SQL as their bare form.
 */
import { isLocalId, type TableColumn } from '@/database/columns';
import { db } from '@/database/db';
import { createInspectionQuery } from '@/database/queries/inspectionSearch';
import { RunningPull } from '@/database/runningPull';
import { CLIENT_TABLE_STRUCTURE } from '@/database/tables/clientTable';
import { EVENT_TABLE_STRUCTURE, fetchEventBetweenDates } from '@/database/tables/eventTable';
import { ORDER_FEE_TABLE_STRUCTURE } from '@/database/tables/orders/orderFeeTable';
import { TORDER_TABLE_STRUCTURE } from '@/database/tables/orders/orderTable';
import { smartInsertUser, USER_TABLE_STRUCTURE } from '@/database/tables/userTable';
import { dayjs } from '@/foundation/format/dates';
import { searchLocalCopy } from '@/orders/search/fastSearch';
import { copiedTable, type StoredRow } from '@/sync/copiedTable';
import { compareRecords, insertUpdateRecords } from '@/sync/copyOfOffice';
import { syncedTable } from '@/sync/syncedTables';
import { fillTable, freshDatabase } from '../../tests/support/freshDatabase';
import { figure } from '../figure';

/**
 * The dates hang on the day of the run, so the ranges queried below always meet the generated
 * events.
 */
const today = dayjs().startOf('day');
const at = (day: number, time: string) => `${today.add(day, 'day').format('YYYY-MM-DD')} ${time}`;
const uuid = (kind: string, n: number) => `${kind}-4b1d-47ce-9c5e-${String(n).padStart(12, '0')}`;
const list = <T>(length: number, make: (n: number) => T): T[] =>
  Array.from({ length }, (_, n) => make(n + 1));

/** A value for every column, dates spread over a year. */
const recordOf = (columns: readonly TableColumn[], n: number, more: object): object => ({
  ...Object.fromEntries(
    columns
      .filter((column) => !isLocalId(column))
      .map(({ name, queryType }) => {
        if (queryType === 'TEXT') return [name, `${name} ${n}`];
        // Dates go back from today by up to 364 days and then repeat: record 366 lies one day
        // back, like record 1.
        if (queryType === 'DATETIME') return [name, at(-(n % 365), '09:00:00')];
        // Flags alternate, true for even numbers, and other columns hold the number itself. Fields
        // in the last argument replace these values.
        return [name, queryType === 'TINYINT' ? n % 2 === 0 : n];
      }),
  ),
  ...more,
});

const taxes = [{ id: 1, name: 'State', rate: 8.25, amount: 33.5, applyToAllStates: true }];
const orders = (count: number) =>
  list(count, (n) =>
    recordOf(TORDER_TABLE_STRUCTURE, n, {
      id: uuid('0e8b52a1', n),
      client: uuid('c11e57a1', n),
      orderTaxes: taxes,
      orderTaxesDetails: [],
    }),
  );
/**
 * The events spread evenly over 600 days from today on, so 60,000 of them make 100 a day.
 */
const events = (count: number) =>
  list(count, (n) =>
    recordOf(EVENT_TABLE_STRUCTURE, n, { id: uuid('e7e57a10', n), startDate: at(n % 600, '10:30:00') }),
  );
const clients = (count: number) =>
  list(count, (n) => recordOf(CLIENT_TABLE_STRUCTURE, n, { id: uuid('c11e57a1', n) }));
/**
 * Each order gets three fees: rows 1 to 3 belong to order 1, and 15,000 rows cover 5,000 orders.
 */
const fees = (count: number) =>
  list(count, (n) => recordOf(ORDER_FEE_TABLE_STRUCTURE, n, { orderId: Math.ceil(n / 3) }));

/** As a sync stores what the office sends. */
async function store(table: string, records: readonly object[]): Promise<void> {
  const copy = copiedTable(syncedTable(table));
  const pull = new RunningPull();
  // Records are turned into rows first, within the timed work, because the sync stores rows. The
  // pull ends only after they are written.
  await insertUpdateRecords(copy, (records as Parameters<typeof copy.toRow>[0][]).map(copy.toRow), pull);
  pull.end();
}

/** The rows of a table as JSON texts, one for each bulk insert. */
async function bareInsert(table: string, columns: readonly TableColumn[], records: readonly object[]) {
  // The table is filled and read back, so the texts hold the values as the database stores them.
  // This empties the whole database, so two calls must not overlap.
  await freshDatabase();
  await fillTable(table, columns, records);
  const names = columns.filter((column) => !isLocalId(column)).map(({ name }) => name);
  const { rows } = await db.run(`SELECT ${names.join(', ')} FROM ${table}`);
  const values = rows.map((row) => names.map((name) => row[name]));
  // Each element of the JSON text is one row, an array in the order of the names, and the index
  // picks the column by position. The names and values must therefore keep the same order.
  return {
    sql: `INSERT INTO ${table} (${names.join(', ')}) SELECT ${names.map((_, i) => `value ->> ${i}`).join(', ')} FROM jsonb_each(?)`,
    texts: list(Math.ceil(values.length / 500), (n) => JSON.stringify(values.slice((n - 1) * 500, n * 500))),
  };
}

/**
 * One transaction spans all tables and batches, so there is a single commit.
 */
const runBare = (statements: readonly { sql: string; texts: string[] }[]) =>
  db.writeTransaction(async (tx) => {
    for (const { sql, texts } of statements) for (const text of texts) await tx.run(sql, [text]);
  });

export const insertOrders = figure({
  name: 'Insert 50,000 orders',
  async prepare() {
    const records = orders(50_000);
    return { records, bare: await bareInsert('TOrder', TORDER_TABLE_STRUCTURE, records) };
  },
  reset: freshDatabase,
  work: ({ records }) => store('TOrder', records),
  bare: ({ bare }) => runBare([bare]),
});

const orderCopy = copiedTable(syncedTable('TOrder'));
/**
 * A stored row is indexed by position, so the place of the city is looked up once.
 */
const cityAt = orderCopy.names.indexOf('city');

/** The same orders at the office and on the phone. */
async function storedOrders(): Promise<Map<string, StoredRow>> {
  await freshDatabase();
  const records = orders(50_000);
  await fillTable('TOrder', TORDER_TABLE_STRUCTURE, records);
  // The office's side is made from the very records that filled the table, so a comparison should
  // find no difference.
  const rows = records.map((record) => orderCopy.toRow(record as Parameters<typeof orderCopy.toRow>[0]));
  return new Map(rows.map((row) => [orderCopy.keyOf(row), row]));
}

export const compareUnchanged = figure({
  name: 'Compare 50,000 unchanged orders',
  prepare: storedOrders,
  async work(office) {
    const { changed, gone } = await compareRecords(orderCopy, office);
    // A difference would mean that the figure measures something else, so the run stops.
    if (changed.length + gone.length > 0) throw new Error('They are not unchanged');
  },
  bare: () => db.run('SELECT * FROM TOrder'),
});

/**
 * The counter lives outside the figure, so each reset gives a city name not used before. Work and
 * bare both follow a reset, and both find real changes.
 */
let round = 0;
export const applyChanges = figure({
  name: 'Compare 50,000 orders and store the 1 % changed',
  prepare: storedOrders,
  reset(office) {
    round += 1;
    for (const [index, row] of [...office.values()].entries())
      if (index % 100 === 0) row[cityAt] = `City ${round}`;
  },
  async work(office) {
    const { changed } = await compareRecords(orderCopy, office);
    if (changed.length !== 500) throw new Error(`${changed.length} changes`);
    const pull = new RunningPull();
    await insertUpdateRecords(orderCopy, changed, pull);
    pull.end();
  },
  async bare(office) {
    await db.run('SELECT * FROM TOrder');
    await db.writeTransaction(async (tx) => {
      // The changed rows are known by their position here, so the bare form reads the table but
      // compares nothing.
      for (const [index, [id, row]] of [...office].entries())
        if (index % 100 === 0)
          await tx.run('UPDATE TOrder SET city = ? WHERE id = ?', [row[cityAt] ?? null, id]);
    });
  },
});

const eventsOf = (days: number) =>
  figure({
    name: `Events of ${days} day${days > 1 ? 's' : ''} out of 60,000`,
    times: 10,
    async prepare() {
      await freshDatabase();
      await fillTable('Event', EVENT_TABLE_STRUCTURE, events(60_000));
    },
    // The last day is included: one day asks for today until today and finds 100 events, 23 days
    // find 2,300.
    work: () => fetchEventBetweenDates(today, today.add(days - 1, 'day')),
    bare: () =>
      db.run('SELECT * FROM Event WHERE startDate BETWEEN ? AND ?', [
        at(0, '00:00:00'),
        at(days - 1, '23:59:59'),
      ]),
  });
export const eventsOfOneDay = eventsOf(1);
export const eventsOfCalendar = eventsOf(23);

export const search = figure({
  name: 'First page of the search in 50,000 orders',
  times: 10,
  prepare: storedOrders,
  work() {
    const filters = { searchText: '', status: 'all', orderStatus: 'scheduled', dateFilter: 'all' } as const;
    const { sql, args } = createInspectionQuery(filters, 15, 1);
    return db.run(sql, args);
  },
  bare: () => db.run('SELECT * FROM TOrder ORDER BY date DESC LIMIT 15'),
});

/**
 * Generated text is the column name and the record number, so this is the address of order 4999,
 * and also the beginning of those of 49990 to 49999.
 */
const street = {
  searchText: 'addressLine1 4999',
  status: 'all',
  orderStatus: 'scheduled',
  dateFilter: 'all',
} as const;

export const streetSearch = figure({
  name: 'Search results: a street in 50,000 orders',
  times: 3,
  prepare: storedOrders,
  // The search as a whole is timed against its inspection query alone, with the same filters.
  work: () => searchLocalCopy({ ...street, userIds: [] }, 1),
  bare() {
    const { sql, args } = createInspectionQuery(street, 15, 1);
    return db.run(sql, args);
  },
});

export const firstDownload = figure({
  name: 'First download: 5,000 orders with their parts',
  async prepare() {
    const tables = [
      ['TOrder', TORDER_TABLE_STRUCTURE, orders(5000)],
      ['Event', EVENT_TABLE_STRUCTURE, events(6000)],
      ['Client', CLIENT_TABLE_STRUCTURE, clients(5000)],
      ['OrderFee', ORDER_FEE_TABLE_STRUCTURE, fees(15_000)],
    ] as const;
    const bare: Awaited<ReturnType<typeof bareInsert>>[] = [];
    // One after the other, since each call starts with a fresh database and would wipe the table
    // another is reading.
    for (const [name, columns, records] of tables) bare.push(await bareInsert(name, columns, records));
    return { tables, bare };
  },
  reset: freshDatabase,
  async work({ tables }) {
    // Tables are stored in turn, each with its own pull, while the bare form puts all four in one
    // transaction.
    for (const [name, , records] of tables) await store(name, records);
  },
  bare: ({ bare }) => runBare(bare),
});

export const users = figure({
  name: 'Store 500 users',
  async prepare() {
    // Office and privileges are given as objects, in place of the generated column values.
    const records = list(500, (n) =>
      recordOf(USER_TABLE_STRUCTURE, n, {
        id: uuid('05e4', n),
        office: { id: 'main' },
        privileges: { OWNER: 1 },
      }),
    );
    return { records, bare: await bareInsert('User', USER_TABLE_STRUCTURE, records) };
  },
  reset: freshDatabase,
  work: ({ records }) => smartInsertUser(records),
  bare: ({ bare }) => runBare([bare]),
});

import { beforeEach, describe, expect, test, vi } from 'vitest';
import { insertSync } from '@/database/tables/syncTable';
import { getObjectData, removeSetItem, setObjectData } from '@/foundation/storage/keyValueStorage';
import { DBVERSION } from '@/foundation/storage/storageKeys';
import { keyValue } from '@/platform/keyValue';
import { freshDatabase } from '../../tests/support/freshDatabase';
import { clearTables } from './clearTables';
import { db } from './db';
import { OFFICE_TABLES } from './officeTables';
import { createTableQuery, getDropTableQuery } from './schema';
import { updateDB } from './updateDB';

const rows = async (sql: string, args: string[] = []) => (await db.run(sql, args)).rows;
const tableNames = async () =>
  (await rows("SELECT name FROM sqlite_master WHERE type = 'table' AND name NOT LIKE 'sqlite_%'")).map(
    ({ name }) => String(name),
  );
const columnsOf = async (table: string) =>
  (await rows('SELECT name FROM pragma_table_info(?)', [table])).map(({ name }) => name);

const CREATED_AT: Record<string, number> = { OrderNote: 2, OfficeSetting: 3 };

/** The file as that version left it: without the tables and columns that came later, and without indexes. */
async function fileOfVersion(version: number) {
  for (const name of await tableNames()) await db.run(getDropTableQuery(name));
  for (const { name, columns } of OFFICE_TABLES)
    if ((CREATED_AT[name] ?? 1) <= version)
      await db.run(
        createTableQuery(
          name,
          columns.filter((column) => column.version <= version),
        ),
      );
  setObjectData(DBVERSION, version);
}

beforeEach(async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  vi.spyOn(console, 'info').mockImplementation(() => {});
  await freshDatabase();
  return () => removeSetItem(DBVERSION);
});

const unsent = { tableName: 'TOrder', uploadable: true, synced: false, process: 'CREATE_ORDER' };

test('a new install gets every table in one go, ahead of what is requested next', async () => {
  await fileOfVersion(0);
  await removeSetItem(DBVERSION);
  const upgrade = updateDB();
  expect(await rows('SELECT * FROM OfficeSetting')).toEqual([]);
  await upgrade;
  const names = await tableNames();
  expect(names.sort()).toEqual(OFFICE_TABLES.map(({ name }) => name).sort());
  expect(await getObjectData(DBVERSION)).toBe(8);
});

test('a version that can not be read is not taken for a new install: the data stays', async () => {
  await db.run("INSERT INTO Client (id) VALUES ('pat')");
  vi.spyOn(keyValue, 'get').mockRejectedValueOnce(new Error('The store is busy'));
  await expect(updateDB()).rejects.toThrow('The store is busy');
  expect(await rows('SELECT id FROM Client')).toEqual([{ id: 'pat' }]);
});

test('a file that a newer app has left stays as it is', async () => {
  await db.run("INSERT INTO Client (id) VALUES ('pat')");
  setObjectData(DBVERSION, 9);
  await updateDB();
  expect(await rows('SELECT id FROM Client')).toEqual([{ id: 'pat' }]);
  expect(await getObjectData(DBVERSION)).toBe(8);
});

describe.each([1, 2, 3, 4, 5, 6, 7])('a file of version %i', (version) => {
  test('reaches version 8 without losing what waits to be sent', async () => {
    await fileOfVersion(version);
    await insertSync({ ...unsent, intId: 5, id: 'waiting' });
    await insertSync({ ...unsent, intId: 6, id: 'accepted', synced: true });
    for (const [orderId, id, client] of [
      [5, 'waiting', 'pat'],
      [6, 'accepted', 'kim'],
    ] as const) {
      await db.run('INSERT INTO TOrder (orderId, id, client, zip) VALUES (?, ?, ?, ?)', [
        orderId,
        id,
        client,
        '02134',
      ]);
      await db.run("INSERT INTO OrderControl (orderId, control, value) VALUES (?, 'Alarm', '0451')", [
        orderId,
      ]);
      await db.run("INSERT INTO Client (id, last) VALUES (?, 'Lee')", [client]);
      await db.run('INSERT INTO OrderFee (id, orderId) VALUES (?, ?)', [orderId, orderId]);
    }
    await updateDB();

    // the second row is there only where no step has rebuilt the table
    const kept = <T>(rebuiltBy: number, both: [T, T]) => (version < rebuiltBy ? both.slice(0, 1) : both);
    expect(await rows('SELECT id, client, zip FROM TOrder')).toEqual(
      kept(7, [
        { id: 'waiting', client: 'pat', zip: '02134' },
        { id: 'accepted', client: 'kim', zip: '02134' },
      ]),
    );
    expect(await rows('SELECT orderId, value FROM OrderControl')).toEqual(
      kept(5, [
        { orderId: 5, value: '0451' },
        { orderId: 6, value: '0451' },
      ]),
    );
    expect(await rows('SELECT id, last FROM Client')).toEqual(
      kept(6, [
        { id: 'pat', last: 'Lee' },
        { id: 'kim', last: 'Lee' },
      ]),
    );
    expect(await rows('SELECT count(*) AS count FROM OrderFee')).toEqual([{ count: 2 }]);
    expect(await rows('SELECT count(*) AS count FROM Sync')).toEqual([{ count: 2 }]);
    for (const { name, columns } of OFFICE_TABLES)
      expect((await columnsOf(name)).sort()).toEqual(columns.map((column) => column.name).sort());
    expect(await getObjectData(DBVERSION)).toBe(8);
  });
});

test('a table that lacks a column gets it and keeps its rows, however its names are written', async () => {
  for (const { name, columns } of OFFICE_TABLES) {
    await db.run(getDropTableQuery(name));
    await db.run(createTableQuery(name, columns.slice(0, -1)).replace('localId', 'LOCALID'));
    await db.run(`INSERT INTO ${name} (localId) VALUES (7)`);
  }
  await db.run('ALTER TABLE TOrder RENAME COLUMN id TO ID');
  setObjectData(DBVERSION, 8);
  await updateDB();
  await updateDB();
  for (const { name, columns } of OFFICE_TABLES) {
    expect((await columnsOf(name)).length, name).toBe(columns.length);
    const last = columns.at(-1)?.name;
    expect(await rows(`SELECT localId AS row, ${last} AS added FROM ${name}`), name).toEqual([
      { row: 7, added: null },
    ]);
  }
});

test('a failed step leaves the file as it was and is tried again at the next start', async () => {
  await fileOfVersion(5);
  await insertSync({ ...unsent, intId: 5, id: 'waiting' });
  await db.run("INSERT INTO TOrder (orderId, id, client) VALUES (5, 'waiting', 'pat')");
  await db.run("INSERT INTO Client (id) VALUES ('pat'), ('old')");
  // nothing can be dropped while a view stands in the table's place
  await db.run('ALTER TABLE OrderNote RENAME TO Aside');
  await db.run('CREATE VIEW OrderNote AS SELECT * FROM Aside');
  await expect(updateDB()).rejects.toThrow();
  expect(await getObjectData(DBVERSION)).toBe(7);
  expect(await rows('SELECT id FROM Client')).toEqual([{ id: 'pat' }]);

  await db.run('DROP VIEW OrderNote');
  await db.run('ALTER TABLE Aside RENAME TO OrderNote');
  await db.run("INSERT INTO Client (id) VALUES ('pulled since')");
  await updateDB();
  expect(await getObjectData(DBVERSION)).toBe(8);
  expect(await rows('SELECT count(*) AS count FROM Client')).toEqual([{ count: 2 }]);
});

test('orders, their parts, people and events are looked up without reading whole tables', async () => {
  const plan = async (sql: string) =>
    (await rows(`EXPLAIN QUERY PLAN ${sql}`)).map(({ detail }) => detail).join('; ');
  for (const condition of [
    "TOrder WHERE id = 'uuid'",
    'TOrder WHERE orderId = 5',
    "TOrder WHERE orderId = 5 AND id = 'uuid'",
    'OrderControl WHERE orderId = 5',
    'OrderPackage WHERE orderId = 5',
    'OrderService WHERE orderId = 5',
    'OrderFee WHERE orderId = 5',
    'OrderCoupon WHERE orderId = 5',
    'OrderNote WHERE orderId = 5',
    'Event WHERE orderId = 5',
    "Event WHERE startDate BETWEEN '2024-05-01' AND '2024-05-02'",
    "Client WHERE id = 'uuid'",
    "Agent WHERE id IN (SELECT value FROM json_each('[]'))",
    'User WHERE intId = 5',
  ])
    expect(await plan(`SELECT * FROM ${condition}`)).toMatch(/^SEARCH \w+ USING/);
});

test('clearing empties every table at once; what is requested meanwhile comes after it', async () => {
  await insertSync({ ...unsent, intId: 5, id: 'waiting' });
  await db.run("INSERT INTO Client (id) VALUES ('old company')");
  const clearing = clearTables();
  await db.run("INSERT INTO Client (id) VALUES ('new company')");
  await clearing;
  expect(await rows('SELECT localId, id FROM Client')).toEqual([{ localId: 1, id: 'new company' }]);
  expect(await rows('SELECT * FROM Sync')).toEqual([]);

  await db.run("CREATE TRIGGER stuck BEFORE DELETE ON Client BEGIN SELECT RAISE(ABORT, 'stuck'); END");
  await insertSync({ ...unsent, intId: 6, id: 'waiting' });
  await expect(clearTables()).rejects.toThrow('stuck');
  expect(await rows('SELECT id FROM Sync')).toEqual([{ id: 'waiting' }]);
});

test('an exclusive job keeps everybody else out, and its handle ends with it', async () => {
  const job = db.exclusive(async (connection) => {
    await connection.transaction((tx) => tx.run("INSERT INTO Agent (id) VALUES ('first')"));
    await expect(
      connection.transaction(async (tx) => {
        await tx.run("INSERT INTO Agent (id) VALUES ('undone')");
        throw new Error('no');
      }),
    ).rejects.toThrow('no');
    await new Promise((resolve) => setTimeout(resolve, 5));
    await connection.run("INSERT INTO Agent (id) VALUES ('second')");
    return connection;
  });
  expect((await db.run('SELECT id FROM Agent')).rows).toEqual([{ id: 'first' }, { id: 'second' }]);
  const ended = await job;
  await expect(ended.run('SELECT 1')).rejects.toThrow('This job has ended');
});

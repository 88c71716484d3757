import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { type Database, insertRows, readMany, sqlite, updateRows } from '.';

let db: Database;
let files = 0;

beforeEach(async () => {
  files += 1;
  db = await sqlite.open(`test${files}.db`);
  await db.run('CREATE TABLE item (id INTEGER PRIMARY KEY, name TEXT, price REAL, note)');
});

const names = async () => (await db.run('SELECT name FROM item ORDER BY id')).rows.map((row) => row.name);

test('work runs in the order in which it was asked for, also across transactions', async () => {
  const pause = () => new Promise((resolve) => setTimeout(resolve, 5));
  await Promise.all([
    db.write(async (tx) => {
      await pause();
      await tx.run("INSERT INTO item (name) VALUES ('first')");
      await pause();
      await tx.run("INSERT INTO item (name) VALUES ('second')");
    }),
    db.run("INSERT INTO item (name) VALUES ('third')"),
    db.write((tx) => tx.run('INSERT INTO item (name) VALUES (?)', ['fourth'])),
  ]);
  expect(await names()).toEqual(['first', 'second', 'third', 'fourth']);
});

test('a failure undoes its whole transaction and nothing else', async () => {
  await db.run("INSERT INTO item (name) VALUES ('kept')");
  let late: (() => Promise<unknown>) | undefined;
  const failing = db.write(async (tx) => {
    late = () => tx.run("INSERT INTO item (name) VALUES ('late')");
    await tx.run("INSERT INTO item (name) VALUES ('lost')");
    await tx.run('INSERT INTO nowhere VALUES (1)');
  });
  await expect(failing).rejects.toThrow(/nowhere/);
  await expect(late?.()).rejects.toThrow('This transaction has ended');
  expect(await names()).toEqual(['kept']);
});

test('a read-only transaction refuses to write; the next one writes again', async () => {
  await expect(db.read((tx) => tx.run("INSERT INTO item (name) VALUES ('x')"))).rejects.toThrow(/readonly/);
  const { insertId, changes } = await db.run("INSERT INTO item (name) VALUES ('y')");
  expect({ insertId, changes }).toEqual({ insertId: 1, changes: 1 });
});

test('values come back as they went in, one by one and in bulk', async () => {
  const values = [5, 0.1 + 0.2, -41.87811360000001, '007', '', null, 'Zoë "🏠"\n', Number.MAX_SAFE_INTEGER];
  for (const [id, value] of values.entries())
    await db.run('INSERT INTO item (id, note) VALUES (?, ?)', [id, value]);
  await db.write((tx) =>
    insertRows(
      tx,
      'item',
      ['id', 'note'],
      values.map((value, i) => [100 + i, value]),
    ),
  );
  const { rows } = await db.run('SELECT note FROM item ORDER BY id');
  expect(rows.map((row) => row.note)).toEqual([...values, ...values]);
  expect(await readMany(db, ['note'], 'SELECT note FROM item ORDER BY id')).toEqual(rows);
  // a number in a text column keeps its form
  await db.run('INSERT INTO item (id, name) VALUES (50, ?)', [5]);
  expect((await db.run('SELECT name FROM item WHERE id = 50')).rows).toEqual([{ name: '5' }]);
});

test('bulk work inserts, replaces, updates and finds more rows than one statement carries', async () => {
  const ids = Array.from({ length: 1203 }, (_, i) => i + 1);
  await db.write(async (tx) => {
    await insertRows(
      tx,
      'item',
      ['id', 'name', 'price'],
      ids.map((id) => [id, `n${id}`, id]),
    );
    await insertRows(tx, 'item', ['id', 'name'], [[1203, 'again']], 'id');
    await updateRows(
      tx,
      'item',
      ['id', 'price'],
      [
        [1, 0.5],
        [9999, 7],
      ],
    );
  });
  expect((await db.run('SELECT id, name, price FROM item WHERE id IN (1, 1203, 9999)')).rows).toEqual([
    { id: 1, name: 'n1', price: 0.5 },
    { id: 1203, name: 'again', price: 1203 },
  ]);
  expect(await readMany(db, ['id'], 'SELECT id FROM item WHERE price > ?', [1000])).toHaveLength(203);
});

test('one file has one connection', async () => {
  expect(await sqlite.open(`test${files}.db`)).toBe(db);
});

const folder = mkdtempSync(join(tmpdir(), 'device-'));

afterEach(() => {
  delete process.env.DEVICE_FOLDER;
  vi.resetModules();
  rmSync(folder, { recursive: true, force: true });
});

test('an app killed within a transaction finds what it had committed', async () => {
  process.env.DEVICE_FOLDER = folder;
  const start = async () => {
    vi.resetModules();
    return (await import('.')).sqlite.open('office.db');
  };
  const before = await start();
  await before.run('CREATE TABLE kept (text)');
  await before.run("INSERT INTO kept VALUES ('committed')");
  await new Promise<void>((reached) => {
    void before.write(async (tx) => {
      await tx.run("INSERT INTO kept VALUES ('half done')");
      reached();
      await new Promise(() => {});
    });
  });
  const after = await start();
  expect((await after.run('SELECT text FROM kept')).rows).toEqual([{ text: 'committed' }]);
});

/*
 * Times the SQLite layer beside direct calls to its driver: a bulk insert, a bulk read, a small
 * commit and the rewrite of a long text. The figures share the file 'bench.db', with a wide table
 * for the bulk work and a one-row table for the updates.
 */
import { type Database, insertRows, readMany, sqlite, type Value } from '@/platform/sqlite';
import { figure } from '../figure';

const columns = Array.from({ length: 60 }, (_, i) => `c${i}`);
/**
 * Every third column is a number and the others are text: row 2 holds 6 in c3 and 'text 2' in c4.
 */
const makeRows = (): Value[][] =>
  Array.from({ length: 50_000 }, (_, row) =>
    columns.map((_, column) => (column % 3 === 0 ? row * column : `text ${row}`)),
  );

async function open(): Promise<Database> {
  const db = await sqlite.open('bench.db');
  await db.run(`CREATE TABLE IF NOT EXISTS wide (${columns.map((column) => `${column} TEXT`).join(', ')})`);
  await db.run('CREATE TABLE IF NOT EXISTS document (id INTEGER PRIMARY KEY, body TEXT)');
  // The updates below address id 1 and would change nothing without this row. An existing one is
  // left alone, since the file may have been opened before.
  await db.run("INSERT OR IGNORE INTO document VALUES (1, '')");
  return db;
}

const empty = (db: Database) => db.run('DELETE FROM wide');

export const insert = figure({
  name: 'Insert 50,000 rows of 60 columns',
  async prepare() {
    const rows = makeRows();
    // 100 texts of 500 rows make up the 50,000; the last covers rows 49,500 to 49,999.
    const texts = Array.from({ length: 100 }, (_, i) => JSON.stringify(rows.slice(i * 500, i * 500 + 500)));
    return { db: await open(), rows, texts };
  },
  reset: ({ db }) => empty(db),
  work: ({ db, rows }) => db.write((tx) => insertRows(tx, 'wide', columns, rows)),
  bare: ({ db, texts }) =>
    db.alone(async (driver) => {
      // Each element of the JSON array is itself a row, so column c7 is taken with `value ->> 7`.
      const values = columns.map((_, i) => `value ->> ${i}`).join(', ');
      // One transaction around all the texts spares a commit for each.
      await driver.exec('BEGIN');
      for (const text of texts)
        await driver.run(`INSERT INTO wide SELECT ${values} FROM jsonb_each(?)`, [text]);
      await driver.exec('COMMIT');
    }),
});

export const read = figure({
  name: 'Read 50,000 rows of 60 columns',
  async prepare() {
    const db = await open();
    // The insert figure may have left its rows in the file, which would make this read longer than
    // its name says.
    await empty(db);
    await db.write((tx) => insertRows(tx, 'wide', columns, makeRows()));
    return db;
  },
  work: (db) => readMany(db, columns, 'SELECT * FROM wide'),
  bare: (db) => db.alone((driver) => driver.run('SELECT * FROM wide')),
});

export const commit = figure({
  name: 'One small commit',
  times: 100,
  prepare: open,
  // A random body makes each round write a new value.
  work: (db) => db.write((tx) => tx.run('UPDATE document SET body = ? WHERE id = 1', [`${Math.random()}`])),
  bare: (db) => db.alone((driver) => driver.exec('UPDATE document SET body = random() WHERE id = 1')),
});

export const rewrite = figure({
  name: 'Rewrite a text of 10 MB',
  times: 3,
  prepare: async () => ({ db: await open(), text: 'ten bytes.'.repeat(1_000_000) }),
  work: ({ db, text }) => db.write((tx) => tx.run('UPDATE document SET body = ? WHERE id = 1', [text])),
  bare: ({ db, text }) =>
    db.alone((driver) => driver.run('UPDATE document SET body = ? WHERE id = 1', [text])),
});

import { type Database, sqlite } from '../sqlite';
import type { KeyValue } from './types';

/** Stores texts by key in a database file of its own, whose queue runs the operations in the order of the calls. */
export function sqliteKeyValue(fileName: string): KeyValue {
  let opening: Promise<Database> | undefined;
  const open = () => {
    opening ??= sqlite.open(fileName).then(async (db) => {
      await db.run(
        'CREATE TABLE IF NOT EXISTS texts (key TEXT PRIMARY KEY NOT NULL, value TEXT NOT NULL) WITHOUT ROWID',
      );
      return db;
    });
    opening.catch(() => {
      opening = undefined; // the next operation tries again
    });
    return opening;
  };
  const run = async (sql: string, ...args: string[]) => (await (await open()).run(sql, args)).rows;

  return {
    get: async (key) =>
      ((await run('SELECT value FROM texts WHERE key = ?', key))[0]?.value as string) ?? null,
    async set(key, value) {
      await run(
        'INSERT INTO texts (key, value) VALUES (?, ?) ON CONFLICT (key) DO UPDATE SET value = excluded.value',
        key,
        value,
      );
    },
    async remove(keys) {
      await run('DELETE FROM texts WHERE key IN (SELECT value FROM json_each(?))', JSON.stringify(keys));
    },
    keys: async () => (await run('SELECT key FROM texts')).map((row) => row.key as string),
    async clear() {
      await run('DELETE FROM texts');
    },
  };
}

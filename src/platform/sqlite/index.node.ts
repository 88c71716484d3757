import { join } from 'node:path';
import { DatabaseSync, type SQLInputValue, type StatementSync } from 'node:sqlite';
import { deviceFolder } from '../deviceFolder.node';
import { oneConnectionAFile, type Sqlite } from './database';
import type { Driver, Result, Row, Value } from './driver';

export * from './bulk';
export { type Database, isDamaged, onDamage, type Tx } from './database';
export type { Result, Row, Value } from './driver';

// node:sqlite binds every JS number as REAL; a bigint binds as INTEGER
const bind = (value: Value): SQLInputValue =>
  typeof value === 'number' && Number.isSafeInteger(value) ? BigInt(value) : value;

class NodeDriver implements Driver {
  private readonly db: DatabaseSync;
  private readonly last: StatementSync;

  constructor(db: DatabaseSync) {
    this.db = db;
    this.last = db.prepare('SELECT last_insert_rowid() AS insertId, changes() AS changes');
  }

  async exec(sql: string): Promise<void> {
    this.db.exec(sql);
  }

  async run(sql: string, args: readonly Value[] = []): Promise<Result> {
    const rows = this.db
      .prepare(sql)
      .all(...args.map(bind))
      .map((row) => ({ ...row }) as Row);
    return { rows, ...(this.last.get() as { insertId: number; changes: number }) };
  }
}

// Shared by all copies of this module in the process. When a test starts the app again, this closes the database of the
// app before it, as on a phone, and its open transaction is rolled back.
const shared = globalThis as { openDatabaseFiles?: Map<string, DatabaseSync> };
shared.openDatabaseFiles ??= new Map();
const openFiles = shared.openDatabaseFiles;

export const sqlite: Sqlite = oneConnectionAFile(async (fileName) => {
  const path = deviceFolder ? join(deviceFolder, fileName) : ':memory:';
  openFiles.get(path)?.close();
  const db = new DatabaseSync(path);
  if (deviceFolder) openFiles.set(path, db);
  db.exec('PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; PRAGMA foreign_keys = ON');
  return new NodeDriver(db);
});

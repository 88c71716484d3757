import { DatabaseSync, type SQLInputValue, type StatementSync } from 'node:sqlite';
import type { Driver, Result, Row, Value } from './driver';

// node:sqlite binds every JS number as REAL; a bigint binds as INTEGER
const bind = (v: Value): SQLInputValue => (typeof v === 'number' && Number.isSafeInteger(v) ? BigInt(v) : v);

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

  async close(): Promise<void> {
    this.db.close();
  }
}

export async function openDriver(file: string): Promise<Driver> {
  const db = new DatabaseSync(file);
  db.exec('PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; PRAGMA foreign_keys = ON');
  return new NodeDriver(db);
}

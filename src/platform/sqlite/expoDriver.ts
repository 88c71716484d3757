import type { SQLiteBindValue, SQLiteDatabase, SQLiteStatement } from 'expo-sqlite';
import type { Driver, Result, Row, Value } from './driver';

const STATEMENTS_KEPT = 60;

/** Phones and the browser alike. `bind` turns a value into what the platform binds exactly. */
export class ExpoDriver implements Driver {
  private readonly db: SQLiteDatabase;
  private readonly bind: (value: Value) => SQLiteBindValue;
  /** By their text, the one used last at the end: preparing and releasing one costs as much as a small read. */
  private readonly prepared = new Map<string, SQLiteStatement>();

  constructor(db: SQLiteDatabase, bind: (value: Value) => SQLiteBindValue) {
    this.db = db;
    this.bind = bind;
  }

  exec(sql: string): Promise<void> {
    return this.db.execAsync(sql);
  }

  async run(sql: string, args: readonly Value[] = []): Promise<Result> {
    const statement = this.prepared.get(sql) ?? (await this.db.prepareAsync(sql));
    this.prepared.delete(sql);
    try {
      const result = await statement.executeAsync<Row>(args.map(this.bind));
      // to the end, so that the statement holds no table while it is kept
      const rows = await result.getAllAsync();
      this.prepared.set(sql, statement);
      return { rows, insertId: result.lastInsertRowId, changes: result.changes };
    } finally {
      if (!this.prepared.has(sql)) await statement.finalizeAsync();
      else if (this.prepared.size > STATEMENTS_KEPT) await this.releaseOldest();
    }
  }

  private async releaseOldest(): Promise<void> {
    const [oldest] = this.prepared;
    if (!oldest) return;
    this.prepared.delete(oldest[0]);
    await oldest[1].finalizeAsync();
  }
}

import type { SQLiteBindValue, SQLiteDatabase, SQLiteStatement } from 'expo-sqlite';
import type { Driver, Result, Row, Value } from './driver';

const STATEMENTS_KEPT = 60;

/** The driver for phones and the browser. `bind` converts a value so that the platform stores it unchanged. */
export class ExpoDriver implements Driver {
  private readonly db: SQLiteDatabase;
  private readonly bind: (value: Value) => SQLiteBindValue;
  /**
   * The prepared statements by their SQL, the last used one at the end. Preparing one takes as long as a small read.
   */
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
      // Reads all rows, so that the kept statement does not lock a table.
      const rows = await result.getAllAsync();
      this.prepared.set(sql, statement);
      return { rows, insertId: result.lastInsertRowId, changes: result.changes };
    } finally {
      // A failed statement fails once more here, in the browser without the reason.
      if (!this.prepared.has(sql)) await statement.finalizeAsync().catch(() => undefined);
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

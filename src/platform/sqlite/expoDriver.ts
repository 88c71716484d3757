import type { SQLiteBindValue, SQLiteDatabase } from 'expo-sqlite';
import type { Driver, Result, Row, Value } from './driver';

/** Phones and the browser alike. `bind` turns a value into what the platform binds exactly. */
export class ExpoDriver implements Driver {
  private readonly db: SQLiteDatabase;
  private readonly bind: (value: Value) => SQLiteBindValue;

  constructor(db: SQLiteDatabase, bind: (value: Value) => SQLiteBindValue) {
    this.db = db;
    this.bind = bind;
  }

  exec(sql: string): Promise<void> {
    return this.db.execAsync(sql);
  }

  async run(sql: string, args: readonly Value[] = []): Promise<Result> {
    const statement = await this.db.prepareAsync(sql);
    try {
      const result = await statement.executeAsync<Row>(args.map(this.bind));
      const rows = await result.getAllAsync();
      return { rows, insertId: result.lastInsertRowId, changes: result.changes };
    } finally {
      await statement.finalizeAsync();
    }
  }
}

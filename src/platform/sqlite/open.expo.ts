import { openDatabaseAsync, type SQLiteBindValue, type SQLiteDatabase } from 'expo-sqlite';
import { Platform } from 'react-native';
import type { Driver, Result, Row, Value } from './driver';

// iOS binds every JS number as REAL, so 5 in a TEXT column would become '5.0'; a bigint binds as INTEGER
const bind = (v: Value): SQLiteBindValue =>
  Platform.OS === 'ios' && typeof v === 'number' && Number.isSafeInteger(v)
    ? (BigInt(v) as unknown as SQLiteBindValue)
    : v;

class ExpoDriver implements Driver {
  private readonly db: SQLiteDatabase;

  constructor(db: SQLiteDatabase) {
    this.db = db;
  }

  exec(sql: string): Promise<void> {
    return this.db.execAsync(sql);
  }

  async run(sql: string, args: readonly Value[] = []): Promise<Result> {
    const statement = await this.db.prepareAsync(sql);
    try {
      const result = await statement.executeAsync<Row>(args.map(bind));
      const rows = await result.getAllAsync();
      return { rows, insertId: result.lastInsertRowId, changes: result.changes };
    } finally {
      await statement.finalizeAsync();
    }
  }

  close(): Promise<void> {
    return this.db.closeAsync();
  }
}

// Browser only: one tab at a time can hold the stored files, and it holds those of all databases
let claimed: Promise<void> | undefined;

function claimFiles(): Promise<void> {
  claimed ??= new Promise<void>((resolve, reject) => {
    navigator.locks
      .request('sqlite', { signal: AbortSignal.timeout(3000) }, () => {
        resolve();
        return new Promise<never>(() => {}); // held until this page goes away
      })
      .catch(() => {
        claimed = undefined;
        reject(new Error('The app is already open in another tab'));
      });
  });
  return claimed;
}

async function openInBrowser(file: string): Promise<SQLiteDatabase> {
  await claimFiles();
  for (let attempt = 1; ; attempt++) {
    try {
      return await openDatabaseAsync(file);
    } catch (error) {
      // a page that just closed may let go of the files a moment after its lock
      if (attempt === 20) throw error;
      await new Promise((resolve) => setTimeout(resolve, 100));
    }
  }
}

export async function openDriver(file: string): Promise<Driver> {
  const web = Platform.OS === 'web';
  const db = await (web ? openInBrowser(file) : openDatabaseAsync(file));
  // NORMAL is safe with WAL only, so the browser keeps the default, FULL
  await db.execAsync(
    web ? 'PRAGMA locking_mode = EXCLUSIVE' : 'PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL',
  );
  await db.execAsync('PRAGMA cache_size = -16000; PRAGMA foreign_keys = ON');
  return new ExpoDriver(db);
}

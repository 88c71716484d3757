import { openDatabaseAsync, type SQLiteDatabase } from 'expo-sqlite';
import { oneConnectionAFile, type Sqlite } from './database';
import { ExpoDriver } from './expoDriver';

export * from './bulk';
export { type Database, isDamaged, onDamage, type Tx } from './database';
export type { Result, Row, Value } from './driver';

// Only one tab at a time can open the database files. It locks the files of all databases.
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

/** In this folder expo-sqlite keeps a fixed number of files, to which it gives the databases and their journals. */
const FOLDER = 'expo-sqlite';
const FILES = 6;

/**
 * expo-sqlite makes the files only in an empty folder. If the page was closed meanwhile, some would be missing for ever,
 * and a database could not be opened.
 */
async function completeFiles(): Promise<void> {
  const root = await navigator.storage.getDirectory();
  const folder = await root.getDirectoryHandle(FOLDER, { create: true });
  let count = 0;
  for await (const _ of folder.keys()) count += 1;
  for (; count < FILES; count++) await folder.getFileHandle(crypto.randomUUID(), { create: true });
}

async function openFile(fileName: string): Promise<SQLiteDatabase> {
  for (let attempt = 1; ; attempt++) {
    try {
      return await openDatabaseAsync(fileName);
    } catch (error) {
      // a page that just closed may let go of the files a moment after its lock
      if (attempt === 20) throw error;
      await new Promise((resolve) => setTimeout(resolve, 100));
    }
  }
}

export const sqlite: Sqlite = oneConnectionAFile(async (fileName) => {
  await claimFiles();
  // Otherwise the browser may delete all data when the disk is full.
  void navigator.storage.persist().catch(() => false);
  await completeFiles();
  const db = await openFile(fileName);
  // New files get large pages, since each page that is read or written is a call to the browser, in a private window
  // even to another process. An existing file keeps its page size.
  await db.execAsync('PRAGMA page_size = 32768');
  // The normal journal with FULL flushes: WAL fails here when a file is opened again.
  await db.execAsync('PRAGMA locking_mode = EXCLUSIVE; PRAGMA cache_size = -16000; PRAGMA foreign_keys = ON');
  return new ExpoDriver(db, (value) => value);
});

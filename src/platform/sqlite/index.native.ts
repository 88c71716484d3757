import { openDatabaseAsync, type SQLiteBindValue } from 'expo-sqlite';
import { Platform } from 'react-native';
import { oneConnectionAFile, type Sqlite } from './database';
import type { Value } from './driver';
import { ExpoDriver } from './expoDriver';

export * from './bulk';
export { type Database, isDamaged, onDamage, type Tx } from './database';
export type { Result, Row, Value } from './driver';

// iOS binds every JS number as REAL, so 5 in a TEXT column would become '5.0'; a bigint binds as INTEGER
const bind = (value: Value): SQLiteBindValue =>
  Platform.OS === 'ios' && typeof value === 'number' && Number.isSafeInteger(value)
    ? (BigInt(value) as unknown as SQLiteBindValue)
    : value;

export const sqlite: Sqlite = oneConnectionAFile(async (fileName) => {
  const db = await openDatabaseAsync(fileName);
  await db.execAsync(
    'PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; PRAGMA cache_size = -16000; PRAGMA foreign_keys = ON',
  );
  return new ExpoDriver(db, bind);
});

// SQLite, over Node's own.
import { Buffer } from 'node:buffer';
import { mkdirSync, rmSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { DatabaseSync, type SQLInputValue, type StatementSync } from 'node:sqlite';
import { addLater, define, ownBytes, real, SharedObject } from './expo';
import { device, isIos } from './outside';
import { pathOf } from './paths';

type Column = string | number | bigint | null | ArrayBuffer;
type Bound = Record<string, Column>;

/**
 * Connections that are open now. closeSync takes its own out before it closes it, because
 * DatabaseSync throws when a closed connection is closed once more.
 */
const open = new Set<DatabaseSync>();

/** The app ends: so do its connections. */
export function closeDatabases() {
  for (const database of open) database.close();
  open.clear();
}

class NativeDatabase extends SharedObject {
  databasePath: string;
  options: object;
  database: DatabaseSync;
  constructor(databasePath: string, options: object) {
    super();
    this.databasePath = databasePath;
    this.options = options;
    // ':memory:' is SQLite's own name for a database without a file, so it must not be turned into
    // a path.
    const file = databasePath === ':memory:' ? databasePath : pathOf(databasePath);
    // Node switches foreign keys on by default and SQLite leaves them off. Here they stay off
    // until the app's own SQL asks for them.
    this.database = real(() => new DatabaseSync(file, { enableForeignKeyConstraints: false }));
    open.add(this.database);
  }
  initSync() {}
  isInTransactionSync() {
    return this.database.isTransaction;
  }
  closeSync() {
    open.delete(this.database);
    this.database.close();
  }
  execSync(sql: string) {
    real(() => this.database.exec(sql));
  }
  /**
   * Fills in a statement that was constructed empty. runSync relies on all three fields, so a
   * statement must pass through here before it runs.
   */
  prepareSync(statement: NativeStatement, sql: string) {
    statement.prepared = real(() => this.database.prepare(sql));
    // Rows as arrays keep two columns of the same name apart, as a join may give them. In an
    // object the second would replace the first.
    statement.prepared.setReturnArrays(true);
    statement.database = this.database;
    statement.columns = Array.from(statement.prepared.columns(), ({ name }) => name);
  }
}
// This comes before `define`, which then takes away again the later forms that the native class
// does not have.
addLater(NativeDatabase, 'Async');

/** Android stores whole numbers as INTEGER. iOS stores every number as REAL, and a bigint as INTEGER. */
function toColumn(value: Column): SQLInputValue {
  if (value instanceof ArrayBuffer) return Buffer.from(value);
  if (typeof value === 'bigint' && !isIos) throw new Error('Android binds no bigint');
  return typeof value === 'number' && !isIos && Number.isInteger(value) ? BigInt(value) : value;
}
function fromColumn(value: unknown) {
  if (typeof value === 'bigint') return Number(value);
  // A blob is copied, so that its buffer holds the bytes of this one value. The first check lets
  // null through unchanged, since its type is 'object' as well.
  return value && typeof value === 'object' ? ownBytes(value as Uint8Array).buffer : value;
}

class NativeStatement extends SharedObject {
  declare prepared: StatementSync;
  declare database: DatabaseSync;
  declare columns: string[];
  declare rows: unknown[][];
  /** Answers with the first row; the others are fetched afterwards. */
  runSync(_database: NativeDatabase, values: Bound, blobs: Bound, isByPosition: boolean) {
    // Blobs come apart from the other values, under the same kind of key, and are put back among
    // them here.
    const named = Object.entries({ ...values, ...blobs }).map(
      ([name, value]) => [name, toColumn(value)] as const,
    );
    // Keys by position are numbers written as text, so they are compared as numbers: '10' comes
    // after '2'. Values by name go to Node as a single object.
    const given = isByPosition
      ? named.sort(([a], [b]) => Number(a) - Number(b)).map(([, value]) => value)
      : [Object.fromEntries(named) as unknown as SQLInputValue];
    // Having columns decides the call, not the kind of SQL: an INSERT with RETURNING has rows to
    // read, just as a SELECT has.
    const found = real(() => {
      if (this.columns.length > 0) return this.prepared.all(...given);
      this.prepared.run(...given);
      return [];
    });
    this.rows = Array.from(found as unknown as unknown[][], (row) => Array.from(row, fromColumn));
    // SQLite keeps both numbers for each connection, so the same one is asked, before anything
    // else can write. A SELECT changes neither: after it, they are still those of the last write.
    const { id, changes } = this.database
      .prepare('SELECT last_insert_rowid() id, changes() changes')
      .get() as { id: number; changes: number };
    // The first row leaves the list here, so that stepSync and getAllSync go on with the second.
    // Without rows the answer is an empty array.
    return { lastInsertRowId: id, changes, firstRowValues: this.rows.shift() ?? [] };
  }
  stepSync() {
    return this.rows.shift() ?? null;
  }
  getAllSync() {
    // Empties the list as well: a second call gives no rows until runSync has run again.
    return this.rows.splice(0);
  }
  getColumnNamesSync() {
    return this.columns;
  }
  /**
   * Nothing is left to reset, because runSync reads all rows at once and replaces them at the next
   * run.
   */
  resetSync() {}
  finalizeSync() {}
}
addLater(NativeStatement, 'Async');

/**
 * Makes the folder around the file, not the file. A folder that is already there is no error.
 */
const makeFolder = (file: string) => void mkdirSync(dirname(pathOf(file)), { recursive: true });
define(
  'ExpoSQLite',
  {
    defaultDatabaseDirectory: join(device.folders.documents, 'SQLite'),
    bundledExtensions: {},
    ensureDatabasePathExistsSync: makeFolder,
    ensureDatabasePathExistsAsync: async (file: string) => makeFolder(file),
    deleteDatabaseAsync: async (file: string) => rmSync(pathOf(file), { force: true }),
  },
  { NativeDatabase, NativeStatement, NativeSession: class extends SharedObject {} },
);

import { type Database, type Result, type Row, sqlite, type Tx, type Value } from '@/platform/sqlite';
import { DB_NAME } from './schema';

export interface SqlStatement {
  sql: string;
  args: readonly Value[];
}

/** The connection, held for a whole job. */
export interface Connection extends Tx {
  /** Fixed SQL text, one or more statements. */
  exec(sql: string): Promise<void>;
  /** All of the work or none of it. */
  transaction<T>(work: (connection: Connection) => Promise<T>): Promise<T>;
}

export type { Result, Row, Tx, Value };

/** The file is opened by the first call; a failed opening is tried again by the next. */
const open = () => sqlite.open(`${DB_NAME}.db`);
const opened = <T>(work: (database: Database) => Promise<T>): Promise<T> => open().then(work);

/**
 * The one connection to the office data. Its work runs one piece at a time, in the order requested.
 * Inside a transaction or an exclusive job use only the handle that it hands down: a call to `db`
 * would wait for the job that waits for it. No request to the office belongs inside.
 */
export const db = {
  /** Resolves when the file is open; no other call needs it. */
  open: (): Promise<unknown> => open(),

  /** One statement, by itself. */
  run: (sql: string, args: readonly Value[] = []): Promise<Result> =>
    opened((database) => database.run(sql, args)),

  /** Commits when the work is done; a failure undoes all of it and is handed to the caller. */
  writeTransaction: <T>(work: (tx: Tx) => Promise<T>): Promise<T> =>
    opened((database) => database.write(work)),

  /** Reads that belong together: nothing is written in between. */
  readOnlyTransaction: <T>(work: (tx: Tx) => Promise<T>): Promise<T> =>
    opened((database) => database.read(work)),

  /** The connection for a whole asynchronous job, such as the schema steps. */
  exclusive: <T>(work: (connection: Connection) => Promise<T>): Promise<T> =>
    opened((database) =>
      database.alone(async (driver) => {
        let held = true;
        const whileHeld =
          <A extends unknown[], R>(call: (...args: A) => Promise<R>) =>
          (...args: A): Promise<R> =>
            held ? call(...args) : Promise.reject(new Error('This job has ended'));
        const connection: Connection = {
          run: whileHeld((sql, args) => driver.run(sql, args)),
          exec: whileHeld((sql) => driver.exec(sql)),
          async transaction(inner) {
            await connection.exec('BEGIN IMMEDIATE');
            try {
              const result = await inner(connection);
              await connection.exec('COMMIT');
              return result;
            } catch (error) {
              // SQLite may have undone it by itself; the first error is the one to report
              await connection.exec('ROLLBACK').catch(() => undefined);
              throw error;
            }
          },
        };
        try {
          return await work(connection);
        } finally {
          held = false;
        }
      }),
    ),
};

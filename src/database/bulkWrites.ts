import { logError } from '@/foundation/logger';
import { insertRows, type Tx, type Value } from '@/platform/sqlite';
import {
  DATETIME_DATATYPE,
  isLocalId,
  type OfficeRecord,
  type TableColumn,
  TINYINT_DATATYPE,
} from './columns';
import { db } from './db';
import type { UpdateStatement } from './officeTable';
import { chunkArray, toSql, toStoredDate } from './values';

/** Rows that go to SQLite together: enough to make the trip cheap, few enough to let others in between. */
const ROWS_PER_TRANSACTION = 500;

function bulkValue(column: TableColumn, record: OfficeRecord): Value {
  if (column.insertQuery) return toSql(column.insertQuery(record));
  const value = record[column.name];
  if (column.defaultValue !== undefined && !value) return column.defaultValue;
  if (column.queryType === TINYINT_DATATYPE) return value ? 1 : 0;
  return column.queryType === DATETIME_DATATYPE ? toStoredDate(value) : toSql(value);
}

/**
 * Adds every record as a new row. When some can't be written, their chunk is left out and logged and the
 * others go on. Within a transaction of the caller nothing is left out: the first failure is the caller's.
 */
export async function bulkInsert(
  records: readonly object[],
  table: string,
  columns: readonly TableColumn[],
  chunkSize = 50,
  on?: Tx,
): Promise<void> {
  const written = columns.filter((column) => !isLocalId(column));
  const names = written.map((column) => column.name);
  const insert = async (tx: Tx, chunk: readonly object[]) =>
    insertRows(
      tx,
      table,
      names,
      chunk.map((record) => written.map((column) => bulkValue(column, record as OfficeRecord))),
    );
  if (on) return insert(on, records);

  const report = (error: unknown) => logError(`batch insert ${table} error ${error}`);
  // All are requested at once, so that work requested after this call finds every row.
  await Promise.all(
    chunkArray(records, ROWS_PER_TRANSACTION).map((rows) =>
      db
        .writeTransaction(async (tx) => {
          try {
            await insert(tx, rows);
          } catch {
            for (const chunk of chunkArray(rows, chunkSize)) await insert(tx, chunk).catch(report);
          }
        })
        .catch(report),
    ),
  );
}

const runAll = async (tx: Tx, statements: readonly UpdateStatement[]): Promise<void> => {
  for (const { updateQuery, args } of statements) await tx.run(updateQuery, args.map(toSql));
};

/** Runs every update. A failing one undoes its chunk, which is logged; the other chunks go on. */
export async function bulkUpdate(
  statements: readonly UpdateStatement[],
  table: string,
  chunkSize = 50,
  on?: Tx,
): Promise<void> {
  if (on) return runAll(on, statements);
  await Promise.all(
    chunkArray(statements, chunkSize).map((chunk) =>
      db
        .writeTransaction((tx) => runAll(tx, chunk))
        .catch((error: unknown) => logError(`batch update ${table} error ${error}`)),
    ),
  );
}

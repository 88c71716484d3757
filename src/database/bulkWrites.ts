import { logError } from '@/foundation/logger';
import { insertRows, type Tx } from '@/platform/sqlite';
import { bulkWriteRow } from './bulkWriteRow';
import { isLocalId, type OfficeRecord, type TableColumn } from './columns';
import { db } from './db';
import { chunkArray } from './values';

/** Every commit is a flush to the disk, which costs the browser more than the rows do. */
const ROWS_PER_TRANSACTION = 5000;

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
  const toRow = bulkWriteRow(written);
  const insert = async (tx: Tx, chunk: readonly object[]) =>
    insertRows(
      tx,
      table,
      names,
      chunk.map((record) => toRow(record as OfficeRecord)),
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

/*
 * Rebuilds the local database for a test and writes given records straight into single tables.
 */
import { bulkWriteRow } from '@/database/bulkWriteRow';
import { isLocalId, type OfficeRecord, type TableColumn } from '@/database/columns';
import { db } from '@/database/db';
import { getDropTableQuery } from '@/database/schema';
import { createIndexes, createMissingTables } from '@/database/updateDB';
import { insertRows } from '@/platform/sqlite';

/** The office data as after a new install, whatever an earlier test left. */
export const freshDatabase = (): Promise<void> =>
  db.exclusive(async (connection) => {
    // SQLite's own tables, such as `sqlite_sequence`, cannot be dropped, so they are left out.
    const { rows } = await connection.run(
      "SELECT name FROM sqlite_master WHERE type = 'table' AND name NOT LIKE 'sqlite_%'",
    );
    for (const { name } of rows) await connection.run(getDropTableQuery(String(name)));
    // An index needs its table, so the tables come first.
    await createMissingTables(connection);
    await createIndexes(connection);
  });

/** Adds the records as they come. */
export const fillTable = (
  table: string,
  columns: readonly TableColumn[],
  records: readonly object[],
): Promise<void> => {
  // Local id columns are not written. The same list gives the column names and the row values,
  // which keeps both in one order.
  const written = columns.filter((column) => !isLocalId(column));
  const toRow = bulkWriteRow(written);
  return db.writeTransaction((tx) =>
    insertRows(
      tx,
      table,
      written.map(({ name }) => name),
      records.map((record) => toRow(record as OfficeRecord)),
    ),
  );
};

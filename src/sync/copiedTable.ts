import { bulkWriteRow } from '@/database/bulkWriteRow';
import { isLocalId, type OfficeRecord } from '@/database/columns';
import type { Tx, Value } from '@/database/db';
import { deepMatchObject } from '@/database/deepMatchObject';
import type { SyncedTable } from './syncedTables';

/** A row's column values in the order of `names`. The first is `localId`, which an office record lacks. */
export type StoredRow = Value[];

const IDENTITIES = ['id', 'intId', 'orderId', 'recurringId'];

/** Converts office records and database rows of a table to `StoredRow`s, so that they can be compared. */
export function copiedTable({ name, key, columns }: SyncedTable) {
  const filled = columns.filter((column) => !column.keepWhenMissing);
  const copied = [...filled.filter(isLocalId), ...filled.filter((column) => !isLocalId(column))];
  const names = copied.map((column) => column.name);
  const list = names.join(', ');
  const keyIndex = names.indexOf(key);
  const identities = IDENTITIES.map((field) => [field, names.indexOf(field)] as const).filter(
    ([, index]) => index >= 0,
  );

  const read = async (tx: Tx, rest: string, args: readonly Value[]): Promise<StoredRow[]> => {
    // One JSON text crosses from SQLite to JavaScript many times faster than single values.
    const sql = `SELECT json_group_array(json_array(${list})) AS list FROM (SELECT ${list} FROM ${name} ${rest})`;
    return JSON.parse((await tx.run(sql, args)).rows[0]?.list as string);
  };

  return {
    name,
    key,
    names,
    toRow: bulkWriteRow(copied) as (record: OfficeRecord) => StoredRow,
    keyOf: (row: StoredRow) => String(row[keyIndex]),
    /** The row's own ids and those of its order and series. */
    identityOf: (row: StoredRow): OfficeRecord =>
      Object.fromEntries(identities.map(([field, index]) => [field, row[index]])),
    isSame: (one: StoredRow, other: StoredRow) =>
      one.every(
        (value, index) => index === 0 || value === other[index] || deepMatchObject(value, other[index]),
      ),
    fetchDataInBatches: (tx: Tx, localId: number, limit: number) =>
      read(tx, 'WHERE localId > ? ORDER BY localId LIMIT ?', [localId, limit]),
    readBy: (tx: Tx, column: string, values: readonly Value[]) =>
      read(tx, `WHERE ${column} IN (SELECT value FROM json_each(?))`, [JSON.stringify(values)]),
  };
}

export type CopiedTable = ReturnType<typeof copiedTable>;

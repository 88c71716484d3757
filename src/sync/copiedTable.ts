import { isLocalId, type OfficeRecord } from '@/database/columns';
import type { Tx, Value } from '@/database/db';
import { deepMatchObject } from '@/database/deepMatchObject';
import { storedValues } from '@/database/storedValues';
import type { SyncedTable } from './syncedTables';

/** What a table stores of a record, in the order of `names`. In front its number on this phone, if it has one. */
export type StoredRow = Value[];

const IDENTITIES = ['id', 'intId', 'orderId', 'recurringId'];

/** A table's rows in one form, whether they come from the office or from the phone. */
export function copiedTable({ name, key, columns }: SyncedTable) {
  const filled = columns.filter((column) => !column.keepWhenMissing);
  const copied = [...filled.filter(isLocalId), ...filled.filter((column) => !isLocalId(column))];
  const names = copied.map((column) => column.name);
  const list = names.join(', ');
  const keyPlace = names.indexOf(key);
  const identities = IDENTITIES.map((field) => [field, names.indexOf(field)] as const).filter(
    ([, place]) => place >= 0,
  );

  const read = async (tx: Tx, rest: string, args: readonly Value[]): Promise<StoredRow[]> => {
    // as one text: value by value they would take many times longer to cross to JavaScript
    const sql = `SELECT json_group_array(json_array(${list})) AS list FROM (SELECT ${list} FROM ${name} ${rest})`;
    return JSON.parse((await tx.run(sql, args)).rows[0]?.list as string);
  };

  return {
    name,
    key,
    names,
    toRow: storedValues(copied) as (record: OfficeRecord) => StoredRow,
    keyOf: (row: StoredRow) => String(row[keyPlace]),
    /** What a record is recognised by, and what it belongs to. */
    identityOf: (row: StoredRow): OfficeRecord =>
      Object.fromEntries(identities.map(([field, place]) => [field, row[place]])),
    isSame: (one: StoredRow, other: StoredRow) =>
      one.every(
        (value, place) => place === 0 || value === other[place] || deepMatchObject(value, other[place]),
      ),
    fetchDataInBatches: (tx: Tx, localId: number, limit: number) =>
      read(tx, 'WHERE localId > ? ORDER BY localId LIMIT ?', [localId, limit]),
    readBy: (tx: Tx, column: string, values: readonly Value[]) =>
      read(tx, `WHERE ${column} IN (SELECT value FROM json_each(?))`, [JSON.stringify(values)]),
  };
}

export type CopiedTable = ReturnType<typeof copiedTable>;

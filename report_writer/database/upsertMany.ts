import { insertRows, readMany, type Tx, updateRows, type Value } from '@/platform/sqlite';
import { type ColumnOf, checkNames, type TableName } from './schema';
import type { Values } from './statements';

interface Upsert<Table extends TableName> {
  table: Table;
  key: ColumnOf<Table>;
  /** Columns that only an insert writes. */
  whenNew?: ColumnOf<Table>[];
  /** Stored rows with 1 in this column are left alone. */
  unless?: ColumnOf<Table>;
}

/**
 * Updates or inserts rows that all have the same columns, in three statements. Of two rows with the same key the last
 * one wins.
 */
export async function upsertMany<Table extends TableName>(
  tx: Tx,
  { table, key, whenNew = [], unless }: Upsert<Table>,
  rows: readonly Values<Table>[],
): Promise<void> {
  const byKey = new Map(rows.filter((row) => row[key] != null).map((row) => [String(row[key]), row]));
  if (byKey.size === 0) return;
  const columns = Object.keys(rows[0] ?? {}) as ColumnOf<Table>[];
  checkNames(table, [...columns, key, unless ?? key]);

  const stored = await readMany(
    tx,
    ['key', 'isKept'],
    `SELECT ${key} AS key, MAX(${unless ?? 0}) AS isKept FROM ${table}
     WHERE ${key} IN (SELECT value FROM json_each(?)) GROUP BY ${key}`,
    [JSON.stringify([...byKey.keys()])],
  );
  const isKept = new Map(stored.map((row) => [String(row.key), row.isKept === 1]));
  const valuesOf = (names: ColumnOf<Table>[], kept: boolean | undefined) =>
    [...byKey]
      .filter(([id]) => isKept.get(id) === kept)
      .map(([, row]) => names.map((name) => (row[name] ?? null) as Value));

  const updated = [key, ...columns.filter((name) => name !== key && !whenNew.includes(name))];
  await updateRows(tx, table, updated, valuesOf(updated, false));
  await insertRows(tx, table, columns, valuesOf(columns, undefined));
}

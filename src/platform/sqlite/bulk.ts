import type { Tx } from './database';
import type { Row, Value } from './driver';

const name = (identifier: string) => `"${identifier.replace(/"/g, '""')}"`;
const CHUNK = 500;

/** Rows as arrays in the order of `columns`. One bound parameter carries 500 rows. */
export async function insertRows(
  tx: Tx,
  table: string,
  columns: readonly string[],
  rows: readonly (readonly Value[])[],
  key?: string,
): Promise<void> {
  const list = columns.map(name);
  const update =
    key === undefined
      ? ''
      : ` WHERE true ON CONFLICT(${name(key)}) DO UPDATE SET ${list
          .filter((c) => c !== name(key))
          .map((c) => `${c} = excluded.${c}`)
          .join(', ')}`;
  const sql = `INSERT INTO ${name(table)} (${list.join(', ')}) SELECT ${list
    .map((_, i) => `value ->> ${i}`)
    .join(', ')} FROM jsonb_each(?)${update}`;
  for (let i = 0; i < rows.length; i += CHUNK) {
    await tx.run(sql, [JSON.stringify(rows.slice(i, i + CHUNK))]);
  }
}

/** The first column is the key that finds the row. */
export async function updateRows(
  tx: Tx,
  table: string,
  columns: readonly string[],
  rows: readonly (readonly Value[])[],
): Promise<void> {
  const [key, ...rest] = columns.map(name);
  const sql = `UPDATE ${name(table)} SET ${rest
    .map((c, i) => `${c} = j.value ->> ${i + 1}`)
    .join(', ')} FROM jsonb_each(?) AS j WHERE ${name(table)}.${key} = j.value ->> 0`;
  for (let i = 0; i < rows.length; i += CHUNK) {
    await tx.run(sql, [JSON.stringify(rows.slice(i, i + CHUNK))]);
  }
}

/** For thousands of rows: they pass to JavaScript as one JSON text instead of value by value. No BLOB columns. */
export async function readMany(
  tx: Tx,
  columns: readonly string[],
  select: string,
  args?: readonly Value[],
): Promise<Row[]> {
  const sql = `SELECT json_group_array(json_array(${columns.map(name).join(', ')})) AS list FROM (${select})`;
  const list: Value[][] = JSON.parse((await tx.run(sql, args)).rows[0]!.list as string);
  return list.map((values) => {
    const row: Row = {};
    for (let i = 0; i < columns.length; i++) row[columns[i]!] = values[i]!;
    return row;
  });
}

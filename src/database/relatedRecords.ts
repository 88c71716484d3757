import type { Row, Tx } from './db';

/** Records by the value of one column. */
export type Related<Read> = (value: unknown) => Read[];

/**
 * The rows of a table whose column holds one of the values, whatever their number, in one statement. `read`
 * is the table's read mapper. A missing value has no related rows.
 */
export async function relatedRecords<Read extends object>(
  on: Tx,
  table: string,
  column: keyof Read & string,
  values: readonly unknown[],
  read: (rows: Row[]) => Read[],
): Promise<{ all: Read[]; of: Related<Read> }> {
  const { rows } = await on.run(
    `SELECT * FROM ${table} WHERE ${column} IN (SELECT value FROM json_each(?)) ORDER BY localId`,
    [
      JSON.stringify(
        [...new Set(values)].filter((value) => value !== '' && value !== null && value !== undefined),
      ),
    ],
  );
  const all = read(rows);
  const groups = new Map<unknown, Read[]>();
  for (const record of all) {
    const group = groups.get(record[column]);
    if (group) group.push(record);
    else groups.set(record[column], [record]);
  }
  return { all, of: (value) => groups.get(value) ?? [] };
}

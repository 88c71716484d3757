import type { Row, Tx, Value } from '@/database/db';
import { OFFICE_TABLES } from '@/database/officeTables';

interface Relation<Read extends object> {
  table: string;
  column: keyof Read & string;
  /** Records whose column holds one of these; a missing value has none. */
  values: readonly unknown[];
  /** The table's read mapper. */
  read: (rows: Row[]) => Read[];
}

interface Found<Read> {
  all: Read[];
  of: (value: unknown) => Read[];
}

const columnsOf = new Map(
  OFFICE_TABLES.map(({ name, columns }) => [name, columns.map((column) => column.name)]),
);

const rowsText = ({ table, column }: Relation<object>, name: string) => {
  const list = columnsOf.get(table)?.join();
  const rows = `SELECT ${list} FROM ${table} WHERE ${column} IN (SELECT value FROM json_each(?)) ORDER BY localId`;
  return `(SELECT json_group_array(json_array(${list})) FROM (${rows})) AS ${name}`;
};

const isPresent = (value: unknown) => value !== '' && value !== null && value !== undefined;

function found<Read extends object>({ table, column, read }: Relation<Read>, text: string): Found<Read> {
  const names = columnsOf.get(table) ?? [];
  const rows: Value[][] = JSON.parse(text);
  const all = read(rows.map((values) => Object.fromEntries(values.map((value, i) => [names[i], value]))));
  const groups = new Map<unknown, Read[]>();
  for (const record of all) {
    const group = groups.get(record[column]);
    if (group) group.push(record);
    else groups.set(record[column], [record]);
  }
  return { all, of: (value) => groups.get(value) ?? [] };
}

/**
 * Records of one or more tables, found by what one of their columns holds, in one statement however many they are.
 * Each value that SQLite hands over takes time, so all rows of a table come as one JSON text.
 */
export async function relatedRecords<Reads extends Record<string, object>>(
  on: Tx,
  wanted: { [Name in keyof Reads]: Relation<Reads[Name]> },
): Promise<{ [Name in keyof Reads]: Found<Reads[Name]> }> {
  const relations = Object.entries<Relation<object>>(wanted as never);
  const { rows } = await on.run(
    `SELECT ${relations.map(([name, relation]) => rowsText(relation, name)).join(', ')}`,
    relations.map(([, { values }]) => JSON.stringify([...new Set(values)].filter(isPresent))),
  );
  return Object.fromEntries(
    relations.map(([name, relation]) => [name, found(relation, String(rows[0]?.[name]))]),
  ) as { [Name in keyof Reads]: Found<Reads[Name]> };
}

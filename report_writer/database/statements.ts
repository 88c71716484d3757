import type { Value } from '@/platform/sqlite';
import { type ColumnOf, checkNames, type RowOf, type TableName } from './schema';

export interface Statement {
  sql: string;
  args?: readonly Value[];
  /** Runs when this statement has changed no row. */
  orElse?: Statement;
}

/** Values by column. As a condition: all of them are equal, and null means NULL. */
export type Values<Table extends TableName> = Partial<RowOf<Table>>;

function split<Table extends TableName>(table: Table, values: Values<Table>) {
  const columns = Object.keys(values);
  checkNames(table, columns);
  return { columns, args: Object.values(values).map((value) => (value ?? null) as Value) };
}

function condition<Table extends TableName>(table: Table, where: Values<Table>) {
  const { columns, args } = split(table, where);
  return { sql: columns.length ? ` WHERE ${columns.map((name) => `${name} IS ?`).join(' AND ')}` : '', args };
}

/** Oldest row first. Without `columns`, all of them. */
export function selectStatement<Table extends TableName>(
  table: Table,
  where: Values<Table> = {},
  columns?: readonly ColumnOf<Table>[],
): Statement {
  checkNames(table, columns);
  const { sql, args } = condition(table, where);
  return { sql: `SELECT ${columns?.join(', ') ?? '*'} FROM ${table}${sql} ORDER BY Id`, args };
}

export function insertStatement<Table extends TableName>(table: Table, row: Values<Table>): Statement {
  const { columns, args } = split(table, row);
  return {
    sql: `INSERT INTO ${table} (${columns.join(', ')}) VALUES (${columns.map(() => '?').join(', ')})`,
    args,
  };
}

export function updateStatement<Table extends TableName>(
  table: Table,
  where: Values<Table>,
  set: Values<Table>,
): Statement {
  const { columns, args } = split(table, set);
  const rows = condition(table, where);
  return {
    sql: `UPDATE ${table} SET ${columns.map((name) => `${name} = ?`).join(', ')}${rows.sql}`,
    args: [...args, ...rows.args],
  };
}

/** Updates the rows of `key`. When there is none it inserts `key`, `set` and, over these, `whenNew`. */
export const upsertStatement = <Table extends TableName>(
  table: Table,
  key: Values<Table>,
  set: Values<Table>,
  whenNew: Values<Table> = {},
): Statement => ({
  ...updateStatement(table, key, set),
  orElse: insertStatement(table, { ...key, ...set, ...whenNew }),
});

export function deleteStatement<Table extends TableName>(table: Table, where: Values<Table>): Statement {
  const { sql, args } = condition(table, where);
  return { sql: `DELETE FROM ${table}${sql}`, args };
}

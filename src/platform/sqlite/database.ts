import type { Driver, Result, Row, Value } from './driver';

export interface Statement {
  sql: string;
  args?: readonly Value[];
}

export interface Tx {
  run(sql: string, args?: readonly Value[]): Promise<Result>;
}

/** One connection; its work runs strictly in the order it was asked for. */
export class Database implements Tx {
  private tail: Promise<unknown> = Promise.resolve();

  private readonly driver: Driver;

  constructor(driver: Driver) {
    this.driver = driver;
  }

  private inOrder<T>(work: () => Promise<T>): Promise<T> {
    const result = this.tail.then(work);
    this.tail = result.catch(() => undefined);
    return result;
  }

  run(sql: string, args?: readonly Value[]): Promise<Result> {
    return this.inOrder(() => this.driver.run(sql, args));
  }

  /** All of them or none. */
  batch(list: readonly Statement[]): Promise<Result[]> {
    return this.write(async (tx) => {
      const results: Result[] = [];
      for (const { sql, args } of list) results.push(await tx.run(sql, args));
      return results;
    });
  }

  /** `work` must use only `tx`: a call on the database itself waits for this transaction to end. */
  write<T>(work: (tx: Tx) => Promise<T>): Promise<T> {
    return this.inOrder(() => this.transaction('BEGIN IMMEDIATE', work));
  }

  read<T>(work: (tx: Tx) => Promise<T>): Promise<T> {
    return this.inOrder(async () => {
      try {
        return await this.transaction('PRAGMA query_only = ON; BEGIN', work);
      } finally {
        await this.driver.exec('PRAGMA query_only = OFF');
      }
    });
  }

  /** The connection for a whole job, without a transaction: schema steps, VACUUM. `work` uses only what it is given. */
  alone<T>(work: (driver: Driver) => Promise<T>): Promise<T> {
    return this.inOrder(() => work(this.driver));
  }

  close(): Promise<void> {
    return this.inOrder(() => this.driver.close());
  }

  private async transaction<T>(begin: string, work: (tx: Tx) => Promise<T>): Promise<T> {
    let open = true;
    const tx: Tx = {
      run: (sql, args) =>
        open ? this.driver.run(sql, args) : Promise.reject(new Error('This transaction has ended')),
    };
    await this.driver.exec(begin);
    try {
      const result = await work(tx);
      open = false;
      await this.driver.exec('COMMIT');
      return result;
    } catch (error) {
      open = false;
      // SQLite may have rolled back by itself (disk full); the first error is the one to report
      await this.driver.exec('ROLLBACK').catch(() => undefined);
      throw error;
    }
  }
}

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

export async function rowsByKey(
  tx: Tx,
  table: string,
  columns: readonly string[],
  key: string,
  keys: readonly (string | number)[],
): Promise<Row[]> {
  const sql = `SELECT ${columns.map(name).join(', ')} FROM ${name(table)} WHERE ${name(key)} IN (SELECT value FROM json_each(?))`;
  return (await tx.run(sql, [JSON.stringify(keys)])).rows;
}

/** For thousands of rows: they cross to JavaScript as one text instead of value by value. No BLOB columns. */
export async function readMany(
  tx: Tx,
  columns: readonly string[],
  select: string,
  args?: readonly Value[],
): Promise<Row[]> {
  const sql = `SELECT json_group_array(json_array(${columns.map(name).join(', ')})) AS list FROM (${select})`;
  const list: Value[][] = JSON.parse((await tx.run(sql, args)).rows[0]!['list'] as string);
  return list.map((values) => {
    const row: Row = {};
    for (let i = 0; i < columns.length; i++) row[columns[i]!] = values[i]!;
    return row;
  });
}

import { logError } from '@/foundation/logger';
import { insertRows, type Row, type Tx, type Value } from '@/platform/sqlite';
import {
  INT_DATATYPE,
  isFlag,
  isLocalId,
  localId,
  type OfficeRecord,
  type RecordOf,
  STRING_DATATYPE,
  type TableColumn,
} from './columns';
import { db } from './db';
import { asNull, type MissingValues, singleWriteValue } from './missingValues';
import { noteChange } from './runningPull';
import { chunkArray, extractBooleanColumnValue } from './values';

interface Definition<Column extends TableColumn, Read> {
  name: string;
  columns: readonly Column[];
  /** Names the table in the log. */
  logWord: string;
  /** Where the log has other words for a failure than usual. */
  logTexts?: Partial<Record<'insert' | 'fetch' | 'update', string>>;
  /** Turns rows into the records that the app reads. */
  toRecords: (rows: Row[], on: Tx) => Read[] | Promise<Read[]>;
  /** NULL, unless the table has other rules. */
  whenMissing?: MissingValues;
}

/** Failures of SQLite name tables and columns, never what they hold. */
export async function logged<T>(operation: string, work: Promise<T>): Promise<T> {
  try {
    return await work;
  } catch (error) {
    logError(`${operation}${error instanceof Error ? error.message : String(error)}`);
    throw error;
  }
}

/**
 * A read mapper, for rows and the office's records alike: the named fields, or without names all that the office
 * knows; flags as true or false.
 */
export function reader<
  Column extends TableColumn,
  Name extends Column['name'] = Exclude<Column['name'], 'localId'>,
>(
  columns: readonly Column[],
  ...names: Name[]
): (records: readonly object[]) => Pick<RecordOf<Column>, Name>[] {
  const read = columns.filter(({ name }) =>
    names.length > 0 ? (names as string[]).includes(name) : name !== localId.name,
  );
  const fields = read.map((column) => ({
    name: column.name,
    compute: column.insertQuery,
    isFlag: isFlag(column),
  }));
  return (records) =>
    (records as readonly OfficeRecord[]).map((record) => {
      const read: Record<string, unknown> = {};
      for (const { name, compute, isFlag } of fields) {
        const value = compute ? compute(record) : record[name];
        read[name] = isFlag ? extractBooleanColumnValue(value) : value;
      }
      return read as Pick<RecordOf<Column>, Name>;
    });
}

/** A column gives back a number as the text of it, or the other way round, as its type wants. */
const isStoredAs = (value: Value, stored: unknown): boolean =>
  stored === value || (stored !== null && value !== null && String(stored) === String(value));

/**
 * Everything that the tables of the office data have in common, from one definition a table. The last
 * argument of an operation is the transaction or job that it belongs to; without one it stands alone.
 */
export function officeTable<Column extends TableColumn, Read>(definition: Definition<Column, Read>) {
  const { name, columns, logWord, toRecords, whenMissing = asNull } = definition;
  const failed = {
    insert: `insert ${logWord} error `,
    fetch: `fetch ${logWord} error`,
    update: `update ${logWord} error `,
    ...definition.logTexts,
  };
  type Name = Column['name'];
  const written = columns.filter((column) => !isLocalId(column));
  const keys = columns.filter((column) => column.smartVariable);
  const others = written.filter((column) => !column.smartVariable);
  const isKeyed = keys.map((column) => `${column.name} = ?`).join(' and ');
  const places = written.map(() => '?').join(',');
  const insertText = `INSERT INTO ${name} (${written.map((column) => column.name).join(',')}) VALUES (${places})`;

  /** The columns that an update by this record sets. */
  const changedBy = (record: OfficeRecord) =>
    others.filter((column) => !column.keepWhenMissing || record[column.name] !== undefined);

  const insert = async (record: object, on: Tx = db): Promise<number> => {
    noteChange(name, record as OfficeRecord);
    const args = written.map((column) => whenMissing.insert(column, record as OfficeRecord));
    return (await logged(failed.insert, on.run(insertText, args))).insertId;
  };

  const update = async (fields: object, on: Tx = db): Promise<void> => {
    const record = fields as OfficeRecord;
    noteChange(name, record);
    const set = changedBy(record);
    const sql = `UPDATE ${name} SET ${set.map((column) => `${column.name} = ?`).join(',')} WHERE ${isKeyed}`;
    const args = [
      ...set.map((column) => whenMissing.update(column, record)),
      ...keys.map((column) => singleWriteValue(column, record)),
    ];
    await logged(failed.update, on.run(sql, args));
  };

  /** A key value in the form in which its column holds it. */
  const held = (column: TableColumn, record: OfficeRecord) => {
    const value = singleWriteValue(column, record);
    if (value === null || value === '') return value;
    return column.queryType === INT_DATATYPE ? Number(value) : String(value);
  };

  /** Nothing when a part of the key is missing: such a record matches no row. */
  const keyOf = (record: OfficeRecord): string | undefined => {
    const values = keys.map((column) => held(column, record));
    return values.includes(null) ? undefined : JSON.stringify(values);
  };

  /** The first stored row of each key that the records name. */
  const matchingRows = async (records: readonly OfficeRecord[], on: Tx) => {
    const found = new Map<string, OfficeRecord>();
    const [first] = keys;
    if (!first) return found;
    const { rows } = await on.run(
      `SELECT * FROM ${name} WHERE ${first.name} IN (SELECT value FROM json_each(?)) ORDER BY localId`,
      [JSON.stringify(records.map((record) => held(first, record)))],
    );
    for (const row of rows) {
      const key = keyOf(row);
      if (key !== undefined && !found.has(key)) found.set(key, row);
    }
    return found;
  };

  /** All at once; one by one where that fails, so that what precedes the failure stays. */
  const insertAll = async (records: readonly OfficeRecord[], on: Tx): Promise<void> => {
    for (const record of records) noteChange(name, record);
    const names = written.map((column) => column.name);
    const rows = records.map((record) => written.map((column) => whenMissing.insert(column, record)));
    try {
      await insertRows(on, name, names, rows);
    } catch {
      for (const record of records) await insert(record, on);
    }
  };

  /** Inserts what is new, updates what differs, leaves the rest. Ends at the first failure. */
  const storeInTurn = async (records: readonly OfficeRecord[], on: Tx): Promise<void> => {
    for (const chunk of chunkArray(records, 500)) {
      const known = await logged(failed.fetch, matchingRows(chunk, on));
      const added: OfficeRecord[] = [];
      for (const record of chunk) {
        const key = keyOf(record);
        const row = key === undefined ? undefined : known.get(key);
        const rule = row ? whenMissing.update : whenMissing.insert;
        const values = changedBy(record).map((column) => [column.name, rule(column, record)] as const);
        if (row && values.every(([column, value]) => isStoredAs(value, row[column]))) continue;
        if (row) {
          await insertAll(added.splice(0), on);
          await update(record, on);
        } else added.push(record);
        // a later record with the same key is compared with these values
        if (key !== undefined) known.set(key, { ...row, ...Object.fromEntries(values) });
      }
      await insertAll(added, on);
    }
  };

  /** In one transaction, so that two lists at once leave no duplicates. What precedes a failure stays. */
  const smartInsert = async (records: readonly object[], on?: Tx): Promise<void> => {
    const list = records as readonly OfficeRecord[];
    if (list.length === 0) return;
    if (on) return storeInTurn(list, on);
    const failure = await db.writeTransaction((tx) =>
      storeInTurn(list, tx).then(
        () => undefined,
        (error: unknown) => ({ error }),
      ),
    );
    if (failure) throw failure.error;
  };

  const select = async (rest: string, args: Value[], on: Tx): Promise<Read[]> =>
    toRecords((await on.run(`SELECT * FROM ${name}${rest}`, args)).rows, on);

  return {
    /** Gives the new row's `localId`. */
    insert,
    /** By the record's key; a record that matches no row changes nothing. */
    update,
    smartInsert,
    /** Reads every row; a failure is logged when the operation has a name. */
    all:
      (operation?: string) =>
      (on: Tx = db): Promise<Read[]> =>
        operation ? logged(operation, select('', [], on)) : select('', [], on),
    /** Reads the rows whose column holds a value. */
    by:
      <V extends string | number>(column: Name, order = '') =>
      (value: V, on: Tx = db) =>
        select(` WHERE ${column} = ?${order && ` ORDER BY ${order}`}`, [value], on),
    /** Deletes the rows whose column holds a value and tells how many they were. */
    deleteBy:
      (column: Name) =>
      async (value: number, on: Tx = db): Promise<number> => {
        noteChange(name, { [column]: value });
        return (await on.run(`DELETE FROM ${name} WHERE ${column} = ?`, [value])).changes;
      },
    /** The greatest number in a column; nothing when the table is empty. */
    greatest:
      (column: Name) =>
      async (on: Tx = db): Promise<number | undefined> => {
        // as texts "9" would be above "41"
        const isText = columns.some((known) => known.name === column && known.queryType === STRING_DATATYPE);
        const number = isText ? `CAST(${column} AS INTEGER)` : column;
        const { rows } = await on.run(`SELECT max(${number}) AS greatest FROM ${name}`);
        return (rows[0]?.greatest as number | null) ?? undefined;
      },
  };
}

import type { OfficeRecord } from './columns';
import { db, type Row, type Tx } from './db';
import { deepMatchObject } from './deepMatchObject';
import type { UpdateStatement } from './officeTable';
import { TABLE_ORDER } from './schema';
import { chunkArray } from './values';

export type RecordKey = string | number;

/** What the phone must do to hold what the office holds. */
export interface RecordDiff<Read> {
  /** The office's records that the phone lacks. */
  inserts: Read[];
  updates: UpdateStatement[];
  /** Keys of rows that the office no longer has. */
  deletes: RecordKey[];
}

export const fetchDataInBatches = async (
  table: string,
  offset: number,
  pageSize: number,
  on: Tx = db,
): Promise<Row[]> => (await on.run(`SELECT * FROM ${table} LIMIT ? OFFSET ?`, [pageSize, offset])).rows;

const fetchNamed = async (
  table: string,
  keyField: string,
  keys: readonly RecordKey[],
  on: Tx,
): Promise<Row[]> =>
  (
    await on.run(`SELECT * FROM ${table} WHERE ${keyField} IN (SELECT value FROM json_each(?))`, [
      JSON.stringify(keys),
    ])
  ).rows;

/** The fields that both sides can hold: what has no column never comes back from the phone. */
const comparedFields = (table: string, record: object, row: Row): string[] =>
  Object.keys(record).filter(
    (field) => field in row && field !== 'localId' && !(table === TABLE_ORDER && field === 'rwSync'),
  );

/**
 * Compares the office's records with a table. Both sides pass through the table's mapper, the office's
 * before the call. `officeKeys` may hold more keys than there are records: such rows are not deleted.
 * Without deletes only the rows that the records name are read.
 */
export async function compareRecords<Read extends object>(
  table: string,
  toUpdate: (record: Read) => UpdateStatement,
  toRecords: (rows: readonly object[]) => Read[],
  officeRecords: ReadonlyMap<RecordKey, Read>,
  officeKeys: ReadonlySet<RecordKey>,
  keyField: string,
  withDeletes = false,
  pageSize = 200,
  on?: Tx,
): Promise<RecordDiff<Read>> {
  /** Every key on the phone, and whether its record says the same as the office's. */
  const matches = new Map<RecordKey, boolean>();
  let fields: string[] | undefined;
  const note = (rows: Row[]) => {
    for (const [i, record] of toRecords(rows).entries()) {
      const local = record as OfficeRecord;
      fields ??= comparedFields(table, record, rows[i] as Row);
      const key = local[keyField] as RecordKey;
      const office = officeRecords.get(key) as OfficeRecord | undefined;
      matches.set(
        key,
        office !== undefined && fields.every((field) => deepMatchObject(office[field], local[field])),
      );
    }
    return rows.length;
  };
  const read = async (tx: Tx) => {
    if (withDeletes) {
      let offset = 0;
      while (note(await fetchDataInBatches(table, offset, pageSize, tx)) === pageSize) offset += pageSize;
    } else {
      for (const keys of chunkArray([...officeRecords.keys()], pageSize))
        note(await fetchNamed(table, keyField, keys, tx));
    }
  };
  // In one transaction: rows that others add or remove between two pages would shift the next one.
  await (on ? read(on) : db.readOnlyTransaction(read));

  const inserts: Read[] = [];
  const updates: UpdateStatement[] = [];
  for (const [key, record] of officeRecords) {
    const isSame = matches.get(key);
    if (isSame === undefined) inserts.push(record);
    else if (!isSame) updates.push(toUpdate(record));
  }
  const deletes = withDeletes
    ? [...matches.keys()].filter((key) => !officeRecords.has(key) && !officeKeys.has(key))
    : [];
  return { inserts, updates, deletes };
}

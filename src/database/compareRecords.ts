import type { OfficeRecord } from './columns';
import { db, type Row, type Tx } from './db';
import { deepMatchObject } from './deepMatchObject';
import type { UpdateStatement } from './officeTable';
import { readRows } from './officeTables';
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

/** A page of a table: the rows after the one with this `localId`. */
export const fetchDataInBatches = (
  table: string,
  after: number,
  pageSize: number,
  on: Tx = db,
): Promise<Row[]> => readRows(table, 'WHERE localId > ? ORDER BY localId LIMIT ?', [after, pageSize], on);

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
  pageSize = 500,
  on: Tx = db,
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
  };
  if (withDeletes) {
    let rows: Row[];
    let last = 0;
    do {
      rows = await fetchDataInBatches(table, last, pageSize, on);
      note(rows);
      last = Number(rows.at(-1)?.localId);
    } while (rows.length === pageSize);
  } else {
    for (const keys of chunkArray([...officeRecords.keys()], pageSize))
      note(
        await readRows(
          table,
          `WHERE ${keyField} IN (SELECT value FROM json_each(?))`,
          [JSON.stringify(keys)],
          on,
        ),
      );
  }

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

import type { OfficeRecord } from '@/database/columns';
import { db, type Tx } from '@/database/db';
import { isSameRecord, makeRoom } from '@/database/queries/provisionalNumbers';
import { readWaitingChanges } from '@/database/queries/waitingChanges';
import { RunningPull } from '@/database/runningPull';
import * as names from '@/database/schema';
import { deleteOrderByIds } from '@/database/tables/orders/orderTable';
import { fetchSyncs } from '@/database/tables/syncTable';
import { chunkArray } from '@/database/values';
import { insertRows, updateRows } from '@/platform/sqlite';
import type { CopiedTable, StoredRow } from './copiedTable';

/** Rows per transaction: enough to amortise the commit's disk flush, few enough not to block the screens' queries. */
export const ROWS_AT_ONCE = 2000;

export interface RecordDiff {
  /** Office records that are missing or different in the database. */
  changed: StoredRow[];
  /** The local rows to delete. */
  gone: StoredRow[];
  /** Of `gone`, the rows that the office has not listed. The others are duplicates, or bear another record's number. */
  unlisted: StoredRow[];
}

/** Compares a whole local table with the office's records, which are keyed by `table.keyOf`. */
export async function compareRecords(
  table: CopiedTable,
  office: ReadonlyMap<string, StoredRow>,
  signal?: AbortSignal,
): Promise<RecordDiff> {
  const known = new Set<string>();
  const same = new Set<string>();
  const gone: StoredRow[] = [];
  const unlisted: StoredRow[] = [];
  let rows: StoredRow[] = [];
  do {
    signal?.throwIfAborted();
    rows = await table.fetchDataInBatches(db, Number(rows.at(-1)?.[0] ?? 0), ROWS_AT_ONCE);
    for (const row of rows) {
      const key = table.keyOf(row);
      const listed = office.get(key);
      if (known.has(key)) gone.push(row);
      else if (!listed) unlisted.push(row);
      else if (table.isSame(listed, row)) same.add(key);
      // Also delete a row whose integer id the office has given to a different record.
      else if (!isSameRecord(table.name, table.identityOf(listed), table.identityOf(row))) gone.push(row);
      known.add(key);
    }
  } while (rows.length === ROWS_AT_ONCE);
  const changed = [...office].filter(([key]) => !same.has(key)).map(([, row]) => row);
  return { changed, gone: [...gone, ...unlisted], unlisted };
}

/** Registers the office's integer ids with the pull, so that records created offline meanwhile don't reuse them. */
export function noteNumbers(table: CopiedTable, rows: Iterable<StoredRow>, pull: RunningPull): void {
  const isOrder = table.name === names.TABLE_ORDER;
  for (const row of rows) {
    const { id, intId, orderId, recurringId } = table.identityOf(row);
    const number = isOrder ? orderId : (intId ?? id);
    if (typeof number === 'number') pull.hold(table.name, number);
    const listedUnder = isOrder ? orderId : recurringId;
    if (typeof id === 'string' && listedUnder) pull.noteNumberAtOffice(id, Number(listedUnder));
  }
}

/** A test for records with local changes, which the pull must not overwrite. Undefined when there are none. */
async function changedHere(table: string, pull: RunningPull, tx: Tx) {
  const waiting = await readWaitingChanges(tx, { pull });
  if (waiting.isEmpty && !pull.hasChanges) return undefined;
  return (record: OfficeRecord) => waiting.covers(table, record) || pull.isChanged(table, record);
}

async function storeTogether(table: CopiedTable, rows: StoredRow[], pull: RunningPull, tx: Tx) {
  const isOurs = await changedHere(table.name, pull, tx);
  const office = isOurs ? rows.filter((row) => !isOurs(table.identityOf(row))) : rows;
  await makeRoom(table.name, office.map(table.identityOf), tx, pull);

  const index = table.names.indexOf(table.key);
  const here = await table.readBy(
    tx,
    table.key,
    office.map((row) => row[index] ?? null),
  );
  const known = new Map(here.map((row) => [table.keyOf(row), row]));
  const inserts: StoredRow[] = [];
  const updates: StoredRow[] = [];
  // Two pages can contain the same record.
  for (const row of new Map(office.map((each) => [table.keyOf(each), each])).values()) {
    const old = known.get(table.keyOf(row));
    if (!old) inserts.push(row);
    else if (!table.isSame(row, old)) updates.push([old[0] ?? null, ...row.slice(1)]);
  }
  for (const row of [...inserts, ...updates]) RunningPull.noteChange(table.name, table.identityOf(row), pull);
  await insertRows(tx, table.name, table.names, inserts);
  await updateRows(tx, table.name, table.names, updates);
}

/**
 * Inserts or updates office records. Lookup and write share a transaction, so no duplicates arise. Records with
 * local changes are skipped.
 */
export async function insertUpdateRecords(
  table: CopiedTable,
  rows: readonly StoredRow[],
  pull: RunningPull,
  signal?: AbortSignal,
): Promise<void> {
  for (const chunk of chunkArray(rows, ROWS_AT_ONCE)) {
    signal?.throwIfAborted();
    await db.writeTransaction((tx) => storeTogether(table, chunk, pull, tx));
  }
}

/** Deletes rows by `localId`, except those with local changes. */
export async function deleteRecords(
  table: CopiedTable,
  gone: readonly StoredRow[],
  pull: RunningPull,
  signal?: AbortSignal,
): Promise<void> {
  const localIds = gone.map(([localId = null]) => localId);
  for (const chunk of chunkArray(localIds, ROWS_AT_ONCE)) {
    signal?.throwIfAborted();
    await db.writeTransaction(async (tx) => {
      const isOurs = await changedHere(table.name, pull, tx);
      const rows = isOurs ? await table.readBy(tx, 'localId', chunk) : [];
      const kept = new Set(rows.filter((row) => isOurs?.(table.identityOf(row))).map(([localId]) => localId));
      const vanished = chunk.filter((localId) => !kept.has(localId));
      await deleteOrderByIds(vanished as number[], table.name, 'localId', tx);
    });
  }
}

/** After a whole pull: removes the accepted edits of the series whose events it has replaced, not skipped. */
export const releaseSeries = (pull: RunningPull): Promise<void> =>
  db.writeTransaction(async (tx) => {
    const isOurs = await changedHere(names.TABLE_EVENT, pull, tx);
    const done = (await fetchSyncs(tx))
      .filter(({ synced, uploadable, intId }) => synced && uploadable && !isOurs?.({ recurringId: intId }))
      .map(({ localId }) => Number(localId));
    await deleteOrderByIds(done, names.TABLE_SYNC, 'localId', tx);
  });

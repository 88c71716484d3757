import type { OfficeRecord } from '@/database/columns';
import type { RunningPull } from '@/database/runningPull';
import { TABLE_ORDER } from '@/database/schema';
import { logError } from '@/foundation/logger';
import { runTasks } from '@/foundation/runTasks';
import { type CopiedTable, copiedTable, type StoredRow } from './copiedTable';
import {
  compareRecords,
  deleteRecords,
  insertUpdateRecords,
  noteNumbers,
  type RecordDiff,
} from './copyOfOffice';
import { FailedCount, pageUrls, type Sought, soughtUrls } from './pageUrls';
import { readOffice } from './readOffice';
import type { Asker, SyncedTable } from './syncedTables';

/** The context of one pull: a sync cycle's or a refresh's. */
export interface PullRun {
  asker: Asker;
  signal: AbortSignal;
  pull: RunningPull;
  /** Records a page or count that could not be fetched or stored. */
  addError: (url: string, table: string) => void;
}

/** The URLs of a table's pages. After a failed count, `countFailure` decides between rejecting and an empty list. */
export async function urlsOf(
  table: SyncedTable,
  run: PullRun,
  orderIds: readonly number[],
  countFailure = table.countFailure,
): Promise<string[]> {
  try {
    return await pageUrls(table, run.asker, orderIds, run.signal);
  } catch (error) {
    if (error instanceof FailedCount) run.addError(error.url, table.name);
    if (countFailure === 'ends' || run.signal.aborted) throw error;
    return [];
  }
}

export interface Page {
  table: SyncedTable;
  copy: CopiedTable;
  url: string;
}

/**
 * Throws unless the page is a list of records with the table's key: rows missing from a malformed page would be
 * deleted.
 */
function recordsOf({ listOf, key }: SyncedTable, page: unknown): OfficeRecord[] {
  const records = listOf ? listOf(page) : page;
  if (Array.isArray(records) && records.every((record) => (record?.[key] ?? null) !== null)) return records;
  throw new Error('The answer is no page');
}

/**
 * Fetches pages, `atOnce` in parallel, and passes the rows of each to `take`. A failed page does not stop the
 * others.
 */
export async function fetchDataFromUrls(
  pages: readonly Page[],
  atOnce: number,
  run: PullRun,
  take: (rows: StoredRow[], page: Page) => Promise<void> | void,
  onProgress?: (percent: number) => void,
): Promise<void> {
  const { failed } = await runTasks(
    pages,
    atOnce,
    async (page) => {
      const records = recordsOf(page.table, await readOffice(page.url, run.signal));
      const rows = records.map(page.copy.toRow);
      noteNumbers(page.copy, rows, run.pull);
      await take(rows, page);
    },
    onProgress,
  );
  run.signal.throwIfAborted();
  for (const { item, error } of failed) {
    logError(`===>Error:fetchDataFromUrls::${item.table.name}::${JSON.stringify(error)}`);
    run.addError(item.url, item.table.name);
  }
}

/** The differences between a local table and the office's. */
export interface Comparison extends RecordDiff {
  copy: CopiedTable;
  /** Whether every count and page of the table has arrived. */
  isWhole: boolean;
  /** The `orderId`s that the office lists; empty for any table but the orders'. */
  orderIds: number[];
  /** Of `gone`, the fees, coupons and other rows of orders for which the office gave this table's whole list. */
  replaced: StoredRow[];
}

/** The rows to ask the office for once more before they are deleted. What belongs to a deleted order goes with it. */
function soughtOf(
  table: SyncedTable,
  copy: CopiedTable,
  unlisted: readonly StoredRow[],
  orderIds: readonly number[],
) {
  if (table.layout === 'ids') return [];
  const staying = new Set(orderIds);
  const index = copy.names.indexOf(table.soughtBy);
  return unlisted
    .map((row): Sought => ({ value: row[index] ?? null, orderId: Number(copy.identityOf(row).orderId) }))
    .filter(({ value, orderId }) => value !== null && (!table.idsPerChunk || staying.has(orderId)));
}

/** Reads a whole table of the office and compares it with the phone's. Writes nothing. */
export async function compareTable(
  table: SyncedTable,
  run: PullRun,
  orderIds: readonly number[] = [],
): Promise<Comparison> {
  const copy = copiedTable(table);
  const office = new Map<string, StoredRow>();
  let isWhole = true;
  const addError: PullRun['addError'] = (url, name) => {
    isWhole = false;
    run.addError(url, name);
  };
  const watched = { ...run, addError };
  const read = (urls: readonly string[]) =>
    fetchDataFromUrls(
      urls.map((url) => ({ table, copy, url })),
      table.inFlight,
      watched,
      (rows) => {
        for (const row of rows) office.set(copy.keyOf(row), row);
      },
    );
  await read(await urlsOf(table, watched, orderIds));
  let differences = await compareRecords(copy, office, run.signal);
  // While others delete records, the later ones move up, and the first of a next page is never read.
  const listed = office.size;
  if (isWhole)
    await read(soughtUrls(table, run.asker, soughtOf(table, copy, differences.unlisted, orderIds)));
  if (office.size > listed) differences = await compareRecords(copy, office, run.signal);
  const isOrder = table.name === TABLE_ORDER;
  const orders = isOrder ? [...office.values()].map((row) => Number(copy.identityOf(row).orderId)) : [];
  const asked = new Set(isWhole && table.idsPerChunk ? orderIds : []);
  const replaced = differences.gone.filter((row) => asked.has(Number(copy.identityOf(row).orderId)));
  return { ...differences, copy, isWhole, orderIds: orders, replaced };
}

/**
 * Writes the differences. After a failed page of any table only the `replaced` rows are deleted: beside their
 * successors they would falsify the order's price.
 */
export async function applyDifferences(tables: readonly Comparison[], run: PullRun): Promise<void> {
  for (const { copy, changed } of tables) await insertUpdateRecords(copy, changed, run.pull, run.signal);
  const hasAll = tables.every(({ isWhole }) => isWhole);
  for (const { copy, gone, replaced } of tables)
    await deleteRecords(copy, hasAll ? gone : replaced, run.pull, run.signal);
}

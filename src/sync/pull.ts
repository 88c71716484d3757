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
import { FailedCount, pageUrls } from './pageUrls';
import { readOffice } from './readOffice';
import type { Asker, SyncedTable } from './syncedTables';

/** What belongs to one run that copies tables from the office. */
export interface PullRun {
  asker: Asker;
  signal: AbortSignal;
  pull: RunningPull;
  /** A page, or the count of a table's pages, that did not arrive or could not be stored. */
  addError: (url: string, table: string) => void;
}

/** The addresses of a table's pages. When they can't be counted, the table says whether the run ends. */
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

/** A page is a list of records that each have the table's key. Rows missing from anything else would be deleted. */
function recordsOf({ listOf, key }: SyncedTable, page: unknown): OfficeRecord[] {
  const records = listOf ? listOf(page) : page;
  if (Array.isArray(records) && records.every((record) => (record?.[key] ?? null) !== null)) return records;
  throw new Error('The answer is no page');
}

/** Reads pages, so many at once, and hands on the rows of each. A failed one does not stop the others. */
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

/** How a table of the phone differs from the office's. */
export interface Comparison extends RecordDiff {
  copy: CopiedTable;
  /** Of the orders that the office lists. */
  orderIds: number[];
}

/** Reads a whole table of the office and compares it with the phone's. Writes nothing. */
export async function compareTable(
  table: SyncedTable,
  run: PullRun,
  orderIds: readonly number[] = [],
): Promise<Comparison> {
  const copy = copiedTable(table);
  const office = new Map<string, StoredRow>();
  const pages = (await urlsOf(table, run, orderIds)).map((url) => ({ table, copy, url }));
  await fetchDataFromUrls(pages, table.inFlight, run, (rows) => {
    for (const row of rows) office.set(copy.keyOf(row), row);
  });
  const differences = await compareRecords(copy, office, run.signal);
  const isOrder = table.name === TABLE_ORDER;
  const orders = isOrder ? [...office.values()].map((row) => Number(copy.identityOf(row).orderId)) : [];
  return { ...differences, copy, orderIds: orders };
}

/** Nothing is deleted when a page is missing: what it lists would go. */
export async function applyDifferences(
  tables: readonly Comparison[],
  run: PullRun,
  withDeletes: boolean,
): Promise<void> {
  for (const { copy, changed } of tables) await insertUpdateRecords(copy, changed, run.pull, run.signal);
  if (!withDeletes) return;
  for (const { copy, gone } of tables) await deleteRecords(copy, gone, run.pull, run.signal);
}

import { TABLE_ORDER } from '@/database/schema';
import { copiedTable } from './copiedTable';
import { pageWriter } from './pageWriter';
import { fetchDataFromUrls, type Page, type PullRun, urlsOf } from './pull';
import { type SyncedTable, syncedTable, syncedTables } from './syncedTables';
import { type Dispatch, show } from './syncFlag';

const ORDER_PAGES_AT_ONCE = 20;
const PAGES_AT_ONCE = 5;

/** A failed count is recorded like a failed page, and the other tables are still downloaded. */
async function pagesOf(table: SyncedTable, run: PullRun, orderIds: readonly number[]): Promise<Page[]> {
  const copy = copiedTable(table);
  return (await urlsOf(table, run, orderIds, 'isFailedPage')).map((url) => ({ table, copy, url }));
}

/**
 * The first download. Pages are stored as they arrive and nothing is deleted, so an interrupted download can be
 * repeated without creating duplicates.
 */
export async function downloadAll(run: PullRun, dispatch: Dispatch): Promise<void> {
  let shown = -1;
  const progress = (percent: number) => {
    if (Math.floor(percent) === shown) return;
    shown = Math.floor(percent);
    show(dispatch, 'isSyncingCompletedUrlPercentage', percent);
  };
  const say = (text: string) => show(dispatch, 'isSyncingCompletedUrlMessage', text);

  say('Verifying Inspections...');
  progress(1);
  const orders = syncedTable(TABLE_ORDER);
  const orderPages = await pagesOf(orders, run, []);
  progress(orders.percent);
  const orderIds = new Set<number>();
  const writer = pageWriter(run);
  await fetchDataFromUrls(orderPages, ORDER_PAGES_AT_ONCE, run, async (rows, page) => {
    for (const row of rows) orderIds.add(Number(page.copy.identityOf(row).orderId));
    await writer.take(rows, page);
  });
  await writer.end();
  progress(30);

  const pages: Page[] = [];
  const others = syncedTables.filter((table) => table !== orders);
  for (const table of others.sort((one, other) => one.percent - other.percent)) {
    pages.push(...(await pagesOf(table, run, [...orderIds])));
    progress(table.percent);
  }
  say('Syncing is in progress...');
  await fetchDataFromUrls(pages, PAGES_AT_ONCE, run, writer.take, progress);
  await writer.end();
  say('Report writer syncing is in progress...');
}

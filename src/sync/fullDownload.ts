import * as names from '@/database/schema';
import { copiedTable } from './copiedTable';
import { pageWriter } from './pageWriter';
import { fetchDataFromUrls, type Page, type PullRun, urlsOf } from './pull';
import { syncedTable } from './syncedTables';
import { type Dispatch, show } from './syncFlag';

/** The tables that are downloaded after the orders, each with the percentage shown once its pages are counted. */
const COUNTED: readonly (readonly [string, number])[] = [
  [names.TABLE_AGENT, 34],
  [names.TABLE_OFFICE_SETTING, 38],
  [names.TABLE_CLIENT, 42],
  [names.TABLE_FEE, 46],
  [names.TABLE_COUPON, 50],
  [names.TABLE_FOUNDATION_TYPE, 54],
  [names.TABLE_PACKAGE, 58],
  [names.TABLE_SERVICE, 62],
  [names.TABLE_PACKAGE_SERVICE, 66],
  [names.TABLE_STATE, 70],
  [names.TABLE_ORDER_COUPON, 74],
  [names.TABLE_ORDER_CONTROL, 78],
  [names.TABLE_ORDER_NOTE, 82],
  [names.TABLE_ORDER_PACKAGE, 84],
  [names.TABLE_ORDER_SERVICE, 88],
  [names.TABLE_ORDER_TYPE, 92],
  [names.TABLE_ORDER_FEE, 96],
  [names.TABLE_EVENT, 100],
];

const ORDER_PAGES_AT_ONCE = 20;
const PAGES_AT_ONCE = 5;

/** A failed count is recorded like a failed page, and the other tables are still downloaded. */
async function pagesOf(name: string, run: PullRun, orderIds: readonly number[]): Promise<Page[]> {
  const table = syncedTable(name);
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
  const orderPages = await pagesOf(names.TABLE_ORDER, run, []);
  progress(10);
  const orderIds: number[] = [];
  const writer = pageWriter(run);
  await fetchDataFromUrls(orderPages, ORDER_PAGES_AT_ONCE, run, async (rows, page) => {
    for (const row of rows) orderIds.push(Number(page.copy.identityOf(row).orderId));
    await writer.take(rows, page);
  });
  await writer.end();
  progress(30);

  const pages: Page[] = [];
  for (const [name, percent] of COUNTED) {
    pages.push(...(await pagesOf(name, run, orderIds)));
    progress(percent);
  }
  say('Syncing is in progress...');
  await fetchDataFromUrls(pages, PAGES_AT_ONCE, run, writer.take, progress);
  await writer.end();
  say('Report writer syncing is in progress...');
}

import { RunningPull } from '@/database/runningPull';
import { TABLE_EVENT, TABLE_ORDER_NOTE } from '@/database/schema';
import { copiedTable } from './copiedTable';
import { insertUpdateRecords } from './copyOfOffice';
import { readAsker } from './pageUrls';
import { applyDifferences, compareTable, fetchDataFromUrls, type PullRun, urlsOf } from './pull';
import { runReportWriterStep, type SyncUser } from './reportWriterStep';
import { syncDatabase } from './syncDatabase';
import { syncedTable } from './syncedTables';
import type { Dispatch } from './syncFlag';

/** Runs a partial pull outside a sync cycle. Rejects when a page fails. */
const copyRecords = (dispatch: Dispatch, copy: (run: PullRun) => Promise<void>): Promise<void> =>
  syncDatabase.refresh(dispatch, async (signal) => {
    const pull = new RunningPull();
    const failed: string[] = [];
    try {
      await copy({ asker: await readAsker(), signal, pull, addError: (url) => void failed.push(url) });
    } finally {
      pull.end();
    }
    if (failed.length > 0) throw new Error(`${failed.length} pages did not arrive`);
  });

/** Fetches these pages and stores their records. */
const copyPages = (name: string, run: PullRun, urls: readonly string[]): Promise<void> => {
  const table = syncedTable(name);
  const copy = copiedTable(table);
  const pages = urls.map((url) => ({ table, copy, url }));
  return fetchDataFromUrls(pages, table.inFlight, run, (rows) =>
    insertUpdateRecords(copy, rows, run.pull, run.signal),
  );
};

/** Reloads one event after an online change. */
export const liveToLocalGetEvent = (eventIntId: number, dispatch: Dispatch): Promise<void> =>
  copyRecords(dispatch, (run) =>
    copyPages(TABLE_EVENT, run, [`${run.asker.base}/event?$filter=intId in {${eventIntId}}`]),
  );

/** Reloads all events and deletes stale ones: editing a series makes the office recreate its events. */
export async function updateAllEventLiveToLocal(_user: SyncUser, dispatch: Dispatch): Promise<void> {
  await copyRecords(dispatch, async (run) => {
    await applyDifferences([await compareTable(syncedTable(TABLE_EVENT), run)], run);
  });
}

/** Reloads an order's notes after one was added or edited online. */
export const refreshOrderNotes = (orderId: number, dispatch: Dispatch): Promise<void> =>
  copyRecords(dispatch, async (run) =>
    copyPages(TABLE_ORDER_NOTE, run, await urlsOf(syncedTable(TABLE_ORDER_NOTE), run, [orderId])),
  );

/** Runs only the report writer's step of a sync. */
export const rwSync = (dispatch: Dispatch, user: SyncUser): Promise<void> =>
  syncDatabase.refresh(dispatch, (signal) => runReportWriterStep(dispatch, user, signal));

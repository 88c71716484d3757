import { runTasks } from '@/foundation/runTasks';
import { removeSetItem } from '@/foundation/storage/keyValueStorage';
import { exchangeToken, isFromFormerCompany } from '../api/token';
import { runStatements } from '../database/db';
import { AlterTable, countUnsentRows, emptyTables, knownGuids } from '../database/maintenance';
import { logFailure } from '../foundation/errorLog';
import { rwStorage } from '../foundation/rwStorage';
import { Strings } from '../foundation/strings';
import { removeAllFolders } from '../media/folders';
import { queueAgain, queuedIds } from '../media/queueAgain';
import { forgetDocuments } from '../reports/heldReports';
import { guidsInOutboxes } from '../reports/outboxes';
import { countUnwritten, getUnsyncedRWs, readUnsent, sentSincePull } from '../reports/unsent';
import {
  DownloadCommentLibrary,
  DownloadNarrativeTags,
  DownloadSummaryRatings,
  DownloadTemplates,
  DownloadUserList,
  PdfTemplate,
} from './downloads';
import { pullReport } from './pull';
import { mediaSync } from './send/drain';
import { ErrorLog } from './send/errorOutbox';
import { SyncNarrativeComments } from './send/libraryOutbox';
import { forgetDueReports, SyncSelectedOrder } from './send/sender';
import { endSession, inSession } from './session';
import { CurrentDateSubtractMinutes, syncTimeStatement } from './syncTimes';

export { checkInspections, type InspectionCheck } from './checkInspections';
export { dropReportsWithoutOrder } from './oldReports';
export { ordersWithRefusedFiles } from './send/drain';
export { dropCompletionsWithoutOrder } from './send/sender';

const AT_ONCE = 5;
/** Longer than for an opened report: the user doesn't wait for these, and several share a slow connection. */
const FIRST_WAIT_MS = 60_000;

async function forAll(guids: string[], task: (guid: string) => Promise<boolean>, signal: AbortSignal) {
  const { results, failed } = await runTasks(guids, AT_ONCE, async (guid) => !signal.aborted && task(guid));
  return failed.length === 0 && results.every(Boolean);
}

/** Waits for a send until `signal` aborts. The send itself goes on, since other callers may share it. */
const untilAborted = (sent: Promise<boolean>, signal: AbortSignal) =>
  new Promise<boolean>((resolve) => {
    const giveUp = () => resolve(false);
    signal.addEventListener('abort', giveUp);
    void sent.then(resolve).finally(() => signal.removeEventListener('abort', giveUp));
  });

async function sendAllReports(signal: AbortSignal): Promise<boolean> {
  const guids = new Set([...(await getUnsyncedRWs()), ...(await guidsInOutboxes())]);
  return forAll([...guids], (guid) => untilAborted(SyncSelectedOrder(guid), signal), signal);
}

/** Pulls the report, and sends it when the pull has completed photos in it (`takeFileAddresses`). */
async function bringUpToDate(guid: string, signal: AbortSignal): Promise<boolean> {
  const queued = await queuedIds(guid);
  const pulled = await pullReport(guid, { signal, firstWaitMs: FIRST_WAIT_MS });
  if (pulled === 'failed') return false;
  if (pulled === 'merged') await queueAgain(guid, queued);
  return !(await readUnsent(guid)) || untilAborted(SyncSelectedOrder(guid), signal);
}

const pullSentReports = (signal: AbortSignal) =>
  forAll(sentSincePull(), (guid) => bringUpToDate(guid, signal), signal);

const GetInspectionOfflineAPI = (recentOrders: readonly string[], signal: AbortSignal) =>
  forAll([...recentOrders].reverse(), (guid) => bringUpToDate(guid, signal), signal);

/** A step has failed when it gives false or rejects. */
type Step = [name: string, run: (signal: AbortSignal) => Promise<unknown>, progress?: number];

const stepsOf = (recentOrders: readonly string[]): Step[] => [
  ['tables', AlterTable, 10],
  ['reports', sendAllReports, 20],
  // At once, and not with the recent ones: `sentSincePull` is forgotten when the app is closed during the downloads.
  ['sent reports', pullSentReports],
  ['library comments', SyncNarrativeComments, 30],
  ['error log', ErrorLog],
  ['users', DownloadUserList],
  ['comment library', DownloadCommentLibrary, 40],
  ['tags', DownloadNarrativeTags, 50],
  ['summary ratings', DownloadSummaryRatings, 60],
  ['templates', DownloadTemplates, 70],
  ['PDF templates', PdfTemplate, 90],
  ['recent reports', (signal) => GetInspectionOfflineAPI(recentOrders, signal), 90],
];

async function dbSync(
  recentOrders: readonly string[],
  onProgress: (percent: number) => void,
  signal: AbortSignal,
) {
  // Not `setWorkMode`: the mode of an open report is the inspector's choice.
  await rwStorage.storeItem(Strings.IS_ONLINE, true);
  const began = CurrentDateSubtractMinutes();
  const failed: string[] = [];
  for (const [name, run, progress] of stepsOf(recentOrders)) {
    const result = await run(signal).catch((error) => {
      if (!signal.aborted) logFailure(error, 'dbSync', 'dbSync');
      return false;
    });
    signal.throwIfAborted();
    if (result === false) failed.push(name);
    if (progress) onProgress(progress);
  }
  void mediaSync('bulk');
  await runStatements([syncTimeStatement('bulkSyncTime', began)]);
  if (failed.length > 0) throw new Error(`The report writer could not sync: ${failed.join(', ')}`);
}

/** Runs every step, then rejects if one has failed. The queued files go on after it has ended. */
export async function runBulkSync(
  companyName: string,
  recentOrders: readonly string[],
  onProgress: (percent: number) => void,
  signal?: AbortSignal,
): Promise<void> {
  // `exchangeToken` stores the new company's key, so the old company's data must be deleted before.
  const isForeign = await isFromFormerCompany();
  signal?.throwIfAborted();
  if (isForeign) await clearAll();
  await inSession(async (session) => {
    const ends = signal ? AbortSignal.any([signal, session]) : session;
    ends.throwIfAborted();
    await exchangeToken(companyName, ends);
    await dbSync(recentOrders, onProgress, ends);
  });
}

export const clearAll = (): Promise<void> =>
  endSession(async () => {
    await forgetDocuments();
    forgetDueReports();
    const guids = await knownGuids();
    await emptyTables();
    await removeSetItem(Strings.USER_DATA);
    await removeAllFolders(guids);
  });

export const countUnsent = async (): Promise<number> => countUnwritten() + (await countUnsentRows());

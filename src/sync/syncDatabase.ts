import { RunningPull } from '@/database/runningPull';
import { EDIT_RECURRENCE_EVENT_SYNC_PROCESS } from '@/database/schema';
import { deleteGivenUpSyncs, deleteSyncedRecords, hasGivenUpSyncs } from '@/database/tables/syncTable';
import { displayLoader } from '@/foundation/actions';
import { ON_LOGOUT } from '@/foundation/constants/actionTypes';
import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { logError, logInfo } from '@/foundation/logger';
import { StoppableWork } from '@/foundation/stoppableWork';
import { getData, setData, setMapData } from '@/foundation/storage/keyValueStorage';
import * as keys from '@/foundation/storage/storageKeys';
import { jobQueue } from '@/platform/jobQueue';
import { renewTokens } from '@/session/renewTokens';
import { tellThatSessionEnds } from '@/session/tellThatSessionEnds';
import { releaseSeries } from './copyOfOffice';
import { fetchCompanySettingsToVerifyAccessToken } from './fetchCompanySettingsToVerifyAccessToken';
import { downloadAll } from './fullDownload';
import { readAsker } from './pageUrls';
import { applyDifferences, type Comparison, compareTable, type PullRun } from './pull';
import { pushChanges } from './pushChanges';
import { runReportWriterStep, type SyncUser } from './reportWriterStep';
import { syncedTables } from './syncedTables';
import { type Dispatch, SyncFlag, show } from './syncFlag';

/** How long `isSyncing` stays "completed" after a cycle, and after a refresh. */
const COMPLETED_MS = 2000;
const REFRESHED_MS = 5000;

const messageOf = (error: unknown) => (error instanceof Error ? error.message : String(error));

/** The context of one sync cycle. */
interface Cycle {
  dispatch: Dispatch;
  user: SyncUser;
  /** A retry always compares tables; it never starts a first download. */
  isRetry?: boolean;
  signal: AbortSignal;
}

/**
 * The sync engine. A cycle pushes the queue, then pulls the office's changes. One cycle runs at a time and never
 * rejects; the flag `isSyncing` reports its result.
 */
class SyncDatabase {
  /** Set when a page or a push of the current cycle has failed. */
  failed = false;
  /** URLs of the failed pages, by table. */
  errorUrlsMap = new Map<string, string[]>();
  mutex = false;
  /**
   * Set while `SyncBlocker` is shown. Only a failed pull fails the cycle then, so that a refused change can't lock
   * the user out.
   */
  isBlockerShown = false;

  private readonly flag = new SyncFlag();
  private readonly work = new StoppableWork();
  private readonly pushInOrder = jobQueue();

  async sync(dispatch: Dispatch, user: SyncUser): Promise<void> {
    if (this.mutex) return logInfo('===>Syncing is in progress by another thread');
    await this.runCycle({ dispatch, user });
  }

  /** Stops a running cycle, then runs a new one. */
  async retrySync(dispatch: Dispatch, user: SyncUser): Promise<void> {
    logInfo('===>Starting retry sync...');
    while (this.mutex) {
      logInfo('===>Mutex is locked, forcing reset for retry sync');
      await this.stop();
    }
    await this.runCycle({ dispatch, user, isRetry: true });
  }

  /**
   * Aborts all cycles and refreshes and waits for their end. Reads are cancelled; a push request in flight is
   * awaited. Call it at log-out and before emptying the database.
   */
  async stop(): Promise<void> {
    this.flag.silence();
    await this.work.stop();
  }

  /** Pushes the queue after any push that is running. Resolves with whether nothing is left waiting. */
  syncLocalToLive(signal: AbortSignal): Promise<boolean> {
    return this.pushInOrder(() => pushChanges(signal)).catch((error) => {
      logError(`==>SyncDatabase::Error during sync: ${messageOf(error)}`);
      return false;
    });
  }

  /** Runs `work` after any push that is running, and before the next. */
  betweenPushes<Result>(work: () => Promise<Result>): Promise<Result> {
    return this.pushInOrder(work);
  }

  addError(url: string, table: string): void {
    this.failed = true;
    this.errorUrlsMap.set(table, [...(this.errorUrlsMap.get(table) ?? []), url]);
  }

  /**
   * Runs `work` and reports it through `isSyncing`, unless a cycle is running. A failure that was shown before is
   * shown again afterwards: only a whole cycle clears it.
   */
  async refresh(dispatch: Dispatch, work: (signal: AbortSignal) => Promise<void>): Promise<void> {
    const report = this.mutex ? undefined : this.flag.take(dispatch);
    report?.('true');
    await this.work.run(async (signal) => {
      try {
        await work(signal);
        if ((await getData(keys.SYNC_FAILED)) === 'true') report?.('failed');
        else report?.('completed', { afterMs: REFRESHED_MS, flags: ['isSyncing'] });
      } catch (error) {
        report?.('failed');
        throw error;
      }
    });
  }

  private runCycle(request: Omit<Cycle, 'signal'>): Promise<void> {
    this.mutex = true;
    return this.work
      .run((signal) => this.cycle({ ...request, signal }))
      .finally(() => {
        this.mutex = false;
      });
  }

  private async cycle(cycle: Cycle): Promise<void> {
    const { dispatch, isRetry, signal } = cycle;
    const report = this.flag.take(dispatch);
    if (isRetry) show(dispatch, 'manualSync', 'true');
    report('true');
    // After weeks without a start the access token may have expired while the refresh token is still valid.
    await renewTokens();
    const isSent = await this.syncLocalToLive(signal);
    this.failed = false;
    try {
      signal.throwIfAborted();
      // Until a whole pull has replaced them, `isMadeOnPhone` knows a series' events by its accepted edit.
      await deleteSyncedRecords(EDIT_RECURRENCE_EVENT_SYNC_PROCESS);
      await this.pullAll(cycle);
      // Given-up rows include those of an earlier cycle that was stopped before it could report them.
      if (!this.isBlockerShown && (!isSent || (await hasGivenUpSyncs()))) this.failed = true;
    } catch (error) {
      this.failed = true;
      if (!signal.aborted) logError(`Error during cleanup: ${messageOf(error)}`);
    }
    // Aborted: the caller of stop() sets the sync flag.
    if (signal.aborted) return;
    await setMapData(keys.SYNC_FAILED_DATA, this.errorUrlsMap);
    setData(keys.SYNC_DATE, dayjs().format(DATETIME_FORMAT));
    if (isRetry) logInfo(`===>Retry sync status: ${this.failed ? 'failed' : 'completed'}`);
    if (this.failed) {
      report('failed');
      if (!this.isBlockerShown) await deleteGivenUpSyncs();
      return;
    }
    setData(keys.SYNC_FAILED, 'false');
    report('completed', { afterMs: COMPLETED_MS, flags: ['isSyncing', 'manualSync'] });
  }

  /** A full download at a company's first sync on this device; otherwise a comparison of all tables. */
  private async pullAll(cycle: Cycle): Promise<void> {
    const [loggedInSync, companyKey, previousKey, install] = await Promise.all(
      [
        keys.LOGIN_SYNC_COMPLETED,
        keys.COMPANY_KEY,
        keys.PREVIOUS_SYNC_COMPANY_KEY,
        keys.NEW_APP_INSTALLED_OR_ALREADY_INSTALLED,
      ].map(getData),
    );
    const isLater = cycle.isRetry || loggedInSync === 'completed';
    const isFirst = !isLater && ((previousKey !== null && previousKey !== companyKey) || install === 'NEW');
    if (!isLater && !isFirst) show(cycle.dispatch, 'manualSync', 'true');

    if (!(await this.isTokenAccepted(cycle))) return;
    const startedAt = performance.now();
    let hasAllOrders = false;
    try {
      await this.copyTables(cycle, isFirst, () => {
        hasAllOrders = !this.failed;
      });
    } catch (error) {
      cycle.signal.throwIfAborted();
      this.failed = true;
      logError(`fetchData error : ${messageOf(error)}`);
    }
    await this.reportWriter(cycle, hasAllOrders);
    const seconds = Math.floor(performance.now() - startedAt) / 1000;
    logInfo(`===>sync live to local took ${seconds} seconds.`);
  }

  /** Calls `onAllLists` when the office's lists have arrived, whether or not they can then be stored. */
  private async copyTables(
    { dispatch, signal }: Cycle,
    isFirst: boolean,
    onAllLists: () => void,
  ): Promise<void> {
    this.errorUrlsMap = new Map();
    const pull = new RunningPull();
    try {
      const addError = (url: string, table: string) => this.addError(url, table);
      const run: PullRun = { asker: await readAsker(), signal, pull, addError };
      if (isFirst) await downloadAll(run, dispatch).then(onAllLists);
      else await this.fetchAllTableData(run, onAllLists);
      if (!this.failed && !signal.aborted) await releaseSeries(pull);
    } finally {
      pull.end();
    }
  }

  /** Compares all tables before writing any, so that a count which ends the cycle leaves the database unchanged. */
  private async fetchAllTableData(run: PullRun, onAllLists: () => void): Promise<void> {
    const compared: Comparison[] = [];
    for (const table of syncedTables) {
      const orders = compared[0]?.orderIds ?? [];
      compared.push(await compareTable(table, run, orders));
    }
    onAllLists();
    await applyDifferences(compared, run);
  }

  private async reportWriter({ dispatch, user, signal }: Cycle, hasAllOrders: boolean): Promise<void> {
    signal.throwIfAborted();
    try {
      await runReportWriterStep(dispatch, user, signal, hasAllOrders);
    } catch (error) {
      logError(`rwSync error : ${messageOf(error)}`);
      if (!this.isBlockerShown) this.failed = true;
    }
  }

  /** Checks the access token. On 401 or 403 it shows the alert that logs the user out. */
  private async isTokenAccepted({ dispatch, signal }: Cycle): Promise<boolean> {
    const status = await fetchCompanySettingsToVerifyAccessToken(signal);
    if (status === 200) return true;
    this.failed = true;
    if (status !== 401 && status !== 403) throw new Error(`The office answers with status ${status}`);
    dispatch(displayLoader(false));
    tellThatSessionEnds('Session Expired', 'Your session has expired. Please log in again.', () =>
      dispatch({ type: ON_LOGOUT, payload: {} }),
    );
    return false;
  }
}

export const syncDatabase = new SyncDatabase();

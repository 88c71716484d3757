import { fetchUploadableSyncs } from '@/database/tables/syncTable';
import { setParams } from '@/foundation/actions';
import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { logInfo } from '@/foundation/logger';
import { getData } from '@/foundation/storage/keyValueStorage';
import { SYNC_DATE } from '@/foundation/storage/storageKeys';
import { network } from '@/platform/network';
import { isFirstSyncPending } from '@/screens/SyncBlocker/firstSync';
import type { AppStore } from '@/store/createStore';
import { autoSyncMonitor } from '@/sync/autoSyncMonitor';
import { countUnsentReports } from '@/sync/reportWriterStep';
import { syncDatabase } from '@/sync/syncDatabase';

async function isSyncDue({ dispatch }: AppStore): Promise<boolean> {
  const lastSync = await getData(SYNC_DATE);
  if (!lastSync) {
    dispatch(setParams({ label: 'manualSync', value: 'true' }));
    return true;
  }
  const last = dayjs(lastSync, DATETIME_FORMAT);
  const hours = dayjs().diff(last, 'hour');
  if (hours >= 2) logInfo(`Auto-sync status: Last sync was ${hours} hours ago`);
  return dayjs().isAfter(last.add(1, 'hour'));
}

const hasWaitingChanges = async () =>
  (await fetchUploadableSyncs()).length > 0 || (await countUnsentReports()) > 0;

/** Syncs when the last sync is more than an hour old, or when there are offline changes to send. */
export async function syncProcess(store: AppStore): Promise<void> {
  await autoSyncMonitor.updateStatus(network.current().reachable === true);
  if (!autoSyncMonitor.shouldRunSync()) return;
  // The first sync of a company is run by `SyncBlocker`, which shows its progress.
  if (await isFirstSyncPending()) return;
  if (!(await isSyncDue(store)) && !(await hasWaitingChanges())) return;
  try {
    await syncDatabase.sync(store.dispatch, store.getState().loggedInUser);
    autoSyncMonitor.logSyncAttempt(true);
  } catch (error) {
    autoSyncMonitor.logSyncAttempt(false, error instanceof Error ? error.message : undefined);
  }
}

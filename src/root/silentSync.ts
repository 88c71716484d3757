import { fetchUploadableSyncs } from '@/database/tables/syncTable';
import { setParams } from '@/foundation/actions';
import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { logInfo } from '@/foundation/logger';
import { getData } from '@/foundation/storage/keyValueStorage';
import { SYNC_DATE } from '@/foundation/storage/storageKeys';
import { allHeldChanges } from '@/orders/offline/heldChanges';
import { network } from '@/platform/network';
import { isFirstSyncPending } from '@/screens/SyncBlocker/firstSync';
import type { AppStore } from '@/store/createStore';
import { autoSyncMonitor } from '@/sync/autoSyncMonitor';
import { countUnsentReports } from '@/sync/reportWriterStep';
import { syncDatabase } from '@/sync/syncDatabase';

/** Less than the hour between two attempts, since the time of a sync is that of its end. */
const DUE_AFTER_MINUTES = 50;

/** In minutes. Undefined before the first one. */
async function timeSinceSync(): Promise<number | undefined> {
  const lastSync = await getData(SYNC_DATE);
  return lastSync ? dayjs().diff(dayjs(lastSync, DATETIME_FORMAT), 'minute', true) : undefined;
}

/**
 * Orders that the office does not take as they are. They are tried again every hour, and not at each return of the app:
 * that would fetch all tables each time.
 */
const heldOrders = async () =>
  (await allHeldChanges()).flatMap(({ orderUUID, waiting }) => (waiting ? orderUUID : []));

async function hasWaitingChanges(isHourly: boolean): Promise<boolean> {
  const held = isHourly ? [] : await heldOrders();
  const waits = (await fetchUploadableSyncs()).some(({ id }) => !held.includes(String(id)));
  return waits || (await countUnsentReports()) > 0;
}

/** Sends what waits, at any hour. In office hours it also fetches what has changed, about every hour. */
export async function syncProcess(store: AppStore): Promise<void> {
  // The first sync of a company is run by `SyncBlocker`, which shows its progress.
  if (await isFirstSyncPending()) return;
  await autoSyncMonitor.updateStatus(network.current().reachable === true);
  const minutes = await timeSinceSync();
  // The last sync lies in the future after a journey to the west, or when the clock was set back.
  const isDue = minutes === undefined || minutes > DUE_AFTER_MINUTES || minutes < 0;
  const fetches = autoSyncMonitor.shouldRunSync() && isDue;
  if (!fetches && !(autoSyncMonitor.maySend() && (await hasWaitingChanges(isDue)))) return;
  if (fetches && minutes === undefined) store.dispatch(setParams({ label: 'manualSync', value: 'true' }));
  if (fetches && minutes && minutes >= 120)
    logInfo(`Auto-sync status: Last sync was ${Math.floor(minutes / 60)} hours ago`);
  try {
    await syncDatabase.sync(store.dispatch, store.getState().loggedInUser);
    autoSyncMonitor.logSyncAttempt(true);
  } catch (error) {
    autoSyncMonitor.logSyncAttempt(false, error instanceof Error ? error.message : undefined);
  }
}

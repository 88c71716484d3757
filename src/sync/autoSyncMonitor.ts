import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { logError, logInfo } from '@/foundation/logger';
import { getData, setData } from '@/foundation/storage/keyValueStorage';
import { SYNC_DATE } from '@/foundation/storage/storageKeys';

interface AutoSyncStatus {
  isEnabled: boolean;
  lastSyncTime: string | null;
  nextScheduledSync: string | null;
  isOfficeHours: boolean;
  isOnline: boolean;
  /** In minutes. */
  syncInterval: number;
  /** Consecutive failures. */
  failedAttempts: number;
  lastError: string | null;
}

const OPENS = 9;
const CLOSES = 17;
const MOST_FAILURES = 3;

/**
 * Decides whether an automatic sync may run: in office hours to fetch the office's changes, at any hour to send what
 * waits. Manual syncs bypass it.
 */
class AutoSyncMonitor {
  private readonly syncStatus: AutoSyncStatus = {
    isEnabled: true,
    lastSyncTime: null,
    nextScheduledSync: null,
    isOfficeHours: false,
    isOnline: false,
    syncInterval: 60,
    failedAttempts: 0,
    lastError: null,
  };

  async updateStatus(isOnline: boolean): Promise<AutoSyncStatus> {
    const status = this.syncStatus;
    const hour = dayjs().hour();
    status.isOfficeHours = hour >= OPENS && hour < CLOSES;
    status.isOnline = isOnline;
    status.lastSyncTime = await getData(SYNC_DATE);
    if (status.lastSyncTime && status.isOfficeHours)
      status.nextScheduledSync = dayjs(status.lastSyncTime, DATETIME_FORMAT)
        .add(status.syncInterval, 'minute')
        .format(DATETIME_FORMAT);
    return status;
  }

  /** Like `shouldRunSync`, it uses the state from the last `updateStatus` call. */
  maySend(): boolean {
    const { isOnline, failedAttempts } = this.syncStatus;
    return isOnline && failedAttempts < MOST_FAILURES;
  }

  shouldRunSync(): boolean {
    const { isOnline, isOfficeHours, failedAttempts } = this.syncStatus;
    if (!isOnline) logInfo('Auto-sync skipped: Device is offline');
    else if (!isOfficeHours) logInfo('Auto-sync skipped: Outside office hours (9 AM - 5 PM)');
    else if (failedAttempts >= MOST_FAILURES) logError('Auto-sync skipped: Too many failed attempts');
    else return true;
    return false;
  }

  logSyncAttempt(success: boolean, error?: string): void {
    if (success) {
      this.resetFailedAttempts();
      setData(SYNC_DATE, dayjs().format(DATETIME_FORMAT));
      logInfo('Auto-sync completed successfully');
    } else {
      this.syncStatus.failedAttempts += 1;
      this.syncStatus.lastError = error ?? 'Unknown error';
      logError(`Auto-sync failed (attempt ${this.syncStatus.failedAttempts}): ${error}`);
    }
  }

  getStatus(): AutoSyncStatus {
    return { ...this.syncStatus };
  }

  resetFailedAttempts(): void {
    this.syncStatus.failedAttempts = 0;
    this.syncStatus.lastError = null;
  }
}

export const autoSyncMonitor = new AutoSyncMonitor();

export type Strip = 'none' | 'failed' | 'offline' | 'syncing' | 'synced';

interface SyncState {
  isSyncing: string;
  /** Whether the user is meant to see this sync. */
  isShown: boolean;
  isOnline: boolean | null;
  /** Whether the last sync of an earlier start failed. */
  hasFailedBefore: boolean;
}

/** The strip that a signed-in user sees. */
export function stripFor({ isSyncing, isShown, isOnline, hasFailedBefore }: SyncState): Strip {
  if (isSyncing === 'failed' || (!isSyncing && hasFailedBefore && isOnline)) return 'failed';
  if (isOnline === false) return 'offline';
  if (!isShown) return 'none';
  return isSyncing === 'true' ? 'syncing' : isSyncing === 'completed' ? 'synced' : 'none';
}

/** How long a state has to last before it is shown, in milliseconds. */
export const settlingTime: Partial<Record<Strip, number>> = { failed: 200, syncing: 500 };

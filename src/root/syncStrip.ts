export type Strip = 'none' | 'held' | 'failed' | 'offline' | 'syncing' | 'synced';

interface SyncState {
  isSyncing: string;
  /** Whether the user is meant to see this sync. */
  isShown: boolean;
  isOnline: boolean | null;
  /** Whether the last sync of an earlier start failed. */
  hasFailedBefore: boolean;
  /** Changes that can't be sent until the user decides: "new", "seen" or "". */
  held: string;
}

/** The strip that a signed-in user sees. */
export function stripFor({ isSyncing, isShown, isOnline, hasFailedBefore, held }: SyncState): Strip {
  if (isSyncing === 'failed' || (!isSyncing && hasFailedBefore && isOnline)) return 'failed';
  if (isOnline === false) return 'offline';
  if (held === 'new' && isSyncing !== 'true') return 'held';
  if (isShown && isSyncing === 'true') return 'syncing';
  if (isShown && isSyncing === 'completed') return 'synced';
  return held ? 'held' : 'none';
}

/** How long a state has to last before it is shown, in milliseconds. */
export const settlingTime: Partial<Record<Strip, number>> = { failed: 200, syncing: 500 };

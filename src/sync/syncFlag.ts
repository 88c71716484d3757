import { type Param, setParams } from '@/foundation/actions';
import { setData } from '@/foundation/storage/keyValueStorage';
import { SYNC_FAILED } from '@/foundation/storage/storageKeys';

/** The store's `dispatch`. This layer may not import the store. */
export type Dispatch = (action: { type: string; payload?: unknown }) => unknown;

type SyncState = 'true' | 'completed' | 'failed' | 'false';

interface Idle {
  afterMs: number;
  /** The flags that are reset to "false" after `afterMs`. */
  flags: readonly string[];
}

export const show = (dispatch: Dispatch, label: string, value: Param['value']): void =>
  void dispatch(setParams({ label, value }));

/**
 * Sets the store's `isSyncing` flag. Only the latest caller of `take` may update it: updates and the reset timer
 * of an earlier cycle or refresh are ignored.
 */
export class SyncFlag {
  private timer: ReturnType<typeof setTimeout> | undefined;
  private turn = 0;

  take(dispatch: Dispatch): (state: SyncState, idle?: Idle) => void {
    clearTimeout(this.timer);
    this.turn += 1;
    const turn = this.turn;
    return (state, idle) => {
      if (turn !== this.turn) return;
      if (state === 'failed') setData(SYNC_FAILED, 'true');
      show(dispatch, 'isSyncing', state);
      if (!idle) return;
      this.timer = setTimeout(() => {
        for (const flag of idle.flags) show(dispatch, flag, 'false');
      }, idle.afterMs);
    };
  }

  /** Ignores further updates from the running cycle. */
  silence(): void {
    this.take(() => undefined);
  }
}

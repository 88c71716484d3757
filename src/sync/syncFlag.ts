import { type Param, setParams } from '@/foundation/actions';
import { setData } from '@/foundation/storage/keyValueStorage';
import { SYNC_FAILED } from '@/foundation/storage/storageKeys';

/** The store's; the sync knows no more of it. */
export type Dispatch = (action: { type: string; payload?: unknown }) => unknown;

export type SyncState = 'true' | 'completed' | 'failed' | 'false';

interface Idle {
  afterMs: number;
  /** Flags that go back to "false" then. */
  flags: readonly string[];
}

export const show = (dispatch: Dispatch, label: string, value: Param['value']): void =>
  void dispatch(setParams({ label, value }));

/**
 * The flag by which screens see that a sync runs. Whoever has begun last speaks through it: what an earlier
 * one still has to say, also by its timer, counts no more.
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

  /** Nobody speaks any more. */
  silence(): void {
    this.take(() => undefined);
  }
}

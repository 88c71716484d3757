import { getConfigFromFirebase } from '@/foundation/office/remoteConfig';
import { logFailure } from '../foundation/errorLog';
import { isOnlineMode } from '../foundation/workMode';
import { readDocument } from '../reports/documents';
import { GetTemplatesRW } from './downloads';
import { endOpening, openingOf, pullReport } from './pull';
import { SyncNarrativeComments } from './send/libraryOutbox';
import { SyncSelectedOrder } from './send/sender';
import { sessionSignal } from './session';

const DEFAULT_PERIOD_SECONDS = 10;

interface LiveSyncOptions {
  /** No cycle starts while the inspector is idle. */
  isActive?(): boolean;
}

export interface LiveSync {
  /** A running cycle goes on to its end. */
  stop(): void;
  /** Call it at the first touch after idle: it starts a cycle when one was skipped. Resolves when no cycle runs. */
  wake(): Promise<void>;
}

function periodMs(): number {
  const seconds = Number(getConfigFromFirebase('live_update_interval'));
  return (seconds > 0 ? seconds : DEFAULT_PERIOD_SECONDS) * 1000;
}

const logCycle = (error: unknown) =>
  logFailure(error, '(RW) InitProcess index', 'InitProcess()', 'err in InitProcess------> ');

async function downloadBackgroundDataForNarrative(guid: string): Promise<void> {
  const templates = (await readDocument(guid))?.inspectiontemplates;
  if (isOnlineMode() && templates?.some(({ is_narrative_template }) => Number(is_narrative_template) === 1))
    await GetTemplatesRW();
}

/** Keeps the open report in step with the service: a cycle at once, then one every period. */
export function startLiveSync(guid: string, { isActive }: LiveSyncOptions = {}): LiveSync {
  const session = sessionSignal();
  let isStopped = false;
  let isMissed = false;
  let running: Promise<void> | undefined;

  async function cycle(): Promise<void> {
    void SyncNarrativeComments();
    await SyncSelectedOrder(guid);
    if (!isStopped && isOnlineMode()) await pullReport(guid, { opening: openingOf(guid) });
  }

  function tick(): void {
    if (isStopped || running !== undefined || !isOnlineMode()) return;
    isMissed = isActive?.() === false;
    if (isMissed) return;
    running = cycle()
      .catch(logCycle)
      .finally(() => {
        running = undefined;
      });
  }

  const timer = setInterval(tick, periodMs());
  function stop(): void {
    isStopped = true;
    clearInterval(timer);
    endOpening(guid);
    session.removeEventListener('abort', stop);
  }
  session.addEventListener('abort', stop);

  tick();
  downloadBackgroundDataForNarrative(guid).catch(logCycle);
  return {
    stop,
    async wake() {
      if (isMissed) tick();
      await running;
    },
  };
}

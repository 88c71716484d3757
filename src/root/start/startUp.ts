import { endSessionWork } from '@/database/sessionWork';
import { setParams } from '@/foundation/actions';
import { PING_INTERVAL, PING_TIMEOUT } from '@/foundation/constants/appConstants';
import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { logError, logInfo } from '@/foundation/logger';
import { getMapData, getObjectData, setObjectData } from '@/foundation/storage/keyValueStorage';
import {
  APP_FEEDBACK_END_APP_TIME,
  APP_FEEDBACK_START_APP_TIME,
  SYNC_FAILED,
  SYNC_FAILED_DATA,
} from '@/foundation/storage/storageKeys';
import { device } from '@/platform/device';
import { network } from '@/platform/network';
import { push } from '@/platform/push';
import { settings } from '@/platform/settings';
import { guidance, recorder } from '@/platform/telemetry';
import type { Off } from '@/platform/types';
import { followPushMessage } from '@/root/pushMessages';
import { checkSessionOnReturn, noteVisit } from '@/root/sessionChecks';
import { isSignedIn } from '@/root/signedIn';
import { syncProcess } from '@/root/silentSync';
import { appFeedbackStoreTime } from '@/session/appFeedback';
import { rebuildCalendar } from '@/store/calendar/rebuildCalendar';
import type { AppStore } from '@/store/createStore';
import { stopReportSync } from '@/sync/reportWriterStep';
import { syncDatabase } from '@/sync/syncDatabase';
import { tellOfDamageAtSync } from './damageAtSync';
import { firstLoadFunctions } from './firstLoad';

const HOUR_MS = 3_600_000;
/** The phone needs a moment to find its network again. */
const AFTER_RETURN_MS = 1000;

const run = (name: string, work: Promise<unknown>) =>
  void work.catch((error) => logError(`in ${name}: ${error}`));

/** Restores the failure of the last sync before this start, and the pages that it could not fetch. */
async function restoreFailedSync({ dispatch }: AppStore): Promise<void> {
  const [failed, pages] = await Promise.all([
    getObjectData<boolean>(SYNC_FAILED),
    getMapData<string, string[]>(SYNC_FAILED_DATA),
  ]);
  if (!pages?.size) return;
  logInfo(`======>error map ${JSON.stringify([...pages])}`);
  if (failed) dispatch(setParams({ label: 'isSyncing', value: 'failed' }));
  syncDatabase.errorUrlsMap = pages;
}

/** `start` syncs at once and then every hour, if a user is signed in and the services can be reached. */
function hourlySync(store: AppStore) {
  let timer: ReturnType<typeof setInterval> | undefined;
  const sync = () => run('syncProcess', syncProcess(store));
  return {
    start() {
      clearInterval(timer);
      timer = undefined;
      if (network.current().reachable !== true || !isSignedIn(store.getState())) return;
      timer = setInterval(sync, HOUR_MS);
      sync();
    },
    stop: () => clearInterval(timer),
  };
}

/** Stores when the app is opened and left: the time of use decides when it asks for a review. */
const noteUse = (key: string) => setObjectData(key, dayjs().format(DATETIME_FORMAT));

/**
 * Starts everything that the app does without the user: loading, syncing, push messages. Gives a function that ends it.
 */
export function startUp(store: AppStore): Off {
  const silentSync = hourlySync(store);
  let returning: ReturnType<typeof setTimeout> | undefined;

  // Called at every change of the store and of the connection. It acts only when the user or the connection has
  // changed.
  let known: { user?: object; online?: boolean | null } = {};
  const follow = () => {
    const state = store.getState();
    const now = {
      user: isSignedIn(state) ? state.loggedInUser : undefined,
      online: network.current().reachable,
    };
    if (now.user === known.user && now.online === known.online && 'online' in known) return;
    // the time while the app was closed or no user was signed in doesn't count as use
    if (now.user && !known.user) {
      noteUse(APP_FEEDBACK_START_APP_TIME);
      noteVisit();
    }
    if (known.user && known.user !== now.user) {
      run('syncDatabase.stop', syncDatabase.stop());
      run('endSessionWork', endSessionWork());
    }
    if (known.user && !now.user) run('stopReportSync', stopReportSync());
    known = now;
    push.setCompany(now.user ? (state.companyKeys.selected ?? null) : null);
    silentSync.start();
    run('firstLoadFunctions', firstLoadFunctions(store, now.online === true));
  };

  const comeBack = () => {
    silentSync.start();
    store.dispatch(rebuildCalendar());
  };

  guidance.setUp(settings.guidanceKey);
  recorder.start(settings.recordingId);
  run('restoreFailedSync', restoreFailedSync(store));
  follow();

  const ends = [
    tellOfDamageAtSync(store),
    network.start({ timeoutMs: PING_TIMEOUT, intervalMs: PING_INTERVAL }),
    network.subscribe(follow),
    store.subscribe(follow),
    push.onMessage((message) => followPushMessage(store, message)),
    device.onActive((active) => {
      clearTimeout(returning);
      if (active) returning = setTimeout(comeBack, AFTER_RETURN_MS);
      else silentSync.stop();
      if (!isSignedIn(store.getState())) return;
      noteUse(active ? APP_FEEDBACK_START_APP_TIME : APP_FEEDBACK_END_APP_TIME);
      if (active) return run('checkSessionOnReturn', checkSessionOnReturn(store));
      noteVisit();
      run('appFeedbackStoreTime', appFeedbackStoreTime());
    }),
  ];
  return () => {
    for (const end of ends) end();
    clearTimeout(returning);
    silentSync.stop();
  };
}

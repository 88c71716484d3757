/*
 * Runs one timer that each interaction starts anew; when it runs out, the store's flag goes off.
 */
import { getConfigFromFirebase } from '@/foundation/office/remoteConfig';
import { setFetchUpdateFlag } from './actions';
import type { ReportStore } from './configureStore';

const DEFAULT_IDLE_SECONDS = 30;

/** Turns `fetchLiveUpdates` off after a period without interaction, and on again with the next one. */
export function watchIdleness(store: ReportStore) {
  // A missing, zero or non-numeric setting gives 30 seconds; "45" gives 45000 ms.
  const periodMs = (Number(getConfigFromFirebase('screen_timeout')) || DEFAULT_IDLE_SECONDS) * 1000;
  const noUserActivity = () => store.dispatch(setFetchUpdateFlag(false));
  let timer = setTimeout(noUserActivity, periodMs);
  return {
    handleInteraction() {
      clearTimeout(timer);
      timer = setTimeout(noUserActivity, periodMs);
      // Dispatches only when the flag is off, so that ordinary taps don't touch the store.
      if (!store.getState().CommonReducer.fetchLiveUpdates) store.dispatch(setFetchUpdateFlag(true));
    },
    stop: () => clearTimeout(timer),
  };
}

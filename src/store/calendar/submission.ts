/** What the submissions of events, radon visits and ancillary services have in common. */
import { isOnline } from '@/foundation/isOnline';
import { logError } from '@/foundation/logger';
import { NO_CONNECTION, noAnswer, type Outcome, TRY_AGAIN } from '@/orders/outcome';
import type { AppThunk } from '@/store/thunks';
import { onceUnderLoader } from '@/store/underLoader';
import { liveToLocalGetEvent, updateAllEventLiveToLocal } from '@/sync/refreshes';
import { syncDatabase } from '@/sync/syncDatabase';
import { deleteCalendarEventCache } from './cacheSlice';

export const EVENT_IS_GONE = 'This event no longer exists.';

export const unreached = (): Outcome => noAnswer(isOnline() ? TRY_AGAIN : NO_CONNECTION);

/** Runs under the loader, one at a time, and never rejects. */
export const submission = <Result extends Outcome>(
  name: string,
  run: AppThunk<Promise<Result>>,
): AppThunk<Promise<Outcome & Partial<Result>>> =>
  onceUnderLoader(name, async (dispatch, getState) => {
    try {
      return await run(dispatch, getState);
    } catch (error) {
      // A request has logged its address without what the user typed; the error itself still holds that.
      logError(`${name} error: ${String(error).replace(/\?.*/s, '')}`);
      return unreached() as Outcome & Partial<Result>;
    }
  });

/** Calendars load again whatever they show: an event may have filled or left any day. */
export const forgetAllDays = (): AppThunk => (dispatch) => {
  // an empty text is part of every key
  dispatch(deleteCalendarEventCache(''));
};

export const startSync = (): AppThunk => (dispatch, getState) => {
  if (isOnline()) void syncDatabase.sync(dispatch, getState().loggedInUser);
};

/**
 * Brings what the office has stored to the phone and its calendars: one event, or all of them when no number is
 * given. Never rejects: after a failure a sync does it.
 */
export const refreshEvents =
  (eventIntId?: number): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    try {
      await (eventIntId
        ? liveToLocalGetEvent(eventIntId, dispatch)
        : updateAllEventLiveToLocal(getState().loggedInUser, dispatch));
    } catch (error) {
      logError(`refreshEvents ${eventIntId ?? 'all'}: ${error}`);
      dispatch(startSync());
    }
    dispatch(forgetAllDays());
  };

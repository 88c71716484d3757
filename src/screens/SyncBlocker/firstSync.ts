import { getData, setData } from '@/foundation/storage/keyValueStorage';
import {
  COMPANY_KEY,
  LOGIN_SYNC_COMPLETED,
  NEW_APP_INSTALLED_OR_ALREADY_INSTALLED,
  PREVIOUS_SYNC_COMPANY_KEY,
  SYNC_DATE,
} from '@/foundation/storage/storageKeys';
import type { AppThunk } from '@/store/thunks';
import { syncDatabase } from '@/sync/syncDatabase';

/**
 * Whether the data of the signed-in company has still to be fetched for the first time: after a log-in on
 * a new install, after a change of company, or when the app was closed before the first sync had ended.
 */
export async function isFirstSyncPending(): Promise<boolean> {
  const [completed, companyKey, previous, install] = await Promise.all(
    [
      LOGIN_SYNC_COMPLETED,
      COMPANY_KEY,
      PREVIOUS_SYNC_COMPANY_KEY,
      NEW_APP_INSTALLED_OR_ALREADY_INSTALLED,
    ].map(getData),
  );
  // older installs hold the key's own name as its value; their data belongs to this company
  const isOtherCompany = previous !== PREVIOUS_SYNC_COMPANY_KEY && previous && previous !== companyKey;
  if (previous === PREVIOUS_SYNC_COMPANY_KEY) setData(PREVIOUS_SYNC_COMPANY_KEY, companyKey);
  return completed !== 'completed' || Boolean(isOtherCompany) || install === 'NEW';
}

let last: { user: object; ended: Promise<void> } | undefined;

/**
 * Runs the first sync, once for each log-in. It is recorded as completed also when it has failed: a retry then
 * fetches the rest. A log-out aborts it, and the next log-in starts it again.
 */
export const runFirstSync = (): AppThunk<Promise<void>> => (dispatch, getState) => {
  const user = getState().loggedInUser;
  if (last?.user === user) return last.ended;

  const run = async (before?: Promise<void>) => {
    await before;
    const [companyKey, lastSync] = await Promise.all([COMPANY_KEY, SYNC_DATE].map(getData));
    // without a sync so far the install counts as new, also if an earlier log-in has cleared this mark
    if (!lastSync) setData(NEW_APP_INSTALLED_OR_ALREADY_INSTALLED, 'NEW');
    setData(LOGIN_SYNC_COMPLETED, 'start');
    // the previous user's sync cycle may still be waiting for an answer; `sync` would then return at once
    while (syncDatabase.mutex) await syncDatabase.stop();
    if (getState().loggedInUser !== user) return;
    await syncDatabase.sync(dispatch, user);
    if (getState().loggedInUser !== user) return;
    setData(PREVIOUS_SYNC_COMPANY_KEY, companyKey);
    setData(LOGIN_SYNC_COMPLETED, 'completed');
    setData(NEW_APP_INSTALLED_OR_ALREADY_INSTALLED, 'OLD');
  };
  last = { user, ended: run(last?.ended) };
  return last.ended;
};

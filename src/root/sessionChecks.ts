import { displayLoader } from '@/foundation/actions';
import { dayjs } from '@/foundation/format/dates';
import { logError } from '@/foundation/logger';
import { getObjectData, setObjectData } from '@/foundation/storage/keyValueStorage';
import { findCompanyKey } from '@/foundation/storage/sessionGetters';
import { LAST_LOGIN } from '@/foundation/storage/storageKeys';
import { isSignedIn } from '@/root/signedIn';
import { isNewVersion } from '@/session/appVersion';
import { noteOwnerOfLocalCopy, ownerOfLocalCopy } from '@/session/localCopy';
import type { AppStore } from '@/store/createStore';
import { forcedLogOutUserFromApp } from '@/store/session/logOut';
import { fetchCompanySettingsToVerifyAccessToken } from '@/sync/fetchCompanySettingsToVerifyAccessToken';

const DAYS_WITHOUT_A_VISIT = 30;

export const noteVisit = (): void => setObjectData(LAST_LOGIN, dayjs().toISOString());

async function wasAwayTooLong(): Promise<boolean> {
  const lastVisit = await getObjectData<string>(LAST_LOGIN);
  return lastVisit !== null && dayjs().isAfter(dayjs(lastVisit).add(DAYS_WITHOUT_A_VISIT, 'day'));
}

const LONGEST_WAIT_MS = 5000;

/** Whether the office itself answers. A ping may be answered while the office is down for its own update. */
const isOfficeUp = () =>
  fetchCompanySettingsToVerifyAccessToken(AbortSignal.timeout(LONGEST_WAIT_MS)).then(
    (status) => [200, 401, 403].includes(status),
    () => false,
  );

/**
 * Logs the user out, but only while the office answers: without it nobody can log in again, and the day's orders would
 * be out of reach. The loader keeps the user from typing until that is known.
 */
async function endSession({ dispatch }: AppStore): Promise<void> {
  dispatch(displayLoader(true));
  if (await isOfficeUp()) dispatch(forcedLogOutUserFromApp());
  else dispatch(displayLoader(false));
}

/**
 * Earlier versions did not note in the database whose data it holds. That of the signed-in user's company, unless
 * another note says otherwise.
 */
async function noteOwner(): Promise<void> {
  try {
    const company = await findCompanyKey();
    const known = await ownerOfLocalCopy();
    if (company && (known ?? company) === company) await noteOwnerOfLocalCopy(company);
  } catch (error) {
    logError(`in noteOwner: ${error}`);
  }
}

/** Before the first screen is drawn: logs out after 30 days without a visit, and in a new version of the app. */
export async function checkSessionAtStart(store: AppStore): Promise<void> {
  if (!isSignedIn(store.getState())) return;
  // Before a log-out: afterwards nobody can tell.
  await noteOwner();
  if ((await wasAwayTooLong()) || (await isNewVersion())) await endSession(store);
}

/** When the app comes back to the front. A new version waits for its next start: by now something may be typed. */
export async function checkSessionOnReturn(store: AppStore): Promise<void> {
  if (await wasAwayTooLong()) await endSession(store);
  noteVisit();
}

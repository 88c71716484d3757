import { ON_LOGOUT } from '@/foundation/constants/actionTypes';
import { isOnline } from '@/foundation/isOnline';
import { logError } from '@/foundation/logger';
import { removeSetItem } from '@/foundation/storage/keyValueStorage';
import { notices } from '@/platform/notices';
import { crash } from '@/platform/telemetry';
import { onSelectCk } from '@/store/slices';
import type { AppDispatch } from '@/store/thunks';

/** The report writer's own token. */
const REPORT_TOKEN = 'accessToken';

/** Asks before a log-out that can't be undone for now. */
export function askOffline(title: string, leave: () => void): void {
  if (isOnline()) leave();
  else
    notices.alert(title, 'You are offline, and you may need a connection to log in again.', [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Log out', style: 'destructive', onPress: leave },
    ]);
}

/** Ends the session; the log-in page then asks for the company when the user has several. */
export function switchCompanyKey(dispatch: AppDispatch): void {
  removeSetItem(REPORT_TOKEN).catch((error) => logError(`switchCompanyKey: ${error}`));
  dispatch({ type: ON_LOGOUT, payload: {} });
  dispatch(onSelectCk(''));
}

export function logOut(dispatch: AppDispatch): void {
  switchCompanyKey(dispatch);
  crash.setUser(null);
}

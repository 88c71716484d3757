import { ON_LOGOUT } from '@/foundation/constants/actionTypes';
import { logError } from '@/foundation/logger';
import { removeSetItem } from '@/foundation/storage/keyValueStorage';
import { crash } from '@/platform/telemetry';
import { onSelectCk } from '@/store/slices';
import type { AppDispatch } from '@/store/thunks';

/** The report writer's own token. */
const REPORT_TOKEN = 'accessToken';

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

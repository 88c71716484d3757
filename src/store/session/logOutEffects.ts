import type { Middleware } from 'redux';
import { ON_LOGOUT } from '@/foundation/constants/actionTypes';
import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { logError, logInfo } from '@/foundation/logger';
import { setObjectData } from '@/foundation/storage/keyValueStorage';
import { APP_FEEDBACK_END_APP_TIME } from '@/foundation/storage/storageKeys';
import { appFeedbackStoreTime } from '@/session/appFeedback';
import { removeTokens } from '@/session/storedSession';
import { resetAllLocalStores } from '@/store/resettableStores';
import type { RootState } from '@/store/rootReducer';

/** What a log-out does beside emptying the store. */
export const logOutEffects: Middleware<object, RootState> = (store) => (next) => (action) => {
  if ((action as { type: string }).type !== ON_LOGOUT) return next(action);
  const { companyKeys, loggedInUser } = store.getState();
  const now = dayjs().format(DATETIME_FORMAT);
  const result = next(action);
  setObjectData(APP_FEEDBACK_END_APP_TIME, now);
  appFeedbackStoreTime().catch((error) => logError(`in appFeedbackStoreTime: ${error}`));
  removeTokens().catch((error) => logError(`in removeTokens: ${error}`));
  resetAllLocalStores();
  logInfo('==>User logged out', `${companyKeys.selected}/${loggedInUser.id}/${now}`);
  return result;
};

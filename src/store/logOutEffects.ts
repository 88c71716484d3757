import type { Middleware } from '@reduxjs/toolkit';
import { ON_LOGOUT } from '@/foundation/actionTypes';
import { DATETIME_FORMAT } from '@/foundation/dateFormats';
import { dayjs } from '@/foundation/dates';
import { setObjectData } from '@/foundation/keyValueStorage';
import { logError, logInfo } from '@/foundation/logger';
import { APP_FEEDBACK_END_APP_TIME } from '@/foundation/storageKeys';
import { appFeedbackStoreTime } from '@/session/appFeedback';
import { resetAllLocalStores } from './resettableStores';
import type { RootState } from './rootReducer';

/** What a log-out does beside emptying the store. */
export const logOutEffects: Middleware<object, RootState> = (store) => (next) => (action) => {
  if ((action as { type: string }).type !== ON_LOGOUT) return next(action);
  const { companyKeys, loggedInUser } = store.getState();
  const now = dayjs().format(DATETIME_FORMAT);
  const result = next(action);
  setObjectData(APP_FEEDBACK_END_APP_TIME, now);
  appFeedbackStoreTime().catch((error) => logError(`in appFeedbackStoreTime: ${error}`));
  resetAllLocalStores();
  logInfo('==>User logged out', `${companyKeys.selected}/${loggedInUser.id}/${now}`);
  return result;
};

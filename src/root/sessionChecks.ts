import { dayjs } from '@/foundation/format/dates';
import { getObjectData, readData, setData } from '@/foundation/storage/keyValueStorage';
import { LAST_LOGIN } from '@/foundation/storage/storageKeys';
import { device } from '@/platform/device';
import type { AppStore } from '@/store/createStore';
import { forcedLogOutUserFromApp } from '@/store/session/logOut';

const DAYS_WITHOUT_A_VISIT = 30;

/** Logs out a user who has not opened the home page for 30 days. */
export async function endUnusedSession({ dispatch }: AppStore): Promise<void> {
  const lastVisit = await getObjectData<string>(LAST_LOGIN);
  if (lastVisit && dayjs().isAfter(dayjs(lastVisit).add(DAYS_WITHOUT_A_VISIT, 'day')))
    dispatch(forcedLogOutUserFromApp());
}

/** Logs the user out at the first start of a new version of the app. */
export async function appVersionMatch({ dispatch }: AppStore): Promise<void> {
  const key = 'appVersionNumber';
  if ((await readData(key)) === device.version) return;
  setData(key, device.version);
  dispatch(forcedLogOutUserFromApp());
}

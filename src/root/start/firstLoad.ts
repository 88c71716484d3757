import { logError, logInfo } from '@/foundation/logger';
import { getData, setData, setObjectData } from '@/foundation/storage/keyValueStorage';
import {
  COMPANY_KEY,
  FCM_TOKEN_ASYNC_STORAGE,
  NEW_APP_INSTALLED_OR_ALREADY_INSTALLED,
  PREVIOUS_SYNC_COMPANY_KEY,
  USE_CACHE_DATA,
  USER_NAME,
  USER_PERMISSION_FOR_NOTIFICATION,
} from '@/foundation/storage/storageKeys';
import { device } from '@/platform/device';
import { push } from '@/platform/push';
import { crash } from '@/platform/telemetry';
import { isSignedIn } from '@/root/signedIn';
import { fetchHomeData } from '@/store/calendar/nextAppointment';
import type { AppStore } from '@/store/createStore';
import { validateExpireToken } from '@/store/session/logOut';
import * as reference from '@/store/session/referenceData';
import { fetchConfig } from './remoteConfiguration';

/** In low-power mode, notifications are marked as off, and screens load data again instead of caching it. */
async function adaptToPower(): Promise<void> {
  const isLow = await device.isLowPower();
  setData(USER_PERMISSION_FOR_NOTIFICATION, isLow ? 'OFF' : 'ON');
  setObjectData(USE_CACHE_DATA, !isLow);
}

/**
 * Older versions of the app did not store the company of the last sync. This stores a placeholder, which the home page
 * replaces.
 */
async function markOldInstall(): Promise<void> {
  const [previous, install] = await Promise.all([
    getData(PREVIOUS_SYNC_COMPANY_KEY),
    getData(NEW_APP_INSTALLED_OR_ALREADY_INSTALLED),
  ]);
  if (!previous && install === 'OLD') setData(PREVIOUS_SYNC_COMPANY_KEY, PREVIOUS_SYNC_COMPANY_KEY);
}

async function introduceToCrashReporter(): Promise<void> {
  const [username, company] = await Promise.all([getData(USER_NAME), getData(COMPANY_KEY)]);
  crash.setUser({ id: username ?? '', username: username ?? '', company: company ?? '' });
}

/**
 * Loads the settings and the user's privileges, offline from the phone's database. Online it also loads the short lists
 * that screens offer. The screens load appointments and people themselves.
 */
export async function readyApp({ dispatch }: AppStore, online: boolean): Promise<void> {
  await adaptToPower();
  if (online) {
    await introduceToCrashReporter();
    await markOldInstall();
    void fetchHomeData(dispatch);
  }
  const loads = [
    reference.fetchSettings(online),
    reference.fetchOfficeSettings(online),
    reference.getUserPrivileges(),
  ];
  const officeOnly = () => [
    reference.fetchUserList(),
    reference.fetchTitleCompanyList(),
    reference.fetchOptionListValues(online),
    reference.fetchRadonUserDetails(),
  ];
  await Promise.all([...loads, ...(online ? officeOnly() : [])].map((load) => dispatch(load)));
  logInfo(`====>complete ready app promise ${online ? 'online' : 'offline'}`);
}

async function requestUserPermission(): Promise<void> {
  const status = await push.requestPermission();
  logInfo(`Authorization status: ${status}`);
  setData(USER_PERMISSION_FOR_NOTIFICATION, status === 'denied' ? 'OFF' : 'ON');
  if (status === 'denied') return;
  const token = await push.token();
  setData(FCM_TOKEN_ASYNC_STORAGE, token);
  if (token) logInfo('FCM token received');
  else logError('No FCM token received');
}

/** Runs after a start, a log-in or a change of the connection. When a step fails, the next ones run all the same. */
export async function firstLoadFunctions(store: AppStore, online: boolean): Promise<void> {
  const attempt = async (name: string, step: (store: AppStore, online: boolean) => Promise<void>) => {
    try {
      await step(store, online);
    } catch (error) {
      logError(`in ${name} : ${error}`);
    }
  };
  const configured = fetchConfig();
  if (online) await configured;
  if (!isSignedIn(store.getState())) return;
  if (online) await attempt('validateExpireToken', ({ dispatch }) => dispatch(validateExpireToken()));
  await attempt('readyApp', readyApp);
  await attempt('requestUserPermission', requestUserPermission);
}

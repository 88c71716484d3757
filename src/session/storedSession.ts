import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { getApiBaseUrl } from '@/foundation/office/apiClient';
import { officeGet, reject, unchecked } from '@/foundation/office/officeRequest';
import { getData, removeSetItem, setData, setObjectData } from '@/foundation/storage/keyValueStorage';
import * as keys from '@/foundation/storage/storageKeys';
import { noteVersion } from './appVersion';
import type { OfficeUser } from './records';

const RENEW_AFTER_DAYS = 15;

export interface Tokens {
  accessToken: string;
  refreshToken: string;
}

/** Stores the tokens for the API client, with the date from which `renewTokens` renews them. */
export function storeTokens(tokens: Tokens, renewAfterDays = RENEW_AFTER_DAYS): void {
  setData(keys.QAV_API_ACCESS_TOKEN_KEY, tokens.accessToken);
  setData(keys.QAV_API_REFRESH_TOKEN_KEY, tokens.refreshToken);
  const renewOn = dayjs().add(renewAfterDays, 'day').format(DATETIME_FORMAT);
  setData(keys.QAV_API_ACCESS_TOKEN_RENEW_ON, renewOn);
}

/** They stay valid after a log-out, and the next user of the device must not have them. */
export const removeTokens = (): Promise<unknown> =>
  Promise.all([keys.QAV_API_ACCESS_TOKEN_KEY, keys.QAV_API_REFRESH_TOKEN_KEY].map(removeSetItem));

export async function storeLogIn(companyKey: string, username: string): Promise<void> {
  setData(keys.COMPANY_KEY, companyKey);
  setData(keys.USER_NAME, username);
  await noteVersion();
}

/** Called before each log-in attempt. "NEW" makes the sync run a full download. */
export async function markInstall(): Promise<void> {
  const known =
    (await getData(keys.NEW_APP_INSTALLED_OR_ALREADY_INSTALLED)) ?? (await getData(keys.USER_NAME));
  setData(keys.NEW_APP_INSTALLED_OR_ALREADY_INSTALLED, known ? 'OLD' : 'NEW');
}

export async function storeUser({ id, intId, isInspector, office }: OfficeUser): Promise<void> {
  // The database holds only the events that the previous user may see, so another user needs a first sync.
  if ((await getData(keys.USER_ID)) !== id) setData(keys.LOGIN_SYNC_COMPLETED, 'start');
  setData(keys.USER_ID, id);
  setObjectData(keys.USER_ID_INT, intId);
  setObjectData(keys.USER_IS_INSPECTOR, Boolean(isInspector));
  setData(keys.OFFICE_ID, office?.id);
}

/** Fetches the user to whom the stored access token belongs. */
export const fetchUser = (): Promise<OfficeUser> =>
  officeGet('fetchUser', (key) => `${getApiBaseUrl(key)}/me/first?$expand=office($select=name,id)`, {
    read: unchecked,
    onFailure: reject,
  });

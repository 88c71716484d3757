import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { getApiBaseUrl } from '@/foundation/office/apiClient';
import { officeGet, reject } from '@/foundation/office/officeRequest';
import { getData, setData, setObjectData } from '@/foundation/storage/keyValueStorage';
import * as keys from '@/foundation/storage/storageKeys';
import type { OfficeUser } from './records';

const RENEW_AFTER_DAYS = 15;

export interface Tokens {
  accessToken: string;
  refreshToken: string;
}

/** Keeps the tokens where the office requests find them. */
export function storeTokens(tokens: Tokens, renewAfterDays = RENEW_AFTER_DAYS): void {
  setData(keys.QAV_API_ACCESS_TOKEN_KEY, tokens.accessToken);
  setData(keys.QAV_API_REFRESH_TOKEN_KEY, tokens.refreshToken);
  const renewOn = dayjs().add(renewAfterDays, 'day').format(DATETIME_FORMAT);
  setData(keys.QAV_API_ACCESS_TOKEN_RENEW_ON, renewOn);
}

export function storeLogIn(companyKey: string, username: string): void {
  setData(keys.COMPANY_KEY, companyKey);
  setData(keys.USER_NAME, username);
}

/** Noted before the first log-in is tried: it tells the sync that the phone holds nothing yet. */
export async function markInstall(): Promise<void> {
  const known =
    (await getData(keys.NEW_APP_INSTALLED_OR_ALREADY_INSTALLED)) ?? (await getData(keys.USER_NAME));
  setData(keys.NEW_APP_INSTALLED_OR_ALREADY_INSTALLED, known ? 'OLD' : 'NEW');
}

export async function storeUser({ id, intId, isInspector, office }: OfficeUser): Promise<void> {
  // the phone holds the appointments that its last user may see: for another one they have to be fetched
  if ((await getData(keys.USER_ID)) !== id) setData(keys.LOGIN_SYNC_COMPLETED, 'start');
  setData(keys.USER_ID, id);
  setObjectData(keys.USER_ID_INT, intId);
  setObjectData(keys.USER_IS_INSPECTOR, Boolean(isInspector));
  setData(keys.OFFICE_ID, office?.id);
}

/** The user whose token is stored. */
export const fetchUser = (): Promise<OfficeUser> =>
  officeGet('fetchUser', (key) => `${getApiBaseUrl(key)}/me/first?$expand=office($select=name,id)`, {
    onFailure: reject,
  });

import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { logError } from '@/foundation/logger';
import { companyOfLocalCopy } from '@/foundation/storage/companyOfLocalCopy';
import { getData } from '@/foundation/storage/keyValueStorage';
import { getAccessToken, getCompanyKey, getRefreshToken } from '@/foundation/storage/sessionGetters';
import { QAV_API_ACCESS_TOKEN_RENEW_ON } from '@/foundation/storage/storageKeys';
import { keyValue } from '@/platform/keyValue';
import { Strings } from '../foundation/strings';
import { GetUTCTime } from '../foundation/timeStamps';
import { APICall } from './apiCall';
import { rwEndpoints } from './endpoints';
import { type Company, notedCompany } from './notedCompany';
import { rwApiSettings, storeToken } from './settings';

/** Whether the report writer's data is that of another company than the signed-in or picked one. */
export async function holdsOtherCompany(): Promise<boolean> {
  const noted = await notedCompany();
  return noted !== null && noted.company_key !== (await getCompanyKey());
}

/**
 * Whether the local copy belongs to another company than the report writer's data, which was not cleared. It does not
 * ask for the picked company: that one changes on the log-in page, where the user may still go back.
 */
export async function isFromFormerCompany(): Promise<boolean> {
  const [noted, owner] = await Promise.all([notedCompany(), companyOfLocalCopy()]);
  return noted !== null && owner !== undefined && noted.company_key !== owner;
}

/**
 * Trades the signed-in user's office tokens for one of the service, and stores it. Without a name it sends that of
 * the last exchange. False when there was no new token: the stored one may still be valid.
 */
export async function exchangeToken(companyName?: string, signal?: AbortSignal): Promise<boolean> {
  const noted = await notedCompany();
  const company_key = await getCompanyKey();
  const isOwn = noted === null || noted.company_key === company_key;
  const renewal = dayjs((await getData(QAV_API_ACCESS_TOKEN_RENEW_ON)) ?? '', DATETIME_FORMAT);
  const company: Company = {
    company_key,
    company_name: companyName ?? (isOwn ? noted?.company_name : '') ?? '',
    expiry_date: renewal.isValid() ? GetUTCTime(renewal) : '',
  };
  // `USER_DATA` names the other company until that company's data is cleared.
  if (isOwn) await keyValue.set(Strings.USER_DATA, JSON.stringify(company));
  const form = Object.entries({
    parent_company_token: (await rwApiSettings.getTokens()).parent_company_token,
    ...company,
    qav_access_token: await getAccessToken(),
    qav_refresh_token: await getRefreshToken(),
  });
  try {
    const data = await APICall<string>({ url: rwEndpoints.GET_QAV_ACCESS_TOKEN, form, signal });
    if (typeof data !== 'string' || signal?.aborted) return false;
    await storeToken({ company_key, data });
    return true;
  } catch (error) {
    logError(`getAccessToken call err ${error}`);
    return false;
  }
}

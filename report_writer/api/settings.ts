import { getConfigFromFirebase } from '@/foundation/office/remoteConfig';
import { findCompanyKey } from '@/foundation/storage/sessionGetters';
import { device } from '@/platform/device';
import { keyValue } from '@/platform/keyValue';
import { settings } from '@/platform/settings';
import { vault } from '@/platform/vault';
import { rwEnvironment } from '../foundation/rwEnvironment';
import { rwStorage } from '../foundation/rwStorage';
import { Strings } from '../foundation/strings';

/** The result of the token exchange. */
interface RWTokenRecord {
  company_key: string;
  /** The bearer token. */
  data: string;
}

export const storeToken = async (record: RWTokenRecord): Promise<void> =>
  keyValue.set(Strings.ACCESS_TOKEN, await vault.seal(JSON.stringify(record)));

async function readToken(): Promise<RWTokenRecord | null> {
  const [sealed, company] = await Promise.all([keyValue.get(Strings.ACCESS_TOKEN), findCompanyKey()]);
  if (!sealed) return null;
  try {
    const record: RWTokenRecord | null = JSON.parse((await vault.open(sealed)) ?? 'null');
    // A refused exchange leaves the old record in place, even when that belongs to another company.
    return record?.company_key === company ? record : null;
  } catch {
    return null; // sealed with a key that the device has lost: the next exchange replaces it
  }
}

/** Read anew for every request, so that a new token serves the next one. */
export const rwApiSettings = {
  /** Empty until the remote settings have been fetched. */
  getReportWriterBaseUrl: (): string => getConfigFromFirebase('RW_PRODUCTION'),

  async getTokens() {
    const token = await readToken();
    return {
      Authorization: token?.data ?? null,
      apikey: token?.company_key ?? null,
      parent_company_token: getConfigFromFirebase('RW_parent_company_token'),
      associate_company: rwEnvironment.api_key,
    };
  },

  getTimeZone: (): string => device.timeZone(),
  getLoggedUserId: () => rwStorage.getItem<number | string>(Strings.USER_DATA_ID),
  /** The public report site; ends in a slash. */
  getIRUrl: (): string => settings.reportSite,
};

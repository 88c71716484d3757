import { COMPANY_SETTING_KEYS } from '@/foundation/constants/settingKeys';
import { logError } from '@/foundation/logger';
import { getApiBaseUrl, getWithAccessTokenVerification } from '@/foundation/office/apiClient';
import { getCompanyKey } from '@/foundation/storage/sessionGetters';

/** Asks the office for something small to learn whether it still accepts the log-in. Gives the status. */
export async function fetchCompanySettingsToVerifyAccessToken(signal?: AbortSignal): Promise<number> {
  try {
    const base = getApiBaseUrl(await getCompanyKey());
    const url = `${base}/setting?$filter=key in {${COMPANY_SETTING_KEYS.join(', ')} }`;
    return await getWithAccessTokenVerification(url, undefined, { signal });
  } catch (error) {
    logError(`fetchCompanySettingsToVerifyAccessToken api call error => ${error}`);
    throw error;
  }
}

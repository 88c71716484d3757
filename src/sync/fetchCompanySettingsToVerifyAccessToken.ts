import { COMPANY_SETTING_KEYS } from '@/foundation/constants/settingKeys';
import { logError } from '@/foundation/logger';
import { getApiBaseUrl, getWithAccessTokenVerification } from '@/foundation/office/apiClient';
import { getCompanyKey } from '@/foundation/storage/sessionGetters';

/** Sends a small request to check the access token, and resolves with the HTTP status. */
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

import { getApiBaseUrl } from '@/foundation/office/apiClient';
import { officeGet, queryOf } from '@/foundation/office/officeRequest';
import { fromOffice } from '@/session/fromOffice';
import { unsentText } from './unsentText';

interface LinkAnswer {
  status?: string;
  /** Why the link was not sent. */
  message?: string[];
}

/**
 * The office texts an agent the address of his dashboard: to the typed number, or else to those of his mobile
 * phones (1 to 3) that `contactTypes` names. Never rejects.
 */
export function sendREDLinkV2(
  agentUUID: string,
  contactTypes: readonly number[],
  mobileNumber: string,
): Promise<LinkAnswer> {
  const to = mobileNumber ? { mobileNumber } : { 'contactTypes[]': contactTypes };
  return officeGet(
    'sendREDLinkV2',
    (key) => `${getApiBaseUrl(key)}/send-red-link?${queryOf({ agentUUID, ...to })}`,
    {
      async read(answer): Promise<LinkAnswer> {
        const { status, message } = await fromOffice(answer);
        return { status, message: [message ?? []].flat() };
      },
      onFailure: (error): LinkAnswer => ({ status: 'error', message: [unsentText(error)] }),
    },
  );
}

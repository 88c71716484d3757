import { getApiBaseUrl } from '@/foundation/office/apiClient';
import { officeGet } from '@/foundation/office/officeRequest';
import { fromOffice } from '@/session/fromOffice';
import { unsentText } from './unsentText';

/** An agent is named by the id, or, when the company does not know him, by all the other fields. */
export interface RedLinkRequest {
  channel: 'SMS';
  agentUUID?: string;
  firstName?: string;
  lastName?: string;
  mobileNumber?: string;
  /** "Yes" when the agent accepts text messages. */
  sendSMS?: string;
}

interface RedLinkAnswer {
  status?: string;
  message?: string;
}

const parameters = (values: Record<string, string>) =>
  Object.entries(values)
    .map(([name, value]) => `${name}=${encodeURIComponent(value)}`)
    .join('&');

function whomToSend({ agentUUID, firstName, lastName, mobileNumber, sendSMS = '' }: RedLinkRequest): string {
  if (agentUUID) return parameters({ agentUUID });
  if (!firstName || !lastName || !mobileNumber) return '';
  return parameters({ firstName, lastName, mobileNumber, sendSMS });
}

/** The office texts an agent the address of the agent's own dashboard. Never rejects. */
export const shareRedLink = (request: RedLinkRequest): Promise<RedLinkAnswer> =>
  officeGet(
    'shareRedLink',
    (key) =>
      `${getApiBaseUrl(key)}/send-red-dashboard-link?${parameters({ channel: request.channel })}&${whomToSend(request)}`,
    {
      read: fromOffice,
      onFailure: (error): RedLinkAnswer => ({ message: unsentText(error), status: 'error' }),
    },
  );

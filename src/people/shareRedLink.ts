import { getApiBaseUrl } from '@/foundation/office/apiClient';
import { officeGet, queryOf } from '@/foundation/office/officeRequest';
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

function whomToSend({ agentUUID, firstName, lastName, mobileNumber, sendSMS = '' }: RedLinkRequest) {
  if (agentUUID) return { agentUUID };
  return firstName && lastName && mobileNumber ? { firstName, lastName, mobileNumber, sendSMS } : {};
}

/** The office texts an agent the address of the agent's own dashboard. Never rejects. */
export const shareRedLink = (request: RedLinkRequest): Promise<RedLinkAnswer> =>
  officeGet(
    'shareRedLink',
    (key) =>
      `${getApiBaseUrl(key)}/send-red-dashboard-link?${queryOf({ channel: request.channel, ...whomToSend(request) })}`,
    {
      read: fromOffice,
      onFailure: (error): RedLinkAnswer => ({ message: unsentText(error), status: 'error' }),
    },
  );

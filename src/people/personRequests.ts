import { getApiBaseUrl, type RequestOptions } from '@/foundation/office/apiClient';
import { nothing, officeGet, recordUrl } from '@/foundation/office/officeRequest';

/** What the office service knows of an agent and of a client alike. Integers are 0 when not set. */
interface PersonDetailsRecord {
  id: string;
  first?: string | null;
  last?: string | null;
  display?: string | null;
  email?: string | null;
  mobilePhone?: string | null;
  mobilePhone2?: string | null;
  mobilePhone3?: string | null;
  homePhone?: string | null;
  homeFax?: string | null;
  workPhone?: string | null;
  workFax?: string | null;
  sendSMS?: boolean;
  addressLine1?: string | null;
  addressLine2?: string | null;
  city?: string | null;
  zip?: string | null;
  /** Integer id of the state. */
  stateId?: number;
  birthdayDay?: number;
  birthdayMonth?: number;
  notes?: string | null;
}

export interface AgentDetailsRecord extends PersonDetailsRecord {
  photoUrl?: string | null;
  websiteUrl?: string | null;
  dashboardUrl?: string | null;
  alertText?: string | null;
  agency?: { intId: number; name: string | null } | null;
  /** The agent's orders by their UUIDs. */
  getOrders?: { id: string }[];
}

export interface ClientDetailsRecord extends PersonDetailsRecord {
  url?: string | null;
  state?: { intId: number; name: string | null } | null;
}

export const getAgent = (
  agentUUID: string,
  options?: RequestOptions,
): Promise<AgentDetailsRecord | undefined> =>
  officeGet(
    'getAgent',
    (key) =>
      `${recordUrl(`${getApiBaseUrl(key)}/agent`, agentUUID)}?$expand=agency&$select=*,getOrders,photoUrl`,
    { ...options, onFailure: nothing, logText: 'getAgents api call error =>' },
  );

export const fetchClient = (
  clientUUID: string,
  options?: RequestOptions,
): Promise<ClientDetailsRecord | undefined> =>
  officeGet(
    'fetchClient',
    (key) => `${recordUrl(`${getApiBaseUrl(key)}/client`, clientUUID)}?$expand=state`,
    { ...options, onFailure: nothing, logText: 'getClient api call error =>' },
  );

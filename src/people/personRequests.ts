import { asList, asRecords } from '@/foundation/lists';
import { getApiBaseUrl, type RequestOptions } from '@/foundation/office/apiClient';
import {
  nothing,
  officeDelete,
  officeGet,
  officePost,
  officePut,
  recordUrl,
  reject,
  unchecked,
} from '@/foundation/office/officeRequest';

export type PersonKind = 'agent' | 'client';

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
  agencyId?: number;
  agency?: { intId: number; name: string | null } | null;
  /** The agent's orders by their UUIDs. */
  getOrders?: { id: string }[];
}

export interface ClientDetailsRecord extends PersonDetailsRecord {
  url?: string | null;
  state?: { intId: number; name: string | null } | null;
}

export type PersonRecord = AgentDetailsRecord & ClientDetailsRecord;

interface AgencyRecord
  extends Pick<PersonDetailsRecord, 'addressLine1' | 'addressLine2' | 'city' | 'zip' | 'stateId'> {
  intId: number;
  name: string | null;
}

/** The stored person, or why the office refuses. */
export type PersonAnswer = Partial<PersonRecord> & { error?: unknown; errors?: unknown };

export const getAgent = (
  agentUUID: string,
  options?: RequestOptions,
): Promise<AgentDetailsRecord | undefined> =>
  officeGet(
    'getAgent',
    (key) =>
      `${recordUrl(`${getApiBaseUrl(key)}/agent`, agentUUID)}?$expand=agency&$select=*,getOrders,photoUrl`,
    { read: unchecked, ...options, onFailure: nothing, logText: 'getAgents api call error =>' },
  );

export const fetchClient = (
  clientUUID: string,
  options?: RequestOptions,
): Promise<ClientDetailsRecord | undefined> =>
  officeGet(
    'fetchClient',
    (key) => `${recordUrl(`${getApiBaseUrl(key)}/client`, clientUUID)}?$expand=state`,
    { read: unchecked, ...options, onFailure: nothing, logText: 'getClient api call error =>' },
  );

export const getAgency = (): Promise<AgencyRecord[]> =>
  officeGet('getAgency', (key) => `${getApiBaseUrl(key)}/agency?$top=500`, {
    onFailure: reject,
    read: asRecords<AgencyRecord>,
  });

const create =
  (name: string, kind: PersonKind) =>
  (body: object): Promise<PersonAnswer | null> =>
    officePost(name, (key) => `${getApiBaseUrl(key)}/${kind}`, body, { read: unchecked, onFailure: reject });

const update =
  (name: string, kind: PersonKind) =>
  (body: { id?: string }): Promise<PersonAnswer | null> =>
    officePut(name, (key) => recordUrl(`${getApiBaseUrl(key)}/${kind}`, body.id), body, {
      read: unchecked,
      onFailure: reject,
    });

export const createAgent = create('createAgent', 'agent');
export const createClient = create('createClient', 'client');
export const updateAgent = update('updateAgent', 'agent');
export const updateClient = update('updateClient', 'client');

export const deleteAgent = (agentUUID: string): Promise<PersonAnswer | null> =>
  officeDelete('deleteAgent', (key) => recordUrl(`${getApiBaseUrl(key)}/agent`, agentUUID), undefined, {
    read: unchecked,
    // The body is only parsed after status 200, and it may be empty.
    onFailure: (error) => (error instanceof SyntaxError ? null : reject(error)),
  });

export interface PeopleLabel {
  name: string;
  /** Six hexadecimal digits, without "#". */
  color?: string;
}

export const fetchLabelOfAgent = (agentUUID: string): Promise<PeopleLabel[]> =>
  officeGet(
    'fetchLabelOfAgent',
    (key) =>
      `${getApiBaseUrl(key)}/agent-category-lookup?$expand=agentCategory&$filter=agent/any{id in {${agentUUID}}}`,
    {
      onFailure: reject,
      read: (answer) =>
        asList<{ agentCategory?: PeopleLabel }>(answer).flatMap(({ agentCategory }) => agentCategory ?? []),
    },
  );

/** The UUIDs of a client's orders, highest order number first. */
export const fetchOrderOfClient = (clientUUID: string): Promise<string[]> =>
  officeGet(
    'fetchOrderOfClient',
    (key) =>
      `${getApiBaseUrl(key)}/order?$select=id&$orderby=orderId desc&$filter=client/any{id in {${clientUUID}}}`,
    {
      onFailure: reject,
      read: (answer) => asList<string>(answer).filter(Boolean),
      logText: 'fetchUsers api call error => ',
    },
  );

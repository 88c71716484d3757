import { integer, type OfficeRecord } from '@/database/columns';
import { officeTable } from '@/database/officeTable';
import { TABLE_CLIENT } from '@/database/schema';
import { duringSession } from '@/database/sessionWork';
import { logError } from '@/foundation/logger';
import { callPutAPI, getApiBaseUrl } from '@/foundation/office/apiClient';
import { getCompanyKey } from '@/foundation/storage/sessionGetters';
import type { Tx } from '@/platform/sqlite';
import { AGENT_TABLE_STRUCTURE, type AgentRow, toPeople } from './agentTable';

const zip = AGENT_TABLE_STRUCTURE.findIndex((column) => column.name === 'zip');

export const CLIENT_TABLE_STRUCTURE = [
  ...AGENT_TABLE_STRUCTURE.slice(0, zip),
  integer('state_id', { version: 6 }),
  ...AGENT_TABLE_STRUCTURE.slice(zip),
];

export const getClients = toPeople;
type ClientRow = AgentRow;

const clients = officeTable({
  name: TABLE_CLIENT,
  columns: CLIENT_TABLE_STRUCTURE,
  logWord: 'client',
  toRecords: getClients,
});

export const insertClient = clients.insert;
export const updateClient = clients.update;
/** Only what is on the phone: for transactions, where no request belongs. */
export const fetchLocalClientById = clients.by<string>('id');

/** Clients without a first or a last name are passed over. */
export const smartInsertClient = (records: readonly object[], on?: Tx): Promise<void> =>
  clients.smartInsert(
    (records as readonly OfficeRecord[]).filter(({ first, last }) => first && last),
    on,
  );

/** The pull keeps only active clients: the request makes the client active, so that it stays. */
const fetchFromOffice = (uuid: string): Promise<ClientRow[]> =>
  duringSession(async ({ signal, write }) => {
    const url = `${getApiBaseUrl(await getCompanyKey())}/client/${encodeURIComponent(uuid)}`;
    const client = await callPutAPI<ClientRow | null>(url, { isActive: 1 }, { signal });
    if (!client?.first) return [];
    return write(async (tx) => {
      // a sync may have brought it meanwhile
      const stored = await fetchLocalClientById(uuid, tx);
      if (stored.length > 0) return stored;
      await insertClient(client, tx);
      return [client];
    });
  });

const running = new Map<string, Promise<ClientRow[]>>();

function startFetch(uuid: string): Promise<ClientRow[]> {
  const request = fetchFromOffice(uuid).finally(() => running.delete(uuid));
  running.set(uuid, request);
  return request;
}

/** From the phone or, when it is missing there, from the office service. Never fails. */
export async function fetchClientById(uuid: string): Promise<ClientRow[]> {
  try {
    const stored = await fetchLocalClientById(uuid);
    if (stored.length > 0 || typeof uuid !== 'string' || !uuid.trim()) return stored;
    // one request for a client, however many appointments of a calendar ask for it at once
    return await (running.get(uuid) ?? startFetch(uuid));
  } catch (error) {
    const reason = error instanceof Error ? error.message : error;
    logError(
      `Error while getting clients inspection details for ID: ${uuid}. Error: ${reason}`,
      'fetchClientById',
    );
    return [];
  }
}

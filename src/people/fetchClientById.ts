import { duringSession } from '@/database/sessionWork';
import { type ClientRow, fetchLocalClientById, insertClient } from '@/database/tables/clientTable';
import { logError } from '@/foundation/logger';
import { callPutAPI, getApiBaseUrl } from '@/foundation/office/apiClient';
import { getCompanyKey } from '@/foundation/storage/sessionGetters';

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

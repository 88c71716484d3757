import type { Write } from '@/database/sessionWork';
import { fetchAgentById, insertAgent, updateAgent } from '@/database/tables/agentTable';
import { fetchLocalClientById, insertClient, updateClient } from '@/database/tables/clientTable';

const tables = {
  agent: { find: fetchAgentById, insert: insertAgent, update: updateAgent },
  client: { find: fetchLocalClientById, insert: insertClient, update: updateClient },
};

/**
 * Writes what the office has accepted of a person. Only `changes` is written: the other columns may hold
 * what an order that still waits has changed. Somebody whom the phone lacks is added only when `isNew`.
 */
export const storeSavedPerson = (
  kind: keyof typeof tables,
  id: string,
  changes: { stateId?: number },
  isNew: boolean,
  write: Write,
): Promise<void> =>
  write(async (tx) => {
    const { find, insert, update } = tables[kind];
    const [row] = await find(id, tx);
    const { stateId } = changes;
    const record = { ...row, ...changes, id, ...(stateId !== undefined && { state_id: stateId }) };
    if (row) await update(record, tx);
    else if (isNew) await insert(record, tx);
  });

import { integer, type OfficeRecord } from '@/database/columns';
import { officeTable, reader } from '@/database/officeTable';
import { TABLE_CLIENT } from '@/database/schema';
import type { Tx } from '@/platform/sqlite';
import { AGENT_TABLE_STRUCTURE } from './agentTable';

const zip = AGENT_TABLE_STRUCTURE.findIndex((column) => column.name === 'zip');

export const CLIENT_TABLE_STRUCTURE = [
  ...AGENT_TABLE_STRUCTURE.slice(0, zip),
  integer('state_id', { version: 6 }),
  ...AGENT_TABLE_STRUCTURE.slice(zip),
];

export const getClients = reader(CLIENT_TABLE_STRUCTURE);
export type ClientRow = ReturnType<typeof getClients>[number];

const clients = officeTable({
  name: TABLE_CLIENT,
  columns: CLIENT_TABLE_STRUCTURE,
  logWord: 'client',
  toRecords: getClients,
});

export const insertClient = clients.insert;
export const updateClient = clients.update;
/** Only what is on the phone. `fetchClientById` also asks the office, so it does not belong in a transaction. */
export const fetchLocalClientById = clients.by<string>('id');

/** Clients without a first or a last name are passed over. */
export const smartInsertClient = (records: readonly object[], on?: Tx): Promise<void> =>
  clients.smartInsert(
    (records as readonly OfficeRecord[]).filter(({ first, last }) => first && last),
    on,
  );

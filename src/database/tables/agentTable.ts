import { flag, key, localId, text } from '@/database/columns';
import { officeTable, reader } from '@/database/officeTable';
import { TABLE_AGENT } from '@/database/schema';

export const AGENT_TABLE_STRUCTURE = [
  localId,
  key(text('id')),
  text('first'),
  text('last'),
  text('display'),
  text('email'),
  text('addressLine1'),
  text('addressLine2'),
  text('city'),
  text('zip'),
  text('workPhone'),
  text('homePhone'),
  text('mobilePhone'),
  text('mobilePhone2'),
  text('mobilePhone3'),
  flag('sendSMS'),
];

export const getAgents = reader(AGENT_TABLE_STRUCTURE);
export type AgentRow = ReturnType<typeof getAgents>[number];

const agents = officeTable({
  name: TABLE_AGENT,
  columns: AGENT_TABLE_STRUCTURE,
  logWord: 'agent',
  toRecords: getAgents,
});

export const insertAgent = agents.insert;
export const updateAgent = agents.update;
export const smartInsertAgent = agents.smartInsert;
export const fetchAgentById = agents.by<string>('id');

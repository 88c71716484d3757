import { db } from '@/database/db';
import { TABLE_AGENT, TABLE_CLIENT } from '@/database/schema';
import type { AgentRow } from '@/database/tables/agentTable';
import { extractBooleanColumnValue } from '@/database/values';
import { readMany } from '@/platform/sqlite';

const FIELDS = ['id', 'first', 'last', 'email', 'mobilePhone', 'sendSMS'] as const;

/** A client or an agent to choose. */
export type Person = Pick<AgentRow, (typeof FIELDS)[number]>;

/** A company has tens of thousands: only what a list shows leaves SQLite, as one text. */
const everybodyIn = (table: string) => async (): Promise<Person[]> => {
  const people = await readMany(db, FIELDS, `SELECT ${FIELDS} FROM ${table} ORDER BY localId`);
  return people.map(
    (person) => ({ ...person, sendSMS: extractBooleanColumnValue(person.sendSMS) }) as Person,
  );
};

export const fetchAgentNames = everybodyIn(TABLE_AGENT);
export const fetchClientNames = everybodyIn(TABLE_CLIENT);

/*
 * Measures how long the people search takes to open and to answer a keystroke. Each figure starts
 * from a fresh database filled with generated clients or agents. The opening figure times the
 * store's loading of the client list beside the plain query, while the keystroke figures read the
 * people during preparation, so that their work is the filtering alone.
 */
import { fetchAgentNames, fetchClientNames } from '@/database/queries/peopleLists';
import { AGENT_TABLE_STRUCTURE } from '@/database/tables/agentTable';
import { CLIENT_TABLE_STRUCTURE } from '@/database/tables/clientTable';
import { filterByName } from '@/people/filterByName';
import { createStore } from '@/store/createStore';
import { fetchClientsList } from '@/store/session/referenceData';
import { fillTable, freshDatabase } from '../../tests/support/freshDatabase';
import { figure } from '../figure';

/** Unsorted names, some thousand different ones. */
const nameOf = (n: number) => `N${((n * 7919) % 4001).toString(36)}ara`;

const kinds = {
  clients: { table: 'Client', structure: CLIENT_TABLE_STRUCTURE, count: 30_000, read: fetchClientNames },
  agents: { table: 'Agent', structure: AGENT_TABLE_STRUCTURE, count: 20_000, read: fetchAgentNames },
};
type Kind = keyof typeof kinds;

async function phoneWith(kind: Kind) {
  const { table, structure, count } = kinds[kind];
  await freshDatabase();
  // Person 1 gets the first name 'N30uara', since 7919 % 4001 is 3918, or '30u' in base 36, and
  // the last name of number 4, 'N2txara'. The names repeat after 4001 people, so that each is
  // shared by several.
  const people = Array.from({ length: count }, (_, n) => ({
    id: `c11e57a1-4b1d-47ce-9c5e-${String(n).padStart(12, '0')}`,
    first: nameOf(n),
    last: nameOf(3 * n + 1),
    email: `person${n}@example.com`,
    mobilePhone: '512-555-0100',
  }));
  await fillTable(table, structure, people);
  return createStore();
}

/** The wizard's search and the form's client section both show the store's list, read and sorted once. */
export const opening = figure({
  name: 'The search opens on 30,000 clients',
  times: 3,
  prepare: () => phoneWith('clients'),
  work: (store) => store.dispatch(fetchClientsList()),
  bare: fetchClientNames,
});

const keystrokeAmong = (kind: Kind) =>
  figure({
    name: `A keystroke in the search of ${kinds[kind].count.toLocaleString('en')} ${kind}`,
    times: 20,
    prepare: () => phoneWith(kind).then(kinds[kind].read),
    // Besides names whose code begins with '1a', this finds 'N1ara', where the 'a' comes from the
    // ending.
    work: (people) => filterByName(people, 'N1a'),
    bare: (people) =>
      people.filter(
        ({ first, last }) => first?.toLowerCase().includes('n1a') || last?.toLowerCase().includes('n1a'),
      ),
  });

export const amongClients = keystrokeAmong('clients');
export const amongAgents = keystrokeAmong('agents');

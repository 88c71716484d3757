import { fetchClientNames } from '@/database/queries/peopleLists';
import { CLIENT_TABLE_STRUCTURE } from '@/database/tables/clientTable';
import { filterByName } from '@/people/filterByName';
import { createStore } from '@/store/createStore';
import { fetchClientsList } from '@/store/session/referenceData';
import { fillTable, freshDatabase } from '../../tests/support/freshDatabase';
import { figure } from '../figure';

/** Names in no order, some thousand different ones. */
const nameOf = (n: number) => `N${((n * 7919) % 4001).toString(36)}ara`;

async function phoneWithClients() {
  await freshDatabase();
  const clients = Array.from({ length: 30_000 }, (_, n) => ({
    id: `c11e57a1-4b1d-47ce-9c5e-${String(n).padStart(12, '0')}`,
    ...{
      first: nameOf(n),
      last: nameOf(3 * n + 1),
      email: `client${n}@example.com`,
      mobilePhone: '512-555-0100',
    },
  }));
  await fillTable('Client', CLIENT_TABLE_STRUCTURE, clients);
  return createStore();
}

export const opening = figure({
  name: 'The search opens on 30,000 clients',
  times: 3,
  prepare: phoneWithClients,
  work: (store) => store.dispatch(fetchClientsList()),
  bare: fetchClientNames,
});

export const keystroke = figure({
  name: 'A keystroke in the search of 30,000 clients',
  times: 20,
  prepare: () => phoneWithClients().then(fetchClientNames),
  work: (clients) => filterByName(clients, 'N1a'),
  bare: (clients) =>
    clients.filter(
      ({ first, last }) => first?.toLowerCase().includes('n1a') || last?.toLowerCase().includes('n1a'),
    ),
});

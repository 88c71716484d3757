import { expect, it } from 'vitest';
import type { Record_ } from './contract.ts';
import { countPages, type ListRequest, readList, Snapshots } from './lists.ts';
import { parseQuery } from './query/parse.ts';
import { openStore } from './store.ts';

const company = 'demo';

it('two devices that page while others write miss nothing that was there before and still is', () => {
  const store = openStore();
  const total = 1230;
  const order = (orderId: number): Record_ => ({
    id: `order-${orderId}`,
    orderId,
    date: `2024-05-${10 + (orderId % 20)} 09:00:00`,
  });
  store.insertMany(
    'order',
    company,
    Array.from({ length: total }, (_, index) => order(index + 1)),
  );

  const snapshots = new Snapshots();
  const filter = '$filter=date ge {2024-05-10}';
  const request = (reader: string, query: string): ListRequest => {
    return { store, company, entity: 'order', query: parseQuery(query), reader };
  };
  const seen = { one: new Set<unknown>(), other: new Set<unknown>() };
  const readers = ['one', 'other'] as const;
  const counted = countPages(request('one', filter), snapshots);
  expect(counted).toEqual({ pages: 13, limit: 100 });
  countPages(request('other', filter), snapshots);

  let written = 0;
  const write = () => {
    written += 1;
    // Deleted, moved out of the filter, and added ones all shift the places in the living list.
    store.remove('order', company, { orderId: [written * 7, written * 11] });
    store.update('order', company, `order-${written * 13}`, { date: '2023-01-01 09:00:00' });
    store.insert('order', company, order(total + written));
  };
  for (let page = 0; page < 13; page += 1) {
    for (const reader of readers) {
      write();
      // The terms may stand on either side, and a page may select what the count did not.
      const query =
        reader === 'one'
          ? `$skip=${page * 100}&$limit=100&${filter}&$select=orderId,date`
          : `${filter}&$skip=${page * 100}&$limit=100`;
      for (const record of readList(request(reader, query), snapshots))
        seen[reader].add((record as Record_).orderId);
    }
  }
  const left = store
    .list('order', company)
    .map(({ orderId }) => Number(orderId))
    .filter((id) => id <= total);
  for (const reader of readers) expect(left.filter((id) => !seen[reader].has(id))).toEqual([]);
});

it('a page that nobody counted shows the living list', () => {
  const store = openStore();
  store.insertMany(
    'client',
    company,
    [1, 2, 3, 4].map((intId) => ({ id: `c${intId}`, intId })),
  );
  const page = () =>
    readList(
      {
        store,
        company,
        entity: 'client',
        query: parseQuery('$select=intId&$skip=1&$limit=2'),
        reader: 'one',
      },
      new Snapshots(),
    );
  expect(page()).toEqual([2, 3]);
  store.remove('client', company, { intId: 1 });
  expect(page()).toEqual([3, 4]);
});

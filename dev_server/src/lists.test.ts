import { expect, it } from 'vitest';
import { countPages, readList } from './lists.ts';
import { parseQuery } from './query/parse.ts';
import { openStore } from './store.ts';

it('cuts each page from the list as it is at that moment', () => {
  const store = openStore();
  const ids = [1, 2, 3, 4, 5];
  store.insertMany(
    'client',
    'demo',
    ids.map((intId) => ({ id: `c${intId}`, intId })),
  );
  const request = (query: string) => ({
    store,
    company: 'demo',
    entity: 'client',
    query: parseQuery(query),
  });
  const page = (skip: number) => readList(request(`$select=intId&$skip=${skip}&$limit=2`));
  expect(countPages(request(''), 2)).toEqual({ pages: 3, limit: 2 });
  expect(page(0)).toEqual([1, 2]);
  store.remove('client', 'demo', { intId: 1 });
  // The third client has moved to the first page, which is read already.
  expect(page(2)).toEqual([4, 5]);
  expect(countPages(request('$filter=intId le {3}'), 2)).toEqual({ pages: 1, limit: 2 });
});

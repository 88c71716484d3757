import { useEffect, useRef, useState } from 'react';
import { useRetryWhenOnline } from './useFetched';

interface Pages<Item> {
  items: Item[];
  status: 'loading' | 'refreshing' | 'loaded' | 'failed';
  /** The first and the last page that were asked for last. */
  asked: [number, number];
}

/**
 * A list that loads one page at a time, counted from 0, and starts again when `key` changes. What has failed is requested
 * again, and only an empty page ends the list. Only the newest request's answer is used.
 * `before` holds the items of the earlier pages, for a service that pages by a cursor.
 */
export function usePagedList<Key, Item>(
  fetchPage: (key: Key, page: number, before: readonly Item[]) => Promise<Item[]>,
  key: Key,
) {
  const [{ items, status, asked }, setPages] = useState<Pages<Item>>({
    items: [],
    status: 'loading',
    asked: [0, 0],
  });
  // `next` is missing while a request runs, after a failure and at the end.
  const newest = useRef<{ next?: number }>({});
  const loaded = useRef<{ items: Item[]; lastPage: number }>({ items: [], lastPage: 0 });

  /** The pages from `first` to `last` replace what was there from `first` on, once all of them have come. */
  const load = ([first, last]: Pages<Item>['asked'], start?: Partial<Pages<Item>>) => {
    const request: { next?: number } = {};
    newest.current = request;
    setPages((before) => ({ ...before, status: 'loading', asked: [first, last], ...start }));
    const read = async (page: number, earlier: Item[]): Promise<void> => {
      const found = await fetchPage(key, page, earlier);
      if (newest.current !== request) return;
      const all = [...earlier, ...found];
      if (found.length > 0 && page < last) return read(page + 1, all);
      if (found.length > 0) request.next = page + 1;
      loaded.current = { items: all, lastPage: page };
      setPages((before) => ({ ...before, items: all, status: 'loaded' }));
    };
    read(first, first > 0 ? loaded.current.items : []).catch(
      () => newest.current === request && setPages((before) => ({ ...before, status: 'failed' })),
    );
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: only another key starts the list again
  useEffect(() => {
    loaded.current = { items: [], lastPage: 0 };
    load([0, 0], { items: [] });
  }, [key]);

  const retry = () => load(asked);
  useRetryWhenOnline(status === 'failed', retry);
  return {
    items,
    isLoading: status === 'loading',
    isRefreshing: status === 'refreshing',
    hasFailed: status === 'failed',
    loadMore() {
      const { next } = newest.current;
      if (next) load([next, next]);
    },
    /** For a list pulled down at its top. The items stay until the first page has come. */
    refresh: () => load([0, 0], { status: 'refreshing' }),
    /** For a list that stays where it is. The items stay until as many pages have come again. */
    refreshAll: () => load([0, loaded.current.lastPage], { status: 'refreshing' }),
    retry,
  };
}

import { useEffect, useRef, useState } from 'react';
import { useRetryWhenOnline } from './useFetched';

interface Pages<Item> {
  items: Item[];
  status: 'loading' | 'refreshing' | 'loaded' | 'failed';
  /** The page that was asked for last. */
  page: number;
}

/**
 * A list that loads one page at a time, counted from 0, and starts again when `key` changes. A failed page is requested
 * again, and only an empty page ends the list. Only the newest request's answer is used.
 * `before` holds the items of the earlier pages, for a service that pages by a cursor.
 */
export function usePagedList<Key, Item>(
  fetchPage: (key: Key, page: number, before: readonly Item[]) => Promise<Item[]>,
  key: Key,
) {
  const [{ items, status, page: asked }, setPages] = useState<Pages<Item>>({
    items: [],
    status: 'loading',
    page: 0,
  });
  // `next` is missing while a request runs, after a failure and at the end.
  const newest = useRef<{ next?: number }>({});
  const loaded = useRef<Item[]>([]);

  const load = (page: number, start?: Partial<Pages<Item>>) => {
    const request: { next?: number } = {};
    newest.current = request;
    setPages((before) => ({ ...before, status: 'loading', page, ...start }));
    const earlier = page ? loaded.current : [];
    fetchPage(key, page, earlier).then(
      (found) => {
        if (newest.current !== request) return;
        if (found.length > 0) request.next = page + 1;
        loaded.current = [...earlier, ...found];
        setPages({ items: loaded.current, status: 'loaded', page });
      },
      () => newest.current === request && setPages((before) => ({ ...before, status: 'failed' })),
    );
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: only another key starts the list again
  useEffect(() => load(0, { items: [] }), [key]);

  const retry = () => load(asked);
  useRetryWhenOnline(status === 'failed', retry);
  return {
    items,
    isLoading: status === 'loading',
    isRefreshing: status === 'refreshing',
    hasFailed: status === 'failed',
    loadMore() {
      if (newest.current.next) load(newest.current.next);
    },
    /** The items stay until the first page has come. */
    refresh: () => load(0, { status: 'refreshing' }),
    retry,
  };
}

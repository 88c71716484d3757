import { act, renderHook } from '@testing-library/react';
import { expect, it } from 'vitest';
import { usePagedList } from './usePagedList';

function openList() {
  const asked: ({ what: string } & PromiseWithResolvers<string[]>)[] = [];
  const fetchPage = (sort: string, page: number, before: readonly string[]) => {
    asked.push({ what: [sort, page, ...before].join(' '), ...Promise.withResolvers() });
    return asked.at(-1)!.promise;
  };
  const { result, rerender } = renderHook((sort) => usePagedList(fetchPage, sort), { initialProps: 'a-z' });
  return {
    asked,
    result,
    rerender,
    answer: (request: number, items: string[]) => act(async () => asked[request]?.resolve(items)),
    reachEndTwice: () => act(() => [1, 2].forEach(result.current.loadMore)),
  };
}

it('asks for one page at a time, repeats a failed one and drops late answers', async () => {
  const { asked, result, rerender, answer, reachEndTwice } = openList();

  rerender('newest');
  await answer(1, ['Zoe']);
  await answer(0, ['Ada']);
  reachEndTwice();
  await act(async () => asked[2]?.reject(new Error('500')));
  expect(result.current).toMatchObject({ items: ['Zoe'], hasFailed: true });
  reachEndTwice();
  act(() => result.current.retry());
  await answer(3, ['Yan']);
  reachEndTwice();
  await answer(4, []);
  reachEndTwice();
  expect(asked.map(({ what }) => what)).toEqual([
    'a-z 0',
    'newest 0',
    'newest 1 Zoe',
    'newest 1 Zoe',
    'newest 2 Zoe Yan',
  ]);
  expect(result.current).toMatchObject({ items: ['Zoe', 'Yan'], hasFailed: false, isLoading: false });
});

it('reads all its pages again, and shows them once they have come', async () => {
  const { asked, result, rerender, answer, reachEndTwice } = openList();
  await answer(0, ['Ada']);
  reachEndTwice();
  await answer(1, ['Bo']);

  act(() => result.current.refreshAll());
  await answer(2, ['Abe']);
  expect(result.current.items).toEqual(['Ada', 'Bo']);
  await act(async () => asked[3]?.reject(new Error('500')));
  expect(result.current).toMatchObject({ items: ['Ada', 'Bo'], hasFailed: true });
  act(() => result.current.retry());
  await answer(4, ['Abe']);
  await answer(5, ['Ada']);
  expect(result.current).toMatchObject({ items: ['Abe', 'Ada'], hasFailed: false, isLoading: false });
  reachEndTwice();
  await answer(6, ['Bo']);
  expect(asked.slice(2).map(({ what }) => what)).toEqual([
    'a-z 0',
    'a-z 1 Abe',
    'a-z 0',
    'a-z 1 Abe',
    'a-z 2 Abe Ada',
  ]);

  rerender('newest');
  act(() => result.current.refreshAll());
  await answer(8, ['Zoe']);
  expect(asked).toHaveLength(9);
  expect(result.current.items).toEqual(['Zoe']);
});

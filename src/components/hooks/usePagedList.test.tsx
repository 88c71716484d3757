import { act, renderHook } from '@testing-library/react';
import { expect, it } from 'vitest';
import { usePagedList } from './usePagedList';

it('asks for one page at a time, repeats a failed one and drops late answers', async () => {
  const asked: ({ what: string } & PromiseWithResolvers<string[]>)[] = [];
  const fetchPage = (sort: string, page: number) => {
    asked.push({ what: `${sort} ${page}`, ...Promise.withResolvers() });
    return asked.at(-1)!.promise;
  };
  const { result, rerender } = renderHook((sort) => usePagedList(fetchPage, sort), { initialProps: 'a-z' });
  const answer = (request: number, items: string[]) => act(async () => asked[request]?.resolve(items));
  const reachEndTwice = () => act(() => [1, 2].forEach(result.current.loadMore));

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
  expect(asked.map(({ what }) => what)).toEqual(['a-z 0', 'newest 0', 'newest 1', 'newest 1', 'newest 2']);
  expect(result.current).toMatchObject({ items: ['Zoe', 'Yan'], hasFailed: false, isLoading: false });
});

/*
 * Answers searches by hand and out of order, to check that the hook shows one text's pages in
 * sequence, without repeats or needless requests.
 */
import { act, renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import type { FoundOrder } from '../../sync/otherOrders';
import { useOrderPages } from './useOrderPages';

/**
 * Keeps the resolver of each request under its text and page, such as "Oak 2"; the keys also
 * record what was asked.
 */
const asked = vi.hoisted(() => new Map<string, (orders: FoundOrder[]) => void>());
vi.mock('../../sync/otherOrders', () => ({
  searchOrders: (text: string, page: number) => new Promise((answer) => asked.set(`${text} ${page}`, answer)),
}));

test('a late answer is dropped, pages come one by one, and an empty one is the last', async () => {
  const { result } = renderHook(() => useOrderPages('Elm'));
  const answer = (request: string, ...ids: number[]) =>
    act(async () => asked.get(request)?.(ids.map((orderId) => ({ orderId }))));
  const more = () => act(() => result.current.more());

  act(() => result.current.search('Oak'));
  await answer('Oak 1', 1, 2);
  await answer('Elm 1', 9);
  more();
  // The first call has already set the state to loading, so this one changes nothing and page 2 is
  // asked for once.
  more();
  await answer('Oak 2', 2, 3);
  more();
  await answer('Oak 3');
  more();
  act(() => result.current.search('Oak'));

  expect(result.current.pages?.orders.map(({ orderId }) => orderId)).toEqual([1, 2, 3]);
  expect([...asked.keys()]).toEqual(['Elm 1', 'Oak 1', 'Oak 2', 'Oak 3']);
});

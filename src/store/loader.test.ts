import { expect, it } from 'vitest';
import { displayLoader } from '@/foundation/actions';
import { loaderReducer } from './loader';

it('is one flag, which the last call decides', () => {
  const start = loaderReducer(undefined, { type: 'start' });
  const end = [displayLoader(true), displayLoader(true), displayLoader(false)].reduce(loaderReducer, start);
  expect([start.isLoading, end.isLoading]).toEqual([false, false]);
  expect(loaderReducer(end, { type: 'FETCH_AGENTS' })).toBe(end);
});

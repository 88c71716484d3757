import { afterEach, expect, it, vi } from 'vitest';
import { createSender } from './sender';

afterEach(() => void vi.useRealTimers());

it('posts each stream in one go, keeps the newest 200 and never fails', async () => {
  vi.useFakeTimers({ now: 0 });
  const posted: [string, object[], boolean][] = [];
  const sender = createSender(async (...post) => {
    posted.push(post);
    throw new Error('no connection');
  });
  sender.send('crash', { name: 'Error' });
  for (let i = 0; i < 250; i++) sender.send('analytics', { i });
  vi.advanceTimersByTime(4999);
  expect(posted).toEqual([]);
  await vi.advanceTimersByTimeAsync(1);
  expect(posted.map(([stream, entries]) => [stream, entries.length])).toEqual([
    ['crash', 1],
    ['analytics', 200],
  ]);
  expect(posted[1]![1].at(-1)).toEqual({ at: '1970-01-01T00:00:00.000Z', i: 249 });

  sender.send('crash', { name: 'Last' });
  sender.leave();
  expect(posted[2]).toMatchObject(['crash', [{ name: 'Last' }], true]);
  await vi.advanceTimersByTimeAsync(60_000);
  expect(posted).toHaveLength(3);
});

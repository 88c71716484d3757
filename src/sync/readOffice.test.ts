import { afterEach, expect, test, vi } from 'vitest';
import { setData } from '@/foundation/storage/keyValueStorage';
import { QAV_API_ACCESS_TOKEN_KEY } from '@/foundation/storage/storageKeys';
import { keyValue } from '@/platform/keyValue';
import { readOffice } from './readOffice';

afterEach(async () => {
  vi.restoreAllMocks();
  await keyValue.clear();
});

test('a pull goes on with a token that was renewed meanwhile, and gives up when that is refused too', async () => {
  let accepted = 'old';
  const sent: string[] = [];
  vi.spyOn(globalThis, 'fetch').mockImplementation(async (_, init) => {
    const token = String(new Headers(init?.headers).get('Authorization')).replace('Bearer ', '');
    sent.push(token);
    return Response.json([], { status: token === accepted ? 200 : 401 });
  });
  const { signal } = new AbortController();
  const read = () => readOffice('http://localhost/fee', signal);
  setData(QAV_API_ACCESS_TOKEN_KEY, 'old');
  await read();

  accepted = 'new';
  setData(QAV_API_ACCESS_TOKEN_KEY, 'new');
  await read();
  await read();

  accepted = 'none';
  await expect(read()).rejects.toMatchObject({ status: 401 });
  expect(sent).toEqual(['old', 'old', 'new', 'new', 'new']);
});

test('a slow answer keeps the requests alive that wait for it; a minute of silence ends them', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  setData(QAV_API_ACCESS_TOKEN_KEY, 'token');
  vi.spyOn(console, 'error').mockImplementation(() => {});
  let send: ReadableStreamDefaultController<Uint8Array> | undefined;
  const slow = new ReadableStream<Uint8Array>({
    start: (controller) => {
      send = controller;
    },
  });
  const asked = vi.spyOn(globalThis, 'fetch').mockImplementation((input, init) =>
    String(input).endsWith('/slow')
      ? Promise.resolve(new Response(slow))
      : new Promise((_, reject) => {
          init?.signal?.addEventListener('abort', () => reject(new Error('aborted')));
        }),
  );
  const { signal } = new AbortController();
  const page = readOffice('http://localhost/slow', signal);
  const outcome = vi.fn();
  const next = readOffice('http://localhost/next', signal).catch(outcome);
  await vi.waitFor(() => expect(asked).toHaveBeenCalledTimes(2));
  for (const piece of ['[', '1', ',2', ']']) {
    await vi.advanceTimersByTimeAsync(50_000);
    send?.enqueue(new TextEncoder().encode(piece));
  }
  await vi.advanceTimersByTimeAsync(50_000);
  send?.close();
  expect(await page).toEqual([1, 2]);
  expect(outcome).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(10_000);
  await next;
  expect(outcome).toHaveBeenCalled();
  vi.useRealTimers();
});

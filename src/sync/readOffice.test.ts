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

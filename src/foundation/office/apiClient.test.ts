import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { removeSetItem, setData } from '@/foundation/storage/keyValueStorage';
import { QAV_API_ACCESS_TOKEN_KEY } from '@/foundation/storage/storageKeys';
import { network } from '@/platform/network';
import type { NetworkState } from '@/platform/network/types';
import * as api from './apiClient';

interface Seen {
  method?: string;
  url?: string;
  authorization?: string;
  body: string;
}

const seen: Seen[] = [];
let office = '';

// Answers with the status that its path names; the body is JSON unless the path says otherwise.
const server = createServer(async (request, response) => {
  let body = '';
  for await (const part of request) body += part;
  const { method, url = '', headers } = request;
  seen.push({ method, url, authorization: headers.authorization, body });
  if (url.includes('silent')) return;
  response.statusCode = Number(url.match(/\d{3}/)?.[0] ?? 200);
  response.end(url.includes('text') ? 'hello' : '{"id":7}');
});

beforeAll(async () => {
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  office = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
});
afterAll(async () => {
  await removeSetItem(QAV_API_ACCESS_TOKEN_KEY);
  server.closeAllConnections();
  server.close();
});
beforeEach(() => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  setData(QAV_API_ACCESS_TOKEN_KEY, 'secret');
  seen.length = 0;
});

const failure = (url: string, operation = 'callWithoutRetry') =>
  `Failed to call API ${operation} tryCatch ==> ${url} : Error ===> : {}`;

it('sends one authorised request and gives what came back', async () => {
  const reply = await api.getWithAccessToken(`${office}/text`);
  expect(await reply.text()).toBe('hello');
  expect(await api.callWithoutRetry('POST', `${office}/order`, { zip: '0451' })).toEqual({ id: 7 });
  expect(
    (await api.callWithoutRetry('DELETE', `${office}/event/1`, { deleteRecurrenceSeries: true })).status,
  ).toBe(200);
  expect(await api.getWithAccessTokenVerification(`${office}/401`)).toBe(401);
  expect(seen.map(({ method, body, authorization }) => [method, body, authorization])).toEqual([
    ['GET', '', 'Bearer secret'],
    ['POST', '{"zip":"0451"}', 'Bearer secret'],
    ['DELETE', '{"deleteRecurrenceSeries":true}', 'Bearer secret'],
    ['GET', '', 'Bearer secret'],
  ]);
});

it('takes nothing but status 200 for a success', async () => {
  for (const [path, status] of [
    ['201', 201],
    ['404', 404],
    ['404/text', 503],
    ['text', 200],
  ] as const) {
    const url = `${office}/${path}`;
    await expect(api.callWithoutRetry('POST', url, {})).rejects.toMatchObject({
      message: failure(url),
      status,
    });
  }
  const nowhere = 'http://127.0.0.1:1/order';
  await expect(api.getWithAccessToken(nowhere)).rejects.toMatchObject({
    message: failure(nowhere),
    status: undefined,
  });
  await expect(api.getWithAccessTokenVerification(nowhere)).rejects.toThrow(
    failure(nowhere, 'callVerifyAccessToken'),
  );
});

it('sends nothing without a connection or a token', async () => {
  vi.spyOn(network, 'current').mockReturnValue({
    connected: null,
    reachable: null,
  } as unknown as NetworkState);
  await expect(api.getWithAccessToken(`${office}/order`)).rejects.toBe('Offline');
  await vi.waitFor(() =>
    expect(console.error).toHaveBeenCalledWith(
      expect.stringContaining(' in callWithoutRetry Offline :null:'),
    ),
  );
  vi.mocked(network.current).mockRestore();
  await removeSetItem(QAV_API_ACCESS_TOKEN_KEY);
  await expect(api.getWithAccessToken(`${office}/order`)).rejects.toThrow(failure(`${office}/order`));
  expect(seen).toEqual([]);
});

it('ends a request that is aborted or that nobody answers', async () => {
  const url = `${office}/silent`;
  const abort = new AbortController();
  const aborted = api.callWithoutRetry('POST', url, {}, abort);
  setTimeout(() => abort.abort(), 20);
  await expect(aborted).rejects.toThrow(failure(url));

  const limit = AbortSignal.timeout.bind(AbortSignal);
  vi.spyOn(AbortSignal, 'timeout').mockImplementation((ms) => limit(ms / 1000));
  await expect(api.callWithoutRetry('POST', url, {})).rejects.toThrow(failure(url));
});

it('sends the token to no address without a host', async () => {
  const fetched = vi.spyOn(globalThis, 'fetch');
  for (const url of ['/harborview/api/order', 'undefined/harborview', ''])
    await expect(api.getWithAccessToken(url)).rejects.toThrow(failure(url));
  expect(fetched).not.toHaveBeenCalled();
});

it('brings query texts into one form and leaves escapes alone', async () => {
  await api.getWithAccessToken(`${office}/event?$filter=id in {1,2}&title=a%26b+c&$top=1`);
  expect(seen[0]?.url).toBe('/event?$filter=id%20in%20%7B1,2%7D&title=a%26b+c&$top=1');
});

it('gives nothing when the geocoding service fails', async () => {
  expect(await api.getWithMapBoxAccessToken(`${office}/places`)).toEqual({ id: 7 });
  expect(await api.getWithMapBoxAccessToken(`${office}/401`)).toBeUndefined();
  expect(seen[0]?.authorization).toBeUndefined();
});

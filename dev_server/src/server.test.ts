import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeEach, describe, expect, it } from 'vitest';
import type { Record_ } from './contract.ts';
import { entities } from './entities.ts';
import { ConnectionCut } from './faults.ts';
import { listen } from './http.ts';
import { createServices } from './server.ts';

const folder = mkdtempSync(join(tmpdir(), 'services-'));
writeFileSync(join(folder, 'index.html'), '<title>App</title>');
writeFileSync(join(folder, 'main-0123456789abcdef0123.js'), 'start()');
afterAll(() => rmSync(folder, { recursive: true }));

const base = 'http://services.local';
const now = '2026-05-14 10:00:00';
const services = createServices({ scenario: 'empty', app: folder });
const send = (method: string, path: string, body?: unknown, headers: Record<string, string> = {}) =>
  services.handle(
    new Request(base + path, { method, headers, body: body === undefined ? null : JSON.stringify(body) }),
  );
const answer = async (method: string, path: string, body?: unknown) => {
  const response = await send(method, path, body);
  return (await response.json()) as Record_ & Record_[];
};
const logIn = async () => {
  const body = new URLSearchParams({ ck: 'harborview', username: 'owner@example.com', password: 'password' });
  const response = await services.handle(new Request(`${base}/auth/authorize`, { method: 'POST', body }));
  return `Bearer ${((await response.json()) as Record_).access_token}`;
};
const office = '/office/harborview/api';

beforeEach(async () => {
  expect(await answer('POST', '/dev/reset', { scenario: 'empty', now })).toEqual({});
});

describe('a reset', () => {
  it('gives the same data for the same scenario and moment', async () => {
    const dump = () =>
      JSON.stringify(
        Object.keys(entities).map((name) => services.store.rows(`SELECT * FROM "${name}" ORDER BY rowid`)),
      );
    await send('POST', '/dev/reset', { scenario: 'standard', now });
    const first = dump();
    await logIn();
    await send('POST', '/dev/reset', { scenario: 'standard', now });
    expect(dump() === first).toBe(true);
    expect(services.clock.now().slice(0, 15)).toBe(now.slice(0, 15));
  });

  it('refuses scenarios and moments that do not exist', async () => {
    expect((await send('POST', '/dev/reset', { scenario: 'huge' })).status).toBe(400);
    expect((await send('POST', '/dev/reset', { now: 'soon' })).status).toBe(400);
  });
});

it('requests are listed without their secrets, until the list is emptied', async () => {
  const authorization = await logIn();
  const client = { first: 'Cleo', last: 'Hill' };
  await send('POST', `${office}/client?token=abc`, client, {
    authorization,
    'content-type': 'application/json',
  });
  expect(await answer('GET', '/dev/requests?service=office&path=/cli&method=post')).toEqual([
    expect.objectContaining({
      ...{
        service: 'office',
        company: 'harborview',
        user: 'owner@example.com',
        method: 'POST',
        path: '/client',
      },
      ...{ query: 'token=(hidden)', body: client, status: 200 },
      headers: expect.objectContaining({ authorization: '(hidden)' }),
    }),
  ]);
  const [login] = await answer('GET', '/dev/requests?service=auth');
  expect(login?.body).toMatchObject({ username: 'owner@example.com', password: '(hidden)' });
  await send('DELETE', '/dev/requests');
  expect(await answer('GET', '/dev/requests')).toEqual([]);
});

describe('faults', () => {
  const names = async () => (await answer('GET', '/dev/records/client')).map(({ first }) => first);
  const create = async (authorization: string, first: string) =>
    send('POST', `${office}/client`, { first, last: 'Hill' }, { authorization });
  const order = (fault: Record_) =>
    send('POST', '/dev/faults', { match: { method: 'POST', path: '/client' }, ...fault });

  it('lose answers, requests, or both copies of one', async () => {
    const authorization = await logIn();
    await order({ fault: 'lost-answer' });
    await expect(create(authorization, 'Stored')).rejects.toThrow(ConnectionCut);
    await order({ fault: 'no-answer' });
    await expect(create(authorization, 'Lost')).rejects.toThrow(ConnectionCut);
    await order({ fault: 'status', status: 503, body: { message: 'Later' }, times: 2 });
    for (const _ of [1, 2]) {
      const refused = await create(authorization, 'Refused');
      expect([refused.status, await refused.json()]).toEqual([503, { message: 'Later' }]);
    }
    await order({ fault: 'twice' });
    expect((await create(authorization, 'Double')).status).toBe(200);
    expect(await names()).toEqual(['Stored', 'Double', 'Double']);
  });

  it('meet whole segments only, and can be taken back', async () => {
    const authorization = await logIn();
    await send('POST', '/dev/faults', { match: { path: '/client' }, fault: 'no-answer', times: 9 });
    const get = (path: string) => send('GET', office + path, undefined, { authorization });
    expect((await get('/client-category')).status).toBe(200);
    await expect(get('/client/count')).rejects.toThrow(ConnectionCut);
    await send('DELETE', '/dev/faults');
    expect((await get('/client/count')).status).toBe(200);
    expect((await send('POST', '/dev/faults', { fault: 'earthquake' })).status).toBe(400);
  });

  it('cut the connection of a real client', async () => {
    const listening = await listen(services, 0, '127.0.0.1');
    const address = `http://127.0.0.1:${listening.port}`;
    await send('POST', '/dev/faults', { match: { path: '/ping' }, fault: 'no-answer' });
    await expect(fetch(`${address}/ping`)).rejects.toThrow('fetch failed');
    expect((await fetch(`${address}/ping`)).status).toBe(204);
    await listening.close();
  });
});

it('somebody else can act, and deleted records stay visible to tests', async () => {
  const act = (method: string, path: string, body = {}) =>
    answer('POST', '/dev/act', { as: 'owner@example.com', method, path, body });
  const { id } = await act('POST', '/event', { ownerId: 11, title: 'Team', startDate: now, endDate: now });
  expect(await act('GET', `/event/${id}?$select=title,id`)).toEqual({ title: 'Team', id });
  expect(await act('DELETE', `/event/${id}`)).toHaveProperty('message');
  expect(await answer('GET', `/dev/records/event?id=${id}`)).toMatchObject([
    { title: 'Team', deleted: true },
  ]);
  expect(await answer('GET', '/dev/requests')).toEqual([]);
  expect((await send('GET', '/dev/records/spaceship')).status).toBe(404);
});

it('only the own computer steers the services', async () => {
  const request = new Request(`${base}/dev/requests`);
  expect((await services.handle(request, { ownComputer: false })).status).toBe(403);
});

it('browsers of every origin may ask, and the built app answers where no service does', async () => {
  const headers = { 'access-control-request-headers': 'authorization' };
  const allowed = await send('OPTIONS', `${office}/order`, undefined, headers);
  expect(allowed.headers.get('access-control-allow-headers')).toBe('authorization');

  for (const path of ['/orders/12', '/missing.js'])
    expect(await (await send('GET', path)).text()).toBe('<title>App</title>');
  const script = await send('GET', '/main-0123456789abcdef0123.js', undefined, {
    'accept-encoding': 'gzip, br',
  });
  expect(script.headers.get('cache-control')).toContain('must-revalidate');
  expect(script.headers.get('content-encoding')).toBe('gzip');
  expect((await send('GET', '/..%2f..%2f..%2fetc/passwd')).headers.get('content-type')).toContain(
    'text/html',
  );
});

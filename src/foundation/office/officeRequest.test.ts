import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { signIn, startServices, type TestServices } from '../../../tests/support/services';
import { getApiBaseUrl } from './apiClient';
import {
  emptyList,
  nothing,
  officeDelete,
  officeGet,
  officePut,
  queryOf,
  reject,
  unchecked,
} from './officeRequest';

let services: TestServices;
beforeAll(async () => {
  services = await startServices({ scenario: 'empty' });
  await signIn();
});
afterAll(() => services.close());

const logged = vi.fn();
beforeEach(() => {
  logged.mockClear();
  vi.spyOn(console, 'error').mockImplementation(logged);
});

const below = (path: string) => (companyKey: string) => getApiBaseUrl(companyKey) + path;

it('gives the answer as JSON, or as the app reads it', async () => {
  const read = (users: { email: string }[]) => users.map(({ email }) => email);
  const emails = await officeGet('getUsers', below('/user'), { onFailure: reject, read });
  expect(emails).toContain('owner@example.com');
  expect(
    await officeDelete('deleteEvent', below('/event/gone'), {}, { read: unchecked, onFailure: reject }),
  ).toHaveProperty('message');
});

it('logs a failure without what the user has typed, and settles as asked', async () => {
  const lost = below('/nowhere?title=Team lunch&text=Call Ann&$filter=intId in {7}&note=Gate 12');
  await expect(officeGet('getLost', lost, { read: unchecked, onFailure: reject })).rejects.toMatchObject({
    status: 404,
  });
  await vi.waitFor(() => expect(logged).toHaveBeenCalledOnce());
  const line = logged.mock.calls[0]?.[0];
  expect(line).toContain('getLost api call error => OfficeRequestError: Failed to call API');
  expect(line).toContain('$filter=intId in {7}');
  expect(line).not.toMatch(/Team|Ann|Gate/);

  expect(await officePut('putLost', lost, {}, { read: unchecked, onFailure: nothing })).toBeUndefined();
  expect(await officeGet('getLost', lost, { read: unchecked, onFailure: emptyList, logTag: 'lost' })).toEqual(
    [],
  );
  await vi.waitFor(() => expect(logged).toHaveBeenCalledTimes(3));
});

it('ends with its abort signal', async () => {
  await services.control('POST', '/faults', { match: { path: '/user' }, fault: 'slow', ms: 5000 });
  const cycle = new AbortController();
  const users = officeGet('getUsers', below('/user'), {
    read: unchecked,
    onFailure: reject,
    signal: cycle.signal,
  });
  setTimeout(() => cycle.abort(), 20);
  await expect(users).rejects.toThrow('Failed to call API');
});

it('writes a query with the fields that have a value', () => {
  const fields = { search: 'Oak & 5th', sort: '', limit: 0, page: undefined, 'types[]': ['A', 'B'] };
  expect(queryOf(fields)).toBe('search=Oak%20%26%205th&sort=&limit=0&types[]=A&types[]=B');
});

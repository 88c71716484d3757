import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { keyValue } from '@/platform/keyValue';
import * as storage from './keyValueStorage';
import * as session from './sessionGetters';
import {
  COMPANY_KEY,
  DBVERSION,
  QAV_API_ACCESS_TOKEN_KEY,
  QAV_API_REFRESH_TOKEN_KEY,
  USER_ID_INT,
} from './storageKeys';

beforeEach(() => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
});
afterEach(() => keyValue.clear());

it('keeps every value that is one', async () => {
  for (const value of [false, 0, '', 'notRunning', [], {}, { a: [1] }]) {
    storage.setObjectData('key', value);
    expect(await storage.getObjectData('key')).toEqual(value);
    storage.setObjectData('key', null);
    storage.setData('key', undefined);
    expect(await storage.getData('key')).toBe(JSON.stringify(value));
  }
  storage.setData('key', '');
  expect(await storage.getData('key')).toBe('');
  const pages = new Map([
    ['b', [1]],
    ['a', []],
  ]);
  await storage.setMapData('map', pages);
  expect([...((await storage.getMapData('map')) ?? [])]).toEqual([...pages]);
  await storage.removeSetItem('map');
  expect(await storage.getMapData('map')).toBeNull();
});

it('gives null for what cannot be read, and logs it without the text', async () => {
  storage.setData('key', 'Jane Doe');
  expect(await storage.getObjectData('key')).toBeNull();
  expect(await storage.getMapData('key')).toBeNull();
  await vi.waitFor(() => expect(console.error).toHaveBeenCalledTimes(2));
  const [first, second] = vi.mocked(console.error).mock.calls.map(([line]) => String(line));
  expect(first).toMatch(/in getObjectData: SyntaxError: key holds no JSON$/);
  expect(second).toMatch(/SyntaxError: key holds no JSON - Reading the map from the store failed$/);
});

it('seals tokens, and the next read, write or removal waits for that', async () => {
  storage.setData(QAV_API_ACCESS_TOKEN_KEY, 'old');
  storage.setData(QAV_API_ACCESS_TOKEN_KEY, 'new');
  expect(await session.getAccessToken()).toBe('new');
  expect(await keyValue.get(QAV_API_ACCESS_TOKEN_KEY)).not.toContain('new');

  storage.setData(QAV_API_ACCESS_TOKEN_KEY, 'newest');
  await storage.removeSetItem(QAV_API_ACCESS_TOKEN_KEY);
  expect(await storage.getData(QAV_API_ACCESS_TOKEN_KEY)).toBeNull();

  await keyValue.set(QAV_API_ACCESS_TOKEN_KEY, 'sealed with a key that is lost');
  await expect(session.getAccessToken()).rejects.toThrow('No access token available ');
});

it('clears the store down to the identity of the session', async () => {
  storage.setData(COMPANY_KEY, 'acme');
  storage.setObjectData(USER_ID_INT, 42);
  storage.setObjectData(DBVERSION, 8);
  storage.setData(QAV_API_ACCESS_TOKEN_KEY, 'access');
  storage.setData(QAV_API_REFRESH_TOKEN_KEY, 'refresh');
  await storage.removeMultiItem();
  expect(await session.getCompanyKey()).toBe('acme');
  expect(await session.getUserIntId()).toBe(42);
  expect(await session.getAccessToken()).toBe('access');
  await expect(session.getRefreshToken()).rejects.toThrow(/^No refresh token available $/);
  expect(await storage.getObjectData(DBVERSION)).toBeNull();
});

it('finds no identity before the sign-in', async () => {
  expect(await session.findCompanyKey()).toBeUndefined();
  await expect(session.getCompanyKey()).rejects.toThrow(/^No company key defined $/);
  await expect(session.getUserIntId()).rejects.toThrow(/^No user int id defined$/);
});

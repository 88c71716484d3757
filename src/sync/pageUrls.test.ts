import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { db } from '@/database/db';
import { setData } from '@/foundation/storage/keyValueStorage';
import * as keys from '@/foundation/storage/storageKeys';
import { keyValue } from '@/platform/keyValue';
import { remoteSettings } from '@/platform/remoteSettings';
import { freshDatabase } from '../../tests/support/freshDatabase';
import { pageUrls, readAsker } from './pageUrls';
import { syncedTable } from './syncedTables';

const realFetch = globalThis.fetch;
let asked: string[] = [];
beforeEach(async () => {
  vi.spyOn(remoteSettings, 'text').mockReturnValue('http://office');
  await freshDatabase();
  await db.run("INSERT INTO User (intId, id) VALUES (1, 'u1')");
  const stored = { [keys.COMPANY_KEY]: 'acme', [keys.OFFICE_ID]: 'o1', [keys.USER_ID]: 'u1' };
  for (const [key, text] of Object.entries({ ...stored, [keys.QAV_API_ACCESS_TOKEN_KEY]: 't' }))
    setData(key, text);
  asked = [];
  globalThis.fetch = async (input) => {
    asked.push(decodeURI(String(input)).replace(/.*\/acme\/api/, ''));
    return Response.json({ pages: asked.length === 1 ? 3 : 1, limit: 100 });
  };
});
afterEach(async () => {
  globalThis.fetch = realFetch;
  vi.useRealTimers();
  await keyValue.clear();
});

const urls = async (table: string, orderIds?: number[]) =>
  (await pageUrls(syncedTable(table), await readAsker(), orderIds)).map((url) =>
    url.replace(/.*\/acme\/api/, ''),
  );

it('one address a page, selected by a window of one calendar month', async () => {
  vi.useFakeTimers({ now: new Date(2024, 2, 31, 10, 15), toFake: ['Date'] });
  const events = '$filter=startDate ge {2024-02-29 10:15:00} and user/any{id eq {u1}}';
  expect(await urls('Event')).toEqual(
    [0, 90, 180, 270].map((skip) => `/event?$skip=${skip}&$limit=100&${events}`),
  );
  expect(asked).toEqual([`/event/count?${events}`]);
});

it('what belongs to orders is asked for by their numbers, as many at a time as fit on one page', async () => {
  const orderIds = Array.from({ length: 120 }, (_, i) => i + 1);
  const fees = await urls('OrderFee', orderIds);
  // the first fifty have three pages
  expect(asked.map((url) => url.split(',').length).sort()).toEqual([16, 17, 17, 20, 50, 50]);
  expect(fees).toHaveLength(5);
  expect(fees[0]).toMatch(
    /^\/order-fee\?\$skip=0&\$limit=100&\$select=\*,originalValue&\$filter=orderId in \{1,2,/,
  );
  expect(fees.at(-1)).toContain('{101,');
  const controls = await urls('OrderControl', orderIds);
  expect(controls.map((url) => url.split('orderIds[]').length - 1)).toEqual([75, 45]);
  expect(controls[0]).toMatch(
    /^\/fetch-multi-custom-widget-value\?orderIds\[\]=1&.*&controlNames\[\]=Gate Code&/,
  );
  expect(await urls('OrderNote', [])).toEqual([]);
});

it.each([
  ['Client', '/client?$filter=isActive eq {true} and first ne {}&$skip=0&$limit=100'],
  ['Fee', '/fee?$skip=0&$limit=100'],
  [
    'PackageService',
    '/package-service?$expand=package($select=id),service($select=id)&$skip=0&$limit=100&$filter=name ne {} and office/any{id eq {o1}}',
  ],
])('%s has its own form', async (table, first) => {
  expect((await urls(table))[0]).toBe(first);
});

import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { db } from '@/database/db';
import { removeSetItem, setData } from '@/foundation/storage/keyValueStorage';
import { COMPANY_KEY, QAV_API_ACCESS_TOKEN_KEY } from '@/foundation/storage/storageKeys';
import { remoteSettings } from '@/platform/remoteSettings';
import { freshDatabase } from '../../tests/support/freshDatabase';
import { fetchClientById } from './fetchClientById';

beforeEach(async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  vi.spyOn(remoteSettings, 'text').mockReturnValue('http://office');
  setData(COMPANY_KEY, 'acme');
  setData(QAV_API_ACCESS_TOKEN_KEY, 'token');
  await freshDatabase();
});
afterEach(async () => {
  for (const key of [COMPANY_KEY, QAV_API_ACCESS_TOKEN_KEY]) await removeSetItem(key);
});

const pat = { id: 'pat', first: 'Pat', last: 'Lee', sendSMS: true, state_id: 4 };

test('a client that the phone lacks is asked for once, however many ask, and then stays', async () => {
  const office = vi.spyOn(globalThis, 'fetch').mockImplementation(async () => Response.json(pat));
  const answers = await Promise.all([fetchClientById('pat'), fetchClientById('pat'), fetchClientById('pat')]);
  expect(answers).toEqual([[pat], [pat], [pat]]);
  expect(await fetchClientById('pat')).toMatchObject([{ id: 'pat', sendSMS: true }]);
  expect(office).toHaveBeenCalledOnce();
  expect(office.mock.calls[0]).toMatchObject([
    expect.stringMatching(/\/acme\/api\/client\/pat$/),
    { method: 'PUT', body: '{"isActive":1}' },
  ]);
  expect((await db.run('SELECT state_id FROM Client')).rows).toEqual([{ state_id: 4 }]);
});

test('a client that the office does not give is no failure', async () => {
  const office = vi
    .spyOn(globalThis, 'fetch')
    .mockImplementation(async () => Response.json({ error: 'none' }));
  expect(await fetchClientById('  ')).toEqual([]);
  expect(office).not.toHaveBeenCalled();
  expect(await fetchClientById('pat')).toEqual([]);
  office.mockRejectedValue(new TypeError('network'));
  expect(await fetchClientById('pat')).toEqual([]);
  expect(office).toHaveBeenCalledTimes(2);
  expect((await db.run('SELECT id FROM Client')).rows).toEqual([]);
});

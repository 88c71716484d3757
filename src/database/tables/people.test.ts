import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { bulkInsert } from '@/database/bulkWrites';
import { db } from '@/database/db';
import { fetchOfficeNames, smartInsertOffice } from '@/database/tables/company/companyOfficeTable';
import { COUPON_TABLE_STRUCTURE, fetchCoupons } from '@/database/tables/company/couponTable';
import { removeSetItem, setData } from '@/foundation/storage/keyValueStorage';
import { COMPANY_KEY, QAV_API_ACCESS_TOKEN_KEY, USER_ID_INT } from '@/foundation/storage/storageKeys';
import { remoteSettings } from '@/platform/remoteSettings';
import { freshDatabase } from '../../../tests/support/freshDatabase';
import { fetchAgentById, smartInsertAgent } from './agentTable';
import { fetchClientById, smartInsertClient } from './clientTable';
import {
  fetchAllUsersOffline,
  fetchUserDenyFeeVisibility,
  fetchUserViewAllInspections,
  smartInsertUser,
} from './userTable';

beforeEach(async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  vi.spyOn(remoteSettings, 'text').mockReturnValue('http://office');
  setData(COMPANY_KEY, 'acme');
  setData(QAV_API_ACCESS_TOKEN_KEY, 'token');
  setData(USER_ID_INT, '7');
  await freshDatabase();
});
afterEach(async () => {
  for (const key of [COMPANY_KEY, QAV_API_ACCESS_TOKEN_KEY, USER_ID_INT]) await removeSetItem(key);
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

test('a client without a last name is passed over, an agent is not', async () => {
  await smartInsertClient([pat]);
  await smartInsertAgent([pat]);
  const nameless = { ...pat, first: 'Patricia', last: '' };
  await smartInsertClient([nameless]);
  await smartInsertAgent([nameless]);
  expect(await fetchClientById('pat')).toMatchObject([{ first: 'Pat' }]);
  expect(await fetchAgentById('pat')).toMatchObject([{ first: 'Patricia', last: '' }]);
});

test('users keep their office, privileges and birthday, also when they lack some', async () => {
  const office = { id: 'main', name: 'Main', state: null };
  const ann = { intId: 7, id: 'ann', isOwner: true, birthdayMonth: 7, denyFeeVisibility: true };
  const list = [
    { ...ann, office, privileges: { VIEW_ALL_INSPECTIONS: 1 } },
    { intId: 8, id: 'bob', office: { ...office } },
    { intId: 9, id: 'cyd' },
  ];
  await smartInsertUser(list);
  await smartInsertOffice([office]);
  expect(await fetchOfficeNames(['main'])).toEqual([{ id: 'main', name: 'Main' }]);
  const main = { id: 'main', name: 'Main' };
  expect(await fetchAllUsersOffline()).toMatchObject([
    { id: 'ann', isOwner: true, birthdayMonth: 7, office: main, privileges: { VIEW_ALL_INSPECTIONS: 1 } },
    { id: 'bob', isOwner: false, birthdayMonth: null, office: main, privileges: null },
    { id: 'cyd', office: null },
  ]);
  expect(await fetchUserDenyFeeVisibility()).toBe(1);
  expect(await fetchUserViewAllInspections('VIEW_ALL_INSPECTIONS')).toBe(1);
  setData(USER_ID_INT, '8');
  expect(await fetchUserViewAllInspections('VIEW_ALL_INSPECTIONS')).toBeUndefined();
});

test('a coupon keeps its dates, and one without an end has none', async () => {
  const stored = { intId: 1, id: 'c', createdAt: '2024-05-01T10:00:00', percentage: true };
  await bulkInsert([stored], 'Coupon', COUPON_TABLE_STRUCTURE);
  const [coupon] = await fetchCoupons();
  expect(coupon).toMatchObject({ percentage: true, expiresOn: undefined });
});

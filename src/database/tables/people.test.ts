import { afterEach, beforeEach, expect, test } from 'vitest';
import { bulkInsert } from '@/database/bulkWrites';
import { fetchOfficeNames, smartInsertOffice } from '@/database/tables/company/companyOfficeTable';
import { COUPON_TABLE_STRUCTURE, fetchCoupons } from '@/database/tables/company/couponTable';
import { removeSetItem, setData } from '@/foundation/storage/keyValueStorage';
import { USER_ID_INT } from '@/foundation/storage/storageKeys';
import { freshDatabase } from '../../../tests/support/freshDatabase';
import { fetchAgentById, smartInsertAgent } from './agentTable';
import { fetchLocalClientById, smartInsertClient } from './clientTable';
import {
  fetchAllUsersOffline,
  fetchUserDenyFeeVisibility,
  fetchUserViewAllInspections,
  smartInsertUser,
} from './userTable';

beforeEach(async () => {
  setData(USER_ID_INT, '7');
  await freshDatabase();
});
afterEach(() => removeSetItem(USER_ID_INT));

const pat = { id: 'pat', first: 'Pat', last: 'Lee', sendSMS: true, state_id: 4 };

test('a client without a last name is passed over, an agent is not', async () => {
  await smartInsertClient([pat]);
  await smartInsertAgent([pat]);
  const nameless = { ...pat, first: 'Patricia', last: '' };
  await smartInsertClient([nameless]);
  await smartInsertAgent([nameless]);
  expect(await fetchLocalClientById('pat')).toMatchObject([{ first: 'Pat' }]);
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

import { beforeEach, describe, expect, test, vi } from 'vitest';
import {
  fetchCompanySettingsFromLocal,
  smartInsertCompanySettings,
} from '@/database/tables/company/companySettingsTable';
import {
  fetchOfficeSettingsFromLocal,
  smartInsertOfficeSetting,
} from '@/database/tables/company/officeSettingTable';
import {
  fetchLocalOrderControlByOrderId,
  smartInsertOrderControl,
} from '@/database/tables/company/orderControlTable';
import { PACKAGE_SERVICE_TABLE_STRUCTURE } from '@/database/tables/company/packageServiceTable';
import { fetchStates, STATE_TABLE_STRUCTURE } from '@/database/tables/company/stateTable';
import { fetchMaxOrderPackageId, smartInsertOrderPackage } from '@/database/tables/orders/orderPackageTable';
import {
  deleteSyncedRecords,
  fetchSyncs,
  fetchUploadableSyncs,
  insertSync,
  type SyncRow,
  updateSync,
} from '@/database/tables/syncTable';
import { freshDatabase } from '../../tests/support/freshDatabase';
import { bulkInsert } from './bulkWrites';
import { db } from './db';
import { officeTable } from './officeTable';

beforeEach(async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  await freshDatabase();
});

const rows = async (sql: string) => (await db.run(sql)).rows;

describe('a smart insert', () => {
  const { smartInsert: smartInsertState } = officeTable({
    name: 'State',
    columns: STATE_TABLE_STRUCTURE,
    logWord: 'state',
    toRecords: (stored) => stored,
  });
  const texas = { intId: 1, id: 'tx', name: 'Texas', abbreviation: 'TX' };
  const utah = { intId: 2, id: 'ut', name: 'Utah', abbreviation: 'UT' };

  test('adds what is new and updates what differs, also when two run at once', async () => {
    await Promise.all([
      smartInsertState([texas, utah]),
      smartInsertState([utah, { ...texas, name: 'Lone Star State' }]),
    ]);
    expect(await fetchStates()).toEqual([
      { localId: 1, ...texas, name: 'Lone Star State' },
      { localId: 2, ...utah },
    ]);
  });

  test('writes nothing when nothing differs, also where a column keeps a number as text', async () => {
    const settings = [{ id: 7, boolean: true, key: 'WORKDAY_START_HR', value: 8 }];
    const written = async () => (await rows('SELECT total_changes() AS written'))[0]?.written;
    await smartInsertCompanySettings(settings);
    const before = await written();
    await smartInsertCompanySettings(settings);
    expect(await written()).toBe(before);
    await smartInsertCompanySettings([{ ...settings[0], value: 9 }]);
    expect(await fetchCompanySettingsFromLocal()).toMatchObject([{ id: 7, boolean: '1', value: '9' }]);
  });

  test('finds a record that the same list has just added', async () => {
    await smartInsertState([texas, { ...texas, name: 'Changed' }, { ...texas, name: 'Changed again' }]);
    expect(await fetchStates()).toMatchObject([{ name: 'Changed again' }]);
  });

  test('matches by every part of the key, and never without one', async () => {
    await smartInsertState([texas, { ...texas, intId: 9 }, { id: 'no number' }]);
    await smartInsertState([{ id: 'no number' }]);
    expect((await fetchStates()).map((state) => state.intId)).toEqual([1, 9, null, null]);
  });

  test('keeps what precedes a failure, logs it and stops there', async () => {
    await db.run(
      "CREATE TRIGGER no_utah BEFORE INSERT ON State WHEN new.id = 'ut' BEGIN SELECT RAISE(ABORT, 'refused'); END",
    );
    const ohio = { ...texas, intId: 3, id: 'oh' };
    await expect(smartInsertState([texas, utah, ohio])).rejects.toThrow('refused');
    expect(await fetchStates()).toMatchObject([{ id: 'tx' }]);
    await vi.waitFor(() =>
      expect(console.error).toHaveBeenCalledWith(expect.stringContaining('insert state error refused')),
    );
  });

  test('belongs to the transaction that it is given', async () => {
    const work = db.writeTransaction(async (tx) => {
      await smartInsertState([texas], tx);
      expect(await fetchStates(tx)).toHaveLength(1);
      throw new Error('changed my mind');
    });
    await expect(work).rejects.toThrow('changed my mind');
    expect(await fetchStates()).toEqual([]);
  });
});

test('flags are kept as 1 and 0 and read as true and false', async () => {
  const setting = { officeId: 4, key: 'REPORT_WRITER_ACCESS', value: 'yes' };
  await smartInsertOfficeSetting([
    { id: 1, boolean: true, ...setting },
    { id: 2, boolean: '0', ...setting },
    { id: 3, ...setting },
  ]);
  expect(await rows('SELECT boolean FROM OfficeSetting')).toEqual([
    { boolean: 1 },
    { boolean: 1 },
    { boolean: 0 },
  ]);
  expect((await fetchOfficeSettingsFromLocal())[0]).toEqual({ id: 1, boolean: true, ...setting });
});

test('relations are kept as the UUID of the partner, in whichever form the office sends them', async () => {
  const office = { id: '9', orderId: 5, packageId: 7 };
  await smartInsertOrderPackage([{ ...office, package: { id: 'package' }, order: 'order' }]);
  expect(await rows('SELECT * FROM OrderPackage')).toMatchObject([
    { packageuuid: 'package', orderuuid: 'order' },
  ]);
  await smartInsertOrderPackage([{ ...office, id: '41', packageuuid: 'another', orderuuid: 'order' }]);
  expect(await rows('SELECT * FROM OrderPackage')).toMatchObject([{ id: '41', packageuuid: 'another' }]);
  await smartInsertOrderPackage([{ ...office, orderId: 6 }]);
  expect(await fetchMaxOrderPackageId()).toBe(41);

  await bulkInsert(
    [{ id: 1, packageId: 7, serviceId: 8, package: { id: 'p' }, service: 's' }],
    'PackageService',
    PACKAGE_SERVICE_TABLE_STRUCTURE,
  );
  expect(await rows('SELECT * FROM PackageService')).toMatchObject([{ package: 'p', service: 's' }]);
});

test('controls from the office come before those added on the phone', async () => {
  await smartInsertOrderControl([
    { orderId: 5, control: 'Alarm', value: '0451' },
    { id: 77, orderId: 5, control: 'Gate Code', value: '#12' },
  ]);
  const read = await fetchLocalOrderControlByOrderId(5);
  expect(read.map(({ id, value }) => [id, value])).toEqual([
    [77, '#12'],
    [null, '0451'],
  ]);
});

test('the queue gives changes in their order until the office has accepted them', async () => {
  const change: Omit<SyncRow, 'localId'> = {
    intId: 5,
    id: 'uuid',
    tableName: 'TOrder',
    process: 'CREATE_ORDER',
    uploadable: false,
    synced: false,
  };
  const first = await insertSync(change);
  const second = await insertSync({ ...change, process: 'EDIT_ORDER', uploadable: true });
  expect((await fetchUploadableSyncs()).map((row) => row.localId)).toEqual([second]);
  await updateSync({ ...change, localId: first, uploadable: true });
  expect((await fetchUploadableSyncs()).map((row) => row.localId)).toEqual([first, second]);
  await updateSync({ ...change, localId: second, uploadable: true, synced: true });
  expect(await deleteSyncedRecords()).toBe(1);
  expect(await fetchSyncs()).toEqual([{ ...change, localId: first, uploadable: true }]);
  expect(await insertSync(change)).toBe(second + 1);
});

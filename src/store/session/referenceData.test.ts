import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { db } from '@/database/db';
import { getData } from '@/foundation/storage/keyValueStorage';
import { OFFICE_ID, PAY_AT_CLOSE_STATUS } from '@/foundation/storage/storageKeys';
import { setNetwork } from '@/platform/network/index.node';
import { type AppStore, createStore } from '@/store/createStore';
import { copyOffice } from '../../../tests/support/phoneCopy';
import { signIn, startServices, type TestServices } from '../../../tests/support/services';
import * as reference from './referenceData';

let services: TestServices;
beforeEach(async () => {
  for (const level of ['info', 'error'] as const) vi.spyOn(console, level).mockImplementation(() => {});
  services = await startServices();
  await signIn();
  await copyOffice();
});
afterEach(async () => {
  setNetwork(null);
  await services.close();
});

async function load(): Promise<ReturnType<AppStore['getState']>> {
  const store = createStore();
  await Promise.all([
    store.dispatch(reference.fetchSettings()),
    store.dispatch(reference.fetchOfficeSettings()),
    store.dispatch(reference.getUserPrivileges()),
    store.dispatch(reference.fetchOptionListValues()),
  ]);
  return store.getState();
}
const named = (list: { id?: unknown; name?: unknown }[] = []) =>
  list.map(({ id, name }) => `${id} ${name}`).sort();

it('keeps all lists when one of them cannot be loaded', async () => {
  const store = createStore();
  await store.dispatch(reference.fetchOptionListValues());
  const before = store.getState().listValues;
  await services.control('POST', '/faults', { match: { path: '/packages' }, fault: 'status', status: 500 });
  await store.dispatch(reference.fetchOptionListValues());
  expect(store.getState().listValues).toBe(before);
});

it("falls back on the phone's lists when the office fails and none were loaded before", async () => {
  await services.control('POST', '/faults', { match: { path: '/packages' }, fault: 'status', status: 500 });
  expect(reference.hasOptionLists(await load())).toBe(true);
});

it('offers without a connection what it offers with one', async () => {
  const online = await load();
  expect(await getData(PAY_AT_CLOSE_STATUS)).toBeTruthy();
  setNetwork(false);
  const offline = await load();

  const values = ({ data }: { data: { key: string | null; value: string | null }[] }) =>
    Object.fromEntries(data.map(({ key, value }) => [key, value]));
  expect(Object.keys(values(online.companySettings))).toHaveLength(8);
  expect(values(offline.companySettings)).toEqual(values(online.companySettings));
  expect(values(offline.officeSettings)).toMatchObject(values(online.officeSettings));
  expect(offline.userPrivileges).toEqual(online.userPrivileges);

  const [lists, local] = [online.listValues.listValues, offline.listValues.listValues];
  // this copy holds the other office's choices, too
  for (const list of [
    'INSPECTION_TYPE_LIST',
    'OPTION_LIST_SERVICES',
    'FOUNDATION_LIST',
    'STATE_LIST',
  ] as const)
    expect(named(local[list]), list).toEqual(expect.arrayContaining(named(lists[list])));
  expect(lists.OPTION_LIST_PACKAGES).toMatchObject(local.OPTION_LIST_PACKAGES);
  expect(local.EQUIPMENT_FOR_DROP).toEqual([]);

  await db.run('DELETE FROM Office WHERE id = ?', [await getData(OFFICE_ID)]);
  expect((await load()).listValues.listValues.OPTION_LIST_PACKAGES).toEqual([]);
});

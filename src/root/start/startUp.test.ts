import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { db } from '@/database/db';
import { insertSync } from '@/database/tables/syncTable';
import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { getData, setData, setMapData, setObjectData } from '@/foundation/storage/keyValueStorage';
import * as keys from '@/foundation/storage/storageKeys';
import { newRecord, storeWaitingOrder } from '@/orders/offline/waitingOrder';
import { testDevice } from '@/platform/device/index.node';
import { keyValue } from '@/platform/keyValue';
import { setNetwork } from '@/platform/network/index.node';
import { currentNotices, pressAlertButton } from '@/platform/notices';
import { deliverPush } from '@/platform/push/index.node';
import type { Off } from '@/platform/types';
import { createInspectionCache } from '@/store/calendar/cacheSlice';
import { type AppStore, createStore, restoreStore } from '@/store/createStore';
import { fetchOfficeSettings } from '@/store/session/referenceData';
import { signIn } from '@/store/session/signIn';
import { getParamValue } from '@/store/slices';
import { store as appStore } from '@/store/store';
import { autoSyncMonitor } from '@/sync/autoSyncMonitor';
import { syncDatabase } from '@/sync/syncDatabase';
import { freshDatabase } from '../../../tests/support/freshDatabase';
import { completeOffline } from '../../../tests/support/reportPhone';
import { startServices, type TestServices } from '../../../tests/support/services';
import { prepareApp } from './prepareApp';
import { startUp } from './startUp';

const info = () => vi.mocked(console.info).mock.calls.map((call) => call.join(''));

let services: TestServices;
let store: AppStore;
let end: Off;
let sync: ReturnType<typeof vi.spyOn>;

/** A phone with a signed-in user, at ten o'clock on a workday. */
beforeEach(async () => {
  vi.useFakeTimers({
    toFake: ['Date', 'setInterval', 'clearInterval'],
    now: dayjs('2024-05-15 10:00:00').toDate(),
  });
  for (const level of ['info', 'error'] as const) vi.spyOn(console, level).mockImplementation(() => {});
  sync = vi.spyOn(syncDatabase, 'sync').mockResolvedValue();
  await freshDatabase();
  services = await startServices({ now: '2024-05-15 10:00:00' });
  const before = createStore();
  await restoreStore(before);
  const form = { ck: 'harborview', username: 'owner@example.com', password: 'password' };
  expect(await before.dispatch((dispatch) => dispatch(signIn(form)))).toBe('signedIn');
  await before.dispatch(fetchOfficeSettings(true));
  setData('appVersionNumber', testDevice.version);
  setData('loginSyncCompleted', 'completed');
  setData(keys.PREVIOUS_SYNC_COMPANY_KEY, 'harborview');
  setData(keys.NEW_APP_INSTALLED_OR_ALREADY_INSTALLED, 'OLD');
  store = createStore();
  await restoreStore(store);
});

afterEach(async () => {
  end?.();
  setNetwork(null);
  syncDatabase.errorUrlsMap = new Map();
  autoSyncMonitor.resetFailedAttempts();
  vi.useRealTimers();
  await services.close();
});

const start = async (online: boolean) => {
  setNetwork(online);
  end = startUp(store);
  const done = `====>complete ready app promise ${online ? 'online' : 'offline'}`;
  await vi.waitFor(() => expect(info().join()).toContain(done));
};

it('starts without a connection from what the phone holds', async () => {
  await start(false);
  const { officeSettings, companySettings, userPrivileges, session } = store.getState();
  expect(officeSettings.data).toContainEqual(
    expect.objectContaining({ key: 'REPORT_WRITER_ACCESS', value: 'yes' }),
  );
  expect(companySettings.data.length).toBeGreaterThan(0);
  expect(userPrivileges.data).toMatchObject({ OWNER: 1 });
  expect(session.accessToken).toBeTruthy();
});

it('loads from the office and lists the remote settings without their secrets', async () => {
  await start(true);
  expect(store.getState().listValues.listValues.STATE_LIST?.length).toBeGreaterThan(0);
  const lines = info();
  expect(lines[lines.indexOf('=>Key: LOGGER_SECRET_ACCESS_KEY') + 2]).toBe('=>Value: (hidden)');
  expect(lines[lines.indexOf('=>Key: INFO_LOGGING') + 2]).toBe('=>Value: false');
});

it('asks for the next appointment at a log-in and once the office can be reached', async () => {
  const asked = async () =>
    (await services.requests('office')).filter((request) => request.includes('duration gt')).length;
  await vi.waitFor(async () => expect(await asked()).toBe(1));
  await start(false);
  expect(await asked()).toBe(1);
  setNetwork(true);
  await vi.waitFor(async () => expect(await asked()).toBe(2));
});

/** Lets every read of `key` fail, until the given function is called. */
function failToRead(key: string) {
  const { get } = keyValue;
  const reads = vi
    .spyOn(keyValue, 'get')
    .mockImplementation((asked) =>
      asked === key ? Promise.reject(new Error('The store is busy')) : get(asked),
    );
  return () => reads.mockRestore();
}

it('keeps the sign-in when it can not be read at first', async () => {
  const recover = failToRead(keys.PERSISTED_STATE);
  await expect(prepareApp()).rejects.toThrow('The store is busy');
  recover();
  await prepareApp();
  expect(appStore.getState().session.accessToken).toBeTruthy();
});

it('logs nobody out because the refresh token can not be read', async () => {
  const recover = failToRead(keys.QAV_API_REFRESH_TOKEN_KEY);
  await start(true);
  recover();
  expect(store.getState().session.accessToken).toBeTruthy();
});

it('counts 30 days without a visit from the last use, and asks before it notes the next one', async () => {
  await start(true);
  const returnAfter = async (days: number) => {
    testDevice.setActive(false);
    await settled();
    vi.setSystemTime(dayjs().add(days, 'day').toDate());
    testDevice.setActive(true);
    await settled();
    // The loader shows for as long as the office is asked whether it answers.
    return isSignedIn() && !store.getState().loader.isLoading;
  };
  const isSignedIn = () => Boolean(store.getState().session.accessToken);
  expect([await returnAfter(20), await returnAfter(20), await returnAfter(31)]).toEqual([true, true, false]);
  await vi.waitFor(() => expect(isSignedIn()).toBe(false), 20_000);
});

const settled = () => new Promise((resolve) => setTimeout(resolve, 30));
const lastSync = (minutesAgo: number) =>
  setData('syncDate', dayjs().subtract(minutesAgo, 'minute').format(DATETIME_FORMAT));

it('syncs every hour while it is in the foreground, also when each sync takes minutes', async () => {
  lastSync(49);
  await start(true);
  await settled();
  expect(sync).toHaveBeenCalledTimes(0);

  for (const times of [1, 2]) {
    vi.advanceTimersByTime(3_600_000);
    await vi.waitFor(() => expect(sync).toHaveBeenCalledTimes(times));
    await settled();
    lastSync(-5);
  }
  testDevice.setActive(false);
  vi.advanceTimersByTime(2 * 3_600_000);
  await settled();
  expect(sync).toHaveBeenCalledTimes(2);
});

it('syncs when the clock was set back since the last sync', async () => {
  lastSync(-120);
  await start(true);
  await vi.waitFor(() => expect(sync).toHaveBeenCalledTimes(1));
});

it('sends waiting changes at any hour, but leaves the first sync of a company to its own page', async () => {
  vi.setSystemTime(dayjs('2024-05-15 21:00:00').toDate());
  lastSync(120);
  await start(true);
  await settled();
  expect(sync).toHaveBeenCalledTimes(0);
  end();
  await insertSync({
    intId: 1,
    id: 'o',
    tableName: 'TOrder',
    uploadable: true,
    synced: false,
    process: 'EDIT_ORDER',
  });
  await start(true);
  await vi.waitFor(() => expect(sync).toHaveBeenCalledTimes(1));
  end();
  // what the office has refused is tried again every hour, not at each start or return
  const held = { retired: [], refusal: 'The date is taken' };
  await db.writeTransaction((tx) => storeWaitingOrder({ ...newRecord('o'), held }, tx));
  for (const [minutesAgo, times] of [
    [5, 1],
    [59, 2],
  ] as const) {
    lastSync(minutesAgo);
    await start(true);
    await settled();
    await vi.waitFor(() => expect(sync).toHaveBeenCalledTimes(times));
    end();
  }
  setData('loginSyncCompleted', 'start');
  await start(true);
  await settled();
  expect(sync).toHaveBeenCalledTimes(2);
});

it('syncs when the connection returns and only a report waits', async () => {
  lastSync(10);
  await completeOffline('order-1');
  await start(false);
  setNetwork(true);
  await vi.waitFor(() => expect(sync).toHaveBeenCalled(), 20_000);
});

it.each([
  ['database disk image is malformed', 'The data on this device is damaged'],
  ['malformed JSON', undefined],
])('says so when a sync fails at a damaged database, and only then: %s', async (failure, title) => {
  sync.mockRestore();
  await insertSync({
    intId: 1,
    id: 'o',
    tableName: 'TOrder',
    uploadable: true,
    synced: true,
    process: 'EDIT_ORDER',
  });
  await db.run(`CREATE TRIGGER damage BEFORE DELETE ON Sync BEGIN SELECT RAISE(ABORT, '${failure}'); END`);
  lastSync(120);
  await start(true);
  const isSyncing = () => getParamValue(store.getState().params.params, 'isSyncing');
  await vi.waitFor(() => expect(isSyncing()).toBe('failed'), 20_000);
  const { alert } = currentNotices();
  expect(alert?.title).toBe(title);
  if (alert) pressAlertButton(alert.buttons[0]!);
});

it('remembers which pages the last sync could not fetch', async () => {
  setObjectData(keys.SYNC_FAILED, true);
  await setMapData(keys.SYNC_FAILED_DATA, new Map([['Client', ['page 2']]]));
  await start(false);
  expect(getParamValue(store.getState().params.params, 'isSyncing')).toBe('failed');
  expect(syncDatabase.errorUrlsMap.get('Client')).toEqual(['page 2']);
});

it('forgets an order that the office has changed', async () => {
  await start(true);
  store.dispatch(createInspectionCache({ id: 'order-1' } as never));
  deliverPush({ title: 'Something else', orderUUID: 'order-1' });
  deliverPush({ title: 'Order Updated --->', orderUUID: 'order-2' });
  await settled();
  expect(store.getState().cacheData.cachedData.CACHE_INSPECTION).toHaveProperty('order-1');
  deliverPush({ title: 'Order Updated --->', orderUUID: 'order-1' });
  await vi.waitFor(() => expect(store.getState().cacheData.cachedData.CACHE_INSPECTION).toEqual({}));
  expect(await getData(keys.FCM_TOKEN_ASYNC_STORAGE)).toBe('test-device');
});

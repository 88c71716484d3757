import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { dayjs } from '@/foundation/format/dates';
import { getData, setData, setObjectData } from '@/foundation/storage/keyValueStorage';
import { LAST_LOGIN, PREVIOUS_SYNC_COMPANY_KEY } from '@/foundation/storage/storageKeys';
import { testDevice } from '@/platform/device/index.node';
import { keyValue } from '@/platform/keyValue';
import { setNetwork } from '@/platform/network/index.node';
import { noteVersion } from '@/session/appVersion';
import { ownerOfLocalCopy } from '@/session/localCopy';
import { type AppStore, createStore } from '@/store/createStore';
import { onLogin, onSelectCk, onUser } from '@/store/slices';
import { freshDatabase } from '../../tests/support/freshDatabase';
import { quiet } from '../../tests/support/phone';
import { signIn, startServices, type TestServices } from '../../tests/support/services';
import { checkSessionAtStart, checkSessionOnReturn } from './sessionChecks';

const { version } = testDevice;
let services: TestServices;
let store: AppStore;

beforeEach(async () => {
  quiet();
  await freshDatabase();
  services = await startServices({ scenario: 'empty' });
  await signIn();
  store = createStore();
  store.dispatch(onSelectCk('harborview'));
  store.dispatch(onUser({ id: 'anna' }));
  store.dispatch(onLogin({ access_token: 'access', refresh_token: 'refresh' }));
  setData('appVersionNumber', '7.0.9');
  testDevice.version = '7.0.9';
  setNetwork(true);
});
afterEach(async () => {
  testDevice.version = version;
  setNetwork(null);
  await services.close();
});

const isLoggedOut = () => {
  const { session, companyKeys, loader } = store.getState();
  expect([companyKeys.selected, loader.isLoading]).toEqual(['harborview', false]);
  return !session.accessToken;
};
const monthAgo = (minutes: number) =>
  setObjectData(LAST_LOGIN, dayjs().subtract(30, 'day').add(minutes, 'minute'));

it('logs out at the first start of a higher version with a connection', async () => {
  testDevice.version = '7.0.10';
  setNetwork(false);
  await checkSessionAtStart(store);
  expect(isLoggedOut()).toBe(false);
  setNetwork(true);
  await checkSessionOnReturn(store);
  expect(isLoggedOut()).toBe(false);
  await checkSessionAtStart(store);
  expect(isLoggedOut()).toBe(true);
});

it.each([
  ['is down', { status: 503 }, false],
  ['is behind a broken gateway', { status: 404 }, false],
  ['has its host show a page instead', { status: 200, body: '<h1>Back at 9</h1>' }, false],
  ['does not answer', { fault: 'no-answer' }, false],
  ['no longer accepts the token', { status: 401 }, true],
])('leaves the log-out to the next start unless the office answers: it %s', async (_, fault, expected) => {
  testDevice.version = '7.0.10';
  await services.control('POST', '/faults', { match: { path: '/setting' }, fault: 'status', ...fault });
  await checkSessionAtStart(store);
  expect(isLoggedOut()).toBe(expected);
  await checkSessionAtStart(store);
  expect(isLoggedOut()).toBe(true);
});

it('keeps the session when the browser opens an older version once more', async () => {
  testDevice.version = '7.0.8';
  await checkSessionAtStart(store);
  await noteVersion();
  expect([isLoggedOut(), await getData('appVersionNumber')]).toEqual([false, '7.0.9']);
});

it('keeps the session when the version can not be read', async () => {
  testDevice.version = '7.0.10';
  const reads = vi.spyOn(keyValue, 'get').mockRejectedValue(new Error('The store is busy'));
  await checkSessionAtStart(store);
  reads.mockRestore();
  expect(isLoggedOut()).toBe(false);
});

it.each([
  ['start', checkSessionAtStart],
  ['return', checkSessionOnReturn],
])('logs out at a %s after more than 30 days without a visit, if the office answers', async (_, check) => {
  monthAgo(1);
  await check(store);
  expect(isLoggedOut()).toBe(false);
  monthAgo(-1);
  setNetwork(false);
  await check(store);
  expect(isLoggedOut()).toBe(false);
  monthAgo(-1);
  setNetwork(true);
  await check(store);
  expect(isLoggedOut()).toBe(true);
});

it.each([
  ['of the signed-in user', undefined, 'harborview'],
  ['of an unfinished change of company', 'smallco', undefined],
])('notes the company %s for an install that has no note, before a log-out', async (_, synced, noted) => {
  setData(PREVIOUS_SYNC_COMPANY_KEY, synced);
  testDevice.version = '7.0.10';
  await checkSessionAtStart(store);
  expect(isLoggedOut()).toBe(true);
  await keyValue.clear();
  expect(await ownerOfLocalCopy()).toBe(noted);
});

import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { ON_LOGOUT } from '@/foundation/constants/actionTypes';
import { getData } from '@/foundation/storage/keyValueStorage';
import * as keys from '@/foundation/storage/storageKeys';
import { setNetwork } from '@/platform/network/index.node';
import { storeTokens } from '@/session/storedSession';
import { type AppStore, createStore } from '@/store/createStore';
import { freshDatabase } from '../../../tests/support/freshDatabase';
import { startServices, type TestServices } from '../../../tests/support/services';
import { validateExpireToken } from './logOut';
import { signIn, signInWithBiometrics } from './signIn';

let services: TestServices;
let store: AppStore;

beforeEach(async () => {
  for (const level of ['info', 'error'] as const) vi.spyOn(console, level).mockImplementation(() => {});
  await freshDatabase();
  services = await startServices();
  store = createStore();
  const request = { ck: 'harborview', username: 'owner@example.com', password: 'password' };
  await store.dispatch((dispatch) => dispatch(signIn(request, true)));
});
afterEach(async () => {
  vi.restoreAllMocks();
  setNetwork(null);
  await services.close();
});

const tokens = () =>
  Promise.all([keys.QAV_API_ACCESS_TOKEN_KEY, keys.QAV_API_REFRESH_TOKEN_KEY].map(getData));
const logOut = () => store.dispatch({ type: ON_LOGOUT, payload: {} });

it('leaves no token on the device, also when they are being renewed', async () => {
  const [accessToken = '', refreshToken = ''] = (await tokens()) as string[];
  storeTokens({ accessToken, refreshToken }, -1);
  const { fetch } = globalThis;
  const [asked, released] = [Promise.withResolvers<void>(), Promise.withResolvers<void>()];
  vi.spyOn(globalThis, 'fetch').mockImplementation(async (...request) => {
    const answer = await fetch(...request);
    asked.resolve();
    await released.promise;
    return answer;
  });
  const renewal = store.dispatch((dispatch) => dispatch(validateExpireToken()));
  await asked.promise;
  logOut();
  released.resolve();
  await renewal;
  expect(await tokens()).toEqual([null, null]);
});

it.each([true, false])(
  'takes nothing from the biometric log-in that follows at once, online: %s',
  async (online) => {
    setNetwork(online);
    logOut();
    expect(await store.dispatch((dispatch) => dispatch(signInWithBiometrics('harborview', online)))).toBe(
      'signedIn',
    );
    expect(await tokens()).toEqual([expect.any(String), expect.any(String)]);
    expect(store.getState().session.accessToken).toBe((await tokens())[0]);
  },
);

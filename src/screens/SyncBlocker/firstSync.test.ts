import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { ON_LOGOUT } from '@/foundation/constants/actionTypes';
import { getData, setData } from '@/foundation/storage/keyValueStorage';
import { keyValue } from '@/platform/keyValue';
import { type AppStore, createStore } from '@/store/createStore';
import { onUser } from '@/store/slices';
import { syncDatabase } from '@/sync/syncDatabase';
import { isFirstSyncPending, runFirstSync } from './firstSync';

const keep = (values: Record<string, string>) => {
  for (const [key, value] of Object.entries(values)) setData(key, value);
};
const synced = {
  loginSyncCompleted: 'completed',
  company_key: 'acme',
  previous_sync_company_key: 'acme',
  isNewAppInstalledOrNot: 'OLD',
};

let store: AppStore;
beforeEach(() => {
  vi.spyOn(console, 'info').mockImplementation(() => {});
  store = createStore();
  store.dispatch(onUser({ id: 'u1' }));
});
afterEach(() => keyValue.clear());

it.each([
  ['everything is there', {}, false],
  ['a new install', { isNewAppInstalledOrNot: 'NEW' }, true],
  ['closed during the first sync', { loginSyncCompleted: 'start' }, true],
  ['another company', { company_key: 'beta' }, true],
  [
    'an install from before the company was kept',
    { previous_sync_company_key: 'previous_sync_company_key' },
    false,
  ],
])('%s', async (_, changes, pending) => {
  keep({ ...synced, ...changes });
  expect(await isFirstSyncPending()).toBe(pending);
  expect(await getData('previous_sync_company_key')).toBe('acme');
});

it('runs once for a log-in and is recorded then; a log-out in between leaves it pending', async () => {
  const seen: (string | null)[] = [];
  let finish = () => {};
  const sync = vi.spyOn(syncDatabase, 'sync').mockImplementation(async () => {
    seen.push(await getData('isNewAppInstalledOrNot'));
    await new Promise<void>((resolve) => {
      finish = resolve;
    });
  });
  keep({ company_key: 'acme', isNewAppInstalledOrNot: 'OLD' });

  const first = store.dispatch(runFirstSync());
  void store.dispatch(runFirstSync());
  await vi.waitFor(() => expect(seen).toEqual(['NEW']));
  store.dispatch({ type: ON_LOGOUT, payload: {} });
  finish();
  await first;
  expect(sync).toHaveBeenCalledTimes(1);
  expect(await isFirstSyncPending()).toBe(true);

  store.dispatch(onUser({ id: 'u1' }));
  const second = store.dispatch(runFirstSync());
  await vi.waitFor(() => expect(seen).toHaveLength(2));
  finish();
  await second;
  expect(await isFirstSyncPending()).toBe(false);
});

it("waits for the end of the last user's cycle, which would turn it away", async () => {
  syncDatabase.mutex = true;
  vi.spyOn(syncDatabase, 'stop').mockImplementation(async () => {
    await Promise.resolve();
    syncDatabase.mutex = false;
  });
  const wasLocked: boolean[] = [];
  vi.spyOn(syncDatabase, 'sync').mockImplementation(async () => void wasLocked.push(syncDatabase.mutex));
  await store.dispatch(runFirstSync());
  expect(wasLocked).toEqual([false]);
});

import { afterAll, afterEach, beforeAll, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { db } from '@/database/db';
import { ON_LOGOUT } from '@/foundation/constants/actionTypes';
import { dayjs } from '@/foundation/format/dates';
import { getData, getObjectData, removeSetItem, setData } from '@/foundation/storage/keyValueStorage';
import * as keys from '@/foundation/storage/storageKeys';
import { createOrderOffline } from '@/orders/offline/offlineOrder';
import { network } from '@/platform/network';
import { currentNotices, pressAlertButton } from '@/platform/notices';
import { openPhone, orderRequest, type Phone } from '../../tests/support/phone';
import { COMPLETE, completeOffline, takeReport } from '../../tests/support/reportPhone';
import { isReportOnDisk } from '../../tests/support/storedReport';
import { readAsker } from './pageUrls';
import { readOffice } from './readOffice';
import { liveToLocalGetEvent } from './refreshes';
import { countUnsentReports } from './reportWriterStep';
import { syncDatabase } from './syncDatabase';

let phone: Phone;
beforeAll(async () => {
  phone = await openPhone();
  await phone.sync();
});
afterAll(() => phone.close());
beforeEach(async () => {
  await phone.settle();
  setData('loginSyncCompleted', 'completed');
  await syncDatabase.stop();
  phone.said.length = 0;
});
afterEach(() => void vi.useRealTimers());

const states = () => phone.said.filter((text) => /^(isSyncing|manualSync) /.test(text));
const requested = async (path: string) =>
  (await phone.services.requests()).filter((request) => request.includes(path)).length;
const clear = () => phone.services.control('DELETE', '/requests');

it('shows a success for two seconds, unless another cycle has begun', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  await phone.sync();
  expect(states()).toEqual(['isSyncing true', 'isSyncing completed']);
  expect(await getObjectData(keys.SYNC_FAILED)).toBe(false);
  vi.advanceTimersByTime(1999);
  await phone.sync();
  vi.advanceTimersByTime(1999);
  expect(states().slice(2)).toEqual(['isSyncing true', 'isSyncing completed']);
  vi.advanceTimersByTime(1);
  expect(states().slice(4)).toEqual(['isSyncing false', 'manualSync false']);
});

it('a second cycle is turned away; a retry ends the first one, and sends nothing twice', async () => {
  const booked = await createOrderOffline(await orderRequest(phone));
  await clear();
  await phone.fault('POST', '/order', { fault: 'slow', ms: 50 });
  const first = phone.sync();
  await phone.sync();
  expect(states()).toEqual(['isSyncing true']);
  await vi.waitFor(async () => expect(await requested('POST /order')).toBe(1));
  await phone.retry();
  await first;
  expect(states()).toEqual(['isSyncing true', 'manualSync true', 'isSyncing true', 'isSyncing completed']);
  expect(await requested('POST /order')).toBe(1);
  expect(await requested('GET /setting')).toBe(1);
  expect(await phone.office('order', `id=${booked?.id}`)).toHaveLength(1);
});

it('a log-out ends a cycle without a word', async () => {
  await phone.fault('GET', '/event/count', { fault: 'slow', ms: 5000 });
  await clear();
  const cycle = phone.sync();
  await vi.waitFor(async () => expect(await requested('/event/count')).toBe(1));
  await syncDatabase.stop();
  await cycle;
  expect(syncDatabase.mutex).toBe(false);
  expect(states()).toEqual(['isSyncing true']);
});

it('asks to log in again only when the office refuses the log-in', async () => {
  await createOrderOffline(await orderRequest(phone));
  for (const path of ['/order', '/setting'])
    await phone.fault(path === '/order' ? 'POST' : 'GET', path, { fault: 'status', status: 401 });
  await clear();
  await phone.sync();
  expect(states()).toEqual(['isSyncing true', 'isSyncing failed']);
  expect(await requested('/count')).toBe(0);
  expect(await phone.queue()).toHaveLength(1);
  const { alert } = currentNotices();
  expect(alert).toMatchObject({ title: 'Session Expired', buttons: [{ text: 'Okay' }] });
  const [okay] = alert?.buttons ?? [];
  if (okay) pressAlertButton(okay);
  expect(phone.said.at(-1)).toBe(ON_LOGOUT);

  await phone.fault('GET', '/setting', { fault: 'status', status: 500 });
  await phone.sync();
  expect(currentNotices().alert).toBeNull();
  expect(states().at(-1)).toBe('isSyncing failed');
});

it('goes on with a new token when the old one has run out', async () => {
  const refreshToken = await getData(keys.QAV_API_REFRESH_TOKEN_KEY);
  expect(refreshToken).toBeTruthy();
  setData(keys.QAV_API_ACCESS_TOKEN_KEY, 'run-out');
  setData(keys.QAV_API_ACCESS_TOKEN_RENEW_ON, '2024-01-01 00:00:00');
  await phone.sync();
  expect(states().at(-1)).toBe('isSyncing completed');
  expect(currentNotices().alert).toBeNull();
});

it('the first sync of a company downloads everything; what did not arrive comes with the retry', async () => {
  await removeSetItem('loginSyncCompleted');
  setData(keys.NEW_APP_INSTALLED_OR_ALREADY_INSTALLED, 'NEW');
  for (const table of ['Package', 'Service', 'State']) await db.run(`DELETE FROM ${table}`);
  await phone.fault('GET', '/package/count', { fault: 'status', status: 500 });
  await phone.sync();
  expect(states()).toEqual(['isSyncing true', 'isSyncing failed']);
  const count = async (table: string) =>
    (await phone.rows(`SELECT count(*) AS count FROM ${table}`))[0]?.count;
  expect([await count('Package'), await count('Service')]).toEqual([0, 11]);
  // cut off and begun again, it doubles nothing
  await phone.sync();
  expect([await count('Package'), await count('Service'), await count('State')]).toEqual([3, 11, 60]);
  expect(phone.said.filter((text) => text.startsWith('isSyncingCompletedUrlMessage ')).slice(-3)).toEqual(
    ['Verifying Inspections...', 'Syncing is in progress...', 'Report writer syncing is in progress...'].map(
      (text) => `isSyncingCompletedUrlMessage ${text}`,
    ),
  );

  setData(keys.NEW_APP_INSTALLED_OR_ALREADY_INSTALLED, 'OLD');
  phone.said.length = 0;
  await phone.sync();
  expect(states()).toEqual(['isSyncing true', 'manualSync true', 'isSyncing completed']);
});

it('keeps the completion of an order that waits for its push, and gives up that of a deleted one', async () => {
  const book = async () => {
    await createOrderOffline(await orderRequest(phone));
    return String((await phone.queue()).at(-1)?.id);
  };
  const cycle = async () => {
    await phone.sync();
    return [states().at(-1), await countUnsentReports()];
  };
  const waiting = await book();
  await completeOffline(waiting);
  await phone.fault('POST', '/order', { fault: 'status', status: 500 });
  expect(await cycle()).toEqual(['isSyncing failed', 1]);
  expect(await cycle()).toEqual(['isSyncing completed', 0]);

  const deleted = await book();
  await phone.sync();
  await phone.act('DELETE', `/order/${deleted}`, {}, 'owner@example.com');
  await completeOffline(deleted);
  expect(await cycle()).toEqual(['isSyncing failed', 0]);
  expect(await cycle()).toEqual(['isSyncing completed', 0]);
  expect(await phone.services.report(deleted)).toMatchObject({ guid: deleted });

  // Older than what the phone holds: a gateway's 404 says nothing about it.
  const date = dayjs().subtract(3, 'month').format('YYYY-MM-DD HH:mm:ss');
  const old = String((await phone.act('POST', '/order', await orderRequest(phone, { date }))).id);
  await completeOffline(old);
  await phone.services.control('POST', '/faults', {
    match: { service: 'rw', path: `/${COMPLETE}` },
    fault: 'status',
    status: 404,
    body: { message: 'no Route matched with those values' },
  });
  expect(await cycle()).toEqual(['isSyncing failed', 1]);
  expect(await cycle()).toEqual(['isSyncing completed', 0]);
});

it('takes the report of an order that has left the phone off it once the lists are whole, also on a full device', async () => {
  const date = dayjs().subtract(3, 'month').format('YYYY-MM-DD HH:mm:ss');
  const old = String((await phone.act('POST', '/order', await orderRequest(phone, { date }))).id);
  await takeReport(phone.services, old);
  await phone.fault('GET', '/agent/count', { fault: 'status', status: 500 });
  await phone.sync();
  expect(await isReportOnDisk(old)).toBe(true);

  await phone.act('POST', '/order', await orderRequest(phone));
  await db.run("CREATE TRIGGER full BEFORE INSERT ON TOrder BEGIN SELECT RAISE(ABORT, 'disk is full'); END");
  onTestFinished(async () => void (await db.run('DROP TRIGGER full')));
  const match = { service: 'rw', path: '/get-users-list' };
  await phone.services.control('POST', '/faults', { match, fault: 'status' });
  await phone.sync();
  expect([states().at(-1), await isReportOnDisk(old)]).toEqual(['isSyncing failed', false]);
  expect(await phone.services.report(old)).toMatchObject({ guid: old });
});

it('learns which orders have a report also when the report writer could not sync', async () => {
  await createOrderOffline(await orderRequest(phone));
  await phone.sync();
  const guid = (await db.run('SELECT id FROM TOrder WHERE rwSync = 0')).rows[0]?.id;
  await phone.services.actOnReports('/V3/update_inspection_templates_data', { guid }, 'owner@example.com');
  const match = { service: 'rw', path: '/get-users-list' };
  await phone.services.control('POST', '/faults', { match, fault: 'status' });
  await phone.sync();
  expect(states().at(-1)).toBe('isSyncing failed');
  expect((await db.run('SELECT id FROM TOrder WHERE rwSync = 1')).rows).toContainEqual({ id: guid });
});

it('a change that is not sent does not keep the user behind the sync blocker', async () => {
  await createOrderOffline(await orderRequest(phone));
  await phone.fault('POST', '/order', { fault: 'status', status: 500, times: 2 });
  await phone.sync();
  expect(states().at(-1)).toBe('isSyncing failed');
  syncDatabase.isBlockerShown = true;
  await phone.retry();
  syncDatabase.isBlockerShown = false;
  expect(states().at(-1)).toBe('isSyncing completed');
  expect(await phone.queue()).toHaveLength(1);
  expect(await getData('syncDate')).toMatch(/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/);
});

it('a refresh shows itself, but only a whole cycle clears a failure', async () => {
  const refreshEndsWith = async (state: string) => {
    phone.said.length = 0;
    await liveToLocalGetEvent(1, phone.dispatch).catch(() => undefined);
    await vi.waitFor(() => expect(states()).toEqual(['isSyncing true', `isSyncing ${state}`]));
  };
  await createOrderOffline(await orderRequest(phone));
  await phone.fault('POST', '/order', { fault: 'status', status: 500 });
  await phone.sync();
  await refreshEndsWith('failed');
  await phone.sync();
  await refreshEndsWith('completed');
  await phone.fault('GET', '/event', { fault: 'status', status: 500 });
  await refreshEndsWith('failed');
});

it('reads on when only the ping fails, and gives up after several reads without an answer', async () => {
  const ping = vi.spyOn(network, 'current').mockReturnValue({ connected: true, reachable: false });
  await phone.sync();
  ping.mockRestore();
  expect(syncDatabase.errorUrlsMap.size).toBe(0);

  const { base } = await readAsker();
  const { signal } = new AbortController();
  const read = async (times: number) => {
    for (let done = 0; done < times; done += 1) await readOffice(`${base}/fee`, signal).catch(() => {});
  };
  await clear();
  await phone.fault('GET', '/fee', { fault: 'no-answer', times: 4 });
  await read(5);
  await phone.fault('GET', '/fee', { fault: 'no-answer', times: 100 });
  await read(20);
  expect(await requested('GET /fee')).toBe(10);
});

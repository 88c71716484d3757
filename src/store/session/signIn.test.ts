import { BulkSync, countUnsentReports } from '@field-app/report-writer/sync';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { CalendarEvent } from '@/calendar/calendarEventModel';
import { keepDetailSnapshots } from '@/calendar/keepDetailSnapshots';
import { db } from '@/database/db';
import { CREATE_ORDER_SYNC_PROCESS, TABLE_ORDER } from '@/database/schema';
import {
  fetchCompanySettingsFromLocal,
  smartInsertCompanySettings,
} from '@/database/tables/company/companySettingsTable';
import { fetchSyncs, insertSync } from '@/database/tables/syncTable';
import { ON_LOGOUT } from '@/foundation/constants/actionTypes';
import { SCHEDULED_INSPECTION } from '@/foundation/constants/appConstants';
import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { getData, setData } from '@/foundation/storage/keyValueStorage';
import * as keys from '@/foundation/storage/storageKeys';
import { fetchClientById } from '@/people/fetchClientById';
import type { PersonBody } from '@/people/personValues';
import { files } from '@/platform/files';
import { keyValue } from '@/platform/keyValue';
import { setNetwork } from '@/platform/network/index.node';
import { currentNotices, pressAlertButton } from '@/platform/notices';
import { sqlite } from '@/platform/sqlite';
import { loadUsers } from '@/session/referenceLoading';
import { tellThatSessionEnds } from '@/session/tellThatSessionEnds';
import { type AppStore, createStore } from '@/store/createStore';
import { refreshOrder } from '@/store/orders/refreshOrder';
import { savePerson } from '@/store/people/savePerson';
import { freshDatabase } from '../../../tests/support/freshDatabase';
import { completeOffline } from '../../../tests/support/reportPhone';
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
});
afterEach(async () => {
  setNetwork(null);
  await services.close();
});

const owner = { username: 'owner@example.com', password: 'password' };
const logIn = (ck = 'harborview', form = owner, forBiometrics = false) =>
  store.dispatch((dispatch) => dispatch(signIn({ ck, ...form }, forBiometrics)));

const answer = async (text: string) => {
  await vi.waitFor(() => expect(currentNotices().alert).not.toBeNull());
  const { alert } = currentNotices();
  pressAlertButton(alert!.buttons.find((button) => button.text === text)!);
  return alert!;
};
const insertWaitingOrder = () =>
  insertSync({
    intId: 42,
    id: 'order-uuid',
    tableName: TABLE_ORDER,
    uploadable: true,
    synced: false,
    process: CREATE_ORDER_SYNC_PROCESS,
  });

it('opens the session with what the first screens need', async () => {
  expect(await logIn()).toBe('signedIn');
  const state = store.getState();
  expect(state.loggedInUser).toMatchObject({ email: 'owner@example.com', isOwner: true });
  expect(state.session).toMatchObject({ username: 'owner@example.com' });
  expect(state.companyKeys.selected).toBe('harborview');
  expect(state.userPrivileges.data).toMatchObject({ OWNER: 1 });
  expect(state.usersList.data.length).toBeGreaterThan(1);
  for (const list of Object.values(state.listValues.listValues)) expect(list.length).toBeGreaterThan(0);
  expect(await getData(keys.USER_ID)).toBe(state.loggedInUser.id);
});

it('tells a refusal from a failure, and opens nothing after either', async () => {
  const sent = vi.spyOn(globalThis, 'fetch');
  expect(await logIn('harborview', { username: 'a+b@example.com', password: 'a&b=c+d e' })).toBe('refused');
  const form = new URLSearchParams(sent.mock.calls[0]?.[1]?.body as string);
  expect(Object.fromEntries(form)).toEqual({
    ck: 'harborview',
    username: 'a+b@example.com',
    password: 'a&b=c+d e',
  });

  const authorize = { method: 'POST', path: '/authorize' };
  for (const fault of [
    { match: authorize, fault: 'status', status: 200, body: { access_token: 'alone' } },
    { match: authorize, fault: 'status', status: 500, body: { message: 'Out of order' } },
    { match: authorize, fault: 'no-answer' },
    { match: { method: 'GET', path: '/me' }, fault: 'status', status: 500 },
  ]) {
    await services.control('POST', '/faults', fault);
    expect(await logIn(), JSON.stringify(fault)).toBe('failed');
  }
  expect(store.getState().session).toEqual({});
  expect(store.getState().loggedInUser).toEqual({});
});

it('asks before it discards unsent changes of another company', async () => {
  await logIn();
  await smartInsertCompanySettings([{ id: 999, key: 'ONLY_HERE' }]);
  await logIn('harborview-test');
  expect(await fetchCompanySettingsFromLocal()).not.toContainEqual(expect.objectContaining({ id: 999 }));

  await insertWaitingOrder();
  const opened = `${files.downloads}/agreement.pdf`;
  await files.writeText(opened, 'signed');
  const back = logIn();
  expect((await answer('Go back')).message).toContain('1 change made for harborview-test');
  expect(await back).toBe('withdrawn');
  expect(await getData(keys.COMPANY_KEY)).toBe('harborview-test');
  expect(await fetchSyncs()).toHaveLength(1);
  expect(await logIn('harborview-test'), 'the own company is not asked').toBe('signedIn');
  expect(await files.exists(opened)).toBe(true);

  const logged = vi.spyOn(console, 'error').mockImplementation(() => {});
  const shown = Array.from({ length: 200 }, (_, intId) => ({ type: SCHEDULED_INSPECTION, intId }));
  const writing = keepDetailSnapshots(shown as CalendarEvent[]);
  await vi.waitFor(async () => expect(await getData('inspectionDetailStorage0')).toBeTruthy());
  const over = logIn();
  await answer('Discard them');
  expect(await over).toBe('signedIn');
  expect(await files.exists(opened)).toBe(false);
  await writing;
  expect((await keyValue.keys()).filter((key) => key.includes('DetailStorage'))).toEqual([]);
  expect(logged).toHaveBeenCalledWith(expect.stringMatching(/CK:harborview-test::.*Discarded/));
  expect(await fetchSyncs()).toHaveLength(0);
});

it('knows whose changes it holds after the key-value store was lost, and sends none to the next company', async () => {
  await logIn();
  await insertWaitingOrder();
  await completeOffline('order-uuid');
  await keyValue.clear();
  expect(await logIn('harborview', { username: 'ben@example.com', password: 'password' })).toBe('signedIn');
  expect(await fetchSyncs()).toHaveLength(1);

  const discard = async () => {
    await keyValue.clear();
    const next = logIn('harborview-test');
    expect((await answer('Discard them')).message).toContain('made for harborview that');
    return next;
  };
  const reports = await sqlite.open('TarnwickDB');
  await reports.run(
    "CREATE TRIGGER stuck BEFORE DELETE ON InspectionReport BEGIN SELECT RAISE(ABORT, 'stuck'); END",
  );
  expect(await discard()).toBe('failed');
  await reports.run('DROP TRIGGER stuck');
  expect(await countUnsentReports()).toBeGreaterThan(0);
  expect(await discard()).toBe('signedIn');
  expect([await fetchSyncs(), await countUnsentReports()]).toEqual([[], 0]);
});

it('asks before it discards the changes of an old install, whose company is noted only with the reports', async () => {
  await logIn();
  await BulkSync(store.dispatch, 'Main Office', []);
  await completeOffline('order-uuid');
  await db.run('DELETE FROM Owner');
  await keyValue.remove(['companyOfLocalCopy', keys.PREVIOUS_SYNC_COMPANY_KEY]);
  const next = logIn('harborview-test');
  expect((await answer('Go back')).message).toContain('made for harborview that');
  expect(await next).toBe('withdrawn');
  expect(await countUnsentReports()).toBeGreaterThan(0);
});

it('still logs in when the database can not be read, unless nothing else says whose data it holds', async () => {
  await logIn();
  await db.run('DROP TABLE Owner');
  expect(await logIn()).toBe('signedIn');
  await keyValue.clear();
  expect(await logIn()).toBe('failed');
});

it('keeps late answers of the last company out of the data of the next', async () => {
  await logIn();
  setNetwork(true);
  const [order, other] = await services.control<{ id: string; client: string }[]>('GET', '/records/order');
  const answered = globalThis.fetch;
  const late = Promise.withResolvers<void>();
  vi.spyOn(globalThis, 'fetch').mockImplementation(async (input, init) => {
    const answer = await answered(input, init);
    if (String(input).includes('/harborview/')) await late.promise;
    return answer;
  });
  const body = { first: 'Nell', last: 'Late', email: 'late@example.com' } as PersonBody;
  const asked = [
    store.dispatch((dispatch) => dispatch(refreshOrder(order!.id))),
    fetchClientById(other!.client),
    store.dispatch((dispatch) => dispatch(savePerson('client', body))),
    loadUsers().catch(() => {}),
  ];
  await vi.waitFor(() => expect(vi.mocked(fetch).mock.calls.length).toBeGreaterThan(4));
  store.dispatch({ type: ON_LOGOUT });
  const next = logIn('smallco', { username: 'solo@example.com', password: 'password' });
  // A log-in that does not wait for these answers is over before them.
  await Promise.race([next, new Promise((resolve) => setTimeout(resolve, 1500))]);
  late.resolve();
  await Promise.all(asked);
  expect(await next).toBe('signedIn');

  const held = async (table: string) => (await db.run(`SELECT * FROM ${table}`)).rows;
  expect([await held('TOrder'), await held('Client')]).toEqual([[], []]);
  expect(await held('User')).toHaveLength(1);
});

it('leaves a sync to do for another user of the same company, who sees other appointments', async () => {
  const isDone = async () => (await getData(keys.LOGIN_SYNC_COMPLETED)) === 'completed';
  await logIn();
  setData(keys.LOGIN_SYNC_COMPLETED, 'completed');
  await logIn();
  expect(await isDone()).toBe(true);
  await logIn('harborview', { username: 'ben@example.com', password: 'password' });
  expect(await isDone()).toBe(false);
});

it('fetches everything again for a company whose data had to make room, though nobody got in there', async () => {
  await logIn();
  for (const [key, value] of Object.entries({
    [keys.LOGIN_SYNC_COMPLETED]: 'completed',
    [keys.PREVIOUS_SYNC_COMPANY_KEY]: 'harborview',
    [keys.SYNC_DATE]: '2026-05-14 10:00:00',
  }))
    setData(key, value);
  await services.control('POST', '/faults', { match: { path: '/me' }, fault: 'status', status: 500 });
  expect(await logIn('harborview-test')).toBe('failed');
  expect(await logIn()).toBe('signedIn');
  expect(await getData(keys.LOGIN_SYNC_COMPLETED)).toBe('start');
  expect(await getData(keys.SYNC_DATE)).toBeNull();
});

it('opens the phone’s own company without a connection, and no other', async () => {
  await logIn('harborview-test', owner, true);
  await logIn('harborview', owner, true);
  store = createStore();
  setNetwork(false);
  const open = (ck: string) => store.dispatch((dispatch) => dispatch(signInWithBiometrics(ck, false)));

  expect(await open('harborview-test')).toBe('failed');
  expect(store.getState().session).toEqual({});
  expect(await open('harborview')).toBe('signedIn');
  expect(store.getState().loggedInUser.email).toBe('owner@example.com');
  expect(store.getState().session.accessToken).toBeTruthy();

  setNetwork(true);
  await logIn('harborview', { username: 'anna@example.com', password: 'password' });
  expect(await open('harborview'), 'the owner would go on as Anna').toBe('failed');
  const online = store.dispatch((dispatch) => dispatch(signInWithBiometrics('harborview', true)));
  expect(await online).toBe('signedIn');
});

const renew = (times = 1) =>
  Promise.all(
    Array.from({ length: times }, () => store.dispatch((dispatch) => dispatch(validateExpireToken()))),
  );
const renewals = async () =>
  (await services.requests()).filter((line) => line.startsWith('POST') && line.includes('/authorize')).length;

it('renews the tokens once when they are due, and only a refusal ends the session', async () => {
  await logIn();
  await services.control('DELETE', '/requests');
  await renew();
  expect(await renewals(), 'not due yet').toBe(0);

  const makeDue = () =>
    setData(keys.QAV_API_ACCESS_TOKEN_RENEW_ON, dayjs().subtract(1, 'hour').format(DATETIME_FORMAT));
  const before = await getData(keys.QAV_API_ACCESS_TOKEN_KEY);
  const fail = (fault: object) =>
    services.control('POST', '/faults', { match: { path: '/authorize' }, ...fault });

  makeDue();
  for (const fault of [
    { fault: 'no-answer' },
    { fault: 'status', status: 500 },
    { fault: 'status', status: 200, body: { message: 'Welcome' } },
    { fault: 'status', status: 200, body: { access_token: 'alone' } },
  ]) {
    await fail(fault);
    await renew();
  }
  expect(await getData(keys.QAV_API_ACCESS_TOKEN_KEY)).toBe(before);
  expect(store.getState().session.accessToken).toBeTruthy();

  await services.control('DELETE', '/requests');
  await renew(2);
  expect(await renewals()).toBe(1);
  expect(await getData(keys.QAV_API_ACCESS_TOKEN_KEY)).not.toBe(before);

  makeDue();
  await fail({ fault: 'status', status: 401 });
  await renew(2);
  tellThatSessionEnds('Session Expired', 'A sync has found out, too', () => {});
  expect(store.getState().session.accessToken, 'until the user has read it').toBeTruthy();
  await answer('Okay');
  expect(store.getState().session).toEqual({});
  expect(currentNotices().alert).toBeNull();
});

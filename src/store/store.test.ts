import { isDeepStrictEqual } from 'node:util';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { insertAgent } from '@/database/tables/agentTable';
import { displayLoader, setParams } from '@/foundation/actions';
import { ON_LOGOUT, RESET_STORE } from '@/foundation/constants/actionTypes';
import { dayjs } from '@/foundation/format/dates';
import { getObjectData, setObjectData } from '@/foundation/storage/keyValueStorage';
import { APP_FEEDBACK_END_APP_TIME, PERSISTED_STATE } from '@/foundation/storage/storageKeys';
import { keyValue } from '@/platform/keyValue';
import { setNetwork } from '@/platform/network/index.node';
import * as cache from '@/store/calendar/cacheSlice';
import * as home from '@/store/calendar/homeSlices';
import * as drafts from '@/store/orders/drafts/draftSlices';
import { fetchAgentsList } from '@/store/session/referenceData';
import { freshDatabase } from '../../tests/support/freshDatabase';
import { type AppStore, createStore, restoreStore } from './createStore';
import { heldOffline } from './offlineQueue';
import { create } from './resettableStores';
import * as slices from './slices';
import type { AppThunk } from './thunks';

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout'], now: dayjs('2024-05-15 09:00').toDate() });
  vi.spyOn(console, 'info').mockImplementation(() => {});
});
afterEach(async () => {
  vi.useRealTimers();
  setNetwork(null);
  await keyValue.clear();
});

const logOut = { type: ON_LOGOUT, payload: {} };

function signIn(store: AppStore) {
  store.dispatch(slices.onCk(['acme', 'beta']));
  store.dispatch(slices.onSelectCk('beta'));
  store.dispatch(slices.onLogin({ access_token: 'secret-a', refresh_token: 'secret-r', username: 'jo' }));
  store.dispatch(slices.onUser({ id: 'u1', intId: 7, isOwner: true, denyFeeVisibility: true } as object));
}

function fill(store: AppStore) {
  const detail = { id: 'x' } as never;
  signIn(store);
  for (const action of [
    { type: 'ON_CONFIG', payload: { version: '8' } },
    displayLoader(true),
    setParams({ label: 'isSyncing', value: 'true' }),
    slices.setMessage({ reference: 'editInspection', success: true }),
    slices.onCompanySettings([{ key: 'DATE_FORMAT', value: 'd' }]),
    slices.onOfficeSettings([{ key: 'DEFAULT_DURATION', value: '90' }]),
    slices.onUserPrivileges({ OWNER: 1 }),
    slices.onFetchTitleCompanyList([detail]),
    slices.onFetchUsers([detail]),
    slices.onFetchAgentsList([detail]),
    slices.onFetchClientsList([detail]),
    slices.onRadonUsers([detail]),
    slices.fetchListValues({ option: 'STATE_LIST', data: [detail] }),
    slices.onFetchRadonDetail(detail),
    slices.onFetchInspectionDetailById(detail),
    slices.onFetchOtherEventDetail(detail),
    slices.onFetchPacDetail(detail),
    slices.onFetchAgentDetail(detail),
    slices.onFetchClientDetail(detail),
    slices.setCalendar({ selectedDate: dayjs('2024-06-01') }),
    slices.saveFastSearchFilter({ type: 'agents_filter', data: { sort: 'newest', types: [], statuses: [] } }),
    home.onFetchNextAppointment({ id: 'next' }),
    home.onFetchLastAppointment({ id: 'last' }),
    home.onFetchAppointmentCount({ range: 'Today', count: 2 }),
    cache.createRadonCache(detail),
    drafts.createOrder({ orderStep: 'OCCUPIED', data: { id: '1', title: 'Yes' } }),
    drafts.editOrder({ orderStep: 'EDIT_SETTINGS', data: { isEdit: true } }),
    drafts.createRadon({ orderStep: 'RADON_PICK_UP', data: { id: 3 } }),
    drafts.editRadon({ orderStep: 'RADON_DROP_OFF', data: { id: 4 } }),
    drafts.createAncillary({ ancillaryStep: 'ANCILLARY_ORDER', data: 41 }),
    drafts.createOtherEvent({ orderStep: 'OTHER_EVENT_DESCRIPTION', data: { eventName: 'Dentist' } }),
    drafts.sendSampleReportStep({ orderStep: 'SEND_SAMPLE_REPORT_TEMPLATE', data: { template: 't' } }),
  ])
    store.dispatch(action);
}

it('keeps only the company keys at a log-out, and nothing at a reset', () => {
  const fresh = createStore().getState();
  const store = createStore();
  const local = create(() => ({ chips: [] as string[] }));

  fill(store);
  local.setState({ chips: ['mine'] });
  const { companyKeys, ...filled } = store.getState();
  const untouched = Object.keys(filled).filter((key) =>
    isDeepStrictEqual(filled[key as never], fresh[key as never]),
  );
  expect(untouched, 'no action changes these').toEqual([
    'inspectionsCountByWeek',
    'createOrderMeta',
    'appointmentFilter',
  ]);
  expect(companyKeys).toEqual({ available: ['acme', 'beta'], selected: 'beta' });
  expect(filled.loggedInUser).not.toHaveProperty('denyFeeVisibility');

  store.dispatch(logOut);
  expect(store.getState()).toEqual({ ...fresh, companyKeys });
  expect(local.getState()).toEqual({ chips: [] });

  fill(store);
  store.dispatch({ type: RESET_STORE });
  expect(store.getState()).toEqual(fresh);
});

it('signs the user in again after a restart, until a log-out', async () => {
  const start = async () => {
    const store = createStore();
    await restoreStore(store);
    return store;
  };
  const first = await start();
  fill(first);
  const { session, loggedInUser, companyKeys } = first.getState();

  const second = await start();
  expect(second.getState()).toEqual({ ...createStore().getState(), session, loggedInUser, companyKeys });
  expect(session.accessToken).toBe('secret-a');
  expect(await keyValue.get(PERSISTED_STATE)).not.toContain('secret');

  second.dispatch(logOut);
  const third = await start();
  expect(third.getState()).toEqual({ ...createStore().getState(), companyKeys });
  expect(await getObjectData(APP_FEEDBACK_END_APP_TIME)).toBe('2024-05-15 09:00:00');

  third.dispatch({ type: RESET_STORE });
  expect((await start()).getState()).toEqual(createStore().getState());
});

it('gives fields that an older copy of the sign-in lacks their first value', async () => {
  setObjectData(PERSISTED_STATE, { companyKeys: { selected: 'acme' }, params: { params: {} } });
  const store = createStore();
  await restoreStore(store);
  expect(store.getState().companyKeys).toEqual({ available: [], selected: 'acme' });
  expect(store.getState().params.params).toEqual({ label: '', value: '' });
});

it('holds marked requests while offline and releases them in order, 200 ms apart', async () => {
  const store = createStore();
  const ran: string[] = [];
  const request = (name: string) =>
    heldOffline(name, async () => {
      ran.push(name);
      return name;
    });
  expect(await store.dispatch(request('online'))).toBe('online');

  setNetwork(false);
  for (const name of ['a', 'b', 'c', 'd']) expect(await store.dispatch(request(name))).toBeUndefined();
  await store.dispatch(async () => void ran.push('unmarked'));
  expect(ran).toEqual(['online', 'unmarked']);

  setNetwork(true);
  await vi.advanceTimersByTimeAsync(199);
  expect(ran.slice(2)).toEqual(['a']);
  await vi.advanceTimersByTimeAsync(1);
  expect(ran.slice(2)).toEqual(['a', 'b']);
  setNetwork(false);
  await vi.advanceTimersByTimeAsync(5000);
  expect(ran.slice(2)).toEqual(['a', 'b']);
  setNetwork(true);
  expect(ran.slice(2)).toEqual(['a', 'b', 'c']);

  store.dispatch(logOut);
  await vi.advanceTimersByTimeAsync(5000);
  expect(ran.slice(2)).toEqual(['a', 'b', 'c']);
});

it('drops what arrives for a session that has ended', async () => {
  const store = createStore();
  const load =
    (answer: Promise<string>): AppThunk<Promise<void>> =>
    async (dispatch) => {
      const id = await answer;
      await dispatch((inner: typeof dispatch) => inner(slices.onFetchUsers([{ id }])));
      dispatch(slices.onUserPrivileges({ OWNER: 1 }));
    };
  const answer = Promise.withResolvers<string>();
  const late = store.dispatch(load(answer.promise));
  store.dispatch(logOut);
  const loggedOut = store.getState();
  answer.resolve('u1');
  await late;
  expect(store.getState()).toBe(loggedOut);

  await store.dispatch(load(Promise.resolve('u2')));
  expect(store.getState().usersList.data).toEqual([{ id: 'u2' }]);
});

it('lists the people on the phone without a connection', async () => {
  await freshDatabase();
  await insertAgent({ id: 'a1', first: 'Ann', last: 'Lee', city: 'Reno', sendSMS: 1 });
  setNetwork(false);
  const store = createStore();
  await store.dispatch(fetchAgentsList());
  expect(store.getState().agentsList.data).toEqual([
    { id: 'a1', first: 'Ann', last: 'Lee', email: null, mobilePhone: null, sendSMS: true },
  ]);
});

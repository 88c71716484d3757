/*
 * Runs the navigation helpers against test services and a real store, while mocks stand in for the
 * navigation functions and record what would open. A test hands a helper's thunk to `open`, which
 * waits for it and gives back the route, its parameters and the alert, if one came up. Services,
 * sign-in and the office copy are set up once and shared, so tests pick their records from the
 * service's own tables. Store and mocks are new for each test, and network, cache setting and
 * faults are put back after it.
 */
import { afterAll, afterEach, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { setObjectData } from '@/foundation/storage/keyValueStorage';
import { USE_CACHE_DATA } from '@/foundation/storage/storageKeys';
import { setNetwork } from '@/platform/network/index.node';
import { currentNotices, pressAlertButton } from '@/platform/notices';
import { type AppStore, createStore } from '@/store/createStore';
import { fetchRadonDetail } from '@/store/orders/details';
import { createOrder } from '@/store/orders/drafts/draftSlices';
import type { AppThunk } from '@/store/thunks';
import { copyOffice } from '../../tests/support/phoneCopy';
import { signIn, startServices, type TestServices } from '../../tests/support/services';
import * as helpers from './navigationHelpers';

let services: TestServices;
let store: AppStore;
const navigate = vi.fn();
const replace = vi.fn();
const push = vi.fn();
/**
 * The cast lets three mocks pass for whichever navigation type a helper asks for. A helper that
 * calls anything else on it, such as `getState`, throws here.
 */
const navigation = { navigate, replace, push } as never;

beforeAll(async () => {
  services = await startServices({ now: '2026-05-14 10:00:00' });
  await signIn();
  await copyOffice();
});
beforeEach(() => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  navigate.mockReset();
  replace.mockReset();
  push.mockReset();
  store = createStore();
});
// Runs after a failed test too, so that a lost connection or a fault can't spill over into the
// next one.
afterEach(async () => {
  setNetwork(true);
  setObjectData(USE_CACHE_DATA, true);
  await services.control('DELETE', '/faults');
});
afterAll(() => services.close());

/**
 * Takes the first match. The cast hides that it is undefined when nothing matches.
 */
const record = (table: Parameters<TestServices['store']['find']>[0], where: object = {}) =>
  services.store.list(table, 'harborview', where as never)[0] as { id: string; intId: number } & Record<
    string,
    never
  >;
const radonEvent = () =>
  services.store.list('event', 'harborview').find(({ radonOrderId }) => radonOrderId) as never as {
    id: string;
    intId: number;
    radonOrderId: number;
  };

/**
 * Reads the last `navigate` call, so within one test an opening that fails would still report the
 * route of an earlier one unless the mock is reset between them. Without a call, route and params
 * are undefined, which `toEqual` treats as absent. The message is cut to 12 characters, enough to
 * tell the causes apart: "No internet " or "Something we".
 */
async function open(helper: AppThunk<Promise<void>>) {
  await store.dispatch(helper);
  expect(store.getState().loader.isLoading).toBe(false);
  const [route, params] = navigate.mock.calls.at(-1) ?? [];
  const { alert } = currentNotices();
  if (alert) pressAlertButton(alert.buttons[0]!);
  return { route, params, alert: alert && `${alert.title}: ${alert.message?.slice(0, 12)}` };
}

const inspection = (orderUUID: string) =>
  helpers.navigateToInspection(navigation, { orderUUID, orderIntId: 1, isScheduled: true, isFuture: true });
const event = ({ id, intId }: { id: string; intId: number }) => ({
  orderId: id,
  id: intId,
  isFuture: true,
  screenName: 'CalendarEventDetail',
});
/**
 * The event knows its order only by the integer `radonOrderId`, so the order is looked up by that
 * number to get the UUID the helper loads it with.
 */
function radon() {
  const found = radonEvent();
  const { id: orderUUID } = record('order', { orderId: found.radonOrderId });
  return helpers.navigateToRadon(navigation, {
    ...event(found),
    screenName: 'RadonDetails',
    orderUUID,
    isKnownRadon: true,
  });
}

it('opens an inspection from the phone, with or without a connection', async () => {
  const { id } = record('order');
  // Gives the draft something to lose; the check after the loop shows that opening an inspection
  // empties it.
  store.dispatch(createOrder({ orderStep: 'OCCUPIED', data: { id: '1' } }));
  await services.control('DELETE', '/requests');
  for (const online of [true, false]) {
    setNetwork(online);
    const { route, params, alert } = await open(inspection(id));
    expect([route, params.orderUUID, alert]).toEqual(['InspectionDetails', id, null]);
    expect(store.getState().inspectionDetailById.data?.id).toBe(id);
    // The helper starts this load without awaiting it, so it may still be under way when `open`
    // returns.
    await vi.waitFor(() => expect(store.getState().pacDetail.data?.id).toBe(id));
  }
  expect(store.getState().createOrder.filledData.OCCUPIED).toEqual({});
  // Two openings, one request: the inspection itself came from the phone both times.
  expect((await services.requests()).map((line) => line.split('?')[0])).toEqual([`GET /order/${id}`]);
});

it('does not show how another order is paid', async () => {
  const [first, second] = services.store.list('order', 'harborview');
  await open(inspection(String(first?.id)));
  await vi.waitFor(() => expect(store.getState().pacDetail.data?.id).toBe(first?.id));
  setNetwork(false);
  await open(inspection(String(second?.id)));
  // Checked without waiting: the first order's data must be gone by the time the second opening
  // ends, though nothing could be fetched to replace it.
  expect(store.getState().pacDetail.data).toBeUndefined();
});

it('opens nothing that is not found, and says why', async () => {
  const { id } = record('order');
  await open(inspection(id));
  // Otherwise `open` would report the inspection just opened as the route of the first failing
  // road.
  navigate.mockReset();
  const lost = { orderId: 'nobody', id: 1, isFuture: false, screenName: 'CalendarEventDetail' };
  // Each key is also the name the alert must use. The values are functions because every road is
  // taken twice, offline and with status 500, and needs a new thunk each time.
  const roads = {
    inspection: () => inspection('nobody'),
    radon,
    event: () => helpers.navigateToOtherEvent(navigation, lost),
    'ancillary service': () => helpers.navigateToAncillaryService(navigation, lost),
    client: () => helpers.navigateToClientScreen(navigation, record('client').id),
    agent: () => helpers.navigateToAgentScreen(navigation, record('agent').id),
  };
  for (const [what, road] of Object.entries(roads)) {
    setNetwork(false);
    expect(await open(road()), what).toEqual({ alert: `Unable to load the ${what}: No internet ` });
    setNetwork(true);
    await services.control('POST', '/faults', { match: {}, fault: 'status', status: 500, times: 9 });
    expect(await open(road()), what).toEqual({ alert: `Unable to load the ${what}: Something we` });
    await services.control('DELETE', '/faults');
  }
  // Loading a missing order must not empty the slice that the screen below still shows.
  expect(store.getState().inspectionDetailById.data?.id, 'what lies below stays').toBe(id);
});

it('opens a radon appointment with what is arranged for it, and again without a connection', async () => {
  const found = radonEvent();
  const opened = { route: 'RadonDetails', alert: null };
  expect(await open(radon())).toMatchObject(opened);
  const { data } = store.getState().radonDetail;
  expect(data).toMatchObject({ id: found.id, otherInfo: { calendarEventId: found.intId } });
  setNetwork(false);
  expect(await open(radon())).toMatchObject(opened);

  setNetwork(true);
  await services.control('DELETE', '/requests');
  // With the cache in use, a detail loaded before costs no request; with it switched off, the same
  // call sends two.
  await store.dispatch(fetchRadonDetail(found.id));
  expect(await services.requests()).toHaveLength(0);
  setObjectData(USE_CACHE_DATA, false);
  await store.dispatch(fetchRadonDetail(found.id));
  expect(await services.requests()).toHaveLength(2);
});

it('opens an event from the phone when the office does not answer', async () => {
  const { id, intId } = record('event', { orderId: 0 });
  // The event's integer id goes in as `id`, and the helper hands it on as `intId` as well.
  const road = () => helpers.navigateToOtherEvent(navigation, event({ id, intId }));
  const opened = { route: 'CalendarEventDetail', params: { orderId: id, id: intId, intId }, alert: null };
  expect(await open(road())).toMatchObject(opened);
  await services.control('POST', '/faults', { match: { path: '/event' }, fault: 'no-answer' });
  expect(await open(road())).toMatchObject(opened);
  setNetwork(false);
  expect(await open(road())).toMatchObject(opened);
});

it('opens only what was asked for last', async () => {
  const [first, second] = services.store.list('order', 'harborview');
  // Left unawaited so that the second opening overtakes it. It is awaited before the count, or a
  // late `navigate` from it could go unnoticed.
  const before = store.dispatch(inspection(String(first?.id)));
  await open(inspection(String(second?.id)));
  await before;
  expect(navigate).toHaveBeenCalledTimes(1);
  expect(navigate.mock.calls[0]?.[1].orderUUID).toBe(second?.id);
});

it('opens a person on top of others whose pages are open below', async () => {
  const [first, second] = services.store.list('agent', 'harborview').map(({ id }) => String(id));
  for (const id of [first, second]) await open(helpers.navigateToAgentScreen(navigation, String(id)));
  // Two pushes, each with its own UUID, show that the second agent did not take over the first
  // one's page.
  expect(push.mock.calls).toEqual([first, second].map((agentUUID) => ['Agent', { agentUUID }]));
});

it('leaves the form of a saved person also when the person can’t be loaded', async () => {
  const { id } = record('agent');
  await open(helpers.navigateToAgentView(navigation, { id }));
  expect(store.getState().agentDetails.data?.id).toBe(id);
  setNetwork(false);
  // The third argument asks for `replace`. The load fails offline, so the saved record itself
  // fills the slice, with nothing left of the agent opened before.
  await open(helpers.navigateToAgentView(navigation, { id: 'just created' }, true));
  expect(replace).toHaveBeenCalledWith('AgentViewScreen', { agentUUID: 'just created' });
  expect(store.getState().agentDetails.data).toEqual({ id: 'just created' });
});

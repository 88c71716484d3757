/** The office deletes services, packages and fees that orders have. */
import { afterAll, beforeEach, expect, it, vi } from 'vitest';
import { allHeldChanges } from '@/orders/offline/heldChanges';
import { FEES_ONLY_AT_OFFICE, ONLY_AT_OFFICE } from '@/orders/outcome';
import { setNetwork } from '@/platform/network/index.node';
import { currentNotices } from '@/platform/notices';
import { cancelInspection, unscheduledInspection } from '@/store/orders/changes/changeSchedule';
import { checkHeldChanges, showHeldChanges } from '@/store/orders/heldChanges';
import { getParamValue } from '@/store/slices';
import { type OrderDesk, openOrderDesk } from '../../../../tests/support/orderDesk';
import { beginOrderEdit } from './beginOrderEdit';
import { bookOrder } from './bookOrder';
import { createOrder, editOrder } from './draftSlices';
import { fillDraft } from './fillDraft';
import { saveOrderEdit } from './saveOrderEdit';

let desk: OrderDesk;
let id = '';
let orderId = 0;

beforeEach(async () => {
  await desk?.close();
  desk = await openOrderDesk();
  [{ id, orderId }] = await desk.office('order', 'orderId=1003');
  await desk.open(id);
});
afterAll(() => desk.close());

const listed = async (entity: string) =>
  (await desk.office(entity, `orderId=${orderId}`)).filter(({ deleted }) => !deleted);
/** All that the order consists of at the office. */
const ordered = async () => ({
  fees: (await listed('order-fee')).map(({ feeId, value }) => `${feeId} ${value}`),
  services: (await listed('order-service')).map(({ serviceId }) => serviceId),
  packages: (await listed('order-package')).map(({ packageId }) => packageId),
});
const atOffice = async () => (await desk.office('order', `id=${id}`))[0];
const retire = (entity: 'service' | 'package' | 'fee', name: string) =>
  desk.services.store.remove(entity, 'harborview', { name });
const begin = () => desk.store().dispatch(beginOrderEdit(id));
const save = () => desk.store().dispatch(saveOrderEdit(id));
const last = (duration: number) =>
  desk.store().dispatch(editOrder({ orderStep: 'BOOK_INSPECTION_DURATION', data: { duration } }));
function raiseFee() {
  const { dispatch, getState } = desk.store();
  const [fee, ...rest] = getState().editOrder.filledData.FEES.orderFees!;
  dispatch(
    editOrder({ orderStep: 'FEES', data: { orderFees: [{ ...fee!, selectedAmount: 999 }, ...rest] } }),
  );
}
const syncState = () => getParamValue(desk.store().getState().params.params, 'isSyncing');
async function sync() {
  setNetwork(true);
  await desk.sync();
}
/** What the strip above the page offers to show. */
async function unsent() {
  await desk.store().dispatch(checkHeldChanges());
  return getParamValue(desk.store().getState().params.params, 'heldChanges');
}
const SAVED = { success: true, message: 'Inspection successfully updated' };

it('an order keeps a retired fee, and says when its fees can’t be changed', async () => {
  const before = await ordered();
  retire('fee', 'Inspection Fee');
  for (const [mode, duration] of [
    ['online', 55],
    ['offline, before a sync', 65],
    ['offline, after a sync', 75],
  ] as const) {
    setNetwork(mode === 'online');
    await begin();
    last(duration);
    expect(await save(), mode).toEqual(SAVED);
    await sync();
    expect([await ordered(), (await atOffice()).duration, await desk.queue()]).toEqual([
      before,
      duration,
      [],
    ]);
  }
  for (const isOnline of [true, false]) {
    setNetwork(isOnline);
    await begin();
    raiseFee();
    expect(await save()).toEqual({ success: false, message: FEES_ONLY_AT_OFFICE });
    last(isOnline ? 85 : 95);
    expect(await save()).toMatchObject({
      success: true,
      message: expect.stringContaining(FEES_ONLY_AT_OFFICE),
    });
  }
  await sync();
  expect([await ordered(), (await atOffice()).duration]).toEqual([before, 95]);
});

it.each([
  ['service', 'Sewer Scope'],
  ['package', 'Complete Home'],
] as const)('an order with a retired %s is changed only at the office', async (entity, name) => {
  const before = await ordered();
  retire(entity, name);
  await sync();
  for (const isOnline of [true, false]) {
    setNetwork(isOnline);
    const begun = begin();
    expect(await desk.press('Okay')).toContain(ONLY_AT_OFFICE);
    expect(await begun).toBe(false);
  }
  setNetwork(true);
  const outcome = desk.store().dispatch(unscheduledInspection(id));
  await desk.press('Unschedule');
  expect(await outcome).toEqual({ success: false, message: ONLY_AT_OFFICE });
  expect(await ordered()).toEqual(before);
});

it('an edit waits when a service is retired meanwhile, until the user discards it', async () => {
  const before = await ordered();
  setNetwork(false);
  await begin();
  last(85);
  expect(await save()).toEqual(SAVED);
  retire('service', 'Sewer Scope');
  // a colleague moves the appointment, and the phone of who goes there must show it
  const date = '2031-05-06 13:00:00';
  desk.services.store.update('order', 'harborview', id, { date });
  await sync();
  expect([syncState(), await unsent()]).toEqual(['completed', 'new']);
  await sync();
  expect(await desk.queue()).toMatchObject([{ process: 'EDIT_ORDER', synced: 0 }]);
  expect(await desk.rows('SELECT date, duration FROM TOrder WHERE id = ?', id)).toEqual([
    { date, duration: 85 },
  ]);
  expect(await ordered()).toEqual(before);

  const telling = desk.store().dispatch(showHeldChanges());
  expect(await desk.press('Keep')).toMatch(/Tue, May 6th 1:00 PM.*no longer offers.*Duration: 85 minutes/s);
  await telling;
  expect(await unsent()).toBe('seen');
  const later = begin();
  await desk.press('Keep');
  expect(await later).toBe(false);
  const cancelling = desk.store().dispatch(cancelInspection(id));
  await desk.press('Cancel Order');
  await desk.press('Discard');
  expect(await cancelling).toEqual({ success: false, message: ONLY_AT_OFFICE });
  expect([await desk.queue(), await unsent(), desk.shown()?.duration]).toEqual([
    [],
    '',
    (await atOffice()).duration,
  ]);
  expect(await ordered()).toEqual(before);
});

it('an edit of services and fees waits through many syncs, and goes once the office offers the service again', async () => {
  const [water] = await desk.office('service', 'name=Water Quality');
  const { services } = await ordered();
  setNetwork(false);
  await begin();
  raiseFee();
  const data = desk.store().getState().editOrder.filledData.PACKAGES_AND_SERVICES;
  const selectedServices = [...data.selectedServices!, water];
  desk
    .store()
    .dispatch(editOrder({ orderStep: 'PACKAGES_AND_SERVICES', data: { ...data, selectedServices } }));
  await save();
  retire('service', 'Sewer Scope');
  retire('fee', 'Inspection Fee');
  for (const day of [1, 2, 3]) {
    await sync();
    expect([syncState(), (await desk.queue()).length], `day ${day}`).toEqual(['completed', 1]);
  }
  desk.services.store.rows("UPDATE service SET deleted = 0 WHERE name = 'Sewer Scope'");
  await sync();
  expect([await desk.queue(), (await ordered()).services]).toEqual([[], [...services, water.sid]]);
});

it('an edit can be discarded while it is pushed, also when the order has a retired fee', async () => {
  retire('fee', 'Inspection Fee');
  await sync();
  setNetwork(false);
  await begin();
  last(85);
  await save();
  retire('service', 'Sewer Scope');
  await sync();
  const telling = desk.store().dispatch(showHeldChanges());
  await desk.services.control('DELETE', '/requests');
  await desk.fault('GET', '/order', { fault: 'slow', ms: 1000 });
  const syncing = desk.sync();
  await vi.waitUntil(
    async () => (await desk.services.control<object[]>('GET', '/requests?service=office')).length,
  );
  await desk.press('Discard');
  await telling;
  await syncing;
  expect([await desk.queue(), await unsent()]).toEqual([[], '']);
});

it('services that the office has just named in the order do not count as retired', async () => {
  setNetwork(false);
  await begin();
  last(85);
  await save();
  await desk.fault('PUT', '/order', { fault: 'status', status: 200, body: { errors: ['Closed'] } });
  await desk.fault('GET', '/service', { fault: 'status', status: 200, body: [] });
  await sync();
  expect(await allHeldChanges()).toMatchObject([{ waiting: { retired: [], refusal: 'Closed' } }]);
});

it('an edit that waits for the user goes with its order', async () => {
  setNetwork(false);
  await begin();
  last(85);
  await save();
  retire('service', 'Sewer Scope');
  await sync();
  expect(await unsent()).toBe('new');
  desk.services.store.remove('order', 'harborview', { id });
  await sync();
  expect([await desk.queue(), await unsent()]).toEqual([[], '']);
});

it('an edit goes without its fees when one is retired meanwhile, and the app says so', async () => {
  const before = await ordered();
  setNetwork(false);
  await begin();
  raiseFee();
  last(85);
  await save();
  retire('fee', 'Inspection Fee');
  await sync();
  expect([await desk.queue(), (await atOffice()).duration, await ordered()]).toEqual([[], 85, before]);
  const telling = desk.store().dispatch(showHeldChanges());
  expect(await desk.press('Okay')).toMatch(/Fees Not Sent.*999/s);
  await telling;
  expect(await unsent()).toBe('');
});

it('fees that a sync leaves out while the user reads why the edit waited are told after that', async () => {
  setNetwork(false);
  await begin();
  raiseFee();
  await save();
  await desk.fault('PUT', '/order', { fault: 'status', status: 200, body: { errors: ['Closed'] } });
  await sync();
  const reading = desk.store().dispatch(showHeldChanges());
  await vi.waitUntil(() => currentNotices().alert);
  retire('fee', 'Inspection Fee');
  await sync();
  expect(await desk.press('Keep')).toContain('Closed');
  await reading;
  const telling = desk.store().dispatch(showHeldChanges());
  expect(await desk.press('Okay')).toMatch(/Fees Not Sent.*999/s);
  await telling;
  expect(await unsent()).toBe('');
});

it('a booking whose service is retired names it, and goes once others are chosen', async () => {
  const [mold] = await desk.office('service', 'name=Mold');
  const [radon] = await desk.office('service', 'name=Radon');
  const [pool] = await desk.office('service', 'name=Pool');
  const steps = {
    PROPERTY_ADDRESS: { address1: '1 Retired Way', city: 'Austin' },
    BOOK_INSPECTION_TIME: { timeSlot: { startTime: '2031-03-04 09:00:00' } },
    CUSTOMER_INFO: { first: 'Nell', last: 'Retired' },
    PACKAGES_AND_SERVICES: { selectedServices: [mold, radon] },
  };
  const { dispatch } = desk.store();
  dispatch(fillDraft(createOrder, steps));
  setNetwork(false);
  id = (await dispatch(bookOrder())).order!.id;
  // a refusal for another reason, while something else answers in the office's place
  await desk.fault('POST', '/order', { fault: 'status', status: 200, body: { errors: ['Closed'] } });
  await desk.fault('GET', '/service', { fault: 'status', status: 200, body: [], times: 2 });
  await sync();
  expect([syncState(), await unsent(), (await desk.queue()).length]).toEqual(['failed', '', 1]);
  retire('service', 'Mold');
  await sync();
  expect([syncState(), await unsent()]).toEqual(['completed', 'new']);

  const beginNamed = async () => {
    const begun = begin();
    expect(await desk.press('Keep')).toContain('no longer offers “Mold”');
    expect(await begun).toBe(true);
  };
  await beginNamed();
  last(85);
  expect((await save()).message).toContain('can’t be sent');
  await sync();
  expect(await desk.queue()).toMatchObject([{ process: 'CREATE_ORDER' }]);
  await beginNamed();
  dispatch(editOrder({ orderStep: 'PACKAGES_AND_SERVICES', data: { selectedServices: [pool] } }));
  expect(await save()).toEqual(SAVED);
  await vi.waitUntil(async () => (await desk.queue()).length === 0, 10_000);
  ({ orderId } = await atOffice());
  expect([(await ordered()).services, (await atOffice()).duration, await unsent()]).toEqual([
    [pool.sid],
    85,
    '',
  ]);
});

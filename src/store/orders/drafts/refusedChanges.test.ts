/** The office refuses what was entered offline, for reasons of its own. */
import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { setNetwork } from '@/platform/network/index.node';
import { cancelInspection } from '@/store/orders/changes/changeSchedule';
import { checkHeldChanges, showHeldChanges } from '@/store/orders/heldChanges';
import { refreshOrder } from '@/store/orders/refreshOrder';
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
beforeAll(async () => {
  desk = await openOrderDesk();
  [{ id, orderId }] = await desk.orders();
});
afterAll(() => desk.close());
beforeEach(() => desk.open(id));

const begin = () => desk.store().dispatch(beginOrderEdit(id));
const atOffice = async () => (await desk.office('order', `id=${id}`))[0];
async function save(duration: number) {
  const { dispatch } = desk.store();
  dispatch(editOrder({ orderStep: 'BOOK_INSPECTION_DURATION', data: { duration } }));
  return dispatch(saveOrderEdit(id));
}
async function saveOffline(duration: number) {
  setNetwork(false);
  await begin();
  await save(duration);
  setNetwork(true);
}
async function syncRefused(method: string, reason: string) {
  await desk.fault(method, '/order', { fault: 'status', status: 200, body: { errors: [reason] } });
  await desk.sync();
}
/** How the sync has ended, and what the strip above the page offers to show. */
async function shown() {
  await desk.store().dispatch(checkHeldChanges());
  const { params } = desk.store().getState().params;
  return [getParamValue(params, 'isSyncing'), getParamValue(params, 'heldChanges')];
}
const allSent = () => vi.waitUntil(async () => (await desk.queue()).length === 0, 10_000);

it('an edit is told with the words of the office, tried at each sync, and can be discarded', async () => {
  const before = await atOffice();
  await saveOffline(85);
  await syncRefused('PUT', 'The date is taken');
  expect(await shown()).toEqual(['completed', 'new']);
  const telling = desk.store().dispatch(showHeldChanges());
  expect(await desk.press('Keep')).toMatch(
    /refused what you entered:\n“The date is taken”.*Duration: 85 minutes/s,
  );
  await telling;
  await syncRefused('PUT', 'The date is taken');
  expect(await shown()).toEqual(['completed', 'seen']);
  // a colleague moves the appointment, and the phone of who goes there must show it
  const date = '2031-05-06 13:00:00';
  desk.services.store.update('order', 'harborview', id, { date });
  await syncRefused('PUT', 'The office is closed');
  expect(await shown()).toEqual(['completed', 'new']);
  expect(await desk.queue()).toHaveLength(1);
  expect(await desk.rows('SELECT date, duration FROM TOrder WHERE id = ?', id)).toEqual([
    { date, duration: 85 },
  ]);
  const visits = () => desk.rows('SELECT startDate FROM Event WHERE orderId = ?', orderId);
  const { scheduledDate } = before;
  for (const isPageOpen of [false, true])
    for (const [change, isOn] of [
      [{ isCancelled: true }, false],
      [{ isCancelled: false }, true],
      [{ scheduledDate: null }, false],
      [{ scheduledDate }, true],
    ] as const) {
      desk.services.store.update('order', 'harborview', id, change);
      if (isPageOpen) await desk.store().dispatch(refreshOrder(id));
      await syncRefused('PUT', 'The office is closed');
      const told = `${JSON.stringify(change)}, page open: ${isPageOpen}`;
      expect(await visits(), told).toEqual(isOn ? [{ startDate: date }] : []);
    }

  await desk.fault('PUT', '/order', { fault: 'status', status: 200, body: { errors: ['Still closed'] } });
  const cancelling = desk.store().dispatch(cancelInspection(id));
  await desk.press('Cancel Order');
  expect(await desk.press('Discard')).toContain('Still closed');
  expect(await cancelling).toMatchObject({ success: true });
  expect(await atOffice()).toMatchObject({ duration: before.duration, isCancelled: true });
  expect([await desk.queue(), await shown()]).toEqual([[], ['completed', '']]);
});

it('after a refusal and a lost answer nobody says that the office lacks the edit', async () => {
  await saveOffline(105);
  await syncRefused('PUT', 'The date is taken');
  await desk.fault('PUT', '/order', { fault: 'lost-answer' });
  await desk.sync();
  expect([await shown(), (await atOffice()).duration]).toEqual([['failed', ''], 105]);
  await desk.sync();
  expect([await desk.queue(), await shown()]).toEqual([[], ['completed', '']]);
});

it('an edit that the office takes while its user discards it is not said to be discarded', async () => {
  await saveOffline(115);
  await syncRefused('PUT', 'The date is taken');
  const telling = desk.store().dispatch(showHeldChanges());
  await desk.services.control('DELETE', '/requests');
  await desk.fault('PUT', '/order', { fault: 'slow', ms: 500 });
  const syncing = desk.sync();
  await vi.waitUntil(async () => (await desk.sent()).length > 0);
  await desk.press('Discard');
  expect(await desk.press('Okay')).toContain('may have taken');
  await Promise.all([telling, syncing]);
  expect([await desk.queue(), (await shown())[1], desk.shown()?.duration]).toEqual([[], '', 115]);
  expect((await atOffice()).duration).toBe(115);
});

it.each([true, false])(
  'an edit leaves the schedule to the office, which changes it twice (%s)',
  async (isOn) => {
    const scheduledDate = '2026-01-02 08:00:00';
    const put = (on: boolean) =>
      desk.services.store.update('order', 'harborview', id, {
        scheduledDate: on ? scheduledDate : null,
        isInProgress: !on,
      });
    put(isOn);
    await desk.sync();
    await saveOffline(isOn ? 125 : 135);
    put(!isOn);
    await desk.store().dispatch(refreshOrder(id));
    expect(Boolean(desk.shown()?.scheduledDate)).toBe(!isOn);
    put(isOn);
    await desk.sync();
    expect(await desk.queue()).toEqual([]);
    expect(await atOffice()).toMatchObject({
      isInProgress: !isOn,
      scheduledDate: isOn ? expect.any(String) : null,
    });
    put(true);
  },
);

it('an edit that is corrected goes at once', async () => {
  await saveOffline(95);
  await syncRefused('PUT', 'Too long');
  const begun = begin();
  expect(await desk.press('Keep')).toContain('“Too long”');
  expect(await begun).toBe(true);
  expect(await save(65)).toEqual({ success: true, message: 'Inspection successfully updated' });
  await allSent();
  expect([(await atOffice()).duration, (await shown())[1]]).toEqual([65, '']);
});

it('a booking waits, and goes at the next sync that the office accepts', async () => {
  const { dispatch } = desk.store();
  dispatch(
    fillDraft(createOrder, {
      PROPERTY_ADDRESS: { address1: '1 Refused Way', city: 'Austin' },
      BOOK_INSPECTION_TIME: { timeSlot: { startTime: '2031-03-04 09:00:00' } },
      CUSTOMER_INFO: { first: 'Nell', last: 'Refused' },
    }),
  );
  setNetwork(false);
  id = (await dispatch(bookOrder())).order!.id;
  setNetwork(true);
  await syncRefused('POST', 'The date is taken');
  expect(await shown()).toEqual(['completed', 'new']);
  const telling = dispatch(showHeldChanges());
  expect(await desk.press('Keep')).toMatch(/Not Booked.*1 Refused Way.*“The date is taken”/s);
  await telling;
  await desk.sync();
  expect([await desk.queue(), await shown()]).toEqual([[], ['completed', '']]);
  expect(await atOffice()).toMatchObject({ addressLine1: '1 Refused Way' });
});

import { afterAll, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { editOrderOffline } from '@/orders/offline/offlineEdit';
import { MUST_SYNC_FIRST, NO_CONNECTION, NOT_UPDATED, TRY_AGAIN } from '@/orders/outcome';
import { newOrderEdit } from '@/orders/requests/orderBody';
import { setNetwork } from '@/platform/network/index.node';
import { type OrderDesk, openOrderDesk } from '../../../../tests/support/orderDesk';
import {
  cancelInspection,
  reActivateInspection,
  scheduleInspection,
  unscheduledInspection,
} from './changeSchedule';
import { isInspectorAssigned, reassignOrder } from './reassignOrder';

let desk: OrderDesk;
let id = '';
beforeAll(async () => {
  desk = await openOrderDesk();
  [{ id }] = await desk.orders();
});
afterAll(() => desk.close());
beforeEach(() => desk.open(id));

const run = (change: typeof cancelInspection, uuid: string | undefined = id) =>
  desk.store().dispatch(change(uuid));
const agree = async (change: typeof cancelInspection, button: string) => {
  const outcome = run(change);
  await desk.press(button);
  return outcome;
};
const appointments = () =>
  desk.rows("SELECT intId FROM Event WHERE orderId = ? AND ifnull(title, '') = ''", desk.shown()!.orderId);

describe('at the office and on the phone', () => {
  it.each([
    [
      'unscheduled',
      () => agree(unscheduledInspection, 'Unschedule'),
      'Inspection successfully unscheduled.',
      { scheduledDate: '', isInProgress: 1 },
      { isCancelled: false, isScheduled: false },
    ],
    [
      'scheduled',
      () => run(scheduleInspection),
      'Order successfully scheduled!',
      undefined,
      { isCancelled: false, isScheduled: true },
    ],
    [
      'cancelled',
      () => agree(cancelInspection, 'Cancel Order'),
      'Inspection successfully cancelled.',
      { scheduledDate: '', isCancelled: 1, cancelledDate: expect.stringMatching(/^\d{4}-\d\d-\d\d \d\d:/) },
      { isCancelled: true, isScheduled: false },
    ],
    [
      're-activated',
      () => run(reActivateInspection),
      'Inspection successfully re-activated.',
      { isCancelled: 0, cancelledDate: '', canceledBy: null, isInProgress: 0 },
      { isCancelled: false, isScheduled: true },
    ],
  ])('an order is %s', async (_, change, message, body, { isCancelled, isScheduled }) => {
    expect(await change()).toEqual({ success: true, message });
    expect(await desk.sent()).toMatchObject(body ? [{ path: `/order/${id}`, body }] : []);
    if (isCancelled) expect((await desk.sent())[0]?.body.canceledBy).toBe(desk.userIntId);
    expect(desk.shown()).toMatchObject({ isCancelled });
    expect(Boolean(desk.shown()?.scheduledDate)).toBe(isScheduled);
    expect(await appointments()).toHaveLength(isScheduled ? 1 : 0);
    expect(desk.store().getState().loader.isLoading).toBe(false);
  });
});

it('an order that leaves the schedule keeps its services, also when its package has got another', async () => {
  const orderId = 1003;
  const [{ id: packed }] = await desk.office('order', `orderId=${orderId}`);
  await desk.open(packed);
  const services = async () => (await desk.office('order-service', `orderId=${orderId}`)).length;
  const before = await services();
  const [{ packageId }] = await desk.office('order-package', `orderId=${orderId}`);
  const [{ sid }] = await desk.office('service', 'name=Water Quality');
  desk.services.store.insert('package-service', 'harborview', { packageId, serviceId: sid });
  await desk.sync();
  const unscheduled = run(unscheduledInspection, packed);
  await desk.press('Unschedule');
  expect(await unscheduled).toMatchObject({ success: true });
  expect(await services()).toBe(before);
});

it('nothing is sent without the user’s word, a connection or an order', async () => {
  expect(await agree(cancelInspection, 'Never Mind')).toEqual({ success: false, message: '' });
  expect(await agree(unscheduledInspection, 'Discard')).toEqual({ success: false, message: '' });
  expect(await desk.store().dispatch(cancelInspection(undefined))).toMatchObject({ success: false });
  setNetwork(false);
  expect(await run(cancelInspection)).toEqual({ success: false, message: NO_CONNECTION });
  expect(await desk.sent()).toEqual([]);
});

it('pressed twice it asks and sends once; a lost answer is told, and the page shows what has become of it', async () => {
  await desk.fault('PUT', '/order', { fault: 'lost-answer' });
  const outcomes = [run(cancelInspection), run(cancelInspection)];
  await desk.press('Cancel Order');
  const unsure = { unanswered: true, message: expect.stringContaining('check the order') };
  expect(await Promise.all(outcomes)).toMatchObject([unsure, unsure]);
  expect(await desk.sent()).toHaveLength(1);
  expect(desk.shown()?.isCancelled).toBe(true);
  await run(reActivateInspection);
});

it.each([
  ['PUT', '/order', () => agree(cancelInspection, 'Cancel Order'), { errors: ['The date is taken'] }],
  ['PUT', '/order', () => agree(unscheduledInspection, 'Unschedule'), { error: 'The date is taken' }],
  ['PUT', '/order', () => run(reActivateInspection), { errors: ['The date is taken'] }],
  [
    'GET',
    '/mark-inspection-schedule',
    () => run(scheduleInspection),
    { status: 'error', message: 'The date is taken' },
  ],
])('a refusal is told in the words of the office: %s %s', async (method, path, change, body) => {
  await desk.fault(method, path, { fault: 'status', status: 200, body });
  expect(await change()).toEqual({ success: false, message: `${NOT_UPDATED}The date is taken` });
  expect(desk.shown()).toMatchObject({ isCancelled: false, scheduledDate: expect.any(String) });
});

it('an answer that names no order confirms no change, and refuses none', async () => {
  const inspector = { intId: -1, first: 'Ann', last: 'Lee' };
  const changes: [string, string, () => Promise<unknown>][] = [
    ['PUT', '/order', () => agree(cancelInspection, 'Cancel Order')],
    ['GET', '/mark-inspection-schedule', () => run(scheduleInspection)],
    ['GET', '/reassign-inspector', () => desk.store().dispatch(reassignOrder(id, inspector))],
  ];
  for (const [method, path, change] of changes) {
    await desk.fault(method, path, { fault: 'status', status: 200, body: {} });
    expect(await change(), path).toMatchObject({ success: false, unanswered: true });
  }
  expect(desk.shown()?.isCancelled).toBe(false);
});

it('what was changed on the phone reaches the office first, or nothing changes', async () => {
  const { addressLine1, date = '', duration } = desk.shown()!;
  const waits = { ...newOrderEdit(id), date, duration, addressLine1, city: 'Salem', scheduledDate: date };
  await editOrderOffline(waits);
  await desk.fault('PUT', '/order', { fault: 'status', status: 500 });
  expect(await agree(cancelInspection, 'Cancel Order')).toEqual({ success: false, message: MUST_SYNC_FIRST });
  expect(await desk.queue()).toMatchObject([{ process: 'EDIT_ORDER', synced: 0 }]);

  expect(await agree(cancelInspection, 'Cancel Order')).toMatchObject({ success: true });
  expect(await desk.office('order', `id=${id}`)).toMatchObject([{ city: 'Salem', isCancelled: true }]);
  await run(reActivateInspection);
});

it('an order gets another inspector, unless the office refuses', async () => {
  const inspectors = await desk.office('user', 'isInspector=true');
  const other = inspectors.find((user) => !isInspectorAssigned(desk.shown() ?? undefined, user));
  const inspector = { intId: Number(other?.intId), first: 'Ann', last: 'Lee' };
  const reassign = () => desk.store().dispatch(reassignOrder(id, inspector));
  await desk.fault('GET', '/reassign-inspector', { fault: 'status', status: 200, body: { status: 'error' } });
  expect(await reassign()).toEqual({ success: false, message: NOT_UPDATED + TRY_AGAIN });
  await vi.waitFor(() =>
    expect(console.error).toHaveBeenCalledWith(expect.stringContaining('was not changed')),
  );
  expect(isInspectorAssigned(desk.shown() ?? undefined, inspector)).toBe(false);
  expect(await reassign()).toEqual({ success: true, message: 'Inspection assigned to Ann Lee' });
  expect(isInspectorAssigned(desk.shown() ?? undefined, inspector)).toBe(true);
});

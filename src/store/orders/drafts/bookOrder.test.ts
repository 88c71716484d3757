import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import type { OrderFilledData } from '@/orders/drafts/drafts';
import { setFee, toggleCoupon } from '@/orders/fees/feeList';
import { fetchFeeList } from '@/orders/fees/getFeeSummaryV2';
import { setNetwork } from '@/platform/network/index.node';
import { newUuid } from '@/platform/uuid';
import { refreshOrder } from '@/store/orders/refreshOrder';
import { onUserPrivileges } from '@/store/slices';
import { type OrderDesk, openOrderDesk } from '../../../../tests/support/orderDesk';
import { beginOrderEdit } from './beginOrderEdit';
import { bookOrder } from './bookOrder';
import { createOrder, editOrder } from './draftSlices';
import { fillDraft } from './fillDraft';
import { saveOrderEdit } from './saveOrderEdit';

let desk: OrderDesk;
let street = '';
beforeAll(async () => {
  desk = await openOrderDesk();
});
afterAll(() => desk.close());

const draft = () => desk.store().getState().createOrder.filledData;
function enter(steps: Partial<OrderFilledData>) {
  desk.store().dispatch(fillDraft(createOrder, steps));
}
const book = () => desk.store().dispatch(bookOrder());
const atOffice = () => desk.office('order', `addressLine1=${encodeURIComponent(street)}`);
const methods = async () => (await desk.sent()).map(({ method }) => method);

beforeEach(async () => {
  await desk.open((await desk.orders())[0].id);
  street = `${newUuid().slice(0, 8)} Oak & Elm #2`;
  enter({
    PROPERTY_ADDRESS: { address1: street, address2: 'Unit 4', city: 'Austin' },
    BOOK_INSPECTION_TIME: { timeSlot: { startTime: '2031-03-04 09:00:00' } },
    CUSTOMER_INFO: { id: newUuid(), first: 'Nell', last: street },
  });
});

it('asks for fees with the whole address and the price in whole units, and offers no retired one', async () => {
  const [service] = await desk.office('service', 'name=Mold');
  enter({
    PROPERTY_INFO: { salesPrice: '$450,000.50' },
    PACKAGES_AND_SERVICES: { selectedServices: [service] },
  });
  const fees = await fetchFeeList(draft());
  expect(fees.find(({ name }) => name === 'Additional Services Fee')?.serviceAmount).toBe(120);
  expect(fees.map(({ name }) => name)).not.toContain('Pay At Close Fee-old');
  const asked = await desk.services.control<{ path: string }[]>('GET', '/requests?service=office');
  expect(asked.find(({ path }) => path === '/fee-summary-v2')).toMatchObject({
    query: `&salesPrice=450001&address1=${street}&address2=Unit 4&city=Austin&servicesIds[]=${service.id}`,
  });
});

it('a double press sends one request, and the emptied draft books nothing', async () => {
  const [booking, again] = await Promise.all([book(), book()]);
  expect(again).toBe(booking);
  expect(await atOffice()).toMatchObject([{ id: booking.order?.id, orderId: booking.order?.orderId }]);
  enter({ FEES: { orderFees: await fetchFeeList(draft()) } });
  expect(await book()).toMatchObject({ success: false });
  expect(await methods()).toEqual(['POST']);
  expect(desk.store().getState().loader.isLoading).toBe(false);
});

it.each([
  ['online', async () => {}],
  ['offline', async () => setNetwork(false)],
  [
    'offline after a sync has brought the order',
    async () => {
      await desk.sync();
      setNetwork(false);
    },
  ],
])('after a lost answer a second press %s leaves one order, as last entered', async (_, meanwhile) => {
  enter({ PROPERTY_ACCESS: { gateCode: '1' } });
  await desk.fault('POST', '/order', { fault: 'lost-answer' });
  expect(await book()).toMatchObject({ unanswered: true, message: expect.stringContaining('may be booked') });
  // the office has begun to work on it
  const [{ id, orderId }] = await atOffice();
  const [inspector] = await desk.office('user', 'email=ben@example.com');
  const work = { date: '2031-09-09 09:00:00', inspector1: inspector.intId };
  desk.services.store.update('order', 'harborview', id, work);
  const [code] = await desk.office('control-value', `orderId=${orderId}&control=Gate Code`);
  desk.services.store.update('control-value', 'harborview', code.id, { value: '2' });
  await meanwhile();
  enter({ PROPERTY_ADDRESS: { address1: street, city: 'Buda' } });
  expect(await book()).toMatchObject({ success: true });
  setNetwork(true);
  await desk.sync();
  expect(await atOffice()).toMatchObject([{ city: 'Buda', addressLine2: '', ...work }]);
  expect(await desk.office('control-value', `orderId=${orderId}`)).toMatchObject([{ value: '2' }]);
  expect(await desk.office('client', `last=${encodeURIComponent(street)}`)).toHaveLength(1);
  expect(await desk.queue()).toEqual([]);
});

it('what is changed after a booking whose visits could not be booked reaches the office', async () => {
  expect(await desk.store().dispatch(bookOrder({ hasVisits: true }))).toMatchObject({ success: true });
  enter({ BOOK_INSPECTION_TIME: { timeSlot: { startTime: '2031-06-06 14:00:00' } } });
  expect(await book()).toMatchObject({ success: true });
  expect(await atOffice()).toMatchObject([{ date: '2031-06-06 14:00:00' }]);
});

it.each([
  { status: 200, body: { message: 'Under maintenance' } },
  { status: 200, body: {} },
  { status: 404, body: { message: 'no Route matched with those values' } },
])("a gateway's answer to the second press does not book a second order: %j", async (answer) => {
  await desk.fault('POST', '/order', { fault: 'lost-answer' });
  await book();
  await desk.fault('PUT', '/order', { fault: 'status', ...answer });
  expect(await book()).toMatchObject({ unanswered: true, message: expect.stringContaining('may be booked') });
  expect(await book()).toMatchObject({ success: true });
  expect(await atOffice()).toHaveLength(1);
});

it('an order that was booked by a lost try and deleted at the office is booked anew', async () => {
  await desk.fault('POST', '/order', { fault: 'lost-answer' });
  await book();
  const [{ id }] = await atOffice();
  await desk.services.control('POST', '/act', {
    as: 'office@example.com',
    method: 'DELETE',
    path: `/order/${id}`,
  });
  // the list can't be read: the order may still be there
  await desk.fault('GET', '/orders', { fault: 'status', status: 200, body: {} });
  expect(await book()).toMatchObject({ unanswered: true });
  expect(await book()).toMatchObject({ success: false, message: expect.stringContaining('deleted') });
  expect(await book()).toMatchObject({ success: true });
  expect((await atOffice()).filter(({ deleted }) => !deleted)).toHaveLength(1);
});

it('a refusal is told in the words of the office, and the draft stays', async () => {
  await desk.fault('POST', '/order', {
    fault: 'status',
    status: 200,
    body: { errors: ['a', 'b'], error: 'c' },
  });
  expect(await book()).toEqual({ success: false, message: 'Failed to create inspection appointment:\na\nb' });
  expect(await book()).toMatchObject({ success: true });
});

it('an order that cannot be read back is booked all the same, and a sync brings it', async () => {
  const orderUUID = newUuid();
  enter({ BOOKING: { orderUUID } });
  await desk.fault('GET', `/order/${orderUUID}`, { fault: 'status', status: 500 });
  expect(await book()).toMatchObject({ success: true, order: { id: orderUUID } });
  await vi.waitUntil(
    async () => (await desk.rows('SELECT 1 FROM TOrder WHERE id = ?', orderUUID)).length,
    20_000,
  );
});

it('the phone knows the coupon of a new order at once: an offline edit keeps it', async () => {
  const fees = await fetchFeeList(draft());
  const fee = fees.find(({ name }) => name === 'Inspection Fee')!;
  const welcome = fee.coupons.find(({ name }) => name === 'Welcome')!;
  enter({ FEES: { orderFees: setFee(fees, fee.id, 400, toggleCoupon(fee.coupons, welcome.id)) } });
  const { id, orderId } = (await book()).order!;
  expect(await desk.rows('SELECT value FROM OrderCoupon WHERE orderId = ?', orderId)).toEqual([
    { value: 25 },
  ]);

  const { dispatch } = desk.store();
  // a read-back that fails for the coupons alone leaves them
  await desk.fault('GET', '/order-coupon', { fault: 'status', status: 500 });
  await dispatch(refreshOrder(id));

  setNetwork(false);
  await dispatch(beginOrderEdit(id));
  dispatch(editOrder({ orderStep: 'BOOK_INSPECTION_DURATION', data: { duration: 90 } }));
  await dispatch(saveOrderEdit(id));
  setNetwork(true);
  await desk.sync();
  expect(await atOffice()).toMatchObject([{ duration: 90, feeTotal: 400, couponTotal: 25 }]);
});

it('a title company typed in offline keeps its state, through an edit and at the office', async () => {
  const [service] = await desk.office('service', 'name=Pay at Close');
  const [state] = await desk.office('state', 'name=Ohio');
  enter({
    PACKAGES_AND_SERVICES: { selectedServices: [service] },
    PAC_COMPANY: { name: 'Buckeye Title', state: { id: state.intId, value: state.id } },
  });
  setNetwork(false);
  const { id } = (await book()).order!;
  await desk.store().dispatch(beginOrderEdit(id));
  await desk.store().dispatch(saveOrderEdit(id));
  setNetwork(true);
  await desk.sync();
  expect(await desk.office('title-company', 'name=Buckeye Title')).toMatchObject([{ stateId: state.intId }]);
});

it('nobody books without the right to', async () => {
  desk.store().dispatch(onUserPrivileges({ CREATE_INSPECTIONS: 0 }));
  expect(await book()).toMatchObject({ success: false });
  expect(await desk.press('Okay')).toContain('permission');
  expect(await methods()).toEqual([]);
});

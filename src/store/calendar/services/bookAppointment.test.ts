import { afterAll, beforeAll, beforeEach, expect, it } from 'vitest';
import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import type { OrderFilledData, RadonFilledData } from '@/orders/drafts/drafts';
import { setNetwork } from '@/platform/network/index.node';
import { bookOrder } from '@/store/orders/drafts/bookOrder';
import * as drafts from '@/store/orders/drafts/draftSlices';
import { fillDraft } from '@/store/orders/drafts/fillDraft';
import { fetchOptionListValues } from '@/store/session/referenceData';
import { type OrderDesk, openOrderDesk } from '../../../../tests/support/orderDesk';
import { bookAppointment } from './bookAppointment';

let desk: OrderDesk;
beforeAll(async () => {
  desk = await openOrderDesk();
});
afterAll(() => desk.close());
beforeEach(async () => desk.open((await desk.orders())[0].id));

const press = () => desk.store().dispatch(bookAppointment());
const draft = () => desk.store().getState().createOrder.filledData;
const visitsOf = async (orderId: number | undefined) =>
  (await desk.office('event', `radonOrderId=${orderId}`)).filter(({ deleted }) => !deleted);
async function sent() {
  const all = await desk.sent();
  await desk.services.control('DELETE', '/requests');
  return all.map(({ method, path }) => `${method} ${/radon|order/.exec(path)}`);
}

const booking = (id: number | undefined, start: string) => ({
  id,
  date: start,
  timeSlot: { startTime: start, endTime: dayjs(start).add(1, 'hour').format(DATETIME_FORMAT) },
});
const type = (steps: Partial<OrderFilledData>) => {
  desk.store().dispatch(fillDraft(drafts.createOrder, steps));
};
function fillIn(kind: string, street: string) {
  type({
    TYPE_OF_APPOINTMENT: { type: kind },
    PROPERTY_ADDRESS: { address1: street, city: 'Austin', zipcode: '78701' },
    BOOK_INSPECTION_TIME: kind === '3' ? {} : booking(undefined, '2040-05-02 09:00:00'),
  });
  const visits: Partial<RadonFilledData> = {
    RADON_DROP_OFF: booking(1, '2040-05-01 09:00:00'),
    RADON_PICK_UP: booking(2, '2040-05-04 09:00:00'),
  };
  desk.store().dispatch(fillDraft(drafts.createRadon, visits));
}

it('books the order, then its visits; a press after a failure sends only the rest', async () => {
  const [other] = await visitsOf(1008);
  const abandoned = { request: {}, startDate: other.startDate, marks: {}, eventIntId: other.intId };
  const SENT = { RADON_DROP_OFF: abandoned };
  desk.store().dispatch(drafts.createAncillary({ ancillaryStep: 'SENT', data: SENT }));
  fillIn('2', '1 Radon Road');

  await desk.fault('POST', '/order', { fault: 'status', status: 200, body: { errors: ['full'] } });
  expect((await press()).message).toMatch(/full$/);
  await desk.fault('POST', '/radon', { fault: 'status', status: 200, body: { errors: ['no kit'] } });
  const { message, order: none } = await press();
  expect([message, none]).toEqual([
    'Failed to create Radon drop off appointment:\nno kit\nThe order itself is booked.',
    undefined,
  ]);
  await sent();

  type({ PROPERTY_INFO: { sqft: '900' } });
  const { order } = await press();
  expect(await sent()).toEqual(['POST radon', 'POST radon', 'PUT order']);
  expect(await desk.office('order', 'addressLine1=1 Radon Road')).toMatchObject([
    { orderId: order?.orderId, date: '2040-05-02 09:00:00', squareFeet: '900' },
  ]);
  expect(await visitsOf(order?.orderId)).toMatchObject([
    { startDate: '2040-05-01 09:00:00' },
    { startDate: '2040-05-04 09:00:00' },
  ]);
  expect(await visitsOf(1008)).toContainEqual(expect.objectContaining({ id: other.id }));
  expect(draft().PROPERTY_ADDRESS).toEqual({});
});

it('radon alone takes place at its drop-off, also when that is moved after a refusal; offline nothing is booked', async () => {
  await desk.store().dispatch(fetchOptionListValues());
  fillIn('3', '2 Radon Road');
  setNetwork(false);
  expect((await press()).success).toBe(false);
  expect(await desk.queue()).toEqual([]);
  setNetwork(true);
  await desk.fault('POST', '/radon', { fault: 'status', status: 200, body: { errors: ['no kit'] } });
  await press();
  const atOffice = async () => (await desk.office('order', 'addressLine1=2 Radon Road'))[0];
  const dateAtOffice = async () => (await atOffice()).date;
  expect(await dateAtOffice()).toBe('2040-05-01 09:00:00');
  const later = booking(1, '2040-05-02 10:00:00');
  desk.store().dispatch(drafts.createRadon({ orderStep: 'RADON_DROP_OFF', data: later }));
  const { order } = await press();
  expect(await sent()).toEqual(['POST order', 'POST radon', 'POST radon', 'POST radon', 'PUT order']);
  expect([order?.orderDate, await dateAtOffice()]).toEqual(Array(2).fill('2040-05-02 10:00:00'));
  const visits = await visitsOf(order?.orderId);
  expect(visits).toHaveLength(2);
  // no inspection besides, and the confirmation shows the drop-off
  expect(await atOffice()).toMatchObject({ duration: 0 });
  expect(order).toMatchObject({
    relatedEventDate: '2040-05-02 10:00:00',
    radonAppointmentTypeId: visits[0].radonAppointmentTypeId,
  });
});

it('the form, which has no radon, books the inspection alone and leaves no draft behind', async () => {
  fillIn('2', '4 Radon Road');
  expect((await desk.store().dispatch(bookOrder())).order?.orderDate).toBe('2040-05-02 09:00:00');
  expect(await sent()).toEqual(['POST order']);
  expect(draft()).toMatchObject({ PROPERTY_ADDRESS: {}, TYPE_OF_APPOINTMENT: {} });
});

it('an order for which the user no longer wants radon loses the visit that was booked', async () => {
  fillIn('2', '3 Radon Road');
  await desk.fault('POST', '/radon', { fault: 'lost-answer' });
  await press();
  const [{ orderId }] = await desk.office('order', 'addressLine1=3 Radon Road');
  expect(await visitsOf(orderId)).toHaveLength(1);
  type({ TYPE_OF_APPOINTMENT: { type: '1' } });
  expect((await press()).order?.orderId).toBe(orderId);
  expect(await visitsOf(orderId)).toEqual([]);
});

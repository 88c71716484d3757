import { afterAll, beforeAll, beforeEach, expect, it } from 'vitest';
import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import type { RadonFilledData } from '@/orders/drafts/drafts';
import { setNetwork } from '@/platform/network/index.node';
import { beginRadonEdit } from '@/store/calendar/events/beginEventEdit';
import { beginOrderEdit } from '@/store/orders/drafts/beginOrderEdit';
import * as drafts from '@/store/orders/drafts/draftSlices';
import { fillDraft } from '@/store/orders/drafts/fillDraft';
import { saveOrderEdit } from '@/store/orders/drafts/saveOrderEdit';
import { type OrderDesk, openOrderDesk } from '../../../../tests/support/orderDesk';
import { attachOrder } from './attachedOrder';
import { bookAncillaryService, bookRadon } from './bookService';
import { saveRadonEdit } from './saveRadonEdit';

let desk: OrderDesk;
beforeAll(async () => {
  desk = await openOrderDesk();
});
afterAll(() => desk.close());
beforeEach(async () => desk.open((await desk.orders())[0].id));

const state = () => desk.store().getState();
const dispatch = ((action: never) => desk.store().dispatch(action)) as ReturnType<
  OrderDesk['store']
>['dispatch'];
const orderOf = async (orderId: number) => (await desk.office('order', `orderId=${orderId}`))[0];
const eventsOf = async (query: string) =>
  (await desk.office('event', query)).filter(({ deleted }) => !deleted);
const act = (method: string, path: string, body: object) =>
  desk.services.control('POST', '/act', { as: 'owner@example.com', method, path, body });
async function sent() {
  const all = await desk.sent();
  await desk.services.control('DELETE', '/requests');
  return all.map(({ method, path }) => `${method} ${/radon|order|event/.exec(path)}`);
}

const booking = (id: number | undefined, start: string) => ({
  id,
  date: start,
  timeSlot: { startTime: start, endTime: dayjs(start).add(1, 'hour').format(DATETIME_FORMAT) },
});
function writeRadon(entries: Partial<RadonFilledData>, write = drafts.createRadon) {
  dispatch(fillDraft(write, entries));
}
async function attach(orderId: number, service = 'Radon', otherService = '') {
  dispatch(drafts.createAncillary({ ancillaryStep: 'ANCILLARY_SERVICE', data: { service, otherService } }));
  return dispatch(attachOrder(await orderOf(orderId)));
}
async function radonOn(orderId: number) {
  expect((await attach(orderId)).success).toBe(true);
  writeRadon({
    RADON_DROP_OFF: booking(1, '2040-05-01 23:30'),
    RADON_PICK_UP: booking(2, '2040-05-04 09:00'),
  });
}
function raiseFee(slice: 'createOrder' | 'editOrder') {
  const [first, ...rest] = state()[slice].filledData.FEES.orderFees ?? [];
  const orderFees = [{ ...first!, selectedAmount: first!.selectedAmount + 10 }, ...rest];
  dispatch(
    (slice === 'editOrder' ? drafts.editOrder : drafts.createOrder)({
      orderStep: 'FEES',
      data: { orderFees },
    }),
  );
}

it('each further press sends only what the office has not taken, and books a changed visit anew', async () => {
  await radonOn(1013);
  await desk.fault('POST', '/radon', { fault: 'lost-answer' });
  expect((await dispatch(bookRadon())).message).toMatch(/^Failed to create Radon drop off/);
  await desk.fault('POST', '/radon', { fault: 'status', status: 200, body: { errors: ['a', 'b'] } });
  expect((await dispatch(bookRadon())).message).toBe('Failed to create Radon pick up appointment:\na\nb');
  await desk.fault('PUT', '/order', { fault: 'status', status: 500 });
  expect((await dispatch(bookRadon())).message).toMatch(/^Failed to update radon fees:\n.*\n.*are saved/);
  await sent();
  expect((await dispatch(bookRadon())).success).toBe(true);
  expect(await sent()).toEqual(['PUT order']);

  writeRadon({ RADON_PICK_UP: booking(2, '2040-05-05 09:00') });
  await dispatch(bookRadon());
  expect(await sent()).toEqual(['DELETE radon', 'POST radon', 'PUT order']);
  const ends = (await eventsOf('radonOrderId=1013')).map(({ endDate }) => endDate);
  expect(ends.sort()).toEqual(['2040-05-02 00:30:00', '2040-05-05 10:00:00']);

  await radonOn(1014);
  await dispatch(bookRadon());
  expect(await eventsOf('radonOrderId=1013')).toEqual([]);
  expect(await eventsOf('radonOrderId=1014')).toHaveLength(2);
});

it('a visit whose day has passed since it was chosen is not booked, nor the other one', async () => {
  await radonOn(1012);
  await sent();
  writeRadon({ RADON_DROP_OFF: booking(1, dayjs().subtract(1, 'day').format(DATETIME_FORMAT)) });
  expect((await dispatch(bookRadon())).message).toMatch(/^Failed to create Radon drop off.*\n.*has passed/);
  expect(await sent()).toEqual([]);
});

it('an unscheduled order stays so, with its client and its duration of 0', async () => {
  const { id } = await orderOf(1004);
  await act('PUT', `/order/${id}`, { duration: 0 });
  const [before, clients] = [await orderOf(1004), await desk.office('client')];
  await radonOn(1004);
  expect((await dispatch(bookRadon())).success).toBe(true);
  expect(await orderOf(1004)).toMatchObject({
    scheduledDate: before.scheduledDate,
    client: before.client,
    date: before.date,
    duration: 0,
  });
  expect(await desk.office('client')).toHaveLength(clients.length);
});

it.each(['office', 'phone'])(
  'saved at the %s, the order changes only where the user changed it',
  async (source) => {
    const before = await orderOf(1017);
    await radonOn(1017);
    raiseFee('createOrder');
    await act('PUT', `/order/${before.id}`, { city: source });
    if (source === 'phone') {
      setNetwork(false);
      await dispatch(beginOrderEdit(before.id));
      dispatch(drafts.editOrder({ orderStep: 'BOOK_INSPECTION_DURATION', data: { duration: 45 } }));
      await dispatch(saveOrderEdit(before.id));
      setNetwork(true);
    }
    expect((await dispatch(bookRadon())).success).toBe(true);
    const duration = source === 'phone' ? 45 : before.duration;
    await expect
      .poll(() => orderOf(1017), { timeout: 20_000 })
      .toMatchObject({ city: source, duration, date: before.date, feeTotal: before.feeTotal + 10 });
  },
);

it('a failed copy leaves no order attached; another service ends radon, another order its visits', async () => {
  await radonOn(1015);
  await attach(1015, 'Other', 'radon test');
  expect(state().editRadon.filledData.EDIT_SETTINGS).toEqual({ isRadon: false });
  expect(state().createRadon.filledData.RADON_DROP_OFF.id).toBe(1);
  await desk.fault('GET', '/coupon', { fault: 'status', status: 500 });
  expect((await attach(1016)).success).toBe(false);
  expect((await dispatch(bookRadon())).success).toBe(false);
  await attach(1016);
  expect(state().createRadon.filledData.RADON_DROP_OFF).toEqual({});
  expect(await sent()).toEqual([]);
});

it('a service whose answer was lost is booked once, under its whole name, and none on a day that is over', async () => {
  await attach(1015, 'Other', 'Pool & Spa');
  const choose = (start: string) =>
    dispatch(drafts.createAncillary({ ancillaryStep: 'ANCILLARY_DATE', data: booking(undefined, start) }));
  choose(dayjs().subtract(1, 'day').format(DATETIME_FORMAT));
  expect((await dispatch(bookAncillaryService())).message).toMatch(/has passed/);
  choose('2040-05-01 09:30');
  await desk.fault('GET', '/create-ancillary-service', { fault: 'lost-answer' });
  expect((await dispatch(bookAncillaryService())).unanswered).toBe(true);
  expect((await dispatch(bookAncillaryService())).success).toBe(true);
  expect((await eventsOf('orderId=1015')).filter(({ title }) => title)).toMatchObject([
    { title: 'Pool & Spa', startDate: '2040-05-01 09:30:00' },
  ]);
});

it('another service takes the place of what a failed press has booked, but not of saved visits', async () => {
  const standing = async () =>
    `${(await eventsOf('orderId=1016&title=Consulting')).length} service, ${(await eventsOf('radonOrderId=1016')).length} visits`;
  async function bookConsulting() {
    await attach(1016, 'Consulting');
    const data = booking(undefined, '2040-05-01 09:30');
    dispatch(drafts.createAncillary({ ancillaryStep: 'ANCILLARY_DATE', data }));
    return dispatch(bookAncillaryService());
  }
  await radonOn(1016);
  await desk.fault('POST', '/radon', { fault: 'lost-answer' });
  await dispatch(bookRadon());
  expect(await standing()).toBe('0 service, 1 visits');
  await desk.fault('GET', '/create-ancillary-service', { fault: 'lost-answer' });
  await bookConsulting();
  expect(await standing()).toBe('1 service, 0 visits');
  await radonOn(1016);
  await desk.fault('PUT', '/order', { fault: 'status', status: 500 });
  expect((await dispatch(bookRadon())).message).toMatch(/are saved/);
  expect(await standing()).toBe('0 service, 2 visits');
  expect((await bookConsulting()).success).toBe(true);
  expect(await standing()).toBe('1 service, 2 visits');
});

it('a moved visit keeps its owner and its contact, and saves the order only for changed fees', async () => {
  const order = await orderOf(1008);
  const [visit] = await eventsOf('radonOrderId=1008&radonAppointmentTypeId=3');
  await dispatch(beginRadonEdit(visit.id, order.id));
  // as for an owner who is no radon user
  writeRadon({ RADON_DROP_OFF: booking(1, '2040-05-01 09:00'), RADON_DROP_OFF_USER: {} }, drafts.editRadon);
  expect((await dispatch(saveRadonEdit())).message).toBe('Radon successfully updated');
  expect(await sent()).toEqual(['PUT event']);
  expect(await eventsOf(`id=${visit.id}`)).toMatchObject([
    { ownerId: visit.ownerId, radonAppointmentTypeId: 3, startDate: '2040-05-01 09:00:00' },
  ]);
  expect(await desk.office('radon', `calendarEventId=${visit.intId}`)).toMatchObject([
    { contactOtherName: 'Mary Ann Smith' },
  ]);
  raiseFee('editOrder');
  await dispatch(saveRadonEdit());
  expect((await orderOf(1008)).feeTotal).toBe(order.feeTotal + 10);
});

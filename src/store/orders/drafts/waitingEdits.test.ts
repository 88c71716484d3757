/** What waits on the phone reaches the office as it was entered, and leaves alone what others have changed. */
import { afterAll, beforeEach, expect, it, vi } from 'vitest';
import { setData } from '@/foundation/storage/keyValueStorage';
import { USER_ID } from '@/foundation/storage/storageKeys';
import type { OrderFilledData } from '@/orders/drafts/drafts';
import { processOfflineDeleteOrder } from '@/orders/offline/deleteOrderLocally';
import { officeOrderRequest } from '@/orders/offline/officeOrderRequest';
import { editOrderOffline } from '@/orders/offline/offlineEdit';
import { fieldsOf } from '@/orders/offline/orderFields';
import { bodyOf, valuesOf } from '@/people/personValues';
import { setNetwork } from '@/platform/network/index.node';
import { newUuid } from '@/platform/uuid';
import { checkHeldChanges, showHeldChanges } from '@/store/orders/heldChanges';
import { refreshQuietly } from '@/store/orders/orderExtras';
import { savePerson } from '@/store/people/savePerson';
import { fetchClientsList } from '@/store/session/referenceData';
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

type Steps = Partial<OrderFilledData>;
/** Edits the order on the phone; the steps may depend on the draft. */
async function edit(change: Steps | ((draft: OrderFilledData) => Steps), uuid = id) {
  const { dispatch, getState } = desk.store();
  setNetwork(false);
  await dispatch(beginOrderEdit(uuid));
  const draft = getState().editOrder.filledData;
  dispatch(fillDraft(editOrder, typeof change === 'function' ? change(draft) : change));
  expect(await dispatch(saveOrderEdit(uuid))).toMatchObject({ success: true });
}
const lasting = (duration: number): Steps => ({ BOOK_INSPECTION_DURATION: { duration } });
const at = (startTime: string): Steps => ({ BOOK_INSPECTION_TIME: { timeSlot: { startTime } } });
async function book(steps: Steps) {
  const { dispatch } = desk.store();
  setNetwork(false);
  const address = { PROPERTY_ADDRESS: { address1: '1 Waiting Way', city: 'Austin' } };
  const customer = { CUSTOMER_INFO: { first: 'Nell', last: 'Waiting' } };
  dispatch(fillDraft(createOrder, { ...address, ...customer, ...at('2031-03-04 09:00:00'), ...steps }));
  return (await dispatch(bookOrder())).order!.id;
}
async function sync() {
  setNetwork(true);
  await desk.sync();
}
const syncRefused = async (reason: string) => {
  await desk.fault('PUT', '/order', { fault: 'status', status: 200, body: { errors: [reason] } });
  await sync();
};
/** At some hours the first of them is the one that is edited. */
const anotherOrder = async () => (await desk.orders()).find((order) => order.id !== id)!;
const colleague = (body: object, path = `/order/${id}`) =>
  desk.services.control('POST', '/act', { as: 'office@example.com', method: 'PUT', path, body });
const retire = (entity: string, name: string) => desk.services.store.remove(entity, 'harborview', { name });
const atOffice = async (uuid = id) => (await desk.office('order', `id=${uuid}`))[0];
const listed = async (entity: string, key: string, of = orderId) =>
  (await desk.office(entity, `orderId=${of}`))
    .filter(({ deleted }) => !deleted)
    .map((record) => record[key])
    .sort();
/** Looks at what can't be sent, and presses these buttons. Gives what the user has read. */
async function show(...buttons: string[]) {
  const telling = desk.store().dispatch(showHeldChanges());
  const texts: string[] = [];
  for (const button of buttons) texts.push(await desk.press(button));
  await telling;
  return texts.join('\n');
}
async function strip() {
  await desk.store().dispatch(checkHeldChanges());
  return getParamValue(desk.store().getState().params.params, 'heldChanges');
}

it('an edit of the duration sends nothing else, whatever the office replaces, raises and retires meanwhile', async () => {
  await edit(lasting(85));
  const { services } = desk;
  const [agent] = await desk.office('agent', 'isActive=true');
  const [fee] = await desk.office('order-fee', `orderId=${orderId}`);
  services.store.update('order', 'harborview', id, { buyersAgent: agent.id, date: '2031-09-09 09:00:00' });
  services.store.update('order-fee', 'harborview', fee.id, { value: 999 });
  for (const { couponId } of await desk.office('order-coupon', `orderId=${orderId}`))
    services.store.remove('coupon', 'harborview', { intId: couponId });
  const { orderTypeId } = await atOffice();
  services.store.remove('order-type', 'harborview', { intId: orderTypeId });
  const parts = async () => [await listed('order-fee', 'value'), await listed('order-coupon', 'couponId')];
  const before = await parts();
  // one sync only brings the changes to the phone
  await desk.fault('GET', `/order/${id}`, { fault: 'status', status: 500 });
  await sync();
  await sync();
  const expected = { duration: 85, buyersAgent: agent.id, date: '2031-09-09 09:00:00', orderTypeId };
  expect(await atOffice()).toMatchObject(expected);
  expect([await parts(), await desk.queue(), await strip()]).toEqual([before, [], '']);
});

it('an order that gets its time offline is sent once, and stays scheduled while its page is open', async () => {
  const offSchedule = { scheduledDate: null, isInProgress: true };
  desk.services.store.update('order', 'harborview', id, offSchedule);
  await sync();
  await edit(({ FEES: { orderFees: [fee, ...rest] = [] } }) => ({
    ...at('2031-03-04 09:00:00'),
    FEES: { orderFees: [{ ...fee!, selectedAmount: 999 }, ...rest] },
  }));
  setNetwork(true);
  await desk.services.control('DELETE', '/requests');
  const refresh = () => desk.store().dispatch(refreshQuietly(id, new AbortController().signal));
  await refresh();
  const shown = desk.shown();
  await refresh();
  expect(desk.shown()).toBe(shown);
  expect(shown).toMatchObject({ date: '2031-03-04 09:00:00', scheduledDate: expect.any(String) });
  await desk.fault('PUT', '/order', { fault: 'slow', ms: 300 });
  const syncing = desk.sync();
  await vi.waitUntil(async () => (await desk.sent()).length > 0);
  await refresh();
  await syncing;
  await sync();
  expect(await desk.sent()).toHaveLength(1);
  expect(await atOffice()).toMatchObject({ date: '2031-03-04 09:00:00', isInProgress: false });
});

it('who sets a refused time back has changed nothing: the new time of a colleague stays', async () => {
  const { date } = await atOffice();
  await edit(at('2031-03-04 09:00:00'));
  await syncRefused('The date is taken');
  await colleague({ date: '2031-09-09 09:00:00' });
  const { dispatch } = desk.store();
  const begun = dispatch(beginOrderEdit(id));
  await desk.press('Keep');
  await begun;
  dispatch(fillDraft(editOrder, at(date)));
  await dispatch(saveOrderEdit(id));
  await vi.waitUntil(async () => (await desk.queue()).length === 0, 10_000);
  expect([(await atOffice()).date, await strip()]).toEqual(['2031-09-09 09:00:00', '']);
});

it('a retired service that is left out is named, and takes no service of a colleague with it', async () => {
  const [water] = await desk.office('service', 'name=Water Quality');
  const before = await listed('order-service', 'serviceId');
  const all = await desk.office('service');
  const theirs = all.find(({ sid, name }) => !before.includes(sid) && name !== water.name);
  await edit(({ PACKAGES_AND_SERVICES: chosen }) => ({
    PACKAGES_AND_SERVICES: { ...chosen, selectedServices: [...(chosen.selectedServices ?? []), water] },
  }));
  retire('service', 'Water Quality');
  // this sync does not send it, and removes the service from the phone
  await desk.fault('GET', `/order/${id}`, { fault: 'status', status: 500 });
  await sync();
  await sync();
  desk.services.store.insert('order-service', 'harborview', { orderId, serviceId: theirs.sid });
  expect(await show('Send Without It')).toMatch(/no longer offers “Water Quality”.*Packages & Services: /s);
  await vi.waitUntil(async () => (await desk.queue()).length === 0, 10_000);
  expect(await listed('order-service', 'serviceId')).toEqual([...before, theirs.sid].sort());
});

it('"Discard" lists all that it drops, and leaves no trace of it', async () => {
  const client = async () => (await desk.office('client', `id=${(await atOffice()).client}`))[0];
  const other = await anotherOrder();
  desk.services.store.update('order', 'harborview', other.id, { client: (await atOffice()).client });
  await sync();
  const before = await client();
  await edit(({ CUSTOMER_INFO }) => ({
    CUSTOMER_INFO: { ...CUSTOMER_INFO, mobilePhone: '5125550199' },
    ...at('2031-03-04 09:00:00'),
  }));
  await colleague({ date: '2031-09-09 09:00:00' });
  await syncRefused('Closed');
  const begun = desk.store().dispatch(beginOrderEdit(id));
  await desk.press('Keep');
  await begun;
  const { PROPERTY_ACCESS } = desk.store().getState().editOrder.filledData;
  setNetwork(false);
  desk.store().dispatch(fillDraft(editOrder, { PROPERTY_ACCESS: { ...PROPERTY_ACCESS, gateCode: '4711' } }));
  await desk.store().dispatch(saveOrderEdit(id));
  await syncRefused('Still closed');
  await edit(lasting(85), other.id);
  expect(await show('Discard')).toMatch(/(?=.*Date: Tue, Mar 4th)(?=.*5125550199)(?=.*Gate Code: 4711)/s);
  expect(await desk.rows('SELECT date FROM TOrder WHERE id = ?', id)).toEqual([
    { date: '2031-09-09 09:00:00' },
  ]);
  expect(await desk.rows('SELECT startDate FROM Event WHERE orderId = ?', orderId)).toMatchObject([
    { startDate: '2031-09-09 09:00:00' },
  ]);
  expect(await desk.rows('SELECT * FROM OrderControl WHERE orderId = ? AND value = 4711', orderId)).toEqual(
    [],
  );
  expect(await desk.rows('SELECT mobilePhone FROM Client WHERE id = ?', before.id)).toEqual([
    { mobilePhone: before.mobilePhone },
  ]);
  await sync();
  expect([(await client()).mobilePhone, (await atOffice(other.id)).duration]).toEqual([
    before.mobilePhone,
    85,
  ]);
  expect(await desk.rows('SELECT * FROM WaitingOrder')).toEqual([]);
});

it('two orders may each change something else of one client', async () => {
  const { id: other } = await anotherOrder();
  const { client } = await atOffice();
  desk.services.store.update('order', 'harborview', other, { client });
  await sync();
  const change = (person: object, uuid: string) =>
    edit(({ CUSTOMER_INFO }) => ({ CUSTOMER_INFO: { ...CUSTOMER_INFO, ...person } }), uuid);
  await change({ mobilePhone: '5125550199' }, id);
  await change({ email: 'new@example.com' }, other);
  await edit(lasting(95), id);
  await change({ first: 'Zoe' }, other);
  // the first one goes last
  await desk.fault('PUT', `/order/${id}`, { fault: 'status', status: 500 });
  await sync();
  await sync();
  expect(await desk.office('client', `id=${client}`)).toMatchObject([
    { first: 'Zoe', email: 'new@example.com', mobilePhone: expect.stringMatching(/0199$/) },
  ]);
});

it('people from the lists keep what the office has corrected of them, also with a change of the user', async () => {
  const { client, buyersAgent } = await atOffice();
  const { id: other } = await anotherOrder();
  await colleague({ sendSMS: true }, `/agent/${buyersAgent}`);
  await sync();
  // as the list and the steps have them
  const rows = 'SELECT id, first, last, email, mobilePhone, sendSMS FROM Client WHERE id = ?';
  const [listed] = (await desk.rows(rows, client)) as OrderFilledData['CUSTOMER_INFO'][];
  const buyer = { id: buyersAgent, first: '', last: '', email: '', phone: '', sendSMS: true };
  const AGENT_INFO = { addAgentToInspection: 'Yes', buyer } as const;
  const uuid = await book({ CUSTOMER_INFO: { ...listed }, AGENT_INFO });
  await edit({ CUSTOMER_INFO: { ...listed, last: 'Newly' } }, other);
  const corrected = { mobilePhone: '5125550155', email: 'newer@example.com' };
  await colleague(corrected, `/client/${client}`);
  await colleague({ sendSMS: false }, `/agent/${buyersAgent}`);
  await sync();
  expect(await desk.office('client', `id=${client}`)).toMatchObject([
    { first: listed?.first, last: 'Newly', ...corrected },
  ]);
  expect(await desk.office('agent', `id=${buyersAgent}`)).toMatchObject([{ sendSMS: false }]);
  expect(await atOffice(uuid)).toMatchObject({ client, buyersAgent });
  expect(await atOffice(other)).toMatchObject({ client });
});

it('a client who was chosen before a sync has brought his new number keeps that', async () => {
  const { client } = await atOffice();
  const { dispatch, getState } = desk.store();
  await dispatch(fetchClientsList());
  const chosen = getState().clientsList.data.find((person) => person.id === client);
  await colleague({ mobilePhone: '5125550155' }, `/client/${client}`);
  await sync();
  await book({ CUSTOMER_INFO: { ...chosen, email: 'new@example.com' } as OrderFilledData['CUSTOMER_INFO'] });
  await sync();
  expect(await desk.office('client', `id=${client}`)).toMatchObject([
    { email: 'new@example.com', mobilePhone: expect.stringMatching(/0155$/) },
  ]);
});

it('a client’s number that was entered since a booking had no answer stays when that is pressed again', async () => {
  const { dispatch } = desk.store();
  const rows = 'SELECT id, first, last, email, mobilePhone FROM Client WHERE id = ?';
  const [listed] = (await desk.rows(rows, (await atOffice()).client)) as OrderFilledData['CUSTOMER_INFO'][];
  const address = { PROPERTY_ADDRESS: { address1: '1 Waiting Way', city: 'Austin' } };
  dispatch(
    fillDraft(createOrder, { ...address, CUSTOMER_INFO: { ...listed }, ...at('2031-03-04 09:00:00') }),
  );
  await desk.fault('POST', '/order', { fault: 'status', status: 500 });
  expect(await dispatch(bookOrder())).toMatchObject({ unanswered: true });
  await edit(({ CUSTOMER_INFO }) => ({ CUSTOMER_INFO: { ...CUSTOMER_INFO, mobilePhone: '5125550199' } }));
  await dispatch(bookOrder());
  await sync();
  expect(await desk.office('client', `id=${listed?.id}`)).toMatchObject([
    { mobilePhone: expect.stringMatching(/0199$/) },
  ]);
});

it('of several orders that wait for one client, the last word on him counts, whichever is sent last', async () => {
  const typed = { id: newUuid(), first: 'Nora', last: 'Newly', email: 'n@example.com', mobilePhone: '' };
  const first = await book({ CUSTOMER_INFO: typed });
  await book({ CUSTOMER_INFO: { ...typed, email: 'm@example.com' } });
  await edit(({ CUSTOMER_INFO }) => ({ CUSTOMER_INFO: { ...CUSTOMER_INFO, last: 'Newest' } }), first);
  await sync();
  expect(await desk.office('client', `id=${typed.id}`)).toMatchObject([
    { first: 'Nora', last: 'Newest', email: 'm@example.com' },
  ]);
});

it('a client who was typed for a deleted booking comes whole with the next one, also under another name', async () => {
  const typed = { id: newUuid(), first: 'Nora', last: 'Newly', email: 'n@example.com', mobilePhone: '' };
  await processOfflineDeleteOrder({ id: await book({ CUSTOMER_INFO: typed }) });
  await book({ CUSTOMER_INFO: { ...typed, first: 'Nina' } });
  await sync();
  expect(await desk.office('client', `id=${typed.id}`)).toMatchObject([{ ...typed, first: 'Nina' }]);
});

it('a client’s e-mail that was entered with a booking goes with it when it is deleted', async () => {
  const { client } = await atOffice();
  const rows = 'SELECT id, first, last, email, mobilePhone FROM Client WHERE id = ?';
  const before = await desk.rows(rows, client);
  const uuid = await book({
    CUSTOMER_INFO: { ...before[0], email: 'new@example.com' } as OrderFilledData['CUSTOMER_INFO'],
  });
  expect(await desk.rows(rows, client)).toMatchObject([{ email: 'new@example.com' }]);
  await processOfflineDeleteOrder({ id: uuid });
  expect(await desk.rows(rows, client)).toEqual(before);

  // but not what the office has got meanwhile
  const again = await book({
    CUSTOMER_INFO: { ...before[0], email: 'new@example.com' } as OrderFilledData['CUSTOMER_INFO'],
  });
  setNetwork(true);
  const [loaded] = await desk.office('client', `id=${client}`);
  const body = bodyOf('client', { ...valuesOf(loaded), email: 'newer@example.com' }, client);
  await desk.store().dispatch(savePerson('client', body, loaded));
  setNetwork(false);
  await processOfflineDeleteOrder({ id: again });
  expect(await desk.rows(rows, client)).toMatchObject([{ email: 'newer@example.com' }]);
});

it('a number that the user has changed under People since is not undone by his waiting order', async () => {
  const { client } = await atOffice();
  await edit(({ CUSTOMER_INFO }) => ({ CUSTOMER_INFO: { ...CUSTOMER_INFO, mobilePhone: '5125550177' } }));
  await syncRefused('Closed');
  const [loaded] = await desk.office('client', `id=${client}`);
  const body = bodyOf('client', { ...valuesOf(loaded), mobilePhone: '5125550155' }, client);
  await desk.store().dispatch(savePerson('client', body, loaded));
  await sync();
  const [now] = await desk.office('client', `id=${client}`);
  expect([now.mobilePhone, await desk.queue()]).toEqual([expect.stringMatching(/0155$/), []]);
});

it('a fee of a booking that the office has retired is told also when the second answer is lost', async () => {
  const [fee] = await desk.office('fee', 'name=Termite Fee');
  const orderFees = [{ ...fee, selectedAmount: 77, coupons: [] }];
  const uuid = await book({ FEES: { orderFees } });
  retire('fee', 'Termite Fee');
  await desk.fault('POST', '/order', { fault: 'status', status: 200, body: { errors: ['Unknown fee'] } });
  await desk.fault('POST', '/order', { fault: 'lost-answer' });
  await sync();
  await sync();
  expect([await desk.queue(), await strip()]).toEqual([[], 'new']);
  expect(await show('Okay')).toMatch(/Fees Not Sent.*1 Waiting Way.*Termite Fee \$77.00/s);
  expect([await strip(), (await atOffice(uuid)).addressLine1]).toEqual(['', '1 Waiting Way']);
});

it('fees that were left out are told with the order’s address when it has left the phone, too', async () => {
  const [fee] = await desk.office('fee', 'name=Termite Fee');
  const FEES = { orderFees: [{ ...fee, selectedAmount: 77, coupons: [] }] };
  const uuid = await book({ FEES });
  retire('fee', 'Termite Fee');
  await sync();
  expect(await strip()).toBe('new');
  const deletion = { as: 'office@example.com', method: 'DELETE', path: `/order/${uuid}` };
  await desk.services.control('POST', '/act', deletion);
  await sync();
  expect(await desk.rows('SELECT * FROM TOrder WHERE id = ?', uuid)).toEqual([]);
  expect(await show('Okay')).toMatch(/Fees Not Sent.*1 Waiting Way.*Termite Fee/s);
  expect(await strip()).toBe('');
});

it('a visit that is taken over offline is in the calendar of its new inspector, until that is discarded', async () => {
  const owners = () => desk.rows('SELECT ownerId FROM Event WHERE orderId = ?', orderId);
  const before = await owners();
  const [ben] = await desk.office('user', 'email=ben@example.com');
  await edit({ INSPECTION_INSPECTOR: { id: ben.id } });
  expect([before, await owners()]).toEqual([[{ ownerId: 11 }], [{ ownerId: ben.intId }]]);
  await syncRefused('Closed');
  await show('Discard');
  expect(await owners()).toEqual(before);
});

it('what a try without an answer has brought does not wait for the office any longer', async () => {
  const [water] = await desk.office('service', 'name=Water Quality');
  const uuid = await book({ PACKAGES_AND_SERVICES: { selectedServices: [water] } });
  await desk.fault('POST', '/order', { fault: 'no-answer' });
  await sync();
  await edit(lasting(95), uuid);
  await desk.fault('POST', '/order', { fault: 'lost-answer' });
  await sync();
  // an order with a retired service takes no edit
  retire('service', 'Water Quality');
  await sync();
  expect([await desk.queue(), await strip(), (await atOffice(uuid)).duration]).toEqual([[], '', 95]);
});

it('what is set back after a failed save leaves a colleague’s alone, but takes back what has arrived', async () => {
  const [water] = await desk.office('service', 'name=Water Quality');
  const { date } = await atOffice();
  const services = await listed('order-service', 'serviceId');
  const theirs = (await desk.office('service')).find(
    ({ sid }) => ![water.sid, ...services].includes(sid),
  ).sid;
  const failing = (fault: object) => desk.fault('PUT', '/order', fault);
  await edit(({ PACKAGES_AND_SERVICES: chosen }) => ({
    ...at('2031-03-04 09:00:00'),
    PACKAGES_AND_SERVICES: { ...chosen, selectedServices: [...(chosen.selectedServices ?? []), water] },
  }));
  await failing({ fault: 'status', status: 500 });
  await sync();
  await edit(at(date));
  retire('service', 'Water Quality');
  await sync();
  desk.services.store.update('order', 'harborview', id, { date: '2031-09-09 09:00:00' });
  desk.services.store.insert('order-service', 'harborview', { orderId, serviceId: theirs });
  await show('Send Without It');
  await vi.waitUntil(async () => (await desk.queue()).length === 0, 10_000);
  expect(await listed('order-service', 'serviceId')).toEqual([...services, theirs].sort());
  expect((await atOffice()).date).toBe('2031-09-09 09:00:00');

  await desk.open(id);
  await edit(at('2031-03-04 09:00:00'));
  await failing({ fault: 'lost-answer' });
  await sync();
  await edit(at('2031-09-09 09:00:00'));
  await sync();
  expect([(await atOffice()).date, await desk.queue()]).toEqual(['2031-09-09 09:00:00', []]);
});

it('an emptied closing date is sent, although the push does not read the one that the office has', async () => {
  const closingDate = '2031-05-06 00:00:00';
  desk.services.store.update('order', 'harborview', id, { closingDate });
  const { request } = (await officeOrderRequest(id))!;
  await editOrderOffline({ ...request, closingDate: '' }, { loaded: { ...request, closingDate } });
  await sync();
  expect([(await atOffice()).closingDate || '', await desk.queue()]).toEqual(['', []]);
});

it('a booking stays that of its author when a colleague is logged in as it goes', async () => {
  const uuid = await book({});
  const [anna] = await desk.office('user', 'email=anna@example.com');
  setData(USER_ID, anna.id);
  await sync();
  expect((await atOffice(uuid)).createdById).toBe(desk.userIntId);
});

it('a value that is set back while it is sent, or while its answer is missing, arrives', async () => {
  const { duration } = await atOffice();
  for (const fault of [{ fault: 'slow', ms: 300 }, { fault: 'lost-answer' }]) {
    await edit(lasting(222));
    await desk.fault('PUT', '/order', fault);
    setNetwork(true);
    await desk.services.control('DELETE', '/requests');
    const syncing = desk.sync();
    await vi.waitUntil(async () => (await desk.sent()).length > 0);
    await edit(lasting(duration));
    await syncing;
    await sync();
    expect([(await atOffice()).duration, await desk.queue()], fault.fault).toEqual([duration, []]);
  }
});

it('what is set back while the office is asked for the client is not sent over a colleague’s value', async () => {
  const { duration } = await atOffice();
  const [{ id: client, first, last }] = await desk.office('client', 'last=Abbott');
  await edit({ ...lasting(222), CUSTOMER_INFO: { id: client, first, last } });
  desk.services.store.update('order', 'harborview', id, { duration: 333 });
  await desk.fault('GET', '/client', { fault: 'slow', ms: 1000 });
  setNetwork(true);
  const syncing = desk.sync();
  await vi.waitUntil(async () => (await desk.services.requests()).join().includes('GET /client?'));
  await edit(lasting(duration));
  setNetwork(true);
  await syncing;
  await sync();
  expect([await atOffice(), await desk.queue()]).toEqual([
    expect.objectContaining({ client, duration: 333 }),
    [],
  ]);
});

it('what the office has taken stays on the phone when its version can’t be read back', async () => {
  await edit(lasting(85));
  await desk.fault('PUT', '/order', { fault: 'slow', ms: 300 });
  setNetwork(true);
  await desk.services.control('DELETE', '/requests');
  const syncing = desk.sync();
  await vi.waitUntil(async () => (await desk.sent()).length > 0);
  const codes = (gateCode: string) => edit({ PROPERTY_ACCESS: { gateCode } });
  await codes('11');
  for (const _ of ['back', 'again'])
    await desk.fault('GET', `/order/${id}`, { fault: 'status', status: 500 });
  await syncing;
  await codes('12');
  const [row] = await desk.rows('SELECT duration FROM TOrder WHERE id = ?', id);
  expect([(await desk.queue()).length, row]).toEqual([1, { duration: 85 }]);
});

it('people from the lists are named in what can’t be sent, and the order keeps its date of creation', async () => {
  const [agent] = await desk.office('agent', 'isActive=true');
  const { createdDate } = await atOffice();
  const { id: client, first, last, display } = (await desk.office('client', 'last=Abbott'))[0];
  await edit({
    CUSTOMER_INFO: { id: client, first, last, email: 'new@example.com' },
    AGENT_INFO: { buyer: { id: agent.id }, addAgentToInspection: 'Yes' },
  });
  await desk.services.control('DELETE', '/requests');
  await syncRefused('Closed');
  const told = await show('Keep');
  expect(told).toContain(`Buyer’s Agent: ${agent.display}`);
  expect(told).toContain(`Customer: ${display}, new@example.com`);
  expect(await desk.sent()).toMatchObject([{ body: { createdDate, buyersAgent: { id: agent.id } } }]);
});

it('services of another branch, which the phone can’t show, stay when others are added', async () => {
  const [water] = await desk.office('service', 'name=Water Quality');
  const services = await listed('order-service', 'serviceId');
  const packages = await listed('order-package', 'packageId');
  await desk.rows("DELETE FROM Package WHERE name = 'Complete Home'");
  await desk.rows("DELETE FROM Service WHERE name IN ('Mold', 'Termite')");
  await edit(({ PACKAGES_AND_SERVICES: chosen }) => ({
    PACKAGES_AND_SERVICES: { ...chosen, selectedServices: [...(chosen.selectedServices ?? []), water] },
  }));
  await edit(lasting(85));
  await sync();
  expect(await listed('order-service', 'serviceId')).toEqual([...services, water.sid].sort());
  expect(await listed('order-package', 'packageId')).toEqual(packages);
});

it('a report that comes while an edit waits stays marked', async () => {
  await desk.rows('UPDATE TOrder SET rwSync = 0 WHERE id = ?', id);
  await edit(lasting(85));
  await desk.rows('UPDATE TOrder SET rwSync = 1 WHERE id = ?', id);
  await edit(lasting(95));
  expect(await desk.rows('SELECT rwSync, duration FROM TOrder WHERE id = ?', id)).toEqual([
    { rwSync: 1, duration: 95 },
  ]);
});

it('an order that the office fails to save for a day is named, and can be discarded', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date() });
  try {
    await edit(lasting(85));
    const syncs = async (hours: number, ...faults: object[]) => {
      vi.setSystemTime(Date.now() + hours * 3_600_000);
      for (const fault of faults) await desk.fault('PUT', '/order', fault);
      await sync();
      return [getParamValue(desk.store().getState().params.params, 'isSyncing'), await strip()];
    };
    const broken = { fault: 'status', status: 500 };
    // neither a lost line nor an outage is the order's fault
    expect(await syncs(0, { fault: 'no-answer' })).toEqual(['failed', '']);
    await desk.fault('GET', `/order/${id}`, broken);
    expect(await syncs(25)).toEqual(['failed', '']);
    expect(await syncs(1, broken)).toEqual(['failed', '']);
    expect(await syncs(23, broken)).toEqual(['failed', '']);
    desk.services.store.update('order', 'harborview', id, { date: '2031-09-09 09:00:00' });
    expect(await syncs(1, broken)).toEqual(['failed', 'new']);
    // all else follows the office
    expect(await desk.rows('SELECT date, duration FROM TOrder WHERE id = ?', id)).toEqual([
      { date: '2031-09-09 09:00:00', duration: 85 },
    ]);
    expect(await show('Keep')).toMatch(/Order Not Saved.*may have part of it.*Duration: 85 minutes/s);
    expect(await syncs(1, broken)).toEqual(['failed', 'seen']);
    await show('Discard');
    expect([await desk.queue(), await strip(), desk.shown()?.duration]).toEqual([
      [],
      '',
      (await atOffice()).duration,
    ]);
  } finally {
    vi.useRealTimers();
  }
});

/** Earlier versions of the app kept no record of an order that waits, and of some what they had sent or shown before. */
async function asInEarlierVersion(uuid: string, request: object | undefined, sent: string[]) {
  await desk.rows('CREATE TABLE EditBase (orderuuid TEXT, base TEXT)');
  await desk.rows('INSERT INTO EditBase VALUES (?, ?)', uuid, JSON.stringify({ request, sent }));
  await desk.rows('DELETE FROM WaitingOrder');
}

it('what waits since an earlier version of the app arrives, and no more than that of an edit', async () => {
  await colleague({ gateCode: '1234', lockboxCode: '77', utilitiesOn: 'Ask first' });
  const [agent] = await desk.office('agent', 'isActive=true');
  const [foundation] = await desk.office('foundation-type');
  const named = { buyersAgent: agent.id, foundationTypeId: foundation.intId };
  desk.services.store.update('order', 'harborview', id, named);
  await sync();
  const place = { latitude: 30.25, longitude: -97.75 };
  const uuid = await book({ PROPERTY_ADDRESS: { address1: '1 Waiting Way', city: 'Austin', ...place } });
  const codes = { PROPERTY_ACCESS: { gateCode: '', lockboxCode: '77' } };
  await edit({ ...lasting(85), ...codes });
  const { request } = desk.store().getState().editOrder.filledData.EDIT_SETTINGS!.loaded!;
  const before = { ...request, buyersAgent: { id: agent.id }, utilitiesOn: 'Ask first' };
  await asInEarlierVersion(id, before, ['gateCode', 'duration']);
  // the phone has no record of another branch's
  for (const table of ['Agent', 'FoundationType', 'OrderType']) await desk.rows(`DELETE FROM ${table}`);
  const { orderTypeId } = await atOffice();
  const newer = { yearBuilt: '1911', date: '2031-09-09 09:00:00' };
  desk.services.store.update('order', 'harborview', id, newer);
  setNetwork(true);
  await desk.store().dispatch(refreshQuietly(id, new AbortController().signal));
  await sync();
  expect(await desk.queue()).toEqual([]);
  expect(await atOffice(uuid)).toMatchObject({ addressLine1: '1 Waiting Way', ...place });
  expect(await atOffice()).toMatchObject({ duration: 85, orderTypeId, ...named, ...newer });
  const codesThere = await desk.office('control-value', `orderId=${orderId}`);
  const codeNamed = (name: string) => codesThere.find(({ control }) => control === name)?.value || '';
  const controls = ['Gate Code', 'Lockbox Code', 'Utilities On'].map(codeNamed);
  expect(controls).toEqual(['', '77', 'Ask first']);
});

it('further numbers of people that wait since an earlier version of the app arrive', async () => {
  const typed = (last: string) => ({ id: newUuid(), first: 'Nora', last, email: '', isTypedIn: true });
  const [client, buyer] = [typed('Client'), typed('Agent')];
  await book({
    CUSTOMER_INFO: { ...client, mobilePhone2: '5125550142' },
    AGENT_INFO: { addAgentToInspection: 'Yes', buyer: { ...buyer, mobilePhone3: '5125550143' } },
  });
  await edit(({ CUSTOMER_INFO }) => ({ CUSTOMER_INFO: { ...CUSTOMER_INFO, mobilePhone2: '5125550144' } }));
  const { loaded } = desk.store().getState().editOrder.filledData.EDIT_SETTINGS!;
  await asInEarlierVersion(id, loaded?.request, []);
  await sync();
  expect(await desk.office('client', `id=${client.id}`)).toMatchObject([{ mobilePhone2: '5125550142' }]);
  expect(await desk.office('agent', `id=${buyer.id}`)).toMatchObject([{ mobilePhone3: '5125550143' }]);
  const { client: known } = await atOffice();
  expect(await desk.office('client', `id=${known}`)).toMatchObject([{ mobilePhone2: '5125550144' }]);
});

it('a booking that an earlier version had sent before it was corrected gets its new time', async () => {
  const { dispatch } = desk.store();
  await desk.fault('POST', '/order', { fault: 'lost-answer' });
  const address = { PROPERTY_ADDRESS: { address1: '1 Waiting Way', city: 'Austin' } };
  dispatch(fillDraft(createOrder, { ...address, ...at('2031-03-04 09:00:00') }));
  expect(await dispatch(bookOrder())).toMatchObject({ unanswered: true });
  const uuid = await book(at('2031-06-06 14:00:00'));
  await asInEarlierVersion(uuid, { orderUUID: uuid }, Object.keys(fieldsOf({})));
  await sync();
  expect([(await atOffice(uuid)).date, await desk.queue()]).toEqual(['2031-06-06 14:00:00', []]);
});

it('an agent who was typed for a booking that can’t be sent comes with the next order that names him', async () => {
  const [water] = await desk.office('service', 'name=Water Quality');
  const typed = { id: newUuid(), first: 'Nora', last: 'Newly', phone: '5125550188' };
  const withAgent = (buyer: object) =>
    ({ AGENT_INFO: { addAgentToInspection: 'Yes', buyer } }) as Pick<OrderFilledData, 'AGENT_INFO'>;
  await book({ PACKAGES_AND_SERVICES: { selectedServices: [water] }, ...withAgent(typed) });
  retire('service', 'Water Quality');
  // of one who is chosen from the list, the steps hold only this
  const chosen = withAgent({ id: typed.id, first: '', last: '', sendSMS: false });
  const second = await book(chosen);
  await sync();
  expect(await strip()).toBe('new');
  expect(await atOffice(second)).toMatchObject({ buyersAgent: typed.id });
  expect(await desk.office('agent', `id=${typed.id}`)).toMatchObject([{ first: 'Nora', last: 'Newly' }]);
});

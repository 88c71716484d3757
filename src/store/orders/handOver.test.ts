import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { insertAgent } from '@/database/tables/agentTable';
import { fetchLocalClientById, insertClient } from '@/database/tables/clientTable';
import { setObjectData } from '@/foundation/storage/keyValueStorage';
import * as keys from '@/foundation/storage/storageKeys';
import type { OrderFilledData } from '@/orders/drafts/drafts';
import { setNetwork } from '@/platform/network/index.node';
import { onUserPrivileges } from '@/store/slices';
import { type OrderDesk, openOrderDesk } from '../../../tests/support/orderDesk';
import { fetchInspectionDetailByUUID } from './details';
import { beginOrderEdit } from './drafts/beginOrderEdit';
import { bookOrder } from './drafts/bookOrder';
import { createOrder, editOrder } from './drafts/draftSlices';
import { fillDraft } from './drafts/fillDraft';
import { saveOrderEdit } from './drafts/saveOrderEdit';
import { isHandOverWaiting, takeHandOver } from './handOver';

const found = { uuid: 'ann', name: 'Ann Lee Smith', email: 'ann@example.com', phone: '5125550199' };
const record = { id: 'ben', first: 'Ben', last: 'Ray', mobilePhone: '5125550100', sendSMS: false };
const agent = { id: 'ben', first: 'Ben', last: 'Ray', email: '', phone: '5125550100', sendSMS: false };

let desk: OrderDesk;
let store: ReturnType<OrderDesk['store']>;
beforeAll(async () => {
  desk = await openOrderDesk();
});
afterAll(() => desk.close());
beforeEach(async () => {
  await desk.open((await desk.orders())[0].id);
  store = desk.store();
});
const draft = () => store.getState().createOrder.filledData;

it('a client found by name comes first, with the whole name; then nobody waits any more', async () => {
  expect([await isHandOverWaiting(), await store.dispatch(takeHandOver())]).toEqual([false, false]);
  setObjectData(keys.BUYER_AGENT_DATA, found);
  setObjectData(keys.CLIENT_DATA, found);
  expect(await isHandOverWaiting()).toBe(true);
  expect(await store.dispatch(takeHandOver())).toBe(true);
  expect(draft().CUSTOMER_INFO).toEqual({
    ...{ id: 'ann', first: 'Ann', last: 'Lee Smith' },
    ...{ email: 'ann@example.com', mobilePhone: '5125550199' },
  });
  expect(draft().AGENT_INFO).toEqual({});
  expect(await isHandOverWaiting()).toBe(false);
});

it('a row of the search takes its names and its flag from the phone, and nothing else', async () => {
  const onPhone = { id: 'ann', first: 'Ann Lee', last: 'Smith', email: 'old@example.com' };
  await insertClient({ ...onPhone, sendSMS: true });
  await insertAgent({ ...onPhone, sendSMS: false });
  for (const key of [keys.CLIENT_DATA, keys.SELLER_AGENT_DATA]) {
    setObjectData(key, found);
    await store.dispatch(takeHandOver());
  }
  expect(draft()).toMatchObject({
    CUSTOMER_INFO: { ...onPhone, email: found.email, sendSMS: true },
    AGENT_INFO: { seller: { ...onPhone, email: found.email, sendSMS: false } },
  });
});

it.each([
  [keys.CLIENT_DATA_ORIGINAL_FORMAT, { CUSTOMER_INFO: { ...record, email: '' } }],
  [keys.BUYER_AGENT_DATA_ORIGINAL_FORMAT, { AGENT_INFO: { addAgentToInspection: 'Yes', buyer: agent } }],
  [keys.SELLER_AGENT_DATA_ORIGINAL_FORMAT, { AGENT_INFO: { addAgentToInspection: 'Yes', seller: agent } }],
])('somebody whose page was open: %s', async (key, steps) => {
  setObjectData(key, record);
  await store.dispatch(takeHandOver());
  expect(draft()).toMatchObject(steps);
});

it('without the right to book, the person is dropped', async () => {
  store.dispatch(onUserPrivileges({ CREATE_INSPECTIONS: 0 }));
  setObjectData(keys.CLIENT_DATA, found);
  expect([await store.dispatch(takeHandOver()), await isHandOverWaiting()]).toEqual([false, false]);
  expect(draft().CUSTOMER_INFO).toEqual({});
});

const TEXTS = { email: 'office@example.com', workPhone: '5125550131', mobilePhone: '' };
const maryAnn = { ...TEXTS, first: 'Mary Ann', last: 'Smith', display: 'Smith Family', sendSMS: true };
const company = { ...TEXTS, first: '', last: '', display: 'Acme Homes LLC' };
const withoutFirst = { ...company, last: company.display };

const atOffice = (kind: 'client' | 'agent', person: typeof company) =>
  String(desk.services.store.insert(kind, 'harborview', person).id);
/** As the search lists him. */
const start = (key: string, uuid: string, { display, email, workPhone }: typeof company) => {
  setObjectData(key, { uuid, name: display, email, phone: workPhone });
  return store.dispatch(takeHandOver());
};
const book = (steps: Partial<OrderFilledData> = {}) => {
  const BOOK_INSPECTION_TIME = { timeSlot: { startTime: '2031-03-04 09:00:00' } };
  store.dispatch(
    fillDraft(createOrder, { PROPERTY_ADDRESS: { address1: '1 Oak' }, BOOK_INSPECTION_TIME, ...steps }),
  );
  return store.dispatch(bookOrder());
};

it.each([
  ['client', 'client', keys.CLIENT_DATA, 'Mary Ann Smith', maryAnn],
  ['client', 'client', keys.CLIENT_DATA, 'Acme Homes LLC', company],
  ['client', 'client', keys.CLIENT_DATA, 'Acme Homes LLC', withoutFirst],
  ['agent', 'sellersAgent', keys.SELLER_AGENT_DATA, 'Mary Ann Smith', maryAnn],
] as const)(
  'an order for somebody of the search leaves the office its texts of him: %s, %s, %s, %s',
  async (kind, role, key, name, person) => {
    const [id, other] = [atOffice(kind, person), atOffice(kind, person)];
    await start(key, id, person);
    const { CUSTOMER_INFO: client, AGENT_INFO: agents } = draft();
    const shown = kind === 'client' ? client : { ...agents.seller, mobilePhone: agents.seller?.phone };
    expect([`${shown.first} ${shown.last}`, shown.mobilePhone]).toEqual([name, '']);
    await book();
    await desk.fault('GET', `/${kind}/`, { fault: 'no-answer' });
    await start(key, other, person);
    await book();
    for (const uuid of [id, other]) expect((await desk.office(kind, `id=${uuid}`))[0]).toMatchObject(person);
    expect(await desk.office('order', `${role}=${other}`)).toHaveLength(1);
  },
);

it.each([
  [maryAnn, { email: 'new@example.com' }, {}],
  [company, { last: 'Homes Inc' }, { first: 'Acme' }],
])('what the user changes of him goes along: %j', async (person, change, also) => {
  const id = atOffice('client', person);
  await start(keys.CLIENT_DATA, id, person);
  await book({ CUSTOMER_INFO: { ...draft().CUSTOMER_INFO, ...change } });
  expect((await desk.office('client', `id=${id}`))[0]).toMatchObject({ ...person, ...change, ...also });
});

it('an order that is booked offline shows its client, though the phone did not have him', async () => {
  const id = atOffice('client', maryAnn);
  await start(keys.CLIENT_DATA, id, maryAnn);
  await vi.waitUntil(async () => (await fetchLocalClientById(id)).length > 0);
  setNetwork(false);
  const { order } = await book();
  await store.dispatch(fetchInspectionDetailByUUID(order?.id ?? ''));
  expect(desk.shown()?.client).toMatchObject({ id, first: 'Mary Ann', workPhone: maryAnn.workPhone });
});

it('a slow office is not waited for, and nobody is entered meanwhile', async () => {
  const id = atOffice('client', maryAnn);
  await desk.fault('GET', `/client/${id}`, { fault: 'slow', ms: 60_000 });
  const started = start(keys.CLIENT_DATA, id, maryAnn);
  await vi.waitUntil(() => store.getState().loader.isLoading);
  expect([await started, store.getState().loader.isLoading]).toEqual([true, false]);
  expect(draft().CUSTOMER_INFO.first).toBe('Smith');
}, 10_000);

it.each([keys.CLIENT_DATA, keys.CLIENT_DATA_ORIGINAL_FORMAT])(
  'what waits of a client counts, not what the office still has: %s',
  async (key) => {
    const [{ id: order }] = await desk.orders();
    setNetwork(false);
    await store.dispatch(beginOrderEdit(order));
    const { CUSTOMER_INFO } = store.getState().editOrder.filledData;
    const { id: client } = CUSTOMER_INFO;
    const waiting = { email: '', mobilePhone: '5125550177' };
    store.dispatch(fillDraft(editOrder, { CUSTOMER_INFO: { ...CUSTOMER_INFO, ...waiting } }));
    await store.dispatch(saveOrderEdit(order));
    setNetwork(true);
    const [record] = await desk.office('client', `id=${client}`);
    setObjectData(key, key === keys.CLIENT_DATA ? { ...found, uuid: client } : record);
    await store.dispatch(takeHandOver());
    expect(draft().CUSTOMER_INFO).toMatchObject({ id: client, ...waiting });
    await book();
    expect((await desk.office('client', `id=${client}`))[0].mobilePhone).toBe('5125550177');
  },
);

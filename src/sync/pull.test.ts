import { afterAll, beforeAll, beforeEach, describe, expect, it } from 'vitest';
import { insertSync } from '@/database/tables/syncTable';
import { getMapData } from '@/foundation/storage/keyValueStorage';
import { SYNC_FAILED_DATA } from '@/foundation/storage/storageKeys';
import { deleteOrderLocally } from '@/orders/offline/deleteOrderLocally';
import { getInspectionByUUIDLiveTOLocal } from '@/orders/offline/officeOrder';
import { createOrderOffline } from '@/orders/offline/offlineOrder';
import { openPhone, orderRequest, type Phone } from '../../tests/support/phone';
import { updateAllEventLiveToLocal } from './refreshes';

let phone: Phone;
beforeAll(async () => {
  phone = await openPhone();
  await phone.sync();
});
afterAll(() => phone.close());
beforeEach(async () => {
  await phone.settle();
  await phone.sync();
  await phone.sent();
});

const lastState = () => phone.said.filter((text) => text.startsWith('isSyncing ')).at(-1);
/** Somebody at the office books an order. */
const bookAtOffice = async (more: object = {}) => {
  const order = await phone.act('POST', '/order', { ...(await orderRequest(phone)), ...more });
  return { id: String(order.id), orderId: Number(order.orderId) };
};
const countOf = async (table: string, where = 'true') =>
  (await phone.rows(`SELECT count(*) AS count FROM ${table} WHERE ${where}`))[0]?.count;
/** Runs the work when the first page of orders has been read, but not yet arrived. */
async function whileCopying(work: () => Promise<unknown>) {
  const answer = globalThis.fetch;
  globalThis.fetch = async (input, init) => {
    const response = await answer(input, init);
    if (String(input).includes('/orders?')) {
      globalThis.fetch = answer;
      await work();
    }
    return response;
  };
  await phone.sync();
  expect(globalThis.fetch).toBe(answer);
}

it('brings what is new, other or gone at the office, and writes nothing when nothing is', async () => {
  const order = await bookAtOffice();
  const agent = await phone.act('POST', '/agent', { first: 'Gus', last: 'Hale' });
  await phone.sync();
  expect(await countOf('TOrder', `id = '${order.id}'`)).toBe(1);
  expect(await countOf('Agent', `id = '${agent.id}'`)).toBe(1);

  await phone.act('PUT', `/order/${order.id}`, { ...(await orderRequest(phone)), city: 'Salem' });
  await phone.act('DELETE', `/agent/${agent.id}`);
  await phone.sync();
  expect(await phone.rows('SELECT city FROM TOrder WHERE id = ?', order.id)).toEqual([{ city: 'Salem' }]);
  expect(await countOf('Agent', `id = '${agent.id}'`)).toBe(0);

  const changes = async () => (await phone.rows('SELECT total_changes() AS changes'))[0]?.changes;
  const before = await changes();
  await phone.sync();
  expect(await changes()).toBe(before);
});

it.each([
  ['/client', { status: 500 }],
  ['/client', { status: 200, body: { error: 'Try later' } }],
  ['/client', { status: 200, body: [{ error: 'Try later' }] }],
  ['/client/count', { status: 500 }],
  ['/client/count', { status: 200, body: { error: 'Try later' } }],
  ['/client/count', { status: 200, body: { pages: -1, limit: 100 } }],
  ['/client/count', { status: 200, body: { pages: 2, limit: 0 } }],
])('deletes nothing when %s is answered with %j, and says so', async (path, answer) => {
  const agent = await phone.act('POST', '/agent', { first: 'Gus', last: 'Hale' });
  await phone.sync();
  await phone.act('DELETE', `/agent/${agent.id}`);
  const order = await bookAtOffice();
  // a fault for the page would meet the count before it
  if (path === '/client') await phone.fault('GET', '/client/count', { fault: 'slow', ms: 1 });
  await phone.fault('GET', path, { fault: 'status', ...answer });
  const clients = await countOf('Client');
  await phone.sync();
  expect(lastState()).toBe('isSyncing failed');
  expect([...((await getMapData<string, string[]>(SYNC_FAILED_DATA)) ?? [])]).toEqual([
    ['Client', [expect.stringContaining(`${path}?`)]],
  ]);
  expect(await countOf('TOrder', `id = '${order.id}'`)).toBe(1);
  expect(await countOf('Agent', `id = '${agent.id}'`)).toBe(1);
  expect(await countOf('Client')).toBe(clients);
});

it.each([
  { failing: '/client/count', prices: [90] },
  { failing: '/order-fee', prices: [250] },
])(
  'after a failure of $failing an order has its old fees or its new ones, not both',
  async ({ failing, prices }) => {
    const [order, deleted] = [await bookAtOffice(), await bookAtOffice()];
    await phone.sync();
    const [other] = await phone.rows("SELECT id, name FROM Fee WHERE name <> 'Inspection Fee'");
    const fees = [{ ...other, price: 90 }];
    await phone.act('PUT', `/order/${order.id}`, { ...(await orderRequest(phone)), fees });
    await phone.act('DELETE', `/order/${deleted.id}`);
    await phone.fault('GET', failing, { fault: 'status', status: 500, times: 100 });
    await phone.sync();
    await phone.services.control('DELETE', '/faults');
    expect(lastState()).toBe('isSyncing failed');
    const pricesOf = async ({ orderId }: { orderId: number }) =>
      (await phone.rows('SELECT value FROM OrderFee WHERE orderId = ?', orderId)).map(({ value }) =>
        Number(value),
      );
    expect(await pricesOf(order)).toEqual(prices);
    // It was not asked for, and stays whole until a pull deletes it.
    expect(await pricesOf(deleted)).toEqual([250]);
  },
);

describe('what the user does while the office is read', () => {
  it('stays, whether he books, edits or deletes online', async () => {
    const [edited, deleted] = [await bookAtOffice(), await bookAtOffice()];
    await phone.sync();
    let booked = edited;
    await whileCopying(async () => {
      booked = await bookAtOffice();
      await getInspectionByUUIDLiveTOLocal(booked.id);
      await phone.act('PUT', `/order/${edited.id}`, { ...(await orderRequest(phone)), city: 'Salem' });
      await getInspectionByUUIDLiveTOLocal(edited.id);
      await phone.act('DELETE', `/order/${deleted.id}`);
      await deleteOrderLocally(deleted.id);
    });
    expect(lastState()).toBe('isSyncing completed');
    for (const { id, orderId } of [booked, edited]) {
      expect(await countOf('TOrder', `id = '${id}'`)).toBe(1);
      for (const part of ['OrderFee', 'OrderService', 'Event'])
        expect(await countOf(part, `orderId = ${orderId}`)).toBe(1);
    }
    expect(await countOf('Client', `id = (SELECT client FROM TOrder WHERE id = '${booked.id}')`)).toBe(1);
    expect(await phone.rows('SELECT city FROM TOrder WHERE id = ?', edited.id)).toEqual([{ city: 'Salem' }]);
    expect(await countOf('TOrder', `id = '${deleted.id}'`)).toBe(0);
    expect(await countOf('Event', `orderId = ${deleted.orderId}`)).toBe(0);
  });

  it('stays when he books offline, even under a number that the office gives to another order', async () => {
    let mine = { id: '', orderId: 0 };
    let theirs = mine;
    await whileCopying(async () => {
      mine = (await createOrderOffline(await orderRequest(phone, { alarmCode: '0455' }))) ?? mine;
    });
    theirs = await bookAtOffice({ alarmCode: '1111' });
    expect(theirs.orderId).toBe(mine.orderId);
    await phone.fault('POST', '/order', { fault: 'status', status: 500 });
    await phone.sync();

    const numbers = await phone.rows('SELECT id, orderId FROM TOrder WHERE id IN (?, ?)', mine.id, theirs.id);
    expect(new Set(numbers.map(({ orderId }) => orderId)).size).toBe(2);
    for (const [{ id }, code] of [
      [mine, '0455'],
      [theirs, '1111'],
    ] as const) {
      const order = `orderId = (SELECT orderId FROM TOrder WHERE id = '${id}')`;
      for (const part of ['OrderFee', 'OrderService', 'Event']) expect(await countOf(part, order)).toBe(1);
      expect(await phone.rows(`SELECT value FROM OrderControl WHERE ${order}`)).toEqual([{ value: code }]);
    }
    await phone.sync();
    expect(await phone.office('order', `id=${mine.id}`)).toMatchObject([{ city: 'Portland' }]);
    expect(lastState()).toBe('isSyncing completed');
  });
});

it('leaves alone what waits to be sent: an order, its people, and the whole of a series', async () => {
  const moments = { startDate: '2030-05-07 12:00:00', endDate: '2030-05-07 13:00:00' };
  const series = { title: 'Daily', isRecurring: 1, recurringDate: '2030-05-10', ...moments };
  const head = await phone.act('POST', '/event', series, 'owner@example.com');
  await phone.act('GET', `/create-calender-recurring-event?eventUUId=${head.id}`, {}, 'owner@example.com');
  const deleted = await bookAtOffice();
  await phone.sync();
  expect(await countOf('Event', "title = 'Daily'")).toBe(4);

  const booked = await createOrderOffline(
    await orderRequest(phone, { client: { first: 'New', last: 'Client' } }),
  );
  await phone.rows("DELETE FROM Event WHERE title = 'Daily'");
  const queued = { uploadable: true, synced: false };
  await insertSync({
    ...queued,
    intId: Number(head.intId),
    id: String(head.id),
    tableName: 'Event',
    process: 'DELETE_RECURRING_EVENT',
  });
  await deleteOrderLocally(deleted.id);
  await insertSync({
    ...queued,
    intId: deleted.orderId,
    id: deleted.id,
    tableName: 'TOrder',
    process: 'DELETE_ORDER',
  });
  for (const [method, path] of [
    ['POST', '/order'],
    ['DELETE', '/event'],
    ['DELETE', '/order'],
  ] as const)
    await phone.fault(method, path, { fault: 'status', status: 500 });
  await phone.sync();

  expect(await phone.queue()).toHaveLength(3);
  expect(await countOf('Event', "title = 'Daily'")).toBe(0);
  expect(await countOf('TOrder', `id = '${deleted.id}'`)).toBe(0);
  expect(await countOf('TOrder', `id = '${booked?.id}'`)).toBe(1);
  expect(await countOf('Client', "first = 'New'")).toBe(1);
  await phone.sync();
  expect(await phone.queue()).toEqual([]);
});

it('removes an old line that bears the number of a fee which must wait', async () => {
  const [order, waiting] = [await bookAtOffice(), await bookAtOffice()];
  await phone.sync();
  const change = { tableName: 'TOrder', process: 'EDIT_ORDER', uploadable: true, synced: false };
  await insertSync({ ...change, id: waiting.id, intId: waiting.orderId });
  await phone.rows('UPDATE OrderFee SET orderId = ? WHERE orderId = ?', order.orderId, waiting.orderId);
  await phone.fault('PUT', '/order', { fault: 'status', status: 500 });
  await phone.sync();
  expect(await countOf('OrderFee', `orderId = ${order.orderId}`)).toBe(1);
});

it('a refresh of the events also removes those that are gone', async () => {
  const event = await phone.act(
    'POST',
    '/event',
    { title: 'Lunch', startDate: '2030-05-07 12:00:00' },
    'owner@example.com',
  );
  await updateAllEventLiveToLocal(phone.user, phone.dispatch);
  expect(await countOf('Event', "title = 'Lunch'")).toBe(1);
  await phone.act('DELETE', `/event/${event.id}`);
  await updateAllEventLiveToLocal(phone.user, phone.dispatch);
  expect(await countOf('Event', "title = 'Lunch'")).toBe(0);
  expect(lastState()).toBe('isSyncing completed');
});

it('keeps the events of others when the users are missing on the phone', async () => {
  const ben = { ownerId: (await phone.office('user', 'email=ben@example.com'))[0]?.intId };
  await phone.act('POST', '/event', { title: "Ben's lunch", startDate: '2030-05-07 12:00:00', ...ben });
  await phone.sync();
  await phone.rows('DELETE FROM User');
  await phone.sync();
  expect(await countOf('Event', "title = 'Ben''s lunch'")).toBe(1);
});

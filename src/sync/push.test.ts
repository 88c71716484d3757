import { afterAll, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { insertSync } from '@/database/tables/syncTable';
import type { OrderFilledData } from '@/orders/drafts/drafts';
import { orderEditRequest } from '@/orders/drafts/orderEditRequest';
import { readOrderDraft } from '@/orders/drafts/readOrderDraft';
import { processOfflineDeleteOrder } from '@/orders/offline/deleteOrderLocally';
import { allHeldChanges } from '@/orders/offline/heldChanges';
import { editOrderOffline } from '@/orders/offline/offlineEdit';
import { createOrderOffline, type OfflineOrder } from '@/orders/offline/offlineOrder';
import { officeOrderId } from '@/orders/requests/officeOrderId';
import type { CreateOrderRequestType } from '@/orders/requests/orderBody';
import { setNetwork } from '@/platform/network/index.node';
import { openPhone, orderRequest, type Phone } from '../../tests/support/phone';

let phone: Phone;
beforeAll(async () => {
  phone = await openPhone();
  await phone.sync();
});
afterAll(() => phone.close());
beforeEach(async () => {
  await phone.settle();
  await phone.sent();
});

async function book(more: Partial<CreateOrderRequestType> = {}): Promise<OfflineOrder> {
  const booked = await createOrderOffline(await orderRequest(phone, more));
  if (!booked) throw new Error('The order was not booked');
  return booked;
}

const edit = async ({ id }: OfflineOrder, more: Partial<CreateOrderRequestType>) =>
  editOrderOffline({ ...(await orderRequest(phone, { client: undefined, ...more })), orderUUID: id });

const here = async ({ id }: OfflineOrder) => (await phone.rows('SELECT * FROM TOrder WHERE id = ?', id))[0];
const atOffice = async ({ id }: OfflineOrder) => (await phone.office('order', `id=${id}`))[0];
const lastState = () => phone.said.filter((text) => text.startsWith('isSyncing ')).at(-1);

it('an order booked offline reaches the office once, as it was entered, and comes back as the office has it', async () => {
  const codes = { alarmCode: '0455', gateCode: 'A12#', occupied: 'No' };
  const booked = await book(codes);
  await phone.sync();
  expect(await phone.sent()).toEqual(['POST /order']);
  expect(await phone.queue()).toEqual([]);
  const stored = await atOffice(booked);
  expect(await here(booked)).toMatchObject({ orderId: stored?.orderId, grandTotal: 250, city: 'Portland' });
  const controls = await phone.office('control-value', `orderId=${stored?.orderId}`);
  expect(Object.fromEntries(controls.map(({ control, value }) => [control, value]))).toEqual({
    Alarm: '0455',
    'Gate Code': 'A12#',
    Occupied: 'No',
  });
  const events = await phone.office('event', `orderId=${stored?.orderId}`);
  expect(await phone.rows('SELECT id, intId FROM Event WHERE orderId = ?', booked.orderId)).toEqual(
    events.map(({ id, intId }) => ({ id, intId })),
  );
  await phone.sync();
  expect(await phone.sent()).toEqual([]);
});

it('a lost answer books nothing twice', async () => {
  const booked = await book();
  await phone.fault('POST', '/order', { fault: 'lost-answer' });
  await phone.sync();
  expect(lastState()).toBe('isSyncing failed');
  expect(await here(booked)).toBeDefined();
  await phone.sync();
  expect(lastState()).toBe('isSyncing completed');
  expect(await phone.sent()).toEqual(['POST /order', 'POST /order']);
  expect(await phone.office('order', `id=${booked.id}`)).toHaveLength(1);
  expect(
    await phone.rows('SELECT id FROM Event WHERE orderId = ?', (await here(booked))?.orderId as number),
  ).toHaveLength(1);
});

it('after a lost answer an order never passes for known under a number that is another one’s', async () => {
  const booked = await book();
  await phone.act('POST', '/order', await orderRequest(phone));
  await phone.fault('POST', '/order', { fault: 'lost-answer' });
  await phone.sync();
  expect(await officeOrderId(booked.id)).toBeUndefined();
  await phone.fault('PUT', '/order', { fault: 'no-answer' });
  await phone.sync();
  const { orderId } = (await atOffice(booked)) ?? {};
  expect(orderId).not.toBe(booked.orderId);
  expect(await officeOrderId(booked.id)).toBe(orderId);
  await phone.sync();
  expect(await phone.queue()).toEqual([]);
});

it('a connection that is lost after the answer leaves the appointment on the phone', async () => {
  const booked = await book();
  await phone.fault('GET', '/order', { fault: 'status', status: 500, times: 2 });
  await phone.fault('GET', '/setting', { fault: 'no-answer' });
  await phone.sync();
  const { orderId } = (await atOffice(booked)) ?? {};
  expect(await phone.rows('SELECT startDate FROM Event WHERE orderId = ?', Number(orderId))).toEqual([
    { startDate: '2030-05-02 09:00:00' },
  ]);
  expect(await phone.queue()).toEqual([]);
  await phone.sync();
  const events = await phone.office('event', `orderId=${orderId}`);
  expect(await phone.rows('SELECT id FROM Event WHERE orderId = ?', Number(orderId))).toEqual([
    { id: events[0]?.id },
  ]);
});

it('an order that the user changes while it is on its way is sent again', async () => {
  const booked = await book();
  await phone.fault('POST', '/order', { fault: 'slow', ms: 100 });
  const syncing = phone.sync();
  await vi.waitFor(async () => expect(await phone.services.requests()).toContain('POST /order'));
  await edit(booked, { date: '2030-05-03 14:00:00' });
  await syncing;
  expect(await phone.sent()).toEqual(['POST /order', `PUT /order/${booked.id}`]);
  expect((await here(booked))?.date).toBe('2030-05-03 14:00:00');
  expect((await atOffice(booked))?.date).toBe('2030-05-03 14:00:00');
  expect(lastState()).toBe('isSyncing completed');
});

describe('an edit made offline', () => {
  /** Saves the order as the edit sheet does, with what `change` does to the draft. */
  async function save(
    { id }: OfflineOrder,
    from: 'phone' | 'office',
    change: (draft: OrderFilledData) => void,
  ) {
    const draft = { TYPE_OF_APPOINTMENT: {}, ...(await readOrderDraft(id, from)) } as OrderFilledData;
    change(draft);
    const request = await orderEditRequest(id, draft);
    const loaded = draft.EDIT_SETTINGS!.loaded!.request!;
    await (from === 'phone'
      ? editOrderOffline(request, { loaded })
      : phone.act('PUT', `/order/${id}`, request));
  }
  const lasting = (duration: number) => (draft: OrderFilledData) => {
    draft.BOOK_INSPECTION_DURATION = { duration };
  };
  const codesOf = async (order: OfflineOrder) => {
    const controls = await phone.office('control-value', `orderId=${(await atOffice(order))?.orderId}`);
    return Object.fromEntries(controls.map(({ control, value }) => [control, value]));
  };
  async function synced(more: Partial<CreateOrderRequestType> = {}) {
    const order = await book(more);
    await phone.sync();
    await phone.sent();
    return order;
  }

  it('is sent once, also when the order page is loaded anew meanwhile', async () => {
    const order = await synced();
    await save(order, 'phone', lasting(120));
    await phone.fault('PUT', '/order', { fault: 'slow', ms: 100 });
    const syncing = phone.sync();
    const put = `PUT /order/${order.id}`;
    await vi.waitFor(async () => expect(await phone.services.requests()).toContain(put));
    // the office's time stamp in place of the edit's own
    await phone.rows("UPDATE TOrder SET scheduledDate = '2030-01-01 08:00:00' WHERE id = ?", order.id);
    await syncing;
    expect(await phone.sent()).toEqual([put]);
    expect(await phone.queue()).toEqual([]);
  });

  it('leaves what only the office has changed, over several edits, and clears what the user emptied', async () => {
    const order = await synced({ gateCode: '11', alarmCode: '22', addressLine2: 'Unit 4' });
    await save(order, 'office', (draft) => {
      Object.assign(draft.FEES.orderFees?.[0] ?? {}, { selectedAmount: 600 });
      draft.PROPERTY_ACCESS.alarmCode = '33';
      draft.CUSTOMER_INFO.last = 'Quill';
      draft.AGENT_INFO = { addAgentToInspection: 'Yes', buyer: { first: 'Ada', last: 'Lind' } };
      draft.PACKAGES_AND_SERVICES = {};
    });
    await phone.act('PUT', `/order/${order.id}`, {
      buyersAgent: { id: (await atOffice(order))?.buyersAgent },
      scheduledDate: '2030-04-02 10:00:00',
    });
    await save(order, 'phone', lasting(120));
    await save(order, 'phone', (draft) => {
      draft.PROPERTY_ACCESS.gateCode = '';
      draft.PROPERTY_ADDRESS.address2 = '';
    });
    const before = await atOffice(order);
    await phone.sync();
    const { buyersAgent, client, orderId } = before ?? {};
    const expected = { duration: 120, grandTotal: 600, buyersAgent, scheduledDate: '2030-04-02 10:00:00' };
    expect(await atOffice(order)).toMatchObject(expected);
    expect(await here(order)).toMatchObject(expected);
    expect((await atOffice(order))?.addressLine2 || '').toBe('');
    expect(await codesOf(order)).toMatchObject({ Alarm: '33', 'Gate Code': expect.not.stringMatching('11') });
    expect(await phone.office('client', `id=${client}`)).toMatchObject([{ last: 'Quill' }]);
    expect(await phone.rows('SELECT id FROM OrderService WHERE orderId = ?', Number(orderId))).toEqual([]);
    expect(await phone.rows('SELECT * FROM WaitingOrder')).toEqual([]);
  });

  it("leaves the office's fee on a booking whose answer was lost, whichever try was stored", async () => {
    const order = await book({ gateCode: '11' });
    await phone.fault('POST', '/order', { fault: 'no-answer' });
    await phone.sync();
    await save(order, 'phone', lasting(120));
    await phone.fault('POST', '/order', { fault: 'lost-answer' });
    await phone.sync();
    await save(order, 'office', (draft) => {
      Object.assign(draft.FEES.orderFees?.[0] ?? {}, { selectedAmount: 600 });
    });
    await save(order, 'phone', (draft) => {
      lasting(90)(draft);
      draft.PROPERTY_ACCESS.gateCode = '';
    });
    await phone.sync();
    expect(await atOffice(order)).toMatchObject({ duration: 90, grandTotal: 600 });
    expect((await codesOf(order))['Gate Code'] || '').toBe('');
    expect(await phone.rows('SELECT * FROM WaitingOrder')).toEqual([]);
  });

  it.each([
    ['/order', { status: 500 }],
    ['/order', { status: 200, body: { error: 'Try later' } }],
    ['/fetch-multi-custom-widget-value', { status: 500 }],
  ])('waits when %s is answered with %o', async (path, answer) => {
    const order = await synced();
    await save(order, 'phone', lasting(120));
    await phone.fault('GET', path, { fault: 'status', ...answer });
    await phone.sync();
    expect(await phone.sent()).toEqual([]);
    expect(await phone.queue()).toMatchObject([{ id: order.id }]);
  });

  it.each([
    ['is on its way', { fault: 'slow', ms: 100 }],
    ['has lost its answer', { fault: 'lost-answer' }],
  ])('can be taken back after the push %s', async (_, fault) => {
    const order = await synced();
    await save(order, 'office', (draft) => {
      draft.PROPERTY_ADDRESS.city = 'Salem';
    });
    await save(order, 'phone', lasting(120));
    await phone.fault('PUT', '/order', fault);
    await phone.sent();
    const syncing = phone.sync();
    await vi.waitFor(async () => expect(await phone.services.requests()).toContain(`PUT /order/${order.id}`));
    await save(order, 'phone', lasting(90));
    await syncing;
    await phone.sync();
    expect(await atOffice(order)).toMatchObject({ duration: 90, city: 'Salem' });
  });
});

describe('an order deleted before it was sent', () => {
  it('is never sent, and neither is its delete', async () => {
    await processOfflineDeleteOrder(await book());
    const next = await book();
    await phone.sync();
    expect(await phone.sent()).toEqual(['POST /order']);
    expect(await atOffice(next)).toBeDefined();
    expect(await phone.queue()).toEqual([]);
  });

  it('is deleted at the office when only the answer was lost', async () => {
    const booked = await book();
    await phone.fault('POST', '/order', { fault: 'lost-answer' });
    await phone.sync();
    await processOfflineDeleteOrder(booked);
    await phone.sync();
    expect(await phone.sent()).toEqual(['POST /order', `DELETE /order/${booked.id}`]);
    expect(await atOffice(booked)).toMatchObject({ deleted: true });
  });

  it('stays deleted when that happens while it is on its way', async () => {
    const booked = await book();
    await phone.fault('POST', '/order', { fault: 'slow', ms: 100 });
    const syncing = phone.sync();
    await vi.waitFor(async () => expect(await phone.services.requests()).toContain('POST /order'));
    await processOfflineDeleteOrder(booked);
    await syncing;
    expect(await phone.sent()).toEqual(['POST /order', `DELETE /order/${booked.id}`]);
    expect(await here(booked)).toBeUndefined();
  });
});

describe('a change that does not get through', () => {
  it.each([
    [{ status: 200, body: { errors: ['The date is taken'] } }, 'The date is taken'],
    [{ status: 403, body: { message: 'Not your order' } }, 'Not your order'],
    [{ status: 403, body: {} }, undefined],
    [{ status: 429, body: { message: 'Too many requests' } }, undefined],
  ])('waits when it is answered with %o, and the user learns why; others go on', async (answer, refusal) => {
    const refused = await book();
    await phone.sync();
    await edit(refused, { date: '2030-05-04 09:00:00' });
    const other = await book();
    await phone.fault('PUT', '/order', { fault: 'status', ...answer });
    await phone.sync();
    expect(lastState()).toBe(`isSyncing ${refusal ? 'completed' : 'failed'}`);
    expect((await allHeldChanges()).map(({ waiting }) => waiting?.refusal)).toEqual(refusal ? [refusal] : []);
    expect(await phone.queue()).toMatchObject([{ process: 'EDIT_ORDER', id: refused.id }]);
    expect((await here(refused))?.date).toBe('2030-05-04 09:00:00');
    expect(await atOffice(other)).toBeDefined();
    await phone.sync();
    expect((await atOffice(refused))?.date).toBe('2030-05-04 09:00:00');
    expect([await phone.queue(), await allHeldChanges()]).toEqual([[], []]);
  });

  it('is sent again at once when the user corrects it while the office refuses it', async () => {
    const booked = await book();
    await phone.fault('POST', '/order', { fault: 'status', status: 200, body: { errors: ['Taken'] } });
    await phone.fault('GET', '/service', { fault: 'slow', ms: 100 });
    const syncing = phone.sync();
    await vi.waitFor(async () => expect(await phone.services.requests()).toContain('POST /order'));
    await edit(booked, { date: '2030-05-03 14:00:00' });
    await syncing;
    expect((await atOffice(booked))?.date).toBe('2030-05-03 14:00:00');
    expect([await phone.queue(), await allHeldChanges()]).toEqual([[], []]);
  });

  it('ends the push when the connection is lost', async () => {
    const [one, other] = [await book(), await book()];
    await phone.fault('POST', '/order', { fault: 'no-answer' });
    await phone.sync();
    expect(await phone.sent()).toEqual(['POST /order']);
    expect(await phone.queue()).toMatchObject([{ id: one.id }, { id: other.id }]);
    setNetwork(false);
    await phone.sync();
    setNetwork(null);
    expect(await phone.sent()).toEqual([]);
  });

  it.each([
    [
      'what it changes has vanished at the office',
      async (booked: OfflineOrder) => {
        await phone.sync();
        await edit(booked, { date: '2030-05-06 09:00:00' });
      },
    ],
    [
      'the order was deleted at the office after the answer to its booking was lost',
      async () => {
        await phone.fault('POST', '/order', { fault: 'lost-answer' });
        await phone.sync();
      },
    ],
  ])('is given up and shown when %s', async (_, wait) => {
    const booked = await book();
    await wait(booked);
    await phone.act('DELETE', `/order/${booked.id}`);
    await phone.sync();
    expect(lastState()).toBe('isSyncing failed');
    expect(await phone.queue()).toEqual([]);
    expect(await here(booked)).toBeUndefined();
    await phone.sync();
    expect(lastState()).toBe('isSyncing completed');
  });
});

describe('changed events', () => {
  const bookEvent = async (title: string, more: object = {}) => {
    const moments = { startDate: '2030-05-07 12:00:00', endDate: '2030-05-07 13:00:00' };
    const event = await phone.act('POST', '/event', { title, ...moments, ...more }, 'owner@example.com');
    return { id: String(event.id), intId: Number(event.intId) };
  };
  const enqueue = (event: { id: string; intId: number }, process: string) =>
    insertSync({ ...event, tableName: 'Event', uploadable: true, synced: false, process });

  it('are sent in their order, before anything is read', async () => {
    const [gone, moved] = [await bookEvent('Lunch'), await bookEvent('Training')];
    await phone.sync();
    await phone.rows('DELETE FROM Event WHERE id = ?', gone.id);
    await phone.rows(
      "UPDATE Event SET startDate = '2030-05-08 12:00:00', endDate = '2030-05-08 13:00:00', title = 'Course' WHERE id = ?",
      moved.id,
    );
    await enqueue(gone, 'DELETE_EVENT');
    await enqueue(moved, 'EDIT_SINGLE_EVENT');
    await phone.services.control('DELETE', '/requests');
    await phone.sync();
    const [first, look, second, next] = await phone.services.requests();
    expect([first, second]).toEqual([`DELETE /event/${gone.id}`, `PUT /events/${moved.id}`]);
    expect(look).toContain(`id eq {${gone.id}}`);
    expect(next).toContain('GET /setting');
    expect(await phone.office('event', `id=${moved.id}`)).toMatchObject([
      { title: 'Course', startDate: '2030-05-08 12:00:00' },
    ]);
  });

  it('hold back later changes of the same event only', async () => {
    const [one, other] = [await bookEvent('One'), await bookEvent('Other')];
    await phone.sync();
    await enqueue(one, 'EDIT_SINGLE_EVENT');
    await enqueue(one, 'DELETE_EVENT');
    await enqueue(other, 'EDIT_SINGLE_EVENT');
    await enqueue({ id: '', intId: 0 }, 'DELETE_EVENT');
    await phone.fault('PUT', '/events', { fault: 'status', status: 500 });
    await phone.sync();
    expect(await phone.sent()).toEqual([`PUT /events/${one.id}`, `PUT /events/${other.id}`]);
    expect(await phone.queue()).toMatchObject([
      { process: 'EDIT_SINGLE_EVENT' },
      { process: 'DELETE_EVENT' },
    ]);
    expect(await phone.rows('SELECT title FROM Event WHERE id = ?', one.id)).toEqual([{ title: 'One' }]);
  });

  it('tell the user when the event, or its whole series, has vanished at the office', async () => {
    const series = { isRecurring: 1, recurringDate: '2030-05-10' };
    for (const [event, process] of [
      [await bookEvent('One'), 'EDIT_SINGLE_EVENT'],
      [await bookEvent('Daily', series), 'EDIT_RECURRENCE_EVENT'],
    ] as const) {
      await phone.sync();
      await phone.act('DELETE', `/event/${event.id}`, { deleteRecurrenceSeries: true });
      await enqueue(event, process);
      await phone.sync();
      expect(lastState()).toBe('isSyncing failed');
      expect(await phone.queue()).toEqual([]);
    }
  });
});

import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { editOrderOffline } from '@/orders/offline/offlineEdit';
import { createOrderOffline } from '@/orders/offline/offlineOrder';
import { MUST_SYNC_FIRST } from '@/orders/outcome';
import { newOrderEdit, newOrderRequest } from '@/orders/requests/orderBody';
import { type OrderDesk, openOrderDesk } from '../../../../tests/support/orderDesk';
import { addNote, updateNote } from './orderNotes';

let desk: OrderDesk;
let order = { id: '', orderId: 0 };
beforeAll(async () => {
  desk = await openOrderDesk();
  [order] = await desk.orders();
});
afterAll(() => desk.close());
beforeEach(() => desk.open(order.id));

const add = (text: string, to = order) =>
  desk.store().dispatch(addNote(to, { text, owner: true, inspector: false, manager: false }));
const atOffice = async (text: string) =>
  (await desk.office('order-note', `orderId=${order.orderId}`)).filter((note) => note.text === text);
const ADDED = { success: true, message: 'Note Added Successfully' };
const FAILED = { success: false, message: 'Error while adding note' };

it('a note reaches the office as typed, and the page', async () => {
  const text = 'A&B #2 + 100 % = ü';
  expect(await add(text)).toEqual(ADDED);
  expect(await atOffice(text)).toHaveLength(1);
  expect(desk.shown()?.notes).toContainEqual(expect.objectContaining({ text }));
  expect(await desk.services.requests()).toContainEqual(
    `GET /add-note?oid=${order.orderId}&note=${text}&send_email_to_owners=true`,
  );
});

it('a refused note is told; one whose answer is lost is not added twice', async () => {
  await desk.fault('GET', '/add-note', { fault: 'status', status: 200, body: { status: 'error' } });
  expect(await add('Gate fixed')).toEqual(FAILED);
  await desk.fault('GET', '/add-note', { fault: 'no-answer' });
  expect(await add('Gate fixed')).toEqual(FAILED);
  await desk.fault('GET', '/add-note', { fault: 'lost-answer' });
  expect(await add('Gate fixed')).toEqual(ADDED);
  expect(await atOffice('Gate fixed')).toHaveLength(1);
  expect(desk.store().getState().loader.isLoading).toBe(false);
});

it('a note whose answer is lost with the connection is looked for before it goes again', async () => {
  await desk.fault('GET', '/order-note', { fault: 'slow', ms: 100 });
  const first = add('Key at No. 7');
  await vi.waitFor(async () =>
    expect(await desk.services.requests()).toContainEqual(expect.stringContaining('GET /order-note')),
  );
  await desk.fault('GET', '/add-note', { fault: 'lost-answer' });
  await desk.fault('GET', '/order-note', { fault: 'no-answer', times: 2 });
  expect((await first).message).toContain('may have been added');
  expect((await add('Key at No. 7')).message).toContain('nothing was sent');
  expect(await add('Key at No. 7')).toEqual(ADDED);
  expect(await atOffice('Key at No. 7')).toHaveLength(1);
  // the same words again are another note
  expect(await add('Key at No. 7')).toEqual(ADDED);
  expect(await atOffice('Key at No. 7')).toHaveLength(2);
});

it('a note whose answer is lost is found at the office, also while an edit of its order waits', async () => {
  await editOrderOffline({ ...newOrderEdit(order.id), date: '2030-05-02 09:00:00', duration: 75 });
  await desk.fault('GET', '/add-note', { fault: 'lost-answer' });
  // the office cuts off the blank
  expect(await add('Bring a ladder ')).toEqual(ADDED);
  expect(await atOffice('Bring a ladder')).toHaveLength(1);
  await desk.rows('DELETE FROM Sync');
});

it('a changed note shows once the office has it', async () => {
  await add('Dog in the yard');
  const note = desk.shown()!.notes.find(({ text }) => text === 'Dog in the yard')!;
  const change = () => desk.store().dispatch(updateNote(order, note, 'No dog'));
  await desk.fault('PUT', '/order-note', { fault: 'status', status: 500 });
  expect(await change()).toEqual(FAILED);
  expect(desk.shown()?.notes).toContainEqual(note);
  expect(await change()).toMatchObject({ success: true });
  expect(desk.shown()?.notes).toContainEqual({ ...note, text: 'No dog' });
  expect(await atOffice('No dog')).toHaveLength(1);
});

it('a note waits until the office knows the order: its number may be another one’s', async () => {
  const booked = await createOrderOffline({
    ...newOrderRequest(),
    date: '2030-05-02 09:00:00',
    duration: 60,
  });
  expect(await add('For the new house', booked)).toEqual({ success: false, message: MUST_SYNC_FIRST });
  expect(await desk.office('order-note', `orderId=${booked?.orderId}`)).toEqual([]);
});

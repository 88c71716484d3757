import { afterAll, beforeAll, beforeEach, expect, it } from 'vitest';
import type { OrderFilledData } from '@/orders/drafts/drafts';
import { setNetwork } from '@/platform/network/index.node';
import { newUuid } from '@/platform/uuid';
import { beginOrderEdit } from '@/store/orders/drafts/beginOrderEdit';
import { editOrder } from '@/store/orders/drafts/draftSlices';
import { saveOrderEdit } from '@/store/orders/drafts/saveOrderEdit';
import { type OrderDesk, openOrderDesk } from '../../../tests/support/orderDesk';
import { saveAgentDetails } from './saveAgentDetails';

let desk: OrderDesk;
let orderUUID = '';
beforeAll(async () => {
  desk = await openOrderDesk();
  const [{ id }] = await desk.orders();
  orderUUID = id;
});
afterAll(() => desk.close());
beforeEach(() => desk.open(orderUUID));

const draft = () => desk.store().getState().editOrder.filledData;
async function edit(change: (loaded: OrderFilledData) => Partial<OrderFilledData>) {
  const { dispatch } = desk.store();
  await dispatch(beginOrderEdit(orderUUID));
  for (const [orderStep, data] of Object.entries(change(draft())))
    dispatch(editOrder({ orderStep, data } as Parameters<typeof editOrder>[0]));
  expect(await dispatch(saveOrderEdit(orderUUID))).toMatchObject({ success: true });
}
async function clientAfterSync() {
  setNetwork(true);
  await desk.sync();
  const [order] = await desk.office('order', `id=${orderUUID}`);
  return (await desk.office('client', `id=${order.client}`))[0];
}

it("a client's address and notes wait with offline edits that change nothing else", async () => {
  setNetwork(false);
  await edit(({ CUSTOMER_INFO }) => ({ CUSTOMER_INFO: { ...CUSTOMER_INFO, notes: 'Has a dog' } }));
  await edit(({ CUSTOMER_INFO: { notes, ...client } }) => {
    expect(notes).toBe('Has a dog');
    return { CUSTOMER_INFO: { ...client, stateId: 6 } };
  });
  expect(await clientAfterSync()).toMatchObject({ notes: 'Has a dog', stateId: 6 });
  expect(await desk.rows('SELECT * FROM WaitingOrder')).toEqual([]);
});

it('they do not pass to the client who replaces him', async () => {
  setNetwork(false);
  await edit(({ CUSTOMER_INFO }) => ({ CUSTOMER_INFO: { ...CUSTOMER_INFO, notes: 'Owes money' } }));
  await edit(() => ({ CUSTOMER_INFO: { id: newUuid(), first: 'Nell', last: 'Next' } }));
  const client = await clientAfterSync();
  expect([client.last, client.notes || '']).toEqual(['Next', '']);
});

it.each(['GET', 'PUT'])("an alert says so when the %s of the order's agent fails", async (method) => {
  const buyer = { id: newUuid(), first: 'Al', last: 'Lee', notes: 'Calls late' };
  await edit(() => ({ AGENT_INFO: { addAgentToInspection: 'Yes', buyer } }));
  await desk.fault(method, `/agent/${buyer.id}`, { fault: 'status', status: 500 });
  await desk.store().dispatch(saveAgentDetails(orderUUID, { buyer }));
  expect(await desk.press('OK')).toContain('address and notes of Al Lee were not');
  expect(desk.store().getState().loader.isLoading).toBe(false);
});

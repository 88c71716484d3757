/** What the user types of a person of an order goes with that person, whom the office may replace there meanwhile. */
import { afterAll, beforeEach, expect, it } from 'vitest';
import type { OrderFilledData } from '@/orders/drafts/drafts';
import { setNetwork } from '@/platform/network/index.node';
import { fetchInspectionDetailByUUID } from '@/store/orders/details';
import { checkHeldChanges, showHeldChanges } from '@/store/orders/heldChanges';
import { refreshOrder } from '@/store/orders/refreshOrder';
import { getParamValue } from '@/store/slices';
import { type OrderDesk, openOrderDesk } from '../../../../tests/support/orderDesk';
import { beginOrderEdit } from './beginOrderEdit';
import { editOrder } from './draftSlices';
import { fillDraft } from './fillDraft';
import { saveOrderEdit } from './saveOrderEdit';

let desk: OrderDesk;
let id = '';
beforeEach(async () => {
  await desk?.close();
  desk = await openOrderDesk();
  [{ id }] = await desk.office('order', 'orderId=1003');
  await desk.open(id);
});
afterAll(() => desk.close());

type Steps = Partial<OrderFilledData>;
const NUMBER = '5125550199';
const clientsNumber =
  (mobilePhone = NUMBER) =>
  ({ CUSTOMER_INFO }: OrderFilledData): Steps => ({ CUSTOMER_INFO: { ...CUSTOMER_INFO, mobilePhone } });
const agentsNumbers =
  (phones: Partial<Record<'buyer' | 'seller', string>>) =>
  ({ AGENT_INFO }: OrderFilledData): Steps => {
    const withPhone = (side: 'buyer' | 'seller') =>
      phones[side] ? { ...AGENT_INFO[side], phone: phones[side] } : AGENT_INFO[side];
    return { AGENT_INFO: { ...AGENT_INFO, buyer: withPhone('buyer'), seller: withPhone('seller') } };
  };
async function edit(change: (draft: OrderFilledData) => Steps, isOnline = false) {
  const { dispatch, getState } = desk.store();
  setNetwork(isOnline);
  await dispatch(beginOrderEdit(id));
  dispatch(fillDraft(editOrder, change(getState().editOrder.filledData)));
  expect(await dispatch(saveOrderEdit(id))).toMatchObject({ success: true });
}
async function sync() {
  setNetwork(true);
  await desk.sync();
}
const atOffice = async () => (await desk.office('order', `id=${id}`))[0];
const putAtOffice = (people: Record<string, string | null>) =>
  desk.services.store.update('order', 'harborview', id, people);
const numberOf = async (kind: string, person: string): Promise<string> =>
  (await desk.office(kind, `id=${person}`))[0].mobilePhone.replace(/\D/g, '');
/** What the app says of the order's changes that were not sent. */
async function told(button = 'Okay'): Promise<string> {
  const telling = desk.store().dispatch(showHeldChanges());
  const text = await desk.press(button);
  await telling;
  return text;
}
/** The queue, how the sync has ended, and what the strip above the page offers to show. */
async function state() {
  await desk.store().dispatch(checkHeldChanges());
  const { params } = desk.store().getState().params;
  return [await desk.queue(), getParamValue(params, 'isSyncing'), getParamValue(params, 'heldChanges')];
}

it('a client whom the office has put on the order stays, and the user reads what was typed of the earlier one', async () => {
  const { client, duration } = await atOffice();
  const [before] = await desk.office('client', `id=${client}`);
  const other = (await desk.office('client', 'isActive=true')).find((one) => one.id !== client);
  await edit((draft) => ({
    ...clientsNumber()(draft),
    BOOK_INSPECTION_DURATION: { duration: duration + 15 },
  }));
  putAtOffice({ client: other.id });
  await sync();
  await desk.store().dispatch(fetchInspectionDetailByUUID(id));
  expect(await atOffice()).toMatchObject({ client: other.id, duration: duration + 15 });
  expect([await state(), desk.shown()?.client?.id]).toEqual([[[], 'completed', 'new'], other.id]);
  expect(await told()).toMatch(
    new RegExp(
      `No Longer on This Order.*taken somebody off this order.*Customer: ${before.first} ${before.last}.*${NUMBER}`,
      's',
    ),
  );
  expect([await state(), await desk.rows('SELECT * FROM WaitingOrder')]).toEqual([[[], 'completed', ''], []]);
  const numbers = await desk.rows('SELECT mobilePhone FROM Client WHERE id IN (?, ?)', client, other.id);
  expect(numbers.map(({ mobilePhone }) => mobilePhone).sort()).toEqual(
    [before.mobilePhone, other.mobilePhone].sort(),
  );
});

it('what was typed of him can be read also after a further edit, and when the order has left the phone', async () => {
  const { client, addressLine1 } = await atOffice();
  const other = (await desk.office('client', 'isActive=true')).find((one) => one.id !== client);
  await edit(clientsNumber());
  putAtOffice({ client: other.id });
  await sync();
  await edit(() => ({ BOOK_INSPECTION_DURATION: { duration: 85 } }));
  await sync();
  await desk.rows('DELETE FROM TOrder WHERE id = ?', id);
  expect(await told()).toMatch(new RegExp(`${addressLine1}.*${NUMBER}`, 's'));
});

it('who types a number of the new client next changes him, and reads what was typed of the earlier one', async () => {
  const { client } = await atOffice();
  const other = (await desk.office('client', 'isActive=true')).find((one) => one.id !== client);
  await edit(clientsNumber());
  putAtOffice({ client: other.id });
  setNetwork(true);
  await desk.store().dispatch(refreshOrder(id));
  expect(desk.shown()?.client?.id).toBe(other.id);
  await edit(clientsNumber('5125550188'));
  await sync();
  expect((await atOffice()).client).toBe(other.id);
  expect(await numberOf('client', other.id)).toBe('5125550188');
  expect(await told()).toContain(NUMBER);
});

it.each([
  // By their places in the office's list: the buyer's and the seller's agent before and after, and who gets the number that
  // was typed for the buyer's agent, and that for the seller's. Without a place the user is told.
  { name: 'there is another', before: [0, -1], after: [1, -1], buyers: -1 },
  { name: 'there is nobody', before: [0, 1], after: [-1, 1], buyers: -1 },
  { name: 'he is also the agent of the other side', before: [0, 1], after: [0, 0], buyers: 0 },
  { name: 'he is the agent of the other side', before: [0, -1], after: [1, 0], buyers: 0 },
  { name: 'he was the agent of both sides', before: [0, 0], after: [1, 0], buyers: 0 },
  { name: 'the agents are exchanged', before: [0, 1], after: [1, 0], buyers: 0, sellers: 1 },
  { name: 'one has taken the place of both', before: [0, 1], after: [0, 0], buyers: 0, sellers: -1 },
])('the number of an agent goes with him: $name', async ({ before, after, buyers, sellers }) => {
  const agents = (await desk.office('agent', 'isActive=true')).slice(0, 2);
  const put = ([buyer = -1, seller = -1]: number[]) => {
    const people = { buyersAgent: agents[buyer]?.id ?? null, sellersAgent: agents[seller]?.id ?? null };
    putAtOffice(people);
    return people;
  };
  put(before);
  await sync();
  const numbers = await Promise.all(agents.map(({ id }) => numberOf('agent', id)));
  const typed = [
    { side: 'buyer', number: '5125557701', goesTo: buyers },
    { side: 'seller', number: '5125557702', goesTo: sellers },
  ].filter(({ goesTo }) => goesTo !== undefined);
  await edit(agentsNumbers(Object.fromEntries(typed.map(({ side, number }) => [side, number]))));
  const people = put(after);
  await sync();
  expect(await atOffice()).toMatchObject(people);
  for (const { goesTo = -1, number } of typed) if (goesTo >= 0) numbers[goesTo] = number;
  expect(await Promise.all(agents.map(({ id }) => numberOf('agent', id)))).toEqual(numbers);
  const left = typed.filter(({ goesTo }) => goesTo === -1);
  expect(await state()).toEqual([[], 'completed', left.length > 0 ? 'new' : '']);
  for (const { number } of left) expect(await told()).toContain(number);
});

it('of an agent whom the office has moved, the user reads no more than he has seen and typed', async () => {
  const { buyersAgent, sellersAgent } = await atOffice();
  await edit(agentsNumbers({ buyer: NUMBER }));
  putAtOffice({ buyersAgent: sellersAgent, sellersAgent: buyersAgent });
  setNetwork(true);
  await desk.store().dispatch(refreshOrder(id));
  await desk.fault('PUT', '/order', { fault: 'status', status: 200, body: { errors: ['It is locked'] } });
  await sync();
  const [{ display, email }] = await desk.office('agent', `id=${buyersAgent}`);
  expect(await told('Keep')).toMatch(new RegExp(`Seller’s Agent: ${display}, ${email}, ${NUMBER}$`));
});

it('a number of one who is the agent of both sides arrives, also when it is saved online', async () => {
  const { buyersAgent } = await atOffice();
  putAtOffice({ sellersAgent: buyersAgent });
  await sync();
  await edit(agentsNumbers({ buyer: NUMBER }), true);
  expect(await numberOf('agent', buyersAgent)).toBe(NUMBER);
});

it.each([1, 2])('a client whom the user takes back comes back after %i lost answers', async (lost) => {
  const { client } = await atOffice();
  const rows = await desk.rows(
    'SELECT id, first, last, email, mobilePhone FROM Client ORDER BY id = ? DESC',
    client,
  );
  const choose = (index: number) =>
    edit(({ CUSTOMER_INFO }) => ({ CUSTOMER_INFO: { ...CUSTOMER_INFO, ...rows[index] } }));
  for (let index = 1; index <= lost; index += 1) {
    await choose(index);
    await desk.fault('PUT', '/order', { fault: 'lost-answer' });
    await desk.fault('GET', '/orders', { fault: 'no-answer', times: 50 });
    await sync();
    await desk.services.control('DELETE', '/faults');
    expect((await atOffice()).client).toBe(rows[index]?.id);
  }
  await choose(0);
  await edit(clientsNumber());
  await sync();
  expect((await atOffice()).client).toBe(client);
  expect([await numberOf('client', client), await state()]).toEqual([NUMBER, [[], 'completed', '']]);
});

it('an agent who was taken off the order and put back comes back, though the first answer was lost', async () => {
  const { buyersAgent } = await atOffice();
  const before = agentsNumbers({ buyer: NUMBER });
  let agents: Steps = {};
  await edit((draft) => {
    agents = before(draft);
    return { AGENT_INFO: { addAgentToInspection: 'No' } };
  });
  await desk.fault('PUT', '/order', { fault: 'lost-answer' });
  await desk.fault('GET', '/orders', { fault: 'no-answer', times: 50 });
  await sync();
  await desk.services.control('DELETE', '/faults');
  expect((await atOffice()).buyersAgent).toBe(null);
  await edit(() => agents);
  await sync();
  expect((await atOffice()).buyersAgent).toBe(buyersAgent);
  expect(await numberOf('agent', buyersAgent)).toBe(NUMBER);
});

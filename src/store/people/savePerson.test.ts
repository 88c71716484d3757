import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { NO_CONNECTION, TRY_AGAIN } from '@/orders/outcome';
import { fetchClient } from '@/people/personRequests';
import { bodyOf, valuesOf } from '@/people/personValues';
import { setNetwork } from '@/platform/network/index.node';
import { type OrderDesk, openOrderDesk } from '../../../tests/support/orderDesk';
import { removeAgent, savePerson } from './savePerson';

let desk: OrderDesk;
beforeAll(async () => {
  desk = await openOrderDesk();
});
afterAll(() => desk.close());
beforeEach(async () => desk.open((await desk.orders())[0].id));

const state = () => desk.store().getState();
const create = (last: string) =>
  desk.store().dispatch(savePerson('agent', bodyOf('agent', valuesOf({ first: 'Nell', last }))));
const answers = (body: object) => ({ fault: 'status', status: 200, body });

it('writes the changed fields to the phone and keeps what a waiting order has changed there', async () => {
  const [{ id }] = await desk.office('client', 'first=Ada');
  await desk.rows("UPDATE Client SET mobilePhone = '5125550001' WHERE id = ?", id);
  const [before] = await desk.rows('SELECT * FROM Client WHERE id = ?', id);
  const loaded = await fetchClient(id);
  const body = bodyOf('client', { ...valuesOf(loaded), email: 'new@example.com', sendSMS: false }, id);
  expect(await desk.store().dispatch(savePerson('client', body, loaded))).toMatchObject({ success: true });
  expect(await desk.rows('SELECT * FROM Client WHERE id = ?', id)).toEqual([
    { ...before, email: 'new@example.com', sendSMS: 0 },
  ]);
  await vi.waitFor(() =>
    expect(state().clientsList.data.find((client) => client.id === id)?.email).toBe('new@example.com'),
  );
});

it('creates a person once for two presses, at the office and on the phone', async () => {
  const [{ person }] = await Promise.all([create('Twice'), create('Twice')]);
  expect(await desk.office('agent', 'last=Twice')).toHaveLength(1);
  expect(await desk.rows("SELECT id, display FROM Agent WHERE last = 'Twice'")).toEqual([
    { id: person?.id, display: 'Nell Twice' },
  ]);
});

it.each([
  [{ fault: 'status', status: 500 }, TRY_AGAIN],
  [answers({ error: 'Not allowed' }), 'Not allowed'],
  [answers({ id: '' }), TRY_AGAIN],
  [{ fault: 'lost-answer' }, 'may exist now'],
])('says why a save has failed and stores nothing: %j', async (fault, message) => {
  await desk.fault('POST', '/agent', fault);
  expect(await create('Failed')).toMatchObject({ success: false, message: expect.stringContaining(message) });
  expect(await desk.rows("SELECT id FROM Agent WHERE last = 'Failed'")).toEqual([]);
  expect(state().loader.isLoading).toBe(false);
});

it('deletes only with the word of the office', async () => {
  const [{ id }] = await desk.office('agent', 'isActive=true');
  const remove = () => desk.store().dispatch(removeAgent(id));
  for (const [fault, success] of [
    [{ fault: 'status', status: 500 }, false],
    [answers({ errors: ['In use'] }), false],
    [{ fault: 'no-answer' }, false],
    [answers({}), false],
    [{ fault: 'lost-answer' }, true],
  ] as const) {
    await desk.fault('DELETE', '/agent', fault);
    expect(await remove(), JSON.stringify(fault)).toMatchObject({ success });
  }
  setNetwork(false);
  expect(await remove()).toMatchObject({ success: false, message: NO_CONNECTION });
});

import { afterAll, beforeAll, expect, it } from 'vitest';
import { type OrderDesk, openOrderDesk } from '../../../tests/support/orderDesk';
import { askForExtras, readOrderExtras } from './orderExtras';

let desk: OrderDesk;
beforeAll(async () => {
  desk = await openOrderDesk();
});
afterAll(() => desk.close());

it('the office tells the access codes of an order that the phone does not keep', async () => {
  const booked: { id: string; orderId: number } = await desk.services.control('POST', '/act', {
    ...{ as: 'owner@example.com', method: 'POST', path: '/order' },
    body: { date: '2030-05-02 09:00:00', client: { first: 'Ann' }, gateCode: '#2580' },
  });
  expect(await readOrderExtras(booked.orderId)).toEqual({ controls: [], radon: [] });
  expect(await askForExtras(booked)).toEqual({
    controls: [{ control: 'Gate Code', value: '#2580' }],
    radon: [],
  });
  const [kept] = await desk.orders();
  expect(await askForExtras(kept)).not.toHaveProperty('controls');
});

import { afterAll, beforeAll, expect, it } from 'vitest';
import { type OrderDesk, openOrderDesk } from '../../../tests/support/orderDesk';
import { fetchInspectionDetailByUUID, fetchOtherEventDetail } from './details';

let desk: OrderDesk;
beforeAll(async () => {
  desk = await openOrderDesk();
});
afterAll(() => desk.close());

it("another branch's order shows the names that only the office has, but does not wait long for them", async () => {
  const [{ id }] = await desk.office('order', 'orderId=1208');
  await desk.rows('DELETE FROM OrderType');
  await desk.open(id);
  expect(desk.shown()).toMatchObject({
    orderType: { name: expect.stringMatching(/\w/) },
    orderTypeName: expect.any(String),
  });
  await desk.fault('GET', `/order/${id}`, { fault: 'slow', ms: 60_000 });
  expect(await desk.store().dispatch(fetchInspectionDetailByUUID(id))).toBe(true);
  expect(desk.shown()?.orderTypeName).toBeFalsy();
});

it('a company that is the client shows, though the phone keeps no client without a first name', async () => {
  const [{ id }] = await desk.orders();
  const company = { first: '', last: '', display: 'Acme Homes LLC' };
  const moveIn = () => {
    const client = String(desk.services.store.insert('client', 'harborview', company).id);
    desk.services.store.update('order', 'harborview', id, { client });
    return client;
  };
  const client = moveIn();
  await desk.rows('UPDATE TOrder SET client = ? WHERE id = ?', client, id);
  await desk.open(id);
  expect(desk.shown()).toMatchObject({ client: { id: client, display: 'Acme Homes LLC' } });
  moveIn();
  await desk.open(id);
  expect(desk.shown()).toMatchObject({ clientUUID: client, client: undefined });
});

it.each([
  [502, true],
  [403, false],
])('after the status %i an event opens from the phone: %s', async (status, isThere) => {
  const [event] = await desk.rows(
    "SELECT id FROM Event WHERE title <> '' AND ifnull(orderId, 0) = 0 LIMIT 1",
  );
  const [{ id }] = await desk.orders();
  await desk.open(id);
  await desk.fault('GET', '/event', { fault: 'status', status, times: 5 });
  expect(await desk.store().dispatch(fetchOtherEventDetail(String(event?.id)))).toBe(isThere);
});

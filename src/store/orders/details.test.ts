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

import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { createOrderOffline } from '@/orders/offline/offlineOrder';
import { setNetwork } from '@/platform/network/index.node';
import { type OrderDesk, openOrderDesk } from '../../../tests/support/orderDesk';
import { newOrderRequest } from './orderBody';
import { onReportWriterPressValidate } from './reportWriterCheck';

let desk: OrderDesk;
let order = { id: '', orderId: 0 };
beforeAll(async () => {
  desk = await openOrderDesk();
  [order] = await desk.orders();
});
afterAll(() => desk.close());
beforeEach(() => desk.open(order.id));

it('notes at the office that the report is being written', async () => {
  expect(await onReportWriterPressValidate(order)).toBe(true);
  const [sent] = await desk.sent();
  expect(sent?.body).toEqual({ orderId: order.orderId, key: 'WEB_REPORT_WRITER', value: 'yes' });
});

it.each([
  [{ errors: ['Too late', 'Signed'] }, false, 'Too late\nSigned'],
  [{ errors: [], error: 'Closed' }, false, '::\nClosed'],
  [{ error: '' }, true, undefined],
])('an office that answers %j opens the report writer: %s', async (body, opens, logged) => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  await desk.fault('POST', '/order-meta', { fault: 'status', status: 200, body });
  expect(await onReportWriterPressValidate(order)).toBe(opens);
  if (logged) await vi.waitFor(() => expect(log.mock.lastCall?.join()).toContain(logged));
});

it('opens it when nobody says no: without an answer, a connection, or an order at the office', async () => {
  await desk.fault('POST', '/order-meta', { fault: 'no-answer' });
  expect(await onReportWriterPressValidate(order)).toBe(true);
  const request = { ...newOrderRequest(), date: '2030-05-02 09:00:00', duration: 60 };
  await desk.services.control('DELETE', '/requests');
  expect(await onReportWriterPressValidate((await createOrderOffline(request))!)).toBe(true);
  setNetwork(false);
  expect(await onReportWriterPressValidate(order)).toBe(true);
  expect(await desk.sent()).toEqual([]);
});

import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { setNetwork } from '@/platform/network/index.node';
import { signIn, startServices, type TestServices } from '../../../tests/support/services';
import { isAccepted } from './acceptedAnswer';
import { newOrderEdit, newOrderRequest } from './orderBody';
import { fetchInspectionControlsByIntId, fetchSingleInspectionAllTableData } from './orderRecords';
import { deleteInspection, processCreateOrder, processEditOrder, reassignInspector } from './orderWrites';

let services: TestServices;
beforeAll(async () => {
  services = await startServices({ now: '2026-05-14 10:00:00' });
  await signIn();
});
afterAll(() => services.close());
beforeEach(() => void vi.spyOn(console, 'error').mockImplementation(() => {}));

const orderUUID = '9d0f2b1e-7a53-4c0e-8a41-3f5f6f1c2d3e';

it('books, changes, reads and deletes an order', async () => {
  const state = String(services.store.find('state', 'harborview', { abbreviation: 'TX' })?.id);
  const wanted = { ...newOrderRequest(), orderUUID, date: '2026-06-01 09:00:00', duration: 90, state };
  const created = await processCreateOrder({ ...wanted, alarmCode: '0455', occupied: 'No' });
  expect(created).toMatchObject({ id: orderUUID, date: '2026-06-01 09:00:00' });
  expect(isAccepted(created, 'id')).toBe(true);
  expect(isAccepted(await processCreateOrder(wanted), 'id')).toBe(false);

  expect(isAccepted(await processEditOrder({ ...newOrderEdit(orderUUID), duration: 120 }), 'id')).toBe(true);
  const whole = await fetchSingleInspectionAllTableData(orderUUID);
  expect(whole?.order).toMatchObject({ id: orderUUID, orderId: created?.orderId, duration: 120 });
  const controls = await fetchInspectionControlsByIntId(created?.orderId ?? 0);
  expect(controls?.map(({ control, value }) => [control, value])).toEqual([
    ['Alarm', '0455'],
    ['Occupied', 'No'],
  ]);

  expect(isAccepted(await deleteInspection(orderUUID), 'message')).toBe(true);
  expect(await fetchSingleInspectionAllTableData(orderUUID)).toBeUndefined();
});

it('tells a lost connection from a refusal', async () => {
  await services.control('POST', '/faults', { match: { path: '/order' }, fault: 'no-answer', times: 4 });
  expect(await processCreateOrder(newOrderRequest())).toBeUndefined();
  await expect(processEditOrder(newOrderEdit(orderUUID))).rejects.toMatchObject({ status: undefined });
  expect(await fetchSingleInspectionAllTableData(orderUUID)).toBeUndefined();
  await services.control('DELETE', '/faults');
  await services.control('POST', '/faults', { match: { method: 'DELETE' }, fault: 'status' });
  await expect(deleteInspection(orderUUID)).rejects.toMatchObject({ status: 500 });
});

it('sends nothing for an order without an id, and nothing offline', async () => {
  await services.control('DELETE', '/requests');
  expect(await processEditOrder(newOrderEdit(''))).toBe('Please provide order UUID');
  await expect(deleteInspection('')).rejects.toThrow('No id given');
  setNetwork(false);
  expect(await fetchInspectionControlsByIntId(7)).toBeUndefined();
  await expect(processEditOrder(newOrderEdit(orderUUID))).rejects.toBe('Offline');
  setNetwork(true);
  expect(await services.requests()).toEqual([]);
});

it('gives an order to another inspector', async () => {
  const [order] = services.store.list('order', 'harborview');
  const other = services.store
    .list('user', 'harborview')
    .find(({ intId, isInspector }) => isInspector && intId !== order?.inspector1);
  await reassignInspector(String(order?.id), Number(other?.intId));
  expect(services.store.find('order', 'harborview', { id: order?.id ?? '' })?.inspector1).toBe(other?.intId);
});

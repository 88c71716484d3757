import { afterAll, beforeAll, beforeEach, expect, it } from 'vitest';
import { insertSync } from '@/database/tables/syncTable';
import { processOfflineDeleteOrder } from '@/orders/offline/deleteOrderLocally';
import { editOrderOffline } from '@/orders/offline/offlineEdit';
import { createOrderOffline, type OfflineOrder } from '@/orders/offline/offlineOrder';
import { openPhone, orderRequest, type Phone, quiet } from '../../tests/support/phone';

let phone: Phone;
beforeAll(async () => {
  phone = await openPhone();
  await phone.sync();
});
afterAll(() => phone.close());
beforeEach(quiet);

const book = async () => (await createOrderOffline(await orderRequest(phone))) as OfflineOrder;
const atOffice = async ({ id }: OfflineOrder) => (await phone.office('order', `id=${id}`))[0];
const lastState = () => phone.said.filter((text) => text.startsWith('isSyncing ')).at(-1);

const WELCOME = { fault: 'status', status: 200, body: { message: 'Welcome' } };
const NO_ROUTE = { fault: 'status', status: 404, body: { message: 'no Route matched with those values' } };

it.each([WELCOME, { ...WELCOME, body: {} }, NO_ROUTE])(
  "a gateway's answer in the office's place settles nothing: %j",
  async (answer) => {
    const moments = { startDate: '2030-05-07 12:00:00', endDate: '2030-05-07 13:00:00' };
    const event = await phone.act('POST', '/event', { title: 'Lunch', ...moments }, 'owner@example.com');
    const [edited, deleted] = [await book(), await book()];
    await phone.sync();
    const booked = await book();
    const edit = { ...(await orderRequest(phone)), client: undefined, date: '2030-05-06 09:00:00' };
    await editOrderOffline({ ...edit, orderUUID: edited.id });
    await processOfflineDeleteOrder(deleted);
    await phone.rows("UPDATE Event SET title = 'Dinner' WHERE id = ?", String(event.id));
    await insertSync({
      id: String(event.id),
      intId: Number(event.intId),
      tableName: 'Event',
      process: 'EDIT_SINGLE_EVENT',
      uploadable: true,
      synced: false,
    });
    for (const [method, path] of [
      ['POST', '/order'],
      ['PUT', '/order'],
      ['DELETE', '/order'],
      ['PUT', '/events'],
    ] as const)
      await phone.fault(method, path, answer);
    await phone.sync();
    expect(lastState()).toBe('isSyncing failed');
    expect(await phone.queue()).toHaveLength(4);
    await phone.sync();
    expect(lastState()).toBe('isSyncing completed');
    expect(await atOffice(booked)).toBeDefined();
    expect(await atOffice(edited)).toMatchObject({ date: '2030-05-06 09:00:00' });
    expect(await atOffice(deleted)).toMatchObject({ deleted: true });
    expect(await phone.office('event', `id=${event.id}`)).toMatchObject([{ title: 'Dinner' }]);
  },
);

it('such an answer hides no save that the office has carried out', async () => {
  const booked = await book();
  await phone.act('POST', '/order', { ...(await orderRequest(phone)), orderUUID: booked.id });
  await phone.fault('POST', '/order', WELCOME);
  await phone.sync();
  expect(await phone.queue()).toEqual([]);
  expect(await phone.office('order', `id=${booked.id}`)).toHaveLength(1);
});

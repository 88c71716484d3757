import { afterAll, beforeEach, expect, it, vi } from 'vitest';
import { db } from '@/database/db';
import { AGENT_TABLE_STRUCTURE } from '@/database/tables/agentTable';
import { CLIENT_TABLE_STRUCTURE } from '@/database/tables/clientTable';
import { COUPON_TABLE_STRUCTURE } from '@/database/tables/company/couponTable';
import { FEE_TABLE_STRUCTURE } from '@/database/tables/company/feeTable';
import { PACKAGE_TABLE_STRUCTURE } from '@/database/tables/company/packageTable';
import { SERVICE_TABLE_STRUCTURE } from '@/database/tables/company/serviceTable';
import { setData } from '@/foundation/storage/keyValueStorage';
import { OFFICE_ID, USER_ID } from '@/foundation/storage/storageKeys';
import { type CreateOrderRequestType, newOrderRequest } from '@/orders/requests/orderBody';
import { keyValue } from '@/platform/keyValue';
import { fillTable, freshDatabase } from '../../../tests/support/freshDatabase';
import { editOrderOffline } from './offlineEdit';
import { createOrderOffline } from './offlineOrder';

const rows = async (sql: string) => (await db.run(sql)).rows;

beforeEach(async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  await freshDatabase();
  setData(USER_ID, 'me');
  setData(OFFICE_ID, 'office');
  await fillTable('Service', SERVICE_TABLE_STRUCTURE, [
    { sid: 3, id: 'roof' },
    { sid: 4, id: 'pool' },
  ]);
  await fillTable('Package', PACKAGE_TABLE_STRUCTURE, [{ pid: 8, id: 'full' }]);
  await fillTable('Fee', FEE_TABLE_STRUCTURE, [{ feeId: 5, id: 'inspection' }]);
  const coupons = [
    { intId: 1, id: 'tenth', amount: '10', percentage: true },
    { intId: 2, id: 'fixed', amount: '15' },
  ];
  await fillTable('Coupon', COUPON_TABLE_STRUCTURE, coupons);
});
afterAll(() => keyValue.clear());

const request = (more: Partial<CreateOrderRequestType> = {}): CreateOrderRequestType => ({
  ...newOrderRequest(),
  date: '2024-05-02 09:00:00',
  duration: 90,
  scheduledDate: '2024-04-30 08:00:00',
  fees: [{ id: 'inspection', name: 'Inspection', price: 250, warning: false }],
  ...more,
});

it('books an order with everything that was entered', async () => {
  await db.run("INSERT INTO TOrder (orderId, id) VALUES (1, 'a'), (41, 'b')");
  const booked = await createOrderOffline(
    request({
      packageId: 'full',
      servicesId: ['roof', 'pool', 'roof'],
      alarmCode: '0455',
      occupied: 'No',
      client: { first: 'Nora', last: 'Quinn', sendSMS: 'No' },
      coupons: [
        { cid: 'tenth', cdfid: 'inspection' },
        { cid: 'fixed', cdfid: 'inspection' },
      ],
      titleName: 'First Title',
    }),
  );
  expect(booked).toMatchObject({ orderId: 42, orderDate: '2024-05-02 09:00:00', duration: 90 });
  expect(await rows('SELECT endDate FROM Event WHERE orderId = 42')).toEqual([
    { endDate: '2024-05-02 10:30:00' },
  ]);
  expect(await rows('SELECT packageId FROM OrderPackage WHERE orderId = 42')).toEqual([{ packageId: 8 }]);
  expect(await rows('SELECT serviceId FROM OrderService WHERE orderId = 42')).toEqual([
    { serviceId: 3 },
    { serviceId: 4 },
  ]);
  expect(await rows('SELECT control, value FROM OrderControl WHERE orderId = 42')).toEqual([
    { control: 'Alarm', value: '0455' },
    { control: 'Occupied', value: 'No' },
  ]);
  expect(await rows('SELECT value, originalPercentage FROM OrderCoupon')).toEqual([
    { value: 25, originalPercentage: 10 },
    { value: 15, originalPercentage: 0 },
  ]);
  expect(await rows('SELECT first, sendSMS FROM Client')).toEqual([{ first: 'Nora', sendSMS: 0 }]);
  expect(await rows('SELECT process, uploadable, synced, intId FROM Sync')).toEqual([
    { process: 'CREATE_ORDER', uploadable: 1, synced: 0, intId: 42 },
  ]);
});

it('an edit is written as a whole or not at all, and waits once', async () => {
  const { id = '' } = (await createOrderOffline(request({ servicesId: ['roof'], gateCode: '12' }))) ?? {};
  const parts = () =>
    Promise.all(
      ['OrderService', 'OrderFee', 'OrderControl', 'TOrder', 'Sync'].map((table) =>
        rows(`SELECT * FROM ${table}`),
      ),
    );
  const before = await parts();
  await db.run("CREATE TRIGGER full BEFORE UPDATE ON Event BEGIN SELECT RAISE(ABORT, 'disk is full'); END");
  const change = {
    ...request({ servicesId: ['pool'], gateCode: '34', date: '2024-05-03 13:00:00' }),
    orderUUID: id,
  };
  expect(await editOrderOffline(change)).toBeNull();
  expect(await parts()).toEqual(before);

  await db.run('DROP TRIGGER full');
  expect(await editOrderOffline(change)).toMatchObject({ id, orderDate: '2024-05-03 13:00:00' });
  expect(await rows('SELECT serviceId FROM OrderService')).toEqual([{ serviceId: 4 }]);
  expect(await rows('SELECT value FROM OrderControl')).toEqual([{ value: '34' }]);
  expect(await rows('SELECT startDate, endDate FROM Event')).toEqual([
    { startDate: '2024-05-03 13:00:00', endDate: '2024-05-03 14:30:00' },
  ]);
  expect(await rows('SELECT process FROM Sync')).toEqual([{ process: 'CREATE_ORDER' }]);
});

it('an edit changes the SMS flag of a known client only when it names one', async () => {
  const client = { id: 'c', first: 'Nora', last: 'Quinn' };
  await fillTable('Client', CLIENT_TABLE_STRUCTURE, [{ ...client, sendSMS: true }]);
  const { id = '' } = (await createOrderOffline(request({ client }))) ?? {};
  for (const [sendSMS, stored] of [
    [undefined, 1],
    ['No', 0],
    [undefined, 0],
    ['Yes', 1],
    [false, 0],
    [true, 1],
  ] as const) {
    await editOrderOffline({ ...request({ client: { ...client, sendSMS } }), orderUUID: id });
    expect(await rows('SELECT sendSMS FROM Client'), String(sendSMS)).toEqual([{ sendSMS: stored }]);
  }
});

it('an edit keeps what the user has not seen or not changed', async () => {
  const client = { id: 'c', first: 'Nora', last: 'Quinn', workPhone: '1', city: 'Salem' };
  await fillTable('Client', CLIENT_TABLE_STRUCTURE, [{ ...client, state_id: 44 }]);
  await fillTable('Agent', AGENT_TABLE_STRUCTURE, [{ id: 'known', first: 'Gus' }]);
  const people = { buyersAgent: { id: 'known' }, sellersAgent: { id: 'of another office' } };
  const { id = '', orderId } = (await createOrderOffline(request({ client, ...people }))) ?? {};
  await db.run('INSERT INTO OrderService (id, orderId, serviceId, serviceuuid) VALUES (90, ?, 77, ?)', [
    orderId ?? 0,
    'unknown here',
  ]);
  await db.run('DELETE FROM Sync');
  const edit = request({
    client: { id: 'c', first: 'Nora', last: 'Hale', mobilePhone: '2' },
    closingDate: '',
  });
  // the page had shown neither that agent nor that service
  const loaded = {
    ...request({ client, buyersAgent: { id: 'known', first: 'Gus' } }),
    orderUUID: id,
  };
  await editOrderOffline({ ...edit, orderUUID: id }, { loaded });
  expect(await rows('SELECT last, workPhone, mobilePhone, city, state_id FROM Client')).toEqual([
    { last: 'Hale', workPhone: '1', mobilePhone: '2', city: 'Salem', state_id: 44 },
  ]);
  expect(await rows('SELECT buyersAgent, sellersAgent FROM TOrder')).toEqual([
    { buyersAgent: '', sellersAgent: 'of another office' },
  ]);
  expect(await rows('SELECT serviceId FROM OrderService')).toEqual([{ serviceId: 77 }]);
  expect(await rows('SELECT process FROM Sync')).toEqual([{ process: 'EDIT_ORDER' }]);

  await db.run('DELETE FROM Event');
  // as on the phone of a second inspector, who may not see all inspections
  expect(await editOrderOffline({ ...request(), orderUUID: id })).toMatchObject({ id });
  expect(await rows('SELECT * FROM Event')).toEqual([]);
  expect(await editOrderOffline({ ...request(), orderUUID: 'nobody' })).toBeNull();

  await db.run('UPDATE TOrder SET isCancelled = 1');
  expect(await editOrderOffline({ ...request(), orderUUID: id })).toMatchObject({ id });
  expect(await rows('SELECT * FROM Event')).toEqual([]);
});

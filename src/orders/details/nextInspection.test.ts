import { afterAll, beforeAll, beforeEach, expect, it } from 'vitest';
import { dayjs } from '@/foundation/format/dates';
import { getUserId } from '@/foundation/storage/sessionGetters';
import { createOrderOffline } from '@/orders/offline/offlineOrder';
import { newOrderRequest } from '@/orders/requests/orderBody';
import { type OrderDesk, openOrderDesk } from '../../../tests/support/orderDesk';
import { getNextInspection } from './nextInspection';

let desk: OrderDesk;
let ids: string[] = [];
const now = dayjs().add(1, 'year').startOf('day').hour(8);
const inHours = (hours: number) => now.add(hours, 'hour').format('YYYY-MM-DD HH:mm:ss');

beforeAll(async () => {
  desk = await openOrderDesk();
});
afterAll(() => desk.close());
beforeEach(async () => {
  ids = (await desk.orders()).map(({ id }) => id);
  await desk.open(ids[0]!);
});

it('without the office, it is the first that the user inspects, also while it runs', async () => {
  const set = (index: number, hours: number, values: object) =>
    desk.rows(
      `UPDATE TOrder SET date = ?, duration = 90, ${Object.keys(values).map((name) => `${name} = ?`)} WHERE id = ?`,
      ...[inHours(hours), ...Object.values(values), ids[index]!],
    );
  const me = desk.userIntId;
  await set(0, 1, { inspector1: me + 1, createdById: me });
  await set(1, 2, { inspector1: me, isCancelled: 1 });
  await set(2, 3, { inspector1: me, scheduledDate: '' });
  await set(3, -2, { inspector1: me });
  expect(await getNextInspection(now, false)).toBeNull();
  await set(4, 26, { inspector1: me });
  expect(await getNextInspection(now, false)).toMatchObject({ id: ids[4] });
  await set(5, -1, { inspector1: me + 1, inspector2: me, createdById: me + 1 });
  expect(await getNextInspection(now, false)).toMatchObject({ id: ids[5], date: inHours(-1) });
  await set(5, -9, { inspector1: me + 1 });
});

it('without the office, it may be one that was booked on the phone', async () => {
  const inspector1Id = await getUserId();
  const time = { date: inHours(1), duration: 90, scheduledDate: inHours(0) };
  const request = { ...newOrderRequest(), ...time, inspector1Id };
  const booked = await createOrderOffline(request);
  expect(await getNextInspection(now, false)).toMatchObject({ id: booked?.id });
});

it('the office names it; what it has not got yet shows as changed on the phone', async () => {
  const next = await getNextInspection(dayjs(), true);
  expect(next?.date).toBeDefined();
  await desk.rows('UPDATE TOrder SET duration = 77 WHERE id = ?', next!.id);
  expect((await getNextInspection(dayjs(), true))?.duration).toBe(next?.duration);
  await desk.rows(
    "INSERT INTO Sync (id, process, synced, uploadable) VALUES (?, 'EDIT_ORDER', 0, 1)",
    next!.id,
  );
  expect((await getNextInspection(dayjs(), true))?.duration).toBe(77);
});

it('"none" is an answer, no answer is not', async () => {
  expect(await getNextInspection(now.add(9, 'year'), true)).toBeNull();
  await desk.fault('GET', '/next-scheduled-inspection', { fault: 'status', status: 500 });
  expect(await getNextInspection(now, true)).toBeUndefined();
});

import { afterAll, beforeAll, beforeEach, expect, it } from 'vitest';
import { dayjs } from '@/foundation/format/dates';
import { createOrderOffline } from '@/orders/offline/offlineOrder';
import { newOrderRequest } from '@/orders/requests/orderRequest';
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

it('without the office, it is the first that the user has booked and nobody has cancelled', async () => {
  const set = (id: string | undefined, date: string, createdById: number, isCancelled = 0) =>
    desk.rows(
      'UPDATE TOrder SET date = ?, createdById = ?, isCancelled = ? WHERE id = ?',
      ...[date, createdById, isCancelled, id!],
    );
  await set(ids[0], inHours(1), desk.userIntId + 1);
  await set(ids[1], inHours(2), desk.userIntId, 1);
  expect(await getNextInspection(now, false)).toBeNull();
  await set(ids[2], inHours(26), desk.userIntId);
  await set(ids[3], inHours(50), desk.userIntId);
  expect(await getNextInspection(now, false)).toMatchObject({ id: ids[2], date: inHours(26) });
});

it('without the office, it may be one that was booked on the phone', async () => {
  const request = { ...newOrderRequest(), date: inHours(1), duration: 90, scheduledDate: inHours(0) };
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

import { afterAll, beforeAll, expect, it } from 'vitest';
import { smartInsertEvent } from '@/database/tables/eventTable';
import { smartInsertOrder } from '@/database/tables/orders/orderTable';
import { insertSync } from '@/database/tables/syncTable';
import { dayjs } from '@/foundation/format/dates';
import { getUserIntId } from '@/foundation/storage/sessionGetters';
import { createStore } from '@/store/createStore';
import { setCalendar } from '@/store/slices';
import { copyOffice } from '../../../tests/support/phoneCopy';
import { signIn, startServices, type TestServices } from '../../../tests/support/services';
import { loadCalendarDay } from './calendarDay';

let services: TestServices;
beforeAll(async () => {
  services = await startServices();
  await signIn();
  await copyOffice();
});
afterAll(() => services.close());

const DAY = dayjs('2030-05-15');

it('loads the day that is selected when it begins; a newer call takes its place', async () => {
  const ownerId = await getUserIntId();
  const at = { startDate: '2030-05-15 09:00:00', endDate: '2030-05-15 10:00:00', ownerId };
  await smartInsertOrder([{ id: 'order', orderId: 900001, duration: 60, inspector1: ownerId, latitude: 0 }]);
  await smartInsertEvent([{ id: 'event', intId: 900001, orderId: 900001, ...at }]);
  const change = { intId: 900001, id: 'order', tableName: 'TOrder', process: 'EDIT_ORDER' };
  await insertSync({ ...change, uploadable: false, synced: false });
  await insertSync({ ...change, intId: 900002, uploadable: true, synced: true });

  const store = createStore();
  store.dispatch(setCalendar({ selectedDate: DAY.add(1, 'day') }));
  const before = store.dispatch(loadCalendarDay(false));
  store.dispatch(setCalendar({ selectedDate: DAY }));
  const [overtaken, shown] = await Promise.all([before, store.dispatch(loadCalendarDay(false))]);
  expect(overtaken).toBeUndefined();
  expect(shown?.day.isSame(DAY, 'day')).toBe(true);
  expect(shown?.events.map(({ id }) => id)).toEqual(['event']);
  expect([...(shown?.waitingOrderIds ?? [])]).toEqual([900001]);
});

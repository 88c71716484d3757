import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { smartInsertEvent } from '@/database/tables/eventTable';
import { smartInsertOrder } from '@/database/tables/orders/orderTable';
import { dayjs } from '@/foundation/format/dates';
import { getObjectData } from '@/foundation/storage/keyValueStorage';
import { getUserIntId } from '@/foundation/storage/sessionGetters';
import { keyValue } from '@/platform/keyValue';
import { type AppStore, createStore } from '@/store/createStore';
import { copyOffice } from '../../../tests/support/phoneCopy';
import { signIn, startServices, type TestServices } from '../../../tests/support/services';
import { createCalendarCache, fetchEvents, fetchMarkedDates } from './calendar';

let services: TestServices;
let store: AppStore;
let me: number;
beforeAll(async () => {
  services = await startServices({ now: '2026-05-14 10:00:00' });
  await signIn();
  me = await getUserIntId();
});
beforeEach(async () => {
  await copyOffice();
  store = createStore();
});
afterAll(() => services.close());

const DAY = dayjs('2030-05-15');
const at = (time: string, day = '2030-05-15') => `${day} ${time}:00`;

/** An order at coordinates of its own; unscheduled until it has an event. */
const order = (orderId: number, more: object = {}) => ({
  id: `order-${orderId}`,
  orderId,
  date: at('09:00'),
  duration: 90,
  inspector1: me,
  latitude: 30 + orderId / 1e6,
  longitude: -97,
  ...more,
});
const event = (intId: number, more: object = {}) => ({
  id: `event-${intId}`,
  intId,
  orderId: 0,
  ownerId: me,
  startDate: at('09:00'),
  endDate: at('10:30'),
  ...more,
});
const scheduledDate = at('08:00', '2030-05-01');

async function fillDay() {
  await smartInsertOrder([
    order(900001, { scheduledDate }),
    order(900002, { scheduledDate, duration: 0 }),
    order(900003, { date: at('14:00') }),
    order(900004, { isCancelled: true }),
    order(900005, { inspector1: me + 1 }),
    order(900006, { scheduledDate, latitude: 0 }),
  ]);
  await smartInsertEvent([
    event(900001, { orderId: 900001 }),
    event(900002, { orderId: 900002 }),
    event(900003, { title: 'Team', startDate: at('08:00') }),
    event(900004, { radonOrderId: 900001, orderId: 0, startDate: at('07:00') }),
    event(900006, { orderId: 900006, startDate: at('06:00') }),
  ]);
}

const show = (allUsers?: boolean) => store.dispatch(fetchEvents(DAY, DAY, allUsers));
const shown = () =>
  store
    .getState()
    .calendar.dayViewEvents.map(({ id }) => id)
    .sort();

it('shows a day from the phone: what lasts, and the orders that still lack their time', async () => {
  await fillDay();
  await services.control('DELETE', '/requests');
  expect(await show()).toBe(true);
  const own = ['event-900001', 'event-900003', 'event-900004', 'event-900006', 'order-900003'];
  expect(shown()).toEqual(own);
  await show(true);
  expect(shown()).toEqual([...own, 'order-900005']);
  expect(await services.requests()).toEqual([]);

  const { dayViewEvents, mapViewEvents } = store.getState().calendar;
  expect(dayViewEvents.find(({ id }) => id === 'order-900003')).toMatchObject({
    type: 'UNSCHEDULED_INSPECTION',
    top: 14 * 120 + 10,
    height: 180,
  });
  expect(
    mapViewEvents.map((pin) => [pin.pinSequence, pin.pinColor, pin.id, pin.inspectionDetail?.orderId]),
  ).toEqual([
    [1, 'blue', 'event-900001', 900001],
    [2, 'green', 'event-900004', 900001],
    [3, 'blue', 'order-900005', 900005],
    [4, 'blue', 'order-900003', 900003],
  ]);
  await vi.waitFor(async () =>
    expect(await getObjectData('radonDetailStorage900001')).toMatchObject({ id: 'event-900004' }),
  );
});

it('shows the day that was asked for last', async () => {
  await fillDay();
  const before = store.dispatch(fetchEvents(DAY, DAY, true));
  const after = store.dispatch(fetchEvents(DAY.add(1, 'day'), DAY.add(1, 'day')));
  expect(await Promise.all([before, after])).toEqual([false, true]);
  expect(shown()).toEqual([]);
});

it('marks the days of all that the calendar would show', async () => {
  await fillDay();
  const mark = (allUsers: boolean) => fetchMarkedDates(DAY.add(1, 'day'), DAY.add(3, 'day'), allUsers);
  expect(await mark(false)).toEqual(['2030-05-15']);
  expect(await mark(true)).toContain('2030-05-15');
  await smartInsertEvent([event(900009, { title: 'Vacation', endDate: at('00:00', '2030-05-18') })]);
  expect(await mark(false)).toEqual(['2030-05-15', '2030-05-16', '2030-05-17']);
});

const cached = () => store.getState().cacheData.cachedData;

it.each([
  ['a Wednesday, weeks from Sunday', '2024-05-15', 0, '2024-05-05', '2024-05-27'],
  ['a Sunday, weeks from Sunday', '2024-05-12', 0, '2024-05-04', '2024-05-26'],
  ['a Monday, weeks from Monday', '2024-05-13', 1, '2024-05-04', '2024-05-26'],
  ['a Tuesday, weeks from Monday', '2024-05-14', 1, '2024-05-05', '2024-05-27'],
])('keeps the weeks around %s', async (_, day, weekStartDay, first, last) => {
  await smartInsertEvent([
    event(900001, { startDate: `${first} 00:00:00`, endDate: `${first} 01:00:00` }),
    event(900002, { startDate: `${last} 23:59:59`, endDate: `${last} 23:59:59` }),
  ]);
  store.dispatch(createCalendarCache(weekStartDay, dayjs(`${day} 13:00:00`)));
  const days = cached().CACHE_CALENDAR_EVENTS;
  expect(Object.keys(days)).toHaveLength(23);
  expect([Object.keys(days)[0], Object.keys(days).at(-1)]).toEqual([first, last]);
  expect(days[day]).toEqual({ date: day });

  expect(await fetchMarkedDates(dayjs(first).add(1, 'day'), dayjs(last).subtract(1, 'day'))).toEqual([
    first,
    last,
  ]);
});

it('is empty, and asks nothing, while nobody is signed in', async () => {
  await fillDay();
  vi.spyOn(keyValue, 'get').mockResolvedValue(null);
  expect(await show(true)).toBe(true);
  expect(shown()).toEqual([]);
});

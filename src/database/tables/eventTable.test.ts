import { beforeEach, expect, test } from 'vitest';
import { db } from '@/database/db';
import { dayjs } from '@/foundation/format/dates';
import { freshDatabase } from '../../../tests/support/freshDatabase';
import {
  deleteEventByRecurringId,
  fetchEventBetweenDates,
  fetchEventById,
  smartInsertEvent,
  updateEvent,
} from './eventTable';

beforeEach(freshDatabase);

const dates = async () => (await db.run('SELECT startDate, endDate, recurringDate FROM Event')).rows;

test('dates in any form are stored in one, and a missing radon order as nothing', async () => {
  await smartInsertEvent([
    {
      id: 'a',
      intId: 1,
      startDate: '2024-05-01T09:00:00',
      endDate: dayjs('2024-05-01 10:00'),
      recurringDate: '05/31/2024',
    },
    { id: 'b', intId: 2, startDate: new Date(2024, 4, 1, 9), recurringDate: '2024-05-31' },
  ]);
  expect(await dates()).toEqual([
    {
      startDate: '2024-05-01 09:00:00',
      endDate: '2024-05-01 10:00:00',
      recurringDate: '2024-05-31 00:00:00',
    },
    { startDate: '2024-05-01 09:00:00', endDate: '', recurringDate: '2024-05-31 00:00:00' },
  ]);
  await updateEvent({ id: 'a', intId: 1, recurringDate: dayjs('2025-01-01') });
  expect((await dates())[0]).toEqual({
    startDate: null,
    endDate: null,
    recurringDate: '2025-01-01 00:00:00',
  });
  expect(await fetchEventById("a' OR '1' = '1")).toEqual([]);
});

test('a range holds what starts in it, for one owner what belongs to his orders or to none', async () => {
  const at = (start: string) => ({ startDate: start, endDate: start, ownerId: 7 });
  await smartInsertEvent([
    { id: 'day before', intId: 1, ...at('2024-04-30 23:00:00'), endDate: '2024-05-01 01:00:00' },
    { id: 'last second', intId: 2, ...at('2024-05-02 23:59:59'), orderId: 100 },
    { id: 'radon', intId: 3, ...at('2024-05-01 08:00:00'), orderId: 0, radonOrderId: 100 },
    { id: 'lunch', intId: 4, ...at('2024-05-01 12:00:00'), orderId: 0 },
    { id: 'other order', intId: 5, ...at('2024-05-01 13:00:00'), orderId: 200 },
    { id: 'colleague', intId: 6, ...at('2024-05-01 14:00:00'), orderId: 100, ownerId: 8 },
  ]);
  const [first, last] = [dayjs('2024-05-01 18:00'), dayjs('2024-05-02 06:00')];
  const ids = async (...rest: [number?, number[]?]) =>
    (await fetchEventBetweenDates(first, last, ...rest)).map((event) => event.id).sort();
  expect(await ids()).toEqual(['colleague', 'last second', 'lunch', 'other order', 'radon']);
  expect(await ids(7)).toEqual(['last second', 'lunch', 'other order', 'radon']);
  // more orders than a statement takes parameters
  const orders = Array.from({ length: 40_000 }, (_, i) => 1000 + i);
  expect(await ids(7, [100, ...orders])).toEqual(['last second', 'lunch', 'radon']);
  expect(await fetchEventBetweenDates(last, first)).toEqual([]);
});

test('a series is removed as one', async () => {
  await smartInsertEvent([
    { id: 'a', intId: 40, recurringId: 40 },
    { id: 'b', intId: 41, recurringId: 40 },
    { id: 'c', intId: 9, recurringId: 0 },
  ]);
  expect(await deleteEventByRecurringId(40)).toBe(2);
  expect((await db.run('SELECT id FROM Event')).rows).toEqual([{ id: 'c' }]);
});

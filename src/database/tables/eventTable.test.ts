import { beforeEach, expect, test } from 'vitest';
import { db } from '@/database/db';
import { dayjs } from '@/foundation/format/dates';
import { freshDatabase } from '../../../tests/support/freshDatabase';
import {
  deleteEventByRecurringId,
  fetchEventBetweenDates,
  fetchEventById,
  isShown,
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

test('a range holds what takes place in it, up to a last morning', async () => {
  const events: Record<string, [start: string, end: string | null]> = {
    'until midnight': ['2024-04-30 22:00:00', '2024-05-01 00:00:00'],
    'past midnight': ['2024-04-30 23:00:00', '2024-05-01 01:00:00'],
    vacation: ['2024-04-29 00:00:00', '2024-05-04 00:00:00'],
    'without an end': ['2024-05-01 08:00:00', null],
    'without an end, before': ['2024-04-30 08:00:00', ''],
    'last second': ['2024-05-02 23:59:59', '2024-05-03 01:00:00'],
    after: ['2024-05-03 00:00:00', '2024-05-03 01:00:00'],
  };
  await smartInsertEvent(
    Object.entries(events).map(([id, [startDate, endDate]], intId) => ({ id, intId, startDate, endDate })),
  );
  const [first, last] = [dayjs('2024-05-01 18:00'), dayjs('2024-05-02 06:00')];
  const found = await fetchEventBetweenDates(first, last);
  expect(found.map(({ id }) => id).sort()).toEqual([
    'last second',
    'past midnight',
    'vacation',
    'without an end',
  ]);
  const { rows } = await db.run(
    `EXPLAIN QUERY PLAN SELECT * FROM Event e WHERE ${isShown('?1', '?2', '?3')}`,
    ['', '', 1],
  );
  expect(rows.map(({ detail }) => detail).join()).not.toMatch(/SCAN e/);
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

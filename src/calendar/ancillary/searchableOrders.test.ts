import { expect, it } from 'vitest';
import { dayjs } from '@/foundation/format/dates';
import { badgeOf, filterOrders, whenOf } from './searchableOrders';

const now = dayjs('2027-03-05 12:00');
const past = { datetime: '2027-03-01 09:00:00', scheduledDate: '2027-02-01', incomplete: true };

it('"All" lists the scheduled orders, the unscheduled ones, and the overdue ones once more', () => {
  const rows = [
    { id: 1, ...past, scheduledDate: '' },
    { id: 2, ...past },
    { id: 3, ...past, incomplete: false },
    { id: 4 },
  ];
  expect(filterOrders(rows, 'All', now).map(({ row }) => row.id)).toEqual([2, 3, 4, 1, 2]);
});

it('"Cancelled" goes before "Completed", and that before "Overdue"', () => {
  const completed = { ...past, completedDate: '2027-03-01' };
  const rows = [{ ...completed, canceled: true }, completed, past];
  expect(rows.map((row) => badgeOf(row, now))).toEqual(['Cancelled', 'Completed', 'Overdue']);
});

it('the start alone decides whether an order is today', () => {
  expect(whenOf({ datetime: '2027-03-05 23:30:00', duration: 60 }, 'M/D', 'HH:mm', now)).toBe(
    'Today at 23:30–00:30',
  );
});

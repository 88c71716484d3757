import { expect, it } from 'vitest';
import { dayjs } from '@/foundation/format/dates';
import { chipsOf, periods, rangesOf } from './periods';

it.each([
  ['week', '2026-05-17', '2026-05-17 2026-05-23', '2026-05-10 2026-05-16'],
  ['month', '2026-03-31', '2026-03-01 2026-03-31', '2026-02-01 2026-02-28'],
  ['quarter', '2026-01-15', '2026-01-01 2026-03-31', '2025-10-01 2025-12-31'],
  ['year', '2024-02-29', '2024-01-01 2024-12-31', '2023-01-01 2023-12-31'],
] as const)('the %s of %s and the one before', (period, today, ...wanted) => {
  const ranges = Object.values(rangesOf(period, dayjs(today)));
  expect(ranges.map(({ first, last }) => `${first} ${last}`)).toEqual(wanted);
});

it.each([
  ['week', '2026-05-17', 'M\n11,T\n12,W\n13,T\n14,F\n15,S\n16,S\n17', '2026-05-17', '2026-05-17', 'MAY-17'],
  ['month', '2025-03-31', '1-1,2-8,9-15,16-22,23-29,30-31', '2025-03-30', '2025-03-31', 'MAR 30-31'],
  ['month', '2026-02-01', '1-7,8-14,15-21,22-28', '2026-02-01', '2026-02-07', 'FEB 1-7'],
  ['quarter', '2026-05-14', 'April,May,June', '2026-05-01', '2026-05-31', ''],
  ['year', '2026-12-31', 'Q1,Q2,Q3,Q4', '2026-10-01', '2026-12-31', 'OCT-DEC'],
] as const)('the chips of the %s of %s', (period, today, labels, first, last, caption) => {
  const { chips, current } = chipsOf(period, dayjs(`${today} 23:30:00`));
  expect(chips.map(({ label }) => label).join()).toBe(labels);
  expect(current).toMatchObject({ first, last, caption });
});

it('names the months of the quarter', () => {
  expect(periods.quarter.caption(dayjs('2026-02-10'))).toBe('Q1 January - March');
});

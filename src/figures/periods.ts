import {
  OWNER_STACK_MONTH,
  OWNER_STACK_QUARTER,
  OWNER_STACK_WEEK,
  OWNER_STACK_YEAR,
} from '@/foundation/constants/appConstants';
import { DATE_FORMAT, DATE_MONTH_FORMAT, DATE_YEAR_FORMAT } from '@/foundation/format/dateFormats';
import type { Moment } from '@/foundation/format/dates';

/** Whole days as "YYYY-MM-DD", both included. */
export interface DayRange {
  first: string;
  last: string;
}

/** A part of a period: a day of the week, a week of the month, and so on. */
export interface PeriodChip extends DayRange {
  label: string;
  /** Names the part beside the title, and for screen readers. */
  caption: string;
}

interface PeriodRules {
  label: string;
  /** Heads the chips. */
  title: string;
  caption(today: Moment): string;
  chips(today: Moment): PeriodChip[];
}

export const daysFrom = (first: Moment, last: Moment): DayRange => ({
  first: first.format(DATE_FORMAT),
  last: last.format(DATE_FORMAT),
});

export const holds = ({ first, last }: DayRange, day: string): boolean => first <= day && day <= last;

const upper = (day: Moment, format: string) => day.format(format).toUpperCase();

/** Cuts the days from `from` to `to` where a `unit` ends. */
function cut(
  from: Moment,
  to: Moment,
  unit: 'day' | 'week' | 'month' | 'quarter',
  texts: (first: Moment, last: Moment) => [label: string, caption: string],
): PeriodChip[] {
  const chips: PeriodChip[] = [];
  for (let first = from; !first.isAfter(to); first = first.endOf(unit).add(1, 'day').startOf('day')) {
    const last = first.endOf(unit).isAfter(to) ? to : first.endOf(unit);
    const [label, caption] = texts(first, last);
    chips.push({ ...daysFrom(first, last), label, caption });
  }
  return chips;
}

export const periods = {
  [OWNER_STACK_WEEK]: {
    label: 'This Week',
    title: 'DAILY SUMMARY',
    caption: () => '',
    // The chips run from Monday, although the week's figures run from Sunday.
    chips: (today) =>
      cut(today.startOf('isoWeek'), today.endOf('isoWeek'), 'day', (day) => [
        `${day.format('dd')[0]}\n${day.date()}`,
        upper(day, 'MMM-DD'),
      ]),
  },
  [OWNER_STACK_MONTH]: {
    label: 'This Month',
    title: 'WEEKLY SUMMARY',
    caption: (today) => today.format(DATE_MONTH_FORMAT),
    chips: (today) =>
      cut(today.startOf('month'), today.endOf('month'), 'week', (first, last) => {
        const days = `${first.date()}-${last.date()}`;
        return [days, `${upper(first, 'MMM')} ${days}`];
      }),
  },
  [OWNER_STACK_QUARTER]: {
    label: 'This Quarter',
    title: 'MONTHLY SUMMARY',
    caption: (today) =>
      `Q${today.quarter()} ${today.startOf('quarter').format(DATE_MONTH_FORMAT)} - ${today.endOf('quarter').format(DATE_MONTH_FORMAT)}`,
    chips: (today) =>
      cut(today.startOf('quarter'), today.endOf('quarter'), 'month', (first) => [
        first.format(DATE_MONTH_FORMAT),
        '',
      ]),
  },
  [OWNER_STACK_YEAR]: {
    label: 'This Year',
    title: 'QUARTERLY SUMMARY',
    caption: (today) => today.format(DATE_YEAR_FORMAT),
    chips: (today) =>
      cut(today.startOf('year'), today.endOf('year'), 'quarter', (first, last) => [
        `Q${first.quarter()}`,
        `${upper(first, 'MMM')}-${upper(last, 'MMM')}`,
      ]),
  },
} satisfies Record<string, PeriodRules>;

export type Period = keyof typeof periods;

/** For a route's parameter, which in the browser comes from the address. */
export const asPeriod = (value: unknown): Period =>
  (Object.keys(periods) as Period[]).find((period) => period === value) ?? OWNER_STACK_WEEK;

/** The period that holds today, and the one before it. Weeks begin on Sunday. */
export function rangesOf(period: Period, today: Moment): { current: DayRange; previous: DayRange } {
  const around = (day: Moment) => daysFrom(day.startOf(period), day.endOf(period));
  return { current: around(today), previous: around(today.startOf(period).subtract(1, 'day')) };
}

/** The period's chips, the days that they cover, and the one that holds today. */
export function chipsOf(period: Period, today: Moment) {
  const chips = periods[period].chips(today);
  const current = chips.find((chip) => holds(chip, today.format(DATE_FORMAT))) as PeriodChip;
  const { first } = chips[0] ?? current;
  const { last } = chips.at(-1) ?? current;
  return { chips, current, span: { first, last } };
}

export type PeriodChips = ReturnType<typeof chipsOf>;

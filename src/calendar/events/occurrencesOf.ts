import { EVENT_RECURRENCE_TYPES } from '@/foundation/constants/appConstants';

interface Occurrence {
  startDate: string;
  endDate: string;
}

const DAY_MS = 86_400_000;

// Times are read as UTC, which has no clock changes: a series keeps its hour.
const read = (text: string) => Date.parse(`${text.replace(' ', 'T')}Z`);
const two = (value: number) => (value < 10 ? `0${value}` : value);

function dayText(time: number): string {
  const date = new Date(time);
  return `${date.getUTCFullYear()}-${two(date.getUTCMonth() + 1)}-${two(date.getUTCDate())}`;
}

/** In a month without that day it gives the month's last day. */
function addMonths(time: number, months: number): number {
  const date = new Date(time);
  const [year, month] = [date.getUTCFullYear(), date.getUTCMonth() + months];
  const daysInMonth = new Date(Date.UTC(year, month + 1, 0)).getUTCDate();
  return date.setUTCFullYear(year, month, Math.min(date.getUTCDate(), daysInMonth));
}

/**
 * The events that follow the first one of a series, as the office makes them: each is counted from the first, up to
 * and including the last day. Times are texts "YYYY-MM-DD HH:mm:ss", the last day is "YYYY-MM-DD".
 */
export function occurrencesOf(start: string, end: string, type: number, lastDay: string): Occurrence[] {
  const step = EVENT_RECURRENCE_TYPES.find(({ id }) => id === type)?.duration;
  if (!step) return [];
  const [first, limit] = [read(start), read(`${lastDay} 23:59:59`)];
  const length = read(end) - first;
  const [startTime, endTime] = [start.slice(10), end.slice(10)];
  const startOf = (steps: number) =>
    step.unit === 'day'
      ? first + steps * step.amount * DAY_MS
      : addMonths(first, steps * step.amount * (step.unit === 'year' ? 12 : 1));

  const occurrences: Occurrence[] = [];
  for (let next = startOf(1); next <= limit; next = startOf(occurrences.length + 1))
    occurrences.push({ startDate: dayText(next) + startTime, endDate: dayText(next + length) + endTime });
  return occurrences;
}

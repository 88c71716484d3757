import { DATE_FORMAT } from './dateFormats';
import { dayjs } from './dates';

/** A local date begins with its day; parsing thousands of them would take longer than their request. */
export const dayOf = (date: string): string =>
  /^\d{4}-\d\d-\d\d( [\d:]+)?$/.test(date) ? date.slice(0, 10) : dayjs(date).format(DATE_FORMAT);

/** The rows under their day as "YYYY-MM-DD". Days and rows keep the order in which they come. */
export function groupByDay<Row extends { date: string }>(rows: readonly Row[]): Map<string, Row[]> {
  const days = new Map<string, Row[]>();
  for (const row of rows) {
    const day = dayOf(row.date);
    const group = days.get(day);
    if (group) group.push(row);
    else days.set(day, [row]);
  }
  return days;
}

export const dayTitle = (day: string): string =>
  dayjs(day).isValid() ? dayjs(day).format('dddd, MMM D') : 'No date';

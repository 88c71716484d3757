import { dayjs, type MomentInput } from '@/foundation/format/dates';

/** An instant in UTC, as reports and sync times carry it: "2025-03-05 13:05:09". Throws for what is no date. */
export function GetUTCTime(
  instant: MomentInput = Date.now(),
  format: 'timeDate' | 'date' = 'timeDate',
): string {
  const text = dayjs(instant).toDate().toISOString();
  return format === 'date' ? text.slice(0, 10) : `${text.slice(0, 10)} ${text.slice(11, 19)}`;
}

/** The milliseconds of a UTC stamp; NaN for anything else. */
export const timeOfStamp = (stamp: unknown): number => {
  if (typeof stamp !== 'string') return Number.NaN;
  const text = stamp.trim().replace(' ', 'T');
  return Date.parse(/T[\d:.]+$/.test(text) ? `${text}Z` : text);
};

/** Local time as the rows of the database carry it: "05-03-2025, 1:05:09 pm". */
export const rowStamp = (): string => dayjs().format('DD-MM-YYYY, h:mm:ss a');

import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs, type MomentInput } from '@/foundation/format/dates';
import type { Value } from '@/platform/sqlite';

const STORED_DATE = /^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/;
const AMERICAN_DATE = /^(\d\d)\/(\d\d)\/(\d{4})$/;

export const isDate = (value: unknown): value is Date | dayjs.Dayjs =>
  value instanceof Date || dayjs.isDayjs(value);

/** A date in any form that the office service or the app uses, as the text that date columns hold. */
export function toStoredDate(value: unknown): string {
  if (value === null || value === undefined || value === '') return '';
  if (typeof value === 'string' && STORED_DATE.test(value)) return value;
  const readable = typeof value === 'string' ? value.trim().replace(AMERICAN_DATE, '$3-$1-$2') : value;
  const moment = dayjs(readable as MomentInput);
  return moment.isValid() ? moment.format(DATETIME_FORMAT) : '';
}

const toJson = (value: object): string | null => {
  try {
    return JSON.stringify(value);
  } catch {
    return null; // it refers to itself
  }
};

/** Any value as SQLite can hold it: lists and records as JSON text, empty ones as NULL. */
export function toSql(value: unknown): Value {
  if (typeof value === 'string' || typeof value === 'number') return value;
  if (value === null || value === undefined) return null;
  if (typeof value === 'boolean') return value ? 1 : 0;
  if (isDate(value)) return toStoredDate(value);
  return typeof value === 'object' && Object.keys(value).length > 0 ? toJson(value) : null;
}

/** A flag as the service sends it (true, false) or as a row holds it (1, 0). */
export const extractBooleanColumnValue = (value: unknown): boolean =>
  typeof value === 'boolean' ? value : value === 1;

/** The service answers a relation as the partner's bare id or as a record that holds it. */
export const referenceId = (value: unknown): unknown =>
  typeof value === 'object' && value !== null ? (value as { id?: unknown }).id : value;

/** Consecutive slices; the last one may be shorter. */
export function chunkArray<T>(list: readonly T[], size: number): T[][] {
  const chunks: T[][] = [];
  for (let start = 0; start < list.length; start += size) chunks.push(list.slice(start, start + size));
  return chunks;
}

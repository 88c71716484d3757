import { dayjs, type Moment } from '@/foundation/format/dates';

export interface TextRule {
  /** Whether a field may hold this text while it is being typed. */
  takes(text: string): boolean;
  /** Whether such a text is finished, and may be stored. */
  stores(text: string): boolean;
}

export const YEAR_LENGTH = 4;
export const DATE_FORMAT = 'MM/DD/YYYY';

const isNumber = (text: string) => /^([+-]?(\d+\.?\d*|\.\d+)(e[+-]?\d+)?)?$/i.test(text.trim());

export const ANY_TEXT: TextRule = { takes: () => true, stores: () => true };

export const NUMBER_TEXT: TextRule = {
  takes: (text) => isNumber(text) || ['.', '-', '-.'].includes(text.trim()),
  stores: isNumber,
};

export const YEAR_TEXT: TextRule = {
  takes: (text) => text === '' || (text.length <= YEAR_LENGTH && Number.parseInt(text, 10) >= 0),
  stores: (text) => text === '' || text.length === YEAR_LENGTH,
};

/** Reads ISO texts and `DATE_FORMAT`; anything else is no date. */
export function readDate(value: unknown): Moment | undefined {
  if (typeof value !== 'string') return undefined;
  const date = /^\d{4}-\d\d-\d\d/.test(value) ? dayjs(value) : dayjs(value, DATE_FORMAT, true);
  return date.isValid() ? date : undefined;
}

/** At noon, or as soon after it as the day has begun in UTC, too: in New Zealand's summer that is at 13:00. */
export function storedDate(day: Moment): string {
  const noon = day.hour(12).startOf('hour');
  return noon.hour(Math.max(12, Math.ceil(noon.utcOffset() / 60))).toISOString();
}

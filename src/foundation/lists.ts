import { dayjs } from '@/foundation/format/dates';

/** Sorts by date, the earliest first. */
export const dateSort = (first: string, second: string): number =>
  dayjs(first).valueOf() - dayjs(second).valueOf();

/** Keeps what is set: not missing, false, 0 or "". */
export const removeUndefined = <T>(value: T): value is Exclude<T, null | undefined | false | 0 | ''> =>
  Boolean(value);

const FIRST_KEY = 9_999_999;
const LAST_KEY = 999_999_999_999_999;

/** A key for a row that is only shown; it identifies nothing. */
export const generateRandomString = (): string =>
  String(FIRST_KEY + Math.floor(Math.random() * (LAST_KEY - FIRST_KEY + 1)));

/** Without the item when it is in the list, else with it at the end. */
export const toggled = <Item>(items: readonly Item[], item: Item): Item[] =>
  items.includes(item) ? items.filter((other) => other !== item) : [...items, item];

/** An answer that is no list is a failure: it must not look like an empty one. */
export function asList<Item>(answer: unknown): Item[] {
  if (!Array.isArray(answer)) throw new Error('The answer is no list');
  return answer;
}

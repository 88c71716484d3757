import { isDate } from './values';

const isEmpty = (value: unknown): boolean =>
  value === undefined || value === null || value === '' || (Array.isArray(value) && value.length === 0);

/** The number that a text begins with, if all of it reads as a number. */
const numberIn = (text: string): number | undefined =>
  Number.isNaN(Number(text)) ? undefined : Number.parseFloat(text);

/**
 * Whether the office's value and the phone's say the same. Nothing, an empty text and an empty list are
 * one; a text equals the number it writes. Two texts compare by content: the codes 451 and 0451 differ.
 */
export function deepMatchObject(first: unknown, second: unknown): boolean {
  if (first === second) return true;
  if (isEmpty(first) || isEmpty(second)) return isEmpty(first) && isEmpty(second);
  if (typeof first === 'string' && typeof second === 'number') return numberIn(first) === second;
  if (typeof first === 'number' && typeof second === 'string') return numberIn(second) === first;
  if (typeof first !== 'object' || typeof second !== 'object') return false;
  if (isDate(first) || isDate(second))
    return isDate(first) && isDate(second) && first.valueOf() === second.valueOf();
  const left = first as Record<string, unknown>;
  const right = second as Record<string, unknown>;
  const keys = Object.keys(left);
  return (
    keys.length === Object.keys(right).length &&
    keys.every((key) => key in right && deepMatchObject(left[key], right[key]))
  );
}

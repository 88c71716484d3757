import { type Change, changeTemplate } from '../change';
import { listOf, type Place } from '../find';
import { stampNow } from '../stamps';
import type { LocationEntry } from '../types';

const COLUMNS = [1, 2, 3];

/** An entry has no identity of its own. Its `key` is its text, and which of the column's equal texts it is. */
export interface LocationWord {
  key: string;
  entry: LocationEntry;
}

const orderOf = ({ order }: LocationEntry) => Number(order) || 0;
const keyOf = (value: string, nth: number) => `${nth} ${value}`;
const has = (words: LocationWord[], key: string) => words.some((word) => word.key === key);

function columnOf(list: LocationEntry[] | undefined, column: number): LocationWord[] {
  const counts = new Map<string, number>();
  return listOf<LocationEntry>(list)
    .filter(({ col }) => Number(col) === column)
    .sort((one, other) => orderOf(one) - orderOf(other))
    .map((entry) => {
      const nth = counts.get(entry.value) ?? 0;
      counts.set(entry.value, nth + 1);
      return { key: keyOf(entry.value, nth), entry };
    });
}

/** The three columns of a template's `location_data`, from the left. */
export const locationColumns = (list: LocationEntry[] | undefined): LocationWord[][] =>
  COLUMNS.map((column) => columnOf(list, column));

/** Its `order` is the column's count, or the highest where removals have left gaps. */
export function addWord(words: LocationWord[], index: number, value: string): LocationWord[] {
  let nth = 0;
  while (has(words, keyOf(value, nth))) nth++;
  const order = Math.max(words.length, ...words.map(({ entry }) => orderOf(entry)));
  return [
    ...words,
    { key: keyOf(value, nth), entry: { value, order: String(order), col: String(index + 1) } },
  ];
}

export const removeWord = (words: LocationWord[], removed: string): LocationWord[] =>
  words
    .filter(({ key }) => key !== removed)
    .map(({ key, entry }) => ({ key, entry: { ...entry, updated_at: stampNow() } }));

export const orderWords = (words: LocationWord[], keys: string[]): LocationWord[] =>
  [...words]
    .sort((one, other) => keys.indexOf(one.key) - keys.indexOf(other.key))
    .map(({ key, entry }, index) => ({
      key,
      entry: { ...entry, order: String(index + 1), updated_at: stampNow() },
    }));

/** A column as it was before the user's first change to it, and as it is after the last. */
export interface ColumnEdit {
  before: LocationWord[];
  after: LocationWord[];
}

/** Words that a colleague has removed meanwhile stay removed, and words that a colleague has added stay. */
const laidOver = (now: LocationWord[], { before, after }: ColumnEdit) => [
  ...after.filter(({ key }) => has(now, key) || !has(before, key)),
  ...now.filter(({ key }) => !has(before, key) && !has(after, key)),
];

/** `edits` are by the place of their column, from 0. Entries of other columns than the three stay, at the end. */
export const updateLocationData = (at: Place, edits: Partial<Record<number, ColumnEdit>>): Change =>
  changeTemplate(at, (template) => {
    if (Object.keys(edits).length === 0) return template;
    const words = locationColumns(template.location_data).flatMap((now, index) => {
      const edit = edits[index];
      return edit ? laidOver(now, edit) : now;
    });
    const unshown = listOf<LocationEntry>(template.location_data).filter(
      ({ col }) => !COLUMNS.includes(Number(col)),
    );
    return { ...template, location_data: [...words.map(({ entry }) => entry), ...unshown] };
  });

/** Reads the values in requests, in all the forms in which devices write them. */
import type { Company, Record_, Store, Value } from '../contract.ts';
import type { FieldType } from '../entityTypes.ts';
import { defaultOf, entityOf } from '../model.ts';
import { readMoment } from './dates.ts';

type Given = Value | undefined;

/** A parameter that stands twice in a query has one value, the last one. */
export const text = (value: Given): string =>
  Array.isArray(value) ? text(value.at(-1)) : String(value ?? '').trim();

export const int = (value: Given): number | null => {
  const number = Number.parseInt(text(value), 10);
  return Number.isNaN(number) ? null : number;
};

export const num = (value: Given): number => Number(text(value)) || 0;

export const flag = (value: Given): boolean => /^(true|yes|1)$/i.test(text(value));

export const listOf = (value: Given): Value[] =>
  Array.isArray(value) ? value : value === undefined || value === null || value === '' ? [] : [value];

/** "a@x, b@y" as two texts. */
export const commaList = (value: Given): string[] =>
  listOf(value)
    .flatMap((item) => text(item).split(','))
    .map((item) => item.trim())
    .filter(Boolean);

export const isRecord = (value: Given): value is Record_ =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

const readers: Partial<Record<FieldType, (value: Given) => Value>> = {
  int,
  num: (value) => (text(value) === '' || Number.isNaN(Number(text(value))) ? null : Number(text(value))),
  flag,
  dt: (value) => readMoment(text(value)),
  day: (value) => readMoment(text(value))?.slice(0, 10) ?? null,
  json: (value) => value ?? null,
};

/** The named stored fields that a body holds, as records keep them. What is empty becomes the field's default. */
export function fieldsIn(entity: string, body: Record_, names?: string[]): Record_ {
  const { fields, id, int: number } = entityOf(entity);
  const wanted = names ?? Object.keys(fields).filter((name) => name !== id && name !== number);
  const found: Record_ = {};
  for (const name of wanted) {
    const field = fields[name];
    if (!field || field.sql || field.hidden || body[name] === undefined) continue;
    const value = (readers[field.type] ?? text)(body[name]);
    found[name] = value === null || value === '' ? defaultOf(field) : value;
  }
  return found;
}

/** The record that a request names by its UUID or its integer id; "" and "0" name none. */
export function named(store: Store, entity: string, company: Company, value: Given): Record_ | undefined {
  const key = text(value);
  if (!key || key === '0') return undefined;
  const { id, int: number } = entityOf(entity);
  return store.find(entity, company, { [/^\d+$/.test(key) ? number : id]: key });
}

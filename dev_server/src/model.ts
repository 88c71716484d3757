/** What the tables of `entities.ts` say: fields with their types, keys, relations and spellings. */
import type { Value } from './contract.ts';
import { entities } from './entities.ts';
import type { Entity, Field, FieldType, Relation } from './entityTypes.ts';

const emptyValues: Record<FieldType, Value> = {
  uuid: null,
  text: '',
  int: null,
  num: 0,
  flag: false,
  dt: null,
  day: null,
  json: null,
  address: '',
};

export const defaultOf = (field: Field): Value =>
  field.default === undefined ? emptyValues[field.type] : field.default;

export function entityOf(name: string): Entity {
  const entity = entities[name];
  if (!entity) throw new Error(`There is no entity "${name}"`);
  return entity;
}

/** Name and relation meant by a request's spelling. */
export function relationOf(entity: Entity, spelling: string): [string, Relation] | undefined {
  const wanted = spelling.toLowerCase();
  return Object.entries(entity.relations).find(
    ([name, relation]) =>
      name.toLowerCase() === wanted || relation.spellings?.some((other) => other.toLowerCase() === wanted),
  );
}

/** "orders" and "Order" name the same resource as "order". */
export const singular = (segment: string): string =>
  segment
    .toLowerCase()
    .replace(/ies$/, 'y')
    .replace(/(?<!s)s$/, '');

const byPath = new Map(
  Object.entries(entities)
    .filter(([, entity]) => !entity.internal)
    .map(([name]) => [singular(name), name]),
);

/** The entity that the first part of an office path names. */
export const entityOfPath = (segment: string): string | undefined => byPath.get(singular(segment));

/** A field's value as SQL over the row with this alias, as it is stored or worked out. */
export const column = (field: Field, name: string, row: string): string =>
  field.sql?.(row) ?? `${row}."${name}"`;

/** What the tables of `entities.ts` say: fields with their types, keys, relations and spellings. */
import type { Value } from './contract.ts';
import { entities } from './entities.ts';

/**
 * `day` is stored as "YYYY-MM-DD" and answered as "MM/DD/YYYY"; an `address` that is stored with a leading slash
 * is answered with the server's own address in front.
 */
export type FieldType = 'uuid' | 'text' | 'int' | 'num' | 'flag' | 'dt' | 'day' | 'json' | 'address';

export interface Field {
  type: FieldType;
  /** The value of a new record that does not name the field; otherwise the empty value of its type. */
  default?: Value;
  /** Answered only when a request names it. */
  named?: true;
  /** Never answered. */
  hidden?: true;
  /** Not stored, but worked out: an SQL expression over the row with this alias. */
  sql?: (row: string) => string;
}

export interface Relation {
  to: string;
  /** Field of this record and field of the partner that hold the same value. */
  on: [string, string];
  many?: true;
  /** A record without a partner meets every filter on this relation: it belongs to all offices. */
  open?: true;
  /** Further names in requests; upper and lower case never count. */
  spellings?: string[];
}

export interface Entity {
  fields: Record<string, Field>;
  relations: Record<string, Relation>;
  /** Field that paths with an id and `update` mean. */
  id: string;
  /** Field with the integer identity, which also orders lists. */
  int: string;
  /** Which records plain lists hold: an SQL condition over the row `t0`. */
  listed?: string;
  /** Further indexes, each "field" or "field, field". */
  indexes: string[];
  /** Has no address of its own in the office service. */
  internal?: true;
}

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

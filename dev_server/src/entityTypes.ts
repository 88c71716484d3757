import type { Value } from './contract.ts';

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

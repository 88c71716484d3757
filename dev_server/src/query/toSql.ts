/** Turns the filters of a query into one SQL condition. Literals become bound values, names come from the model. */
import { Refusal } from '../contract.ts';
import type { Entity, Field, FieldType } from '../entityTypes.ts';
import { column, entityOf, relationOf } from '../model.ts';
import type { Clause, Operator } from './parse.ts';

export interface Sql {
  sql: string;
  values: (string | number)[];
}

const signs: Record<Exclude<Operator, 'in'>, string> = {
  eq: '=',
  ne: 'IS NOT',
  ge: '>=',
  le: '<=',
  gt: '>',
  lt: '<',
};

const isNothing = (literal: string) => literal === '' || literal.toLowerCase() === 'null';

const readMoment = (literal: string): string | undefined => {
  const [, day, time = '00:00:00'] =
    /^(\d{4}-\d\d-\d\d)(?:[ T](\d\d:\d\d(?::\d\d)?)\S*)?$/.exec(literal) ?? [];
  return day && `${day} ${time.length === 5 ? `${time}:00` : time}`;
};

const readNumber = (literal: string): number | undefined => {
  const number = Number(literal);
  return Number.isNaN(number) ? undefined : number;
};

/** Converts a literal to the type of its column; undefined when it is no such value. */
const readers: Record<FieldType, (literal: string) => string | number | undefined> = {
  uuid: (literal) => literal.toLowerCase(),
  text: (literal) => literal,
  address: (literal) => literal,
  json: (literal) => literal,
  int: readNumber,
  num: readNumber,
  flag: (literal) => ({ true: 1, 1: 1, false: 0, 0: 0 })[literal.toLowerCase()],
  dt: readMoment,
  day: (literal) => readMoment(literal)?.slice(0, 10),
};

function compare(name: string, field: Field, row: string, operator: Operator, literal: string): Sql {
  const stored = column(field, name, row);
  // A flag without a value is off, and a text without one is empty.
  const sql = field.type === 'flag' ? `COALESCE(${stored}, 0)` : stored;
  const read = (text: string) => {
    const value = isNothing(text) && field.type === 'flag' ? 0 : readers[field.type](text);
    if (value === undefined) throw new Refusal(400, `"${text}" is no value of "${name}"`);
    return value;
  };
  const nothing = field.type === 'flag' ? undefined : `(${sql} IS NULL OR ${sql} = '')`;

  if (operator === 'in') {
    const items = literal.split(',').map((item) => item.trim());
    const values = items.filter((item) => !nothing || !isNothing(item)).map(read);
    const listed = `${sql} IN (SELECT value FROM json_each(?))`;
    return {
      sql: nothing && items.some(isNothing) ? `(${listed} OR ${nothing})` : listed,
      values: [JSON.stringify(values)],
    };
  }
  if (nothing && isNothing(literal)) {
    if (operator === 'eq') return { sql: nothing, values: [] };
    if (operator === 'ne') return { sql: `NOT ${nothing}`, values: [] };
    throw new Refusal(400, `"${name}" cannot be compared with nothing by "${operator}"`);
  }
  return { sql: `${sql} ${signs[operator]} ?`, values: [read(literal)] };
}

function clauseSql(entity: Entity, row: string, clause: Clause, depth: number): Sql {
  if ('field' in clause) {
    const field = entity.fields[clause.field];
    if (!field) throw new Refusal(400, `There is no field "${clause.field}" to filter by`);
    return compare(clause.field, field, row, clause.operator, clause.literal);
  }
  const relation = relationOf(entity, clause.relation)?.[1];
  if (!relation) throw new Refusal(400, `There is no relation "${clause.relation}" to filter by`);
  const [own, key] = relation.on;
  const field = entity.fields[own];
  if (!field) throw new Error(`The relation "${clause.relation}" leads through an unknown field`);
  const local = column(field, own, row);
  const partner = entityOf(relation.to);
  const alias = `t${depth + 1}`;
  const inner = filterSql(partner, alias, clause.filter, depth + 1);
  const met = `EXISTS (SELECT 1 FROM "${relation.to}" ${alias} WHERE ${alias}.company = ?1 AND ${alias}.deleted = 0 AND ${alias}."${key}" = ${local} AND ${inner.sql})`;
  return { sql: relation.open ? `(${local} IS NULL OR ${local} = 0 OR ${met})` : met, values: inner.values };
}

/**
 * The condition on the row with this alias; "1" when there is none. The company is the statement's first value.
 */
export function filterSql(entity: Entity, row: string, filter: Clause[], depth = 0): Sql {
  const clauses = filter.map((clause) => clauseSql(entity, row, clause, depth));
  return {
    sql: clauses.map(({ sql }) => sql).join(' AND ') || '1',
    values: clauses.flatMap(({ values }) => values),
  };
}

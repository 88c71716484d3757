/** Shapes answers: which fields a request gets, which relations, and which of them as bare ids. */
import type { Company, Record_, Store, Value } from './contract.ts';
import type { Entity, Field, FieldType, Relation } from './entityTypes.ts';
import { column, entityOf, relationOf } from './model.ts';
import { type Expansion, parseQuery, type Selection } from './query/parse.ts';
import { filterSql, type Sql } from './query/toSql.ts';
import { fromColumn } from './store.ts';

/** The source of the rows `t0` of an answer. Its bound values start at ?2, because ?1 is the company. */
interface Source {
  from?: string;
  where: Sql;
  end?: string;
}

interface Answered {
  /** Key in the answer. */
  name: string;
  type: FieldType;
  sql: string;
}

interface Expanded {
  name: string;
  relation: Relation;
  expansion: Expansion;
}

const shown: Partial<Record<FieldType, (sql: string) => string>> = {
  day: (sql) => `strftime('%m/%d/%Y', ${sql})`,
  address: (sql) => `CASE WHEN ${sql} LIKE '/%' THEN base() || ${sql} ELSE ${sql} END`,
};

const answered = (name: string, field: Field): Answered => {
  const sql = column(field, name, 't0');
  return { name, type: field.type, sql: shown[field.type]?.(sql) ?? sql };
};

/** One expansion for each relation: a request may name one twice and then gets what both ask for. */
function unite(entity: Entity, expansions: Expansion[]): Map<string, Expanded> {
  const united = new Map<string, Expanded>();
  for (const expansion of expansions) {
    const found = relationOf(entity, expansion.relation);
    if (!found) continue;
    const [name, relation] = found;
    const before = united.get(name)?.expansion;
    const all = !before || {
      relation: name,
      select: before.select && expansion.select && [...new Set([...before.select, ...expansion.select])],
      expand: [...before.expand, ...expansion.expand],
      filter: [...before.filter, ...expansion.filter],
    };
    united.set(name, { name, relation, expansion: all === true ? expansion : all });
  }
  return united;
}

/** The fields and relations that a selection means. */
function planOf(entity: Entity, { select, expand }: Selection): { fields: Answered[]; expanded: Expanded[] } {
  const fields = new Map<string, Answered>();
  const expanded = unite(entity, expand);
  for (const name of select?.length ? select : ['*']) {
    const related = relationOf(entity, name);
    const field = entity.fields[name];
    if (name === '*') {
      for (const [each, definition] of Object.entries(entity.fields)) {
        if (!definition.named && !definition.hidden) fields.set(each, answered(each, definition));
      }
    } else if (related) {
      const [key, relation] = related;
      const partner = entityOf(relation.to);
      const short = { relation: key, select: [partner.id, partner.int], expand: [], filter: [] };
      if (!expanded.has(key)) expanded.set(key, { name: key, relation, expansion: short });
    } else if (field && !field.hidden) {
      fields.set(name, answered(name, field));
    }
  }
  for (const name of expanded.keys()) fields.delete(name);
  return { fields: [...fields.values()], expanded: [...expanded.values()] };
}

/** The one field that an expansion asks for when it gets the bare identity in place of a record. */
const bareIdentity = ({ select, expand }: Selection): string | undefined =>
  select?.length === 1 && !expand.length && (select[0] === 'id' || select[0] === 'intId')
    ? select[0]
    : undefined;

const isKey = (value: Value | undefined) =>
  value !== null && value !== undefined && value !== '' && value !== 0;

/** Records in the shape that the selection asks for; one statement for the records and one for each relation. */
export function readRecords(
  store: Store,
  company: Company,
  name: string,
  selection: Selection,
  source: Source,
  extra: Answered[] = [],
): Record_[] {
  const entity = entityOf(name);
  const { fields, expanded } = planOf(entity, selection);
  const links = expanded.map(({ relation: { on } }, index) => {
    const own = entity.fields[on[0]];
    if (!own) throw new Error(`"${name}" has no field "${on[0]}"`);
    return { name: `->${index}`, type: own.type, sql: column(own, on[0], 't0') };
  });
  const columns = [...fields, ...links, ...extra].map((each) => `${each.sql} AS "${each.name}"`);
  const rows = store.rows(
    `SELECT ${columns.join(', ') || '1'} FROM ${source.from ?? ''} "${name}" t0 WHERE t0.company = ?1 AND t0.deleted = 0 AND ${source.where.sql} ${source.end ?? ''}`,
    company,
    ...source.where.values,
  );
  const records = rows.map((row) => {
    const record: Record_ = {};
    for (const each of fields) record[each.name] = fromColumn(each.type, row[each.name]);
    for (const each of extra) record[each.name] = row[each.name] ?? null;
    return record;
  });
  for (const [index, each] of expanded.entries()) {
    const keys = rows.map((row) => row[`->${index}`] ?? null);
    const partners = readPartners(store, company, each, keys);
    for (const [at, record] of records.entries()) record[each.name] = partners(keys[at] ?? null);
  }
  return records;
}

/** The value of a relation for each key: a record, a bare id, null, or a list of them. */
function readPartners(
  store: Store,
  company: Company,
  { relation, expansion }: Expanded,
  keys: Value[],
): (key: Value) => Value {
  const bare = bareIdentity(expansion);
  const [, partnerKey] = relation.on;
  if (bare === partnerKey && !relation.many && !expansion.filter.length)
    return (key) => (isKey(key) ? key : null);

  const wanted = [...new Set(keys.filter(isKey))];
  const found = new Map<Value, Value[]>();
  if (wanted.length) {
    const partner = entityOf(relation.to);
    const filter = filterSql(partner, 't0', expansion.filter);
    const source = {
      from: 'json_each(?2) wanted CROSS JOIN',
      where: {
        sql: `t0."${partnerKey}" = wanted.value AND ${filter.sql}`,
        values: [JSON.stringify(wanted), ...filter.values],
      },
      end: `ORDER BY t0."${partner.int}"`,
    };
    const link: Answered = { name: '->', type: 'text', sql: `t0."${partnerKey}"` };
    for (const record of readRecords(store, company, relation.to, expansion, source, [link])) {
      const key = record['->'] ?? null;
      delete record['->'];
      const list = found.get(key) ?? [];
      list.push(bare ? (record[bare] ?? null) : record);
      found.set(key, list);
    }
  }
  return (key) => (relation.many ? (found.get(key) ?? []) : (found.get(key)?.[0] ?? null));
}

/** One record by its main key, or undefined. */
export function readOne(
  store: Store,
  company: Company,
  name: string,
  id: string | number,
  selection: Selection = parseQuery(''),
): Record_ | undefined {
  const entity = entityOf(name);
  const where = filterSql(entity, 't0', [{ field: entity.id, operator: 'eq', literal: String(id) }]);
  return readRecords(store, company, name, selection, { where })[0];
}

/** Lists of the office service: whole ones, and the pages in which devices copy them. */
import { readRecords } from './answer.ts';
import { type Company, type Record_, Refusal, type Store, type Value } from './contract.ts';
import type { Entity } from './entityTypes.ts';
import { column, entityOf } from './model.ts';
import type { Query } from './query/parse.ts';
import { filterSql, type Sql } from './query/toSql.ts';

/** A request for a list of one company's records. */
export interface ListRequest {
  store: Store;
  company: Company;
  entity: string;
  query: Query;
  /** A further condition on the row `t0` that the path sets. */
  within?: Sql;
}

function orderOf(entity: Entity, query: Query): string {
  if (!query.orderBy) return `ORDER BY t0."${entity.int}"`;
  const { field: name, descending } = query.orderBy;
  const field = entity.fields[name];
  if (!field) throw new Refusal(400, `There is no field "${name}" to sort by`);
  const direction = descending ? 'DESC' : 'ASC';
  return `ORDER BY ${column(field, name, 't0')} ${direction}, t0."${entity.int}" ${direction}`;
}

function conditionOf({ entity, query, within }: ListRequest): Sql {
  const record = entityOf(entity);
  const filter = filterSql(record, 't0', query.filter);
  return {
    sql: [record.listed ?? '1', within?.sql ?? '1', filter.sql].join(' AND '),
    values: [...(within?.values ?? []), ...filter.values],
  };
}

/** The rows of a list. The company is the first value. */
const rowsOf = ({ entity }: ListRequest, condition: Sql) =>
  `FROM "${entity}" t0 WHERE t0.company = ?1 AND t0.deleted = 0 AND ${condition.sql}`;

export function countPages(request: ListRequest, pageSize: number): Value {
  const { store, company } = request;
  const condition = conditionOf(request);
  const sql = `SELECT COUNT(*) AS total ${rowsOf(request, condition)}`;
  const [row] = store.rows(sql, company, ...condition.values);
  return { pages: Math.ceil(Number(row?.total) / pageSize), limit: pageSize };
}

/** The integer ids of one answer. A page is cut from the list as it is now, whatever it was when it was counted. */
function chosenIds(request: ListRequest): number[] {
  const { store, company, entity, query } = request;
  const { top, skip, limit } = query;
  const record = entityOf(entity);
  const condition = conditionOf(request);
  const longest = Math.min(top ?? Number.POSITIVE_INFINITY, limit ?? Number.POSITIVE_INFINITY);
  const rows = store.rows(
    `SELECT t0."${record.int}" AS id ${rowsOf(request, condition)} ${orderOf(record, query)} LIMIT ? OFFSET ?`,
    company,
    ...condition.values,
    Number.isFinite(longest) ? longest : -1,
    skip ?? 0,
  );
  return rows.map(({ id }) => Number(id));
}

/** A list of records; of bare values when the request selects one single field. */
export function readList(request: ListRequest): Value[] {
  const { store, company, entity, query } = request;
  const ids = chosenIds(request);
  // Only what is answered is read: sorting whole records takes ten times as long as sorting their ids.
  const records: Record_[] = readRecords(store, company, entity, query, {
    from: 'json_each(?2) wanted CROSS JOIN',
    where: { sql: `t0."${entityOf(entity).int}" = wanted.value`, values: [JSON.stringify(ids)] },
    end: 'ORDER BY wanted.key',
  });
  const [only, ...others] = query.select ?? [];
  const plain = only && !others.length && !query.expand.length && entityOf(entity).fields[only];
  return plain ? records.map((record) => record[only] ?? null) : records;
}

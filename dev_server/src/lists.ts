/** Lists of the office service: whole ones, and the pages in which devices copy them. */
import { readRecords, type Source } from './answer.ts';
import { type Company, type Record_, Refusal, type Store, type Value } from './contract.ts';
import { column, type Entity, entityOf } from './model.ts';
import type { Query } from './query/parse.ts';
import { filterSql, type Sql } from './query/toSql.ts';

export const pageSize = 100;

const keptSnapshots = 64;
const minutesKept = 15;

/** Which list of one company somebody reads. */
export interface ListRequest {
  store: Store;
  company: Company;
  entity: string;
  query: Query;
  /** A further condition on the row `t0` that the path sets. */
  within?: Sql;
  /** Whoever pages; each log-in has snapshots of its own. */
  reader: string;
}

/**
 * The integer ids that a list held when a device counted it. Its pages are cut from them: while others write,
 * places in the living list move, and the device deletes what its pages leave out.
 */
export class Snapshots {
  readonly #kept = new Map<string, { ids: Int32Array; taken: number }>();

  keep(key: string, ids: Int32Array): void {
    this.#kept.delete(key);
    this.#kept.set(key, { ids, taken: Date.now() });
    const oldest = this.#kept.keys().next();
    if (this.#kept.size > keptSnapshots && !oldest.done) this.#kept.delete(oldest.value);
  }

  find(key: string): Int32Array | undefined {
    const found = this.#kept.get(key);
    return found && Date.now() - found.taken < minutesKept * 60_000 ? found.ids : undefined;
  }

  clear(): void {
    this.#kept.clear();
  }
}

/** The same for a count and its pages, whatever fields they select. */
const keyOf = ({ company, entity, query, within, reader }: ListRequest) =>
  JSON.stringify([reader, company, entity, query.filter, query.orderBy, within]);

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

export function countPages(request: ListRequest, snapshots: Snapshots): Value {
  const entity = entityOf(request.entity);
  const condition = conditionOf(request);
  const rows = request.store.rows(
    `SELECT t0."${entity.int}" AS id FROM "${request.entity}" t0 WHERE t0.company = ?1 AND t0.deleted = 0 AND ${condition.sql} ${orderOf(entity, request.query)}`,
    request.company,
    ...condition.values,
  );
  snapshots.keep(
    keyOf(request),
    Int32Array.from(rows, ({ id }) => Number(id)),
  );
  return { pages: Math.ceil(rows.length / pageSize), limit: pageSize };
}

function sourceOf(request: ListRequest, snapshots: Snapshots): Source {
  const { query } = request;
  const entity = entityOf(request.entity);
  const counted = query.limit === null ? undefined : snapshots.find(keyOf(request));
  if (counted && query.limit !== null) {
    const from = query.skip ?? 0;
    const ids = [...counted.subarray(from, from + query.limit)];
    return {
      from: 'json_each(?2) place CROSS JOIN',
      where: { sql: `t0."${entity.int}" = place.value`, values: [JSON.stringify(ids)] },
      end: 'ORDER BY place.key',
    };
  }
  const longest = Math.min(query.top ?? Number.POSITIVE_INFINITY, query.limit ?? Number.POSITIVE_INFINITY);
  const condition = conditionOf(request);
  return {
    where: {
      sql: condition.sql,
      values: [...condition.values, Number.isFinite(longest) ? longest : -1, query.skip ?? 0],
    },
    end: `${orderOf(entity, query)} LIMIT ? OFFSET ?`,
  };
}

/** A list of records; of bare values when the request selects one single field. */
export function readList(request: ListRequest, snapshots: Snapshots): Value[] {
  const { store, company, entity, query } = request;
  const records: Record_[] = readRecords(store, company, entity, query, sourceOf(request, snapshots));
  const [only, ...others] = query.select ?? [];
  const plain = only && !others.length && !query.expand.length && entityOf(entity).fields[only];
  return plain ? records.map((record) => record[only] ?? null) : records;
}

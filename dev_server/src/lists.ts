/** Lists of the office service: whole ones, and the pages in which devices copy them. */
import { readRecords } from './answer.ts';
import { type Company, type Record_, Refusal, type Store, type Value } from './contract.ts';
import type { Entity } from './entityTypes.ts';
import { column, entityOf } from './model.ts';
import type { Query } from './query/parse.ts';
import { filterSql, type Sql } from './query/toSql.ts';

const pageSize = 100;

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

/** Integer ids of a list, in its order. */
function idsOf(request: ListRequest, limit = -1, skip = 0): Int32Array {
  const { store, company, entity, query } = request;
  const record = entityOf(entity);
  const condition = conditionOf(request);
  const rows = store.rows(
    `SELECT t0."${record.int}" AS id FROM "${entity}" t0 WHERE t0.company = ?1 AND t0.deleted = 0 AND ${condition.sql} ${orderOf(record, query)} LIMIT ? OFFSET ?`,
    company,
    ...condition.values,
    limit,
    skip,
  );
  return Int32Array.from(rows, ({ id }) => Number(id));
}

export function countPages(request: ListRequest, snapshots: Snapshots): Value {
  const ids = idsOf(request);
  snapshots.keep(keyOf(request), ids);
  return { pages: Math.ceil(ids.length / pageSize), limit: pageSize };
}

/** The ids that one request gets. Without a count before it, a page is cut from the living list. */
function chosenIds(request: ListRequest, snapshots: Snapshots): Int32Array {
  const { top, skip, limit } = request.query;
  const from = skip ?? 0;
  const counted = limit === null ? undefined : snapshots.find(keyOf(request));
  if (counted && limit !== null) return counted.subarray(from, from + limit);
  const longest = Math.min(top ?? Number.POSITIVE_INFINITY, limit ?? Number.POSITIVE_INFINITY);
  return idsOf(request, Number.isFinite(longest) ? longest : -1, from);
}

/** A list of records; of bare values when the request selects one single field. */
export function readList(request: ListRequest, snapshots: Snapshots): Value[] {
  const { store, company, entity, query } = request;
  const ids = [...chosenIds(request, snapshots)];
  // Only what is answered is read: sorting whole records takes ten times as long as sorting their ids.
  const records: Record_[] = readRecords(store, company, entity, query, {
    from: 'json_each(?2) place CROSS JOIN',
    where: { sql: `t0."${entityOf(entity).int}" = place.value`, values: [JSON.stringify(ids)] },
    end: 'ORDER BY place.key',
  });
  const [only, ...others] = query.select ?? [];
  const plain = only && !others.length && !query.expand.length && entityOf(entity).fields[only];
  return plain ? records.map((record) => record[only] ?? null) : records;
}

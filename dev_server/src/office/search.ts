/** Searches that the app runs while the user types. */
import type { Call, Value } from '../contract.ts';
import { read } from './endpoint.ts';
import { searchInspections } from './inspectionSearch.ts';
import { int, listOf, text } from './values.ts';

const pageOf = (query: Call['query'], usual: number) => [
  Math.max(0, int(query.limit) ?? usual),
  Math.max(0, int(query.skip) ?? 0),
];

/** Phone numbers are compared by their digits, however they are written. */
const digits = (column: string) =>
  ['-', ' ', '(', ')', '.', '+'].reduce((sql, sign) => `replace(${sql}, '${sign}', '')`, column);

const phones = ['mobilePhone', 'mobilePhone2', 'mobilePhone3', 'homePhone', 'workPhone'];

const sortings: Record<string, string> = {
  'a-z': 'p.display COLLATE NOCASE, p."intId"',
  newest: 'p."createdAt" DESC, p."intId" DESC',
  oldest: 'p."createdAt", p."intId"',
};

function searchPeople({ store, company, query }: Call): Value {
  const agents = text(query.searchType) !== 'clients';
  const [kind, photo] = agents
    ? ['agent', 'p.photo_key, p.photo_bin, p.photo_file']
    : ['client', "'' AS photo_key"];
  const words = text(query.search).toLowerCase();
  const number = /^[\d\s()+.-]+$/.test(words) ? words.replace(/\D/g, '') : '';
  const labels = listOf(query.types).map(text).filter(Boolean);
  const rows = store.rows(
    `SELECT p.id AS uuid, p.display AS name, p.email, COALESCE(NULLIF(p."mobilePhone", ''), NULLIF(p."homePhone", ''), p."workPhone") AS phone, ${photo}
     FROM ${kind} p
     WHERE p.company = ?1 AND p.deleted = 0 AND p."isActive" = 1
       AND (instr(lower(p.display || ' ' || p.first || ' ' || p.last || ' ' || p.email), ?2) > 0
         OR (?3 <> '' AND instr(${phones.map((phone) => digits(`p."${phone}"`)).join(" || '/' || ")}, ?3) > 0))
       AND (?4 = '[]' OR EXISTS (SELECT 1 FROM "${kind}-category-lookup" l
         JOIN "${kind}-category" c ON c.company = l.company AND c."intId" = l."${kind}CategoryId" AND c.deleted = 0
         WHERE l.company = p.company AND l.deleted = 0 AND l."${kind}Id" = p.id AND c.name IN (SELECT value FROM json_each(?4))))
     ORDER BY ${sortings[text(query.sort)] ?? 'p."intId"'} LIMIT ?5 OFFSET ?6`,
    company,
    words,
    number,
    JSON.stringify(labels),
    ...pageOf(query, 50),
  );
  return {
    data: rows.map((row) => ({
      uuid: row.uuid ?? null,
      name: row.name ?? '',
      email: row.email ?? '',
      phone: row.phone ?? '',
      type: kind ?? '',
      photo_key: row.photo_key ?? '',
      photo_bin: row.photo_bin ?? '',
      photo_file: row.photo_file ?? '',
    })),
  };
}

/** Orders to which an appointment can be attached, the next ones first. */
function searchOrders({ store, company, query, clock }: Call): Value {
  const rows = store.rows(
    `SELECT o.id, o."orderId", o.date, o.duration, o."scheduledDate", o."completedDate",
       o."addressLine1" || CASE WHEN o.city = '' THEN '' ELSE ', ' || o.city END || COALESCE(', ' || s.abbreviation, '') || ' ' || o.zip AS address
     FROM "order" o LEFT JOIN state s ON s.company = o.company AND s."intId" = o.state
     WHERE o.company = ?1 AND o.deleted = 0 AND o."isCancelled" = 0
       AND instr(lower(o."orderId" || ' ' || o."addressLine1" || ' ' || o."addressLine2" || ' ' || o.city || ' ' || o.zip), ?2) > 0
     ORDER BY o.date < ?3, CASE WHEN o.date >= ?3 THEN o.date END, o.date DESC, o."orderId" LIMIT ?4 OFFSET ?5`,
    company,
    text(query.search).toLowerCase(),
    clock.now(),
    ...pageOf(query, 20),
  );
  return {
    data: {
      data: rows.map((row) => ({
        uuid: row.id ?? null,
        id: row.orderId ?? null,
        address: text(row.address),
        datetime: row.date ?? '',
        duration: row.duration ?? 0,
        scheduledDate: row.scheduledDate ?? '',
        incomplete: !row.completedDate,
        canceled: false,
        completedDate: row.completedDate ?? '',
      })),
    },
  };
}

export const searchEndpoints = [
  read('/people-search', searchPeople),
  read('/get-searchable-order', searchOrders),
  read('/inspection-search-v2', searchInspections),
];

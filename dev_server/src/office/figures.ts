/** What the owner's dashboard shows about a range of days. */
import type { Call, Record_, Value } from '../contract.ts';
import { readMoment } from './dates.ts';
import { read } from './endpoint.ts';
import { listOf, num, text } from './values.ts';

/** Scheduled orders of the range that were not cancelled: `?1` company, `?2` and `?3` first and last moment. */
const orders = `"order" o WHERE o.company = ?1 AND o.deleted = 0 AND o."isCancelled" = 0
  AND o."scheduledDate" IS NOT NULL AND o.date BETWEEN ?2 AND ?3`;

/** Screens read amounts as text. */
const money = (amount: Value | undefined) => (num(amount) ? num(amount).toFixed(2) : '0');

/** Revenue and number of inspections by a person on the order. */
const ranking = (name: string, partner: string, on: string) => `
  SELECT p.display AS "${name}", ROUND(SUM(o."grandTotal"), 2) AS "totalRevenue", COUNT(*) AS "inspectionCount"
  FROM ${orders.replace('"order" o', `"order" o JOIN ${partner} p ON p.company = o.company AND ${on}`)}
  GROUP BY p.id ORDER BY "totalRevenue" DESC, p."intId"`;

/** The revenue of a service: its price, or the fee that contains it if that was lower. */
const services = `
  SELECT s.name AS "serviceName", ROUND(SUM(COALESCE((
      SELECT SUM(min(f.value, v.price)) FROM "order-fee" f JOIN "service-price" v ON v.company = f.company AND v."feeId" = f."feeId"
      WHERE f.company = o.company AND f.deleted = 0 AND f."orderId" = o."orderId" AND v."serviceId" = s.sid
    ), 0)), 2) AS "totalRevenue", COUNT(*) AS "serviceCount"
  FROM ${orders.replace(
    '"order" o',
    `"order" o JOIN "order-service" l ON l.company = o.company AND l."orderId" = o."orderId" AND l.deleted = 0
     JOIN service s ON s.company = o.company AND s.sid = l."serviceId"`,
  )}
  GROUP BY s.id ORDER BY "totalRevenue" DESC, "serviceCount" DESC, s.sid`;

/** The appointments of the range: orders, and the events of the kind that each filter names. */
const appointments = (kind: 'order' | 'event', condition: string) => {
  // The column that places an appointment in time. It serves both the range filter and the sort:
  // an order counts by its own date, an event by its start.
  const at = kind === 'order' ? 'o.date' : 'e."startDate"';
  // An event reaches its order through `radonOrderId` first and `orderId` otherwise. The order's
  // conditions on deletion and cancellation therefore apply to events too, and an event without an
  // order drops out.
  const tables =
    kind === 'order'
      ? '"order" o'
      : 'event e JOIN "order" o ON o.company = e.company AND o."orderId" = COALESCE(e."radonOrderId", e."orderId")';
  // The branches are put together with UNION ALL, which matches columns by position, so both kinds
  // must give the same columns in the same order. Events carry 0 as fees, so that an order's total
  // is not repeated by its radon or ancillary appointments. Note that `id` is the order's number
  // and `orderId` its id.
  return `SELECT o."orderId" AS id, o.id AS "orderId", ${at} AS date, o."scheduledDate",
      ${kind === 'order' ? 'o."grandTotal"' : '0'} AS "totalFees",
      COALESCE((SELECT u.display FROM user u WHERE u.company = o.company AND u."intId" = ${kind === 'order' ? 'o.inspector1' : 'e."ownerId"'}), '') AS "inspectorName",
      ${kind === 'order' ? `COALESCE((SELECT t.name FROM "order-type" t WHERE t.company = o.company AND t."intId" = o."orderTypeId"), '')` : 'e.title'} AS "orderType"
    FROM ${tables}
    WHERE o.company = ?1 AND o.deleted = 0 AND o."isCancelled" = 0 AND ${at} BETWEEN ?2 AND ?3 AND ${condition}`;
};

/**
 * The inspection event of an order has an empty title and no `radonOrderId`, so neither event kind
 * picks it up. It would otherwise appear next to the order it stands for.
 */
const kinds: Record<string, string> = {
  scheduled: appointments('order', 'o."scheduledDate" IS NOT NULL'),
  unscheduled: appointments('order', 'o."scheduledDate" IS NULL'),
  ancillary: appointments('event', `e.deleted = 0 AND e."orderId" > 0 AND e.title <> ''`),
  radon: appointments('event', 'e.deleted = 0 AND e."radonOrderId" IS NOT NULL'),
};

function listAppointments(run: (sql: string) => Record_[], filters: string[]): Record_[] {
  // Unknown filter names add nothing, while a name given twice would list its rows twice.
  const chosen = filters.flatMap((filter) => kinds[filter] ?? []);
  // Without a chosen kind the SQL would be a bare ORDER BY, so the answer is empty without a
  // query.
  return chosen.length ? run(`${chosen.join(' UNION ALL ')} ORDER BY date, id`) : [];
}

const statistics: Record<string, (run: (sql: string) => Record_[], filters: string[]) => Value> = {
  // SUM and AVG over no orders still give one row, holding NULL. Otherwise `money` fixes two
  // decimals: 1234.5 becomes '1234.50'.
  revenue: (run) => money(run(`SELECT SUM(o."grandTotal") AS sum FROM ${orders}`)[0]?.sum),
  avgFees: (run) => money(run(`SELECT AVG(o."grandTotal") AS mean FROM ${orders}`)[0]?.mean),
  numberOfInspections: (run) => run(`SELECT COUNT(*) AS count FROM ${orders}`)[0]?.count ?? 0,
  inspectors: (run) => run(ranking('inspectorDisplayName', 'user', 'p."intId" = o.inspector1')),
  // An order with two different agents counts in full for each of them, so these revenues can add
  // up to more than the total.
  agents: (run) => run(ranking('agentDisplayName', 'agent', 'p.id IN (o."buyersAgent", o."sellersAgent")')),
  services: (run) => run(services),
  datesOfAllRecords: (run) => listAppointments(run, Object.keys(kinds)).map(({ date = null }) => date),
  allInspectionList: (run, filters) =>
    listAppointments(run, filters).map(({ scheduledDate = null, ...row }) => ({
      ...row,
      startDate: row.date ?? null,
      order: { scheduledDate },
    })),
};

export const figureEndpoints = [
  read('/owner-stats', ({ store, company, query }: Call) => {
    // A missing start becomes '', which sorts before every moment and leaves the range open at the
    // front. A missing end becomes '' as well, and then nothing matches.
    const from = readMoment(text(query.startDate)) ?? '';
    const to = readMoment(text(query.endDate), '23:59:59') ?? '';
    const run = (sql: string) => store.rows(sql, company, from, to);
    return statistics[text(query.type)]?.(run, listOf(query.filters).map(text)) ?? [];
  }),
];

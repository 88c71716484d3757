/** The search in the appointments of all users: inspections, radon and ancillary appointments in one list. */
import type { Call, Value } from '../contract.ts';
import { addDays, dayOf, weekday } from '../seed/moments.ts';
import { addMonths, readMoment } from './dates.ts';
import { commaList, int, text } from './values.ts';

/** The conditions on an order that the filter chips of the search stand for. */
const conditions: Record<string, string> = {
  unsigned: 'o."signedDate" IS NULL',
  signed: 'o."signedDate" IS NOT NULL',
  unpaid: 'o."paidDate" IS NULL',
  paid: 'o."paidDate" IS NOT NULL',
  scheduled: 'o."scheduledDate" IS NOT NULL',
  unscheduled: 'o."scheduledDate" IS NULL',
  completed: 'o."completedDate" IS NOT NULL',
  incomplete: 'o."completedDate" IS NULL',
  cancelled: 'o."isCancelled" = 1',
};

/** First and last day of a period around a day. */
function periodOf(filter: string, today: string): [from: string, to: string] | undefined {
  // The search passes a full moment as `today`, so the time is cut off after counting the days.
  const day = (days: number) => dayOf(addDays(today, days));
  const week = (weeks: number): [string, string] => {
    // Days from today to the Monday of the wanted week. With Sunday as 0, a Wednesday is 3 and (3
    // + 6) % 7 = 2, so this week starts at -2 and next week at 5. A Sunday gives 6 and so closes
    // its week instead of opening one.
    const monday = weeks * 7 - ((weekday(today) + 6) % 7);
    return [day(monday), day(monday + 6)];
  };
  const month = (months: number): [string, string] => {
    // Starting from the first of the month avoids days that the target month lacks. The last day
    // is the day before the following first: from 2026-05-20 with 1 month, 2026-06-01 to
    // 2026-06-30.
    const first = addMonths(`${today.slice(0, 7)}-01`, months);
    return [first, dayOf(addDays(addMonths(first, 1), -1))];
  };
  const periods: Record<string, () => [string, string]> = {
    today: () => [day(0), day(0)],
    tomorrow: () => [day(1), day(1)],
    yesterday: () => [day(-1), day(-1)],
    lastweek: () => week(-1),
    thisweek: () => week(0),
    nextweek: () => week(1),
    lastmonth: () => month(-1),
    thismonth: () => month(0),
    nextmonth: () => month(1),
    // Unlike the month periods this one is not aligned to calendar months: it runs from the same
    // day three months ago up to today.
    last3month: () => [addMonths(dayOf(today), -3), day(0)],
  };
  // An unknown or empty filter gives undefined, and the search then sets no date range.
  return periods[filter.toLowerCase()]?.();
}

const inspectors = Array.from({ length: 10 }, (_, index) => `o.inspector${index + 1}`);
/**
 * `value` is a placeholder, not the text itself, and must already be in lower case. With instr, %
 * and _ in a search are ordinary characters, which they would not be with LIKE.
 */
const contains = (sql: string, value: string) => `instr(lower(${sql}), ${value}) > 0`;
/**
 * Joining text with NULL gives NULL in SQL. Without the COALESCE an order that has no client could
 * not be found by its number or address either.
 */
const searched = `o."orderId" || ' ' || o.id || ' ' || o."addressLine1" || ' ' || o."addressLine2" || ' ' || o.city || ' ' || o.zip || ' ' ||
  COALESCE((SELECT c.display FROM client c WHERE c.company = o.company AND c.id = o.client), '')`;

/**
 * The rows come from two tables, so they need a common number for the paging: twice the order's number, or twice the
 * event's number plus one. Sorted by time and then by this number, no two rows are equal.
 */
const kinds = [
  { from: '"order" o', at: 'o.date', row: 'o."orderId" * 2', event: 'NULL', also: '1', owner: '' },
  {
    from: 'event e JOIN "order" o ON o.company = e.company AND o."orderId" = COALESCE(e."radonOrderId", e."orderId")',
    at: 'e."startDate"',
    row: 'e."intId" * 2 + 1',
    event: 'e."intId"',
    also: `e.company = ?1 AND e.deleted = 0 AND (e."radonOrderId" IS NOT NULL OR (e."orderId" > 0 AND e.title <> ''))`,
    owner: ', e."ownerId"',
  },
];

/**
 * Sorts after every moment with a four-digit year up to 9998, so a list without a mark begins at
 * its newest row.
 */
const far = '9999';

/** Where a list that goes back in time starts: after the last row of the previous page, or at the end of a day. */
function startMark(value: string): [at: string, row: number] {
  // A mark from a previous page looks like "2026-05-20 09:00:00,84": the moment and the row number
  // of its last row. A bare day has no second part.
  const [at = '', row] = value.split(',');
  const moment = readMoment(at);
  if (!moment) return [far, 0];
  // For a bare day the huge row number lets rows of the very last second through as well.
  return row === undefined ? [`${dayOf(moment)} 23:59:59`, Number.MAX_SAFE_INTEGER] : [moment, int(row) ?? 0];
}

/**
 * Builds one limited query for each entry of `kinds`, merges them, and only then joins the details
 * that the screen shows. Both queries share the same numbered placeholders, so each value is bound
 * once.
 */
export function searchInspections({ store, company, query, clock }: Call): Value {
  const values: (string | number)[] = [company];
  // `push` returns the new length, which is exactly the number of the placeholder. The company is
  // already ?1, so the first bound value becomes ?2. Values must be passed to the store in this
  // same order.
  const bind = (value: string | number) => `?${values.push(value)}`;
  const now = readMoment(text(query.currentDateTime)) ?? clock.now();
  const ahead = query.record_type === 'future';
  const mark = startMark(text(query.pageStartDate));
  const deleted = query.order_status === 'deleted';

  // Both parameters draw on the same table of conditions, and names missing there are ignored. All
  // conditions must hold together.
  const wanted = [query.status, query.order_status].flatMap((name) => conditions[text(name)] ?? []);
  const searchText = text(query.searchText).toLowerCase();
  if (searchText) wanted.push(contains(searched, bind(searchText)));
  const users = commaList(query.user_ids).map(Number);
  // The ids travel as one JSON array in a single placeholder, which `json_each` unfolds again, so
  // the SQL does not depend on their number.
  const chosen = users.length ? bind(JSON.stringify(users)) : '';
  const period = periodOf(text(query.date_filter), now);
  const [from, to] = period ? [bind(period[0]), bind(`${period[1]} 23:59:59`)] : [];
  const moment = bind(now);
  const [start, startRow] = [bind(mark[0]), bind(mark[1])];
  // At least 1, because SQLite takes a negative LIMIT as no limit at all.
  const limit = bind(Math.max(1, int(query.limit) ?? 15));
  const direction = ahead ? 'ASC' : 'DESC';

  // Each query sorts and limits itself, since a page cannot need more than `limit` rows from
  // either. The outer SELECT * is required: SQLite allows no ORDER BY or LIMIT directly inside a
  // member of a UNION.
  const parts = kinds.map(({ from: tables, at, row, event, also, owner }) => {
    const terms = ['o.company = ?1', `o.deleted = ${deleted ? 1 : 0}`, also, ...wanted];
    if (from && to) terms.push(`${at} BETWEEN ${from} AND ${to}`);
    // An appointment matches if any of the order's ten inspectors was chosen. For events the owner
    // counts too.
    if (chosen) {
      const people = `${inspectors.join(', ')}${owner}`;
      terms.push(`EXISTS (SELECT 1 FROM json_each(${chosen}) u WHERE u.value IN (${people}))`);
    }
    // Going back, rows of the mark's own moment still follow if their number is lower. After
    // "2026-05-20 09:00:00,84" row 83 at 09:00 comes next, and row 84 is not repeated.
    if (ahead) terms.push(`${at} > ${moment}`);
    else terms.push(`${at} <= ${start}`, `(${at} < ${start} OR ${row} < ${startRow})`);
    if (query.record_type === 'past') terms.push(`${at} <= ${moment}`);
    return `SELECT * FROM (SELECT ${at} AS at, ${row} AS row, o."orderId" AS number, ${event} AS event
      FROM ${tables} WHERE ${terms.join(' AND ')} ORDER BY at ${direction}, row ${direction} LIMIT ${limit})`;
  });
  // An order row has no event of its own, so the join looks up its inspection event, the one with
  // an empty title; the LEFT JOIN keeps orders without one. Sorting and limiting happen again here
  // because the merged queries can hold up to twice the limit and a join promises no order.
  const rows = store.rows(
    `SELECT f.at, f.row, f.event IS NULL AS "isInspection", o."orderId" AS id, o.id AS "orderId",
       e."intId" AS "eventId", e.id AS "eventUuid", e."radonOrderId", e."radonAppointmentTypeId", e."endDate",
       o.duration, o."scheduledDate", o."completedDate", o."cancelledDate", o."signedDate", o."paidDate",
       o."addressLine1", o."addressLine2", o.city, o.zip, s.abbreviation AS state, c.display AS name,
       u.display AS "inspectorName", u."calendarBackgroundColor" AS colour
     FROM (${parts.join(' UNION ALL ')}) f
     JOIN "order" o ON o.company = ?1 AND o."orderId" = f.number
     LEFT JOIN event e ON e.company = ?1 AND e.deleted = 0 AND e."intId" = COALESCE(f.event,
       (SELECT i."intId" FROM event i WHERE i.company = ?1 AND i.deleted = 0 AND i."orderId" = f.number AND i.title = ''))
     LEFT JOIN state s ON s.company = ?1 AND s."intId" = o.state
     LEFT JOIN client c ON c.company = ?1 AND c.id = o.client
     LEFT JOIN user u ON u.company = ?1 AND u."intId" = o.inspector1
     ORDER BY f.at ${direction}, f.row ${direction} LIMIT ${limit}`,
    ...values,
  );

  // The last row becomes the mark that `startMark` reads for the next page. An empty page hands
  // back the mark of the request, so the position is not lost.
  const last = rows.at(-1);
  return {
    data: rows.map((row) => ({
      id: row.id ?? null,
      orderId: row.orderId ?? null,
      eventId: row.eventId ?? null,
      eventUuid: row.eventUuid ?? null,
      type: row.isInspection ? 'inspection' : row.radonOrderId ? 'radon' : 'ancillary',
      date: row.at ?? '',
      duration: row.duration ?? 0,
      scheduledDate: row.scheduledDate ?? '',
      completedDate: row.completedDate ?? '',
      canceledDate: row.cancelledDate ?? '',
      signedDate: row.signedDate ?? '',
      paidDate: row.paidDate ?? '',
      address1: row.addressLine1 ?? '',
      address2: row.addressLine2 ?? '',
      city: row.city ?? '',
      state: row.state ?? '',
      zip: row.zip ?? '',
      name: row.name ?? '',
      inspectorName: row.inspectorName ?? '',
      inspectorBGColor: row.colour ?? '',
      radonAppointmentTypeId: row.radonAppointmentTypeId ?? null,
    })),
    paginationDate: last ? `${text(last.at)},${text(last.row)}` : text(query.pageStartDate),
  };
}

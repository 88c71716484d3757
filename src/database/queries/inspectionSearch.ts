import type { SqlStatement, Value } from '@/database/db';
import { TABLE_CLIENT, TABLE_OFFICE, TABLE_ORDER, TABLE_STATE, TABLE_USER } from '@/database/schema';
import { DATE_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs, type Moment } from '@/foundation/format/dates';

export interface InspectionSearchFilters {
  searchText: string;
  status: 'all' | 'unsigned' | 'unpaid' | 'signed' | 'paid';
  orderStatus: 'scheduled' | 'unscheduled' | 'completed' | 'incomplete' | 'cancelled' | 'deleted';
  dateFilter: string;
}

/** Texts to compare an order's date with: after the start, before the end. */
interface DateWindow {
  start: string;
  end: string;
}

const wholeDays = (first: Moment, last: Moment): DateWindow => ({
  start: first.format(DATE_FORMAT),
  end: `${last.format(DATE_FORMAT)} 23:59:59`,
});

/** The same day of another month; days that it lacks run over into the next one. */
const sameDay = (day: Moment, months: number): Moment =>
  dayjs(new Date(day.year(), day.month() + months, day.date()));

const day = (distance: number) => (today: Moment) => {
  const then = today.add(distance, 'day');
  return wholeDays(then, then);
};

/** Weeks begin on Monday. */
const week = (distance: number) => (today: Moment) => {
  const monday = today.subtract((today.day() + 6) % 7, 'day').add(distance, 'week');
  return wholeDays(monday, monday.add(6, 'day'));
};

const month = (distance: number) => (today: Moment) => {
  const first = today.startOf('month').add(distance, 'month');
  return wholeDays(first, first.endOf('month'));
};

// The end of these two is a bare date: orders of that day are left out.
const aroundToday = (monthsBack: number, monthsAhead: number) => (today: Moment) => ({
  start: sameDay(today, -monthsBack).format(DATE_FORMAT),
  end: sameDay(today, monthsAhead).format(DATE_FORMAT),
});

const WINDOWS: Record<string, (today: Moment) => DateWindow> = {
  today: day(0),
  tomorrow: day(1),
  yesterday: day(-1),
  thisweek: week(0),
  lastweek: week(-1),
  nextweek: week(1),
  thismonth: month(0),
  lastmonth: month(-1),
  nextmonth: month(1),
  last3month: aroundToday(3, 0),
  all: aroundToday(12, 12),
};

export const getDatesForFilter = (filter: string, today: Moment = dayjs()): DateWindow | undefined =>
  WINDOWS[filter.toLowerCase()]?.(today);

const present = (column: string) => `ifnull(o.${column}, '') <> ''`;
const absent = (column: string) => `ifnull(o.${column}, '') = ''`;

const STATUS_CONDITIONS: Partial<Record<string, string>> = {
  paid: present('paidDate'),
  unpaid: absent('paidDate'),
  signed: present('signedDate'),
  unsigned: absent('signedDate'),
};

const ORDER_STATUS_CONDITIONS: Partial<Record<string, string>> = {
  scheduled: present('scheduledDate'),
  unscheduled: absent('scheduledDate'),
  completed: present('completedDate'),
  incomplete: absent('completedDate'),
  cancelled: present('cancelledDate'),
  deleted: 'false', // the phone keeps no deleted orders
};

const SEARCHED = ['id', 'orderId', 'addressLine1', 'addressLine2', 'city', 'zip'];

/** The field names of the office's search, where `id` is the order's number and `orderId` its UUID. */
const SELECT = `SELECT o.addressLine1 AS address1, o.addressLine2 AS address2, o.city, o.client, o.completedDate,
 o.date, o.duration, o.orderId AS id, inspector.intId AS inspector1Id, inspector.display AS inspectorName,
 o.id AS orderId, o.scheduledDate, o.signedDate, o.cancelledDate AS canceledDate, o.paidDate,
 state.abbreviation AS state, o.zip, o.isInProgress AS inProgress, 'inspection' AS type,
 client.display AS name, inspector.calendarBackgroundColor AS inspectorBGColor,
 inspector.calendarForegroundColor AS inspectorFGColor
 FROM ${TABLE_ORDER} o
 LEFT JOIN ${TABLE_OFFICE} office ON office.id = o.office
 LEFT JOIN ${TABLE_STATE} state ON state.id = office.state
 LEFT JOIN ${TABLE_USER} inspector ON inspector.intId = o.inspector1
 LEFT JOIN ${TABLE_CLIENT} client ON client.id = o.client`;

/** One page, counted from 1, of the inspections on the phone that the filters let through; newest first. */
export function createInspectionQuery(
  filters: InspectionSearchFilters,
  pageSize: number,
  page: number,
): SqlStatement {
  const conditions: (string | undefined)[] = [
    STATUS_CONDITIONS[filters.status],
    ORDER_STATUS_CONDITIONS[filters.orderStatus],
  ];
  const args: Value[] = [];
  if (filters.searchText) {
    conditions.push(`(${SEARCHED.map((column) => `o.${column} LIKE ?`).join(' OR ')})`);
    args.push(...SEARCHED.map(() => `%${filters.searchText}%`));
  }
  const window = getDatesForFilter(filters.dateFilter);
  if (window) {
    conditions.push('o.date > ?', 'o.date < ?');
    args.push(window.start, window.end);
  }
  const where = conditions.filter(Boolean).join(' AND ');
  return {
    sql: `${SELECT}${where && ` WHERE ${where}`} ORDER BY o.date DESC LIMIT ? OFFSET ?`,
    args: [...args, pageSize, (page - 1) * pageSize],
  };
}

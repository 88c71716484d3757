import { dayjs, type Moment } from '@/foundation/format/dates';
import { getSearchableOrdersUrl } from '@/foundation/office/apiClient';
import { nothing, officeGet, queryOf } from '@/foundation/office/officeRequest';

/** An order to which a service can be attached. Dates that it lacks are empty texts. */
export interface SearchableOrderRow {
  uuid?: string;
  id?: number;
  address?: string;
  datetime?: string;
  duration?: number;
  scheduledDate?: string;
  incomplete?: boolean;
  canceled?: boolean;
  completedDate?: string;
}

function readRows(answer: { data?: { data?: SearchableOrderRow[] } }): SearchableOrderRow[] {
  const rows = answer.data?.data;
  if (!Array.isArray(rows)) throw new Error('The answer holds no list of orders');
  return rows;
}

/** At most twenty orders, found by address or number. Nothing when the search fails. */
export const fetchSearchableOrders = (text: string): Promise<SearchableOrderRow[] | undefined> =>
  officeGet(
    'fetchSearchableOrders',
    (key) => `${getSearchableOrdersUrl(key)}?${queryOf({ search: text, limit: 20 })}`,
    { onFailure: nothing, read: readRows },
  );

const isScheduled = ({ scheduledDate }: SearchableOrderRow) => scheduledDate !== '';
const isOverdue = (row: SearchableOrderRow, now: Moment) =>
  isScheduled(row) && Boolean(row.incomplete && row.datetime) && now.isAfter(row.datetime);

const GROUPS = {
  SCHEDULED: isScheduled,
  UNSCHEDULED: (row: SearchableOrderRow) => !isScheduled(row),
  OVERDUE: isOverdue,
};
type Group = keyof typeof GROUPS;
const groups = Object.keys(GROUPS) as Group[];

export type OrderFilter = 'All' | Group;
export const ORDER_FILTERS: OrderFilter[] = ['All', ...groups];

/** "All" lists the groups one after the other, and so an overdue order twice. */
export const filterOrders = (rows: readonly SearchableOrderRow[], filter: OrderFilter, now: Moment) =>
  (filter === 'All' ? groups : [filter]).flatMap((group) =>
    rows.filter((row) => GROUPS[group](row, now)).map((row) => ({ key: `${group} ${row.id}`, row })),
  );

export function badgeOf(row: SearchableOrderRow, now: Moment) {
  if (!isScheduled(row)) return 'Unscheduled';
  if (row.canceled) return 'Cancelled';
  if (row.completedDate) return 'Completed';
  return isOverdue(row, now) ? 'Overdue' : 'Scheduled';
}

export function whenOf(
  { datetime, duration }: SearchableOrderRow,
  dateFormat: string,
  timeFormat: string,
  now: Moment,
): string {
  if (!datetime) return '';
  const start = dayjs(datetime);
  const times = [start, start.add(duration ?? 0, 'minute')].map((moment) => moment.format(timeFormat));
  return start.isSame(now, 'day')
    ? `Today at ${times.join('–')}`
    : `${start.format(dateFormat)} at ${times.join(' – ')}`;
}

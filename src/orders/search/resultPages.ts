import { DATE_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { isOnline } from '@/foundation/isOnline';
import {
  type InspectionSearchRecord,
  type SearchFilters,
  searchInspectionV2,
  searchLocalCopy,
} from './fastSearch';

export interface ResultPage {
  upcoming: InspectionSearchRecord[];
  past: InspectionSearchRecord[];
  /** Counted from 1. A page 1 replaces the pages before it. */
  number: number;
  /** From the phone's copy, not from the office. */
  isLocal?: boolean;
  /** Where the following page starts; missing on the last. */
  next?: { pageStartDate: string; skip: number };
}

/** Gives the page that follows `last`, the first without one, and nothing at the end. */
export type ResultSource = (filters: SearchFilters, last?: ResultPage) => Promise<ResultPage | undefined>;

const MOST_UPCOMING = 200;

/** For the views Me, All and Custom. The first page has all upcoming appointments; the past ones come page by page. */
export const listedAppointments: ResultSource = async (filters, last) => {
  if (last && !last.next) return undefined;
  const { pageStartDate, skip } = last?.next ?? { pageStartDate: dayjs().format(DATE_FORMAT), skip: 0 };
  const [future, { data: past, paginationDate }] = await Promise.all([
    last
      ? undefined
      : searchInspectionV2(filters, { recordType: 'future', pageStartDate, limit: MOST_UPCOMING }),
    searchInspectionV2(filters, { recordType: 'past', pageStartDate, skip }),
  ]);
  return {
    upcoming: future?.data ?? [],
    past,
    number: (last?.number ?? 0) + 1,
    next: past.length > 0 ? { pageStartDate: paginationDate, skip: skip + past.length } : undefined,
  };
};

let running: AbortController | undefined;

/** The text search. Online it goes back in time from three months ahead; offline it searches the phone's database. */
export const searchedAppointments: ResultSource = async (filters, lastShown) => {
  if (lastShown && !lastShown.next) return undefined;
  const isLocal = !isOnline();
  // The office and the phone divide their results into different pages, so neither can continue the other's.
  const last = lastShown?.isLocal === isLocal ? lastShown : undefined;
  const number = (last?.number ?? 0) + 1;
  running?.abort();
  running = new AbortController();
  const { data, paginationDate } = isLocal
    ? { data: await searchLocalCopy(filters, number), paginationDate: '' }
    : await searchInspectionV2(filters, {
        recordType: 'search',
        pageStartDate: last?.next?.pageStartDate ?? dayjs().add(3, 'month').format(DATE_FORMAT),
        signal: running.signal,
      });
  const now = Date.now();
  return {
    upcoming: data.filter(({ at }) => at > now),
    past: data.filter(({ at }) => at <= now),
    number,
    isLocal,
    next: data.length > 0 ? { pageStartDate: paginationDate, skip: 0 } : undefined,
  };
};

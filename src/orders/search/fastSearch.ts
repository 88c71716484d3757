import { db } from '@/database/db';
import { createInspectionQuery, type InspectionSearchFilters } from '@/database/queries/inspectionSearch';
import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { logError } from '@/foundation/logger';
import { getFastSearchInspectionUrlV2 } from '@/foundation/office/apiClient';
import { officeGet, queryOf, reject } from '@/foundation/office/officeRequest';

export interface SearchFilters extends Omit<InspectionSearchFilters, 'orderStatus'> {
  orderStatus: InspectionSearchFilters['orderStatus'] | '';
  /** Empty for all users. */
  userIds: readonly number[];
}

/** A result as the office and the phone's copy give it. */
interface FoundRow {
  /** The order's number. */
  id?: number | null;
  /** The order's UUID; radon and ancillary rows name the order that they belong to. */
  orderId?: string | null;
  eventId?: number | null;
  eventUuid?: string | null;
  type?: string | null;
  date?: string | null;
  scheduledDate?: string | null;
  completedDate?: string | null;
  canceledDate?: string | null;
  signedDate?: string | null;
  paidDate?: string | null;
  address1?: string | null;
  address2?: string | null;
  city?: string | null;
  state?: string | null;
  zip?: string | null;
  /** The client's. */
  name?: string | null;
  inspectorName?: string | null;
  /** Six hexadecimal digits. */
  inspectorBGColor?: string | null;
  radonAppointmentTypeId?: number | string | null;
}

export interface InspectionSearchRecord extends FoundRow {
  key: string;
  /** In capitals: `INSPECTION`, `RADON` or `ANCILLARY`. */
  type: string;
  date: string;
  /** `date` in milliseconds; NaN without one. */
  at: number;
}

export function readRecord(row: FoundRow): InspectionSearchRecord {
  const type = (row.type ?? '').toUpperCase();
  const date = row.date ?? '';
  return { ...row, type, date, at: dayjs(date).valueOf(), key: `${type} ${row.eventUuid || row.orderId}` };
}

const PAGE_SIZE = 15;

interface PageRequest {
  recordType: 'future' | 'past' | 'search';
  /** The `paginationDate` of the answer before, or the day on which the first page starts. */
  pageStartDate: string;
  skip?: number;
  limit?: number;
  signal?: AbortSignal;
}

export function searchInspectionV2(
  { searchText, status, orderStatus, dateFilter, userIds }: SearchFilters,
  { recordType, pageStartDate, skip = 0, limit = PAGE_SIZE, signal }: PageRequest,
) {
  const query = queryOf({
    searchText,
    limit,
    skip,
    record_type: recordType,
    sort: 'newest',
    status,
    order_status: orderStatus,
    date_filter: dateFilter,
    ...(userIds.length > 0 && { user_ids: userIds.join(',') }),
    pageStartDate,
    currentDateTime: dayjs().format(DATETIME_FORMAT),
  });
  return officeGet('fastSearch', (key) => `${getFastSearchInspectionUrlV2(key)}?${query}`, {
    signal,
    onFailure: reject,
    read(answer: { data: FoundRow[]; paginationDate?: string | null }) {
      if (!Array.isArray(answer?.data)) throw new Error('The answer holds no list');
      return { data: answer.data.map(readRecord), paginationDate: answer.paginationDate ?? '' };
    },
  });
}

/** One page, counted from 1, of the orders on the phone. */
export async function searchLocalCopy(filters: SearchFilters, page: number) {
  const { sql, args } = createInspectionQuery(filters as InspectionSearchFilters, PAGE_SIZE, page);
  try {
    return (await db.run(sql, args)).rows.map(readRecord);
  } catch (error) {
    logError(`in searchLocalCopy: ${error}`);
    throw error;
  }
}

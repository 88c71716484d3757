import { DATE_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { getUserIntId } from '@/foundation/storage/sessionGetters';
import { type TimeClockRecord, validateTimeClockAllowed } from './timeClock';
import { getLatestTimeClockDetail, getTimeClockDetail } from './timeClockRequests';

/** The signed-in user's time clock for an order. */
export interface TimeClockDay {
  orderId: number;
  /** Today's records for the order, the oldest first. */
  records: TimeClockRecord[];
  /** The user's newest record, for whatever order. */
  latest: TimeClockRecord;
}

/** Rejects when the office does not answer. */
export async function getTimeClockRecordsToday(orderId: number): Promise<TimeClockDay> {
  const userId = await getUserIntId();
  const records = await getTimeClockDetail(userId, orderId, dayjs().format(DATE_FORMAT));
  const [latest = {}] = await getLatestTimeClockDetail(userId);
  return { orderId, records, latest };
}

/** A record of this order that was left open on an earlier day. The user must close it before they can clock in. */
export const forgottenRecord = ({ orderId, records, latest }: TimeClockDay): TimeClockRecord | undefined =>
  records.length === 0 && latest.orderId === orderId && !validateTimeClockAllowed(latest)
    ? latest
    : undefined;

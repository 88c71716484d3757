import { getApiBaseUrl } from '@/foundation/office/apiClient';
import {
  officeGet,
  officePost,
  officePut,
  recordUrl,
  reject,
  unchecked,
} from '@/foundation/office/officeRequest';
import { asListOrNone } from '@/orders/documents/reply';
import type { CTimeClock, TimeClockRecord } from './timeClock';

const clockUrl = (companyKey: string) => `${getApiBaseUrl(companyKey)}/timeclock`;

/** A user's records, for one order or for all, from a day ("YYYY-MM-DD") to another, the lowest id first. */
export const getTimeClockDetail = (
  userId: number,
  orderId: number | undefined,
  day: string,
  endDay = day,
): Promise<TimeClockRecord[]> =>
  officeGet(
    'getTimeClockDetail',
    (key) =>
      `${clockUrl(key)}?$filter=userId in {${userId}}${orderId ? ` and orderId in {${orderId}}` : ''} and checkInDate ge {${day} 00:00:00} and checkInDate le {${endDay} 23:59:59}&$orderby=id asc`,
    { read: asListOrNone<TimeClockRecord>, onFailure: reject },
  );

/** A list with the user's newest record, for any order; empty when there is none. */
export const getLatestTimeClockDetail = (userId: number): Promise<TimeClockRecord[]> =>
  officeGet(
    'getLatestTimeClockDetail',
    (key) => `${clockUrl(key)}?$filter=userId in {${userId}}&$orderby=id desc&$top=1`,
    { read: unchecked, onFailure: reject },
  );

export const addTimeClock = (record: CTimeClock): Promise<TimeClockRecord> =>
  officePost('addTimeClock', clockUrl, record, { read: unchecked, onFailure: reject });

/** Takes the whole record, as it was read, with its changes. */
export const updateTimeClock = (record: TimeClockRecord): Promise<TimeClockRecord> =>
  officePut('updateTimeClock', (key) => recordUrl(clockUrl(key), record.id), record, {
    read: unchecked,
    onFailure: reject,
  });

import { db } from '@/database/db';
import { TABLE_ORDER } from '@/database/schema';
import { fetchSyncById } from '@/database/tables/syncTable';
import { INSPECTOR_FIELDS } from '@/foundation/constants/inspectorFields';
import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import type { Moment } from '@/foundation/format/dates';
import { getEndOfDay, getStartOfDay } from '@/foundation/format/formatters';
import { logError } from '@/foundation/logger';
import { getApiBaseUrl } from '@/foundation/office/apiClient';
import { nothing, officeGet, reject, unchecked } from '@/foundation/office/officeRequest';
import { getUserIntId } from '@/foundation/storage/sessionGetters';
import { fetchAnyUserInspectionDetailsLive } from '@/orders/requests/orderDetailRequests';
import type { InspectionDetail } from './inspectionDetail';
import { fetchInspectionDetailsOffline } from './offlineOrderDetails';

export const getTodayAppointmentCount = (start: Moment, end: Moment): Promise<object | undefined> =>
  officeGet(
    'getTodayAppointmentCount',
    (key) =>
      `${getApiBaseUrl(key)}/number-of-appointment?startDate=${getStartOfDay(start)}&endDate=${getEndOfDay(end)}`,
    { read: unchecked, onFailure: nothing },
  );

/** An order with changes in the queue is read from the phone, since the office does not have them yet. */
async function fetchOrder(orderUUID: string): Promise<InspectionDetail | undefined> {
  const isWaiting = (await fetchSyncById(orderUUID)).some(({ synced }) => !synced);
  return isWaiting ? fetchInspectionDetailsOffline(orderUUID) : fetchAnyUserInspectionDetailsLive(orderUUID);
}

async function askOffice(now: Moment): Promise<InspectionDetail | null | undefined> {
  const orderUUID = await officeGet(
    'getNextInspection',
    (key) => `${getApiBaseUrl(key)}/next-scheduled-inspection?date=${now.format(DATETIME_FORMAT)}`,
    { onFailure: reject, read: ({ data }): string | undefined => data?.orderId },
  );
  return orderUUID ? fetchOrder(orderUUID) : null;
}

async function askPhone(now: Moment): Promise<InspectionDetail | null | undefined> {
  const { rows } = await db.run(
    `SELECT id FROM ${TABLE_ORDER} WHERE isCancelled IS NOT 1 AND scheduledDate <> ''
     AND datetime(date, ifnull(duration, 0) || ' minutes') > ? AND ? IN (${INSPECTOR_FIELDS})
     ORDER BY date LIMIT 1`,
    [now.format(DATETIME_FORMAT), await getUserIntId()],
  );
  return rows[0] ? fetchInspectionDetailsOffline(String(rows[0].id)) : null;
}

/**
 * The scheduled inspection that the signed-in user makes next, or is making now. Null when there is none, undefined when
 * the request or the query fails.
 */
export async function getNextInspection(
  now: Moment,
  isOnline: boolean,
): Promise<InspectionDetail | null | undefined> {
  try {
    return await (isOnline ? askOffice : askPhone)(now);
  } catch (error) {
    logError(`getNextInspection: ${error}`);
    return undefined;
  }
}

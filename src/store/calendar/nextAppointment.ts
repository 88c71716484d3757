import { type NextEventModel, toNextEventModel } from '@/calendar/appointmentModels';
import { FETCH_NEXT_APPOINTMENT } from '@/foundation/constants/actionTypes';
import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs, type Moment } from '@/foundation/format/dates';
import { isOnline } from '@/foundation/isOnline';
import { getEventBaseUrl } from '@/foundation/office/apiClient';
import { expandClient, expandOffice } from '@/foundation/office/officeQueries';
import { nothing, officeGet } from '@/foundation/office/officeRequest';
import { findUserId } from '@/foundation/storage/sessionGetters';
import { newestLoad } from '@/store/newestLoad';
import { heldOffline } from '@/store/offlineQueue';
import type { AppDispatch } from '@/store/thunks';
import { onFetchNextAppointment } from './homeSlices';

const ADDRESS = 'addressLine1, addressLine2, city, county, zip,latitude, longitude';
// The office takes this text and the filter below as they stand, each with a ")" too many.
const EXPAND = `$expand=order($select=id,orderId,${ADDRESS}, date, scheduledDate, duration;$expand=${expandClient}),radonOrder($select=${ADDRESS}, scheduledDate, date;),${expandOffice})`;

/** The user's first appointment of an order from that moment on. Nothing when the request fails. */
export async function getNextEvent(from: Moment): Promise<Partial<NextEventModel> | undefined> {
  const userId = await findUserId();
  return officeGet(
    'getNextEvent',
    (key) => {
      if (!userId) throw new Error('No user id defined');
      const moment = from.format(DATETIME_FORMAT);
      return `${getEventBaseUrl(key)}?$filter=startDate ge {${moment}} and order/any{duration gt {0}} and user/any{id eq {${userId}}})&${EXPAND}&$top=1&$orderby=startDate`;
    },
    {
      onFailure: nothing,
      read(events) {
        if (!Array.isArray(events)) throw new Error('The answer is no list');
        return toNextEventModel(events[0]);
      },
    },
  );
}

const begin = newestLoad();

/** Fills the slice `nextAppointment`, which keeps what it holds when the request fails. */
export const fetchNextAppointment = (from: Moment, onDone?: () => void) =>
  heldOffline(FETCH_NEXT_APPOINTMENT, async (dispatch, getState) => {
    const isNewest = begin(getState);
    const next = await getNextEvent(from);
    if (next && isNewest()) dispatch(onFetchNextAppointment(next));
    onDone?.();
  });

/**
 * Does not wait for the answer. Offline it does nothing: each press on the home tab would be held as a request of its
 * own, and `readyApp` calls this again once the connection is back.
 */
export async function fetchHomeData(dispatch: AppDispatch): Promise<void> {
  if (isOnline()) void dispatch(fetchNextAppointment(dayjs()));
}

import { fetchOrderById } from '@/database/tables/orders/orderTable';
import { DATE_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { logError } from '@/foundation/logger';
import { getInspectionByUUIDLiveTOLocal } from '@/orders/offline/officeOrder';
import type { CreateOrderRequestType } from '@/orders/requests/orderBody';
import {
  deleteCalendarEventCache,
  deleteInspectionCache,
  deleteInspectionPACCache,
} from '@/store/calendar/cacheSlice';
import type { AppThunk } from '@/store/thunks';
import { fetchInspectionDetailByUUID, fetchPacDetails } from './details';

/** The calendar asks the phone again for these days, and for the days that have appointments. */
export const forgetCalendarDays =
  (...moments: Parameters<typeof dayjs>[0][]): AppThunk =>
  (dispatch) => {
    for (const moment of moments)
      if (moment) dispatch(deleteCalendarEventCache(dayjs(moment).format(DATE_FORMAT)));
  };

const dateOf = async (orderUUID: string) => (await fetchOrderById(orderUUID))[0]?.date;

/** What a `change` gives when it has left the order as it was: nothing is drawn again. */
export const UNCHANGED = Symbol('unchanged');

/** Changes an order on the phone, then shows its new version wherever it is open. */
export const showChangedOrder =
  (orderUUID: string, change: () => Promise<unknown>): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const before = await dateOf(orderUUID);
    if ((await change()) === UNCHANGED) return;
    dispatch(forgetCalendarDays(before, await dateOf(orderUUID)));
    dispatch(deleteInspectionCache(orderUUID));
    dispatch(deleteInspectionPACCache(orderUUID));
    if (getState().inspectionDetailById.data?.id !== orderUUID) return;
    await dispatch(fetchInspectionDetailByUUID(orderUUID));
    // not awaited: it always asks the office
    void dispatch(fetchPacDetails(orderUUID));
  };

const TIME_LIMIT_MS = 10_000;

/**
 * After an order was changed at the office: brings its version to the phone and to the screens. An edit that
 * waits to be sent stays. Never rejects; after ten seconds it goes on by itself. `saved` is the request that the
 * office has accepted.
 */
export const refreshOrder =
  (orderUUID: string, saved?: CreateOrderRequestType): AppThunk<Promise<void>> =>
  async (dispatch) => {
    const copy = () => getInspectionByUUIDLiveTOLocal(orderUUID, saved);
    const refreshed = dispatch(showChangedOrder(orderUUID, copy)).catch((error) =>
      logError(`error occurred in refreshOrder: ${error}`),
    );
    let timer: ReturnType<typeof setTimeout> | undefined;
    const patience = new Promise<void>((resolve) => {
      timer = setTimeout(resolve, TIME_LIMIT_MS);
    });
    await Promise.race([refreshed, patience]);
    clearTimeout(timer);
  };

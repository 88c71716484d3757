import type { CalendarEvent } from '@/calendar/calendarEventModel';
import { deleteEventLocally, processOfflineDeleteEvent } from '@/calendar/events/deleteEventLocally';
import { deleteEvent, deleteRadonDetails, getRadonDetail } from '@/calendar/events/eventRequests';
import { isMadeOnPhone, isReplaced } from '@/calendar/events/waitingEvents';
import { duringSession, type Session } from '@/database/sessionWork';
import { isOnline } from '@/foundation/isOnline';
import { logError } from '@/foundation/logger';
import { oneAtATime } from '@/foundation/oneAtATime';
import { deleteOrderLocally, processOfflineDeleteOrder } from '@/orders/offline/deleteOrderLocally';
import {
  done,
  NO_CONNECTION,
  noAnswer,
  notDone,
  type Outcome,
  SERIES_MUST_SYNC_FIRST,
} from '@/orders/outcome';
import { isUnknownToOffice, type ShownOrder } from '@/orders/requests/officeOrderId';
import { deleteInspection } from '@/orders/requests/orderWrites';
import { sendChange } from '@/orders/requests/sendChange';
import { deleteInspectionCache, deleteOtherEventCache, deleteRadonCache } from '@/store/calendar/cacheSlice';
import { EVENT_IS_GONE, forgetAllDays } from '@/store/calendar/submission';
import { forgetCalendarDays } from '@/store/orders/refreshOrder';
import type { AppThunk } from '@/store/thunks';
import { updateAllEventLiveToLocal } from '@/sync/refreshes';
import { syncDatabase } from '@/sync/syncDatabase';

const REFUSED = 'Please try again';

/** What stays at the office stays on the phone: gives an outcome unless the office no longer lists the record. */
async function unlessDeleted(
  list: 'orders' | 'event',
  uuid: string,
  send: () => Promise<unknown>,
): Promise<Outcome | undefined> {
  const sent = await sendChange('delete', list, uuid, send).catch(() => undefined);
  if (sent?.is === 'gone') return undefined;
  return sent?.is === 'there' ? notDone(REFUSED) : noAnswer(REFUSED);
}

/** One deletion of a record at a time. It never rejects. */
const deletion = (id: string, run: (session: Session) => Promise<Outcome>): Promise<Outcome> =>
  oneAtATime(`delete ${id}`, () =>
    duringSession(run).catch((error) => {
      logError(`error occurred while ${id} was deleted: ${error}`);
      return noAnswer();
    }),
  );

/**
 * Deletes an order with its appointments; without a connection, or when the office has never heard of the order,
 * the next sync settles it there.
 */
export const deleteInspectionHandler =
  (order: ShownOrder): AppThunk<Promise<Outcome>> =>
  (dispatch, getState) =>
    deletion(order.id, async ({ write }) => {
      const online = isOnline();
      const waits = !online || (await isUnknownToOffice(order.id));
      const failure = waits
        ? undefined
        : await unlessDeleted('orders', order.id, () => deleteInspection(order.id));
      if (failure) return failure;
      const deleted = await (waits ? processOfflineDeleteOrder(order) : deleteOrderLocally(order.id, write));
      if (waits && online) void syncDatabase.sync(dispatch, getState().loggedInUser);
      dispatch(deleteInspectionCache(order.id));
      dispatch(forgetCalendarDays(getState().calendar.selectedDate, deleted?.date));
      return done('Inspection successfully deleted');
    });

/** Deletes an event that belongs to no order, or its whole series. */
export const deleteEventHandler =
  (event: CalendarEvent, wholeSeries: boolean): AppThunk<Promise<Outcome>> =>
  (dispatch, getState) =>
    deletion(event.id, async ({ write }) => {
      if (await isMadeOnPhone(event)) return notDone(SERIES_MUST_SYNC_FIRST);
      if (await isReplaced(event)) return notDone(EVENT_IS_GONE);
      const online = isOnline();
      const failure = online
        ? await unlessDeleted('event', event.id, () => deleteEvent(event.id, wholeSeries))
        : undefined;
      if (failure) return failure;
      await (online
        ? deleteEventLocally(event, wholeSeries, write)
        : processOfflineDeleteEvent(event, wholeSeries));
      // a series without its first event gets another one as its head
      if (online && (wholeSeries || event.recurringId === event.intId))
        void updateAllEventLiveToLocal(getState().loggedInUser, dispatch).catch((error) =>
          logError(`updateAllEventLiveToLocal: ${error}`),
        );
      dispatch(deleteOtherEventCache(event.id));
      dispatch(forgetAllDays());
      return done('Event successfully deleted');
    });

/** Deletes a radon appointment, which only the office can do. */
export const deleteRadon =
  (event: CalendarEvent): AppThunk<Promise<Outcome>> =>
  (dispatch, getState) =>
    deletion(event.id, async ({ write }) => {
      if (!isOnline()) return notDone(NO_CONNECTION);
      const [radon] = await getRadonDetail(event.intId ?? 0);
      // without its details an earlier try may have deleted it, whose answer was lost
      const send = async () => (radon?.id ? deleteRadonDetails(radon.id) : undefined);
      const failure = await unlessDeleted('event', event.id, send);
      if (failure) return failure;
      await deleteEventLocally(event, false, write);
      dispatch(deleteRadonCache(event.id));
      dispatch(forgetCalendarDays(getState().calendar.selectedDate, event.startDate, radon?.date));
      return done('Radon event successfully deleted');
    });

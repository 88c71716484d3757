import { fetchOrderById } from '@/database/tables/orders/orderTable';
import { isOnline } from '@/foundation/isOnline';
import { logError, logInfo } from '@/foundation/logger';
import { withItsTime } from '@/orders/drafts/appointmentType';
import { sentPeople, withChosenPeople } from '@/orders/drafts/chosenPeople';
import type { BookedOrder, OrderFilledData } from '@/orders/drafts/drafts';
import { extractedData } from '@/orders/drafts/extractedData';
import { officeOrderRequest } from '@/orders/offline/officeOrderRequest';
import { editOrderOffline } from '@/orders/offline/offlineEdit';
import { createOrderOffline, type OfflineOrder } from '@/orders/offline/offlineOrder';
import { asEdit, type Fields, fieldsOf, layOver } from '@/orders/offline/orderFields';
import { begunBy, changedSince, isEmpty } from '@/orders/offline/waitingOrder';
import {
  done,
  FEES_ONLY_AT_OFFICE,
  NOT_STORED,
  noAnswer,
  notDone,
  ONLY_AT_OFFICE,
  type Outcome,
  TRY_AGAIN,
} from '@/orders/outcome';
import { isRefusal, refusalOf, saysOrderExists } from '@/orders/requests/acceptedAnswer';
import { lookAtOffice } from '@/orders/requests/lookAtOffice';
import { type EditOrderRequestType, newOrderRequest } from '@/orders/requests/orderBody';
import { type OrderAnswer, processCreateOrder, processEditOrder } from '@/orders/requests/orderWrites';
import { newUuid } from '@/platform/uuid';
import { appFeedbackOrderCreated } from '@/session/appFeedback';
import { forgetCalendarDays, refreshOrder, showChangedOrder } from '@/store/orders/refreshOrder';
import { fetchAgentsList, fetchClientsList } from '@/store/session/referenceData';
import { mayCreateInspections } from '@/store/session/rights';
import type { AppThunk } from '@/store/thunks';
import { onceUnderLoader } from '@/store/underLoader';
import { syncDatabase } from '@/sync/syncDatabase';
import { createOrder, createOrderClear, createRadonClear } from './draftSlices';
import { isStored } from './saveOrderEdit';

/** `order` is there exactly when it is a success. */
export type Booking = Outcome & { order?: BookedOrder };

const FAILED = 'Failed to create inspection appointment:\n';
const MAY_BE_BOOKED =
  'The office did not answer, so the order may be booked already. It is safe to press again: it will not be booked twice.';

const WAS_DELETED =
  'An earlier try had booked the order, and it has been deleted at the office since. Press again to book it anew.';

/**
 * For an order that one of these tries has stored: only what the user has changed since is laid over it, so that the
 * office's own work stays. Without a try, as when the visits of a booked order have failed, all of the request is.
 * Undefined when the office does not say what became of it.
 */
async function saveAgain(request: EditOrderRequestType, tries: Fields[]) {
  const { orderUUID } = request;
  const changed = changedSince(request, tries);
  const office = await officeOrderRequest(orderUUID);
  if (!office) return undefined;
  if (office.unread.includes('fees') && changed.fees) return { errors: [FEES_ONLY_AT_OFFICE] };
  if (!office.unread.includes('services')) return processEditOrder(layOver(office.request, changed));
  // a save would remove the retired service
  if (!isEmpty(changed)) return { errors: [ONLY_AT_OFFICE] };
  const look = await lookAtOffice('orders', orderUUID);
  return look.is === 'there' ? (look.record as OrderAnswer) : undefined;
}

const isOnPhone = async (orderUUID: string) => (await fetchOrderById(orderUUID)).length > 0;

const readBack =
  (orderUUID: string, saved?: EditOrderRequestType): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    await dispatch(refreshOrder(orderUUID, saved));
    const isHere = await isOnPhone(orderUUID).catch(() => false);
    if (!isHere) void syncDatabase.sync(dispatch, getState().loggedInUser);
    // the order may have brought new people
    void dispatch(fetchAgentsList());
    void dispatch(fetchClientsList());
  };

const bookAtOffice =
  (request: EditOrderRequestType, tries: Fields[]): AppThunk<Promise<Booking>> =>
  async (dispatch) => {
    const first = await processCreateOrder(request);
    const exists = saysOrderExists(first);
    const answer = exists ? await saveAgain(request, tries).catch(() => undefined) : first;
    dispatch(forgetCalendarDays(request.date));
    if (isRefusal(answer)) {
      logError(`bookOrder: the office refuses order ${request.orderUUID}`);
      return notDone(FAILED + refusalOf(answer));
    }
    if (!isStored(answer)) {
      // A gateway may have answered in the office's place: only the list tells whether the order is there.
      const look = answer || exists ? await lookAtOffice('orders', request.orderUUID) : undefined;
      if (look?.is !== 'gone') return noAnswer(MAY_BE_BOOKED);
      if (!exists) return notDone(FAILED + refusalOf(answer));
      // The order of an earlier try has been deleted, and its UUID can't be used again.
      dispatch(createOrder({ orderStep: 'BOOKING', data: {} }));
      return notDone(FAILED + WAS_DELETED);
    }
    const { id, orderId = 0, date: orderDate, duration, inspector1Id } = answer;
    void appFeedbackOrderCreated();
    void logInfo(`Inspection order created ==> ${orderId}`);
    await dispatch(readBack(id, exists ? undefined : request));
    return {
      ...done(),
      order: { id, orderId, orderDate, duration, inspector1ID: inspector1Id ?? undefined },
    };
  };

const bookOnPhone =
  (request: EditOrderRequestType, tries: Fields[]): AppThunk<Promise<Booking>> =>
  async (dispatch) => {
    let stored: OfflineOrder | null | undefined;
    const store = async () => {
      // a sync may have brought the order of a try whose answer was lost
      const isHere = await isOnPhone(request.orderUUID);
      stored = await (isHere
        ? editOrderOffline(asEdit(request), begunBy(tries))
        : createOrderOffline({ ...request, tries }));
    };
    await dispatch(showChangedOrder(request.orderUUID, store));
    if (!stored) return notDone(FAILED + NOT_STORED);
    const { id, orderId, orderDate, duration, inspector1ID } = stored;
    return { ...done(), order: { id, orderId, orderDate, duration, inspector1ID } };
  };

/** Steps that the browser's history reopens after a booking write defaults into the emptied draft, but none of these. */
const isBlank = ({ PROPERTY_ADDRESS, BOOK_INSPECTION_TIME, CUSTOMER_INFO, AGENT_INFO }: OrderFilledData) =>
  !PROPERTY_ADDRESS.address1 &&
  !BOOK_INSPECTION_TIME.timeSlot &&
  ![CUSTOMER_INFO, AGENT_INFO.buyer, AGENT_INFO.seller].some((person) => person?.id || person?.first);

const book =
  (hasVisits: boolean): AppThunk<Promise<Booking>> =>
  async (dispatch, getState) => {
    const draft = getState().createOrder.filledData;
    if (isBlank(draft)) return notDone('There is nothing to book. Please start a new inspection.');
    const online = isOnline();
    const request = newOrderRequest();
    // before the request has a UUID: with one it counts as an edit and gets no default inspector
    const order = hasVisits ? withItsTime(draft, getState().createRadon.filledData) : draft;
    await extractedData(request, order, draft.FEES.orderFees);
    const { orderUUID = newUuid(), tries = [], people } = draft.BOOKING ?? {};
    dispatch(createOrder({ orderStep: 'BOOKING', data: { orderUUID, tries, people } }));
    const named = await withChosenPeople({ ...request, orderUUID }, getState(), undefined, people);
    const booking = await dispatch(online ? bookAtOffice(named, tries) : bookOnPhone(named, tries));
    // the office may have stored this one too
    const sent = { tries: [...tries, fieldsOf(named)], people: sentPeople(request, named) };
    if (online && booking.unanswered)
      dispatch(createOrder({ orderStep: 'BOOKING', data: { orderUUID, ...sent } }));
    if (booking.success && !hasVisits) {
      dispatch(createOrderClear());
      dispatch(createRadonClear());
    }
    return booking;
  };

/**
 * Books the draft of a new order, at the office or, without a connection, on the phone. A success empties the
 * draft, unless its radon visits are still to be sent; after a failure it stays, and however often it is sent
 * again, there is one order.
 */
export const bookOrder =
  ({ hasVisits = false } = {}): AppThunk<Promise<Booking>> =>
  async (dispatch) => {
    if (!dispatch(mayCreateInspections())) return notDone();
    const work = async () => {
      try {
        return await dispatch(book(hasVisits));
      } catch (error) {
        logError(`error occurred in bookOrder: ${error}`);
        return notDone(FAILED + TRY_AGAIN);
      }
    };
    return dispatch(onceUnderLoader('bookOrder', work));
  };

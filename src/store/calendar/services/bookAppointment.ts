import { visitRequest } from '@/calendar/radon/radonRequests';
import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { isOnline } from '@/foundation/isOnline';
import { oneAtATime } from '@/foundation/oneAtATime';
import { hasRadonVisits, isRadonOnly, withItsTime } from '@/orders/drafts/appointmentType';
import { done, NO_CONNECTION, notDone } from '@/orders/outcome';
import { type Booking, bookOrder } from '@/store/orders/drafts/bookOrder';
import * as drafts from '@/store/orders/drafts/draftSlices';
import type { AppThunk } from '@/store/thunks';
import { bookRadon, withdrawVisits } from './bookService';

const VISITS_MISSING = 'Please choose when the radon equipment is dropped off and picked up.';

/** Books the order of the drafts unless an earlier press has, and notes it in the draft, as of a stored order. */
const bookOrderFirst = (): AppThunk<Promise<Booking>> => async (dispatch, getState) => {
  const draft = () => getState().createOrder.filledData;
  const { booked } = draft().BOOKING ?? {};
  if (booked) return { ...done(), order: booked };
  // What an abandoned flow has sent would be taken for these visits, and deleted.
  dispatch(drafts.createAncillary({ ancillaryStep: 'SENT', data: {} }));
  const booking = await dispatch(bookOrder({ hasVisits: true }));
  const { order } = booking;
  if (!order) return booking;
  const EDIT_SETTINGS = { isEdit: false, orderUUID: order.id, orderIntId: order.orderId };
  dispatch(drafts.createOrder({ orderStep: 'EDIT_SETTINGS', data: EDIT_SETTINGS }));
  dispatch(drafts.createOrder({ orderStep: 'BOOKING', data: { orderUUID: order.id, booked: order } }));
  const LOADED_ORDER = withItsTime(draft(), getState().createRadon.filledData);
  dispatch(drafts.createAncillary({ ancillaryStep: 'LOADED_ORDER', data: LOADED_ORDER }));
  return booking;
};

/**
 * Books the new order, and with it the radon visits of its appointment, which only the office can take. The drafts
 * are emptied when all of it is booked: until then another press sends the rest.
 */
export const bookAppointment = (): AppThunk<Promise<Booking>> => async (dispatch, getState) => {
  const draft = getState().createOrder.filledData;
  if (!hasRadonVisits(draft)) {
    const withdrawn = draft.BOOKING?.booked ? await dispatch(withdrawVisits()) : done();
    return withdrawn.success ? dispatch(bookOrder()) : withdrawn;
  }
  return oneAtATime('bookAppointment', async () => {
    const radon = getState().createRadon.filledData;
    const { RADON_DROP_OFF, RADON_PICK_UP } = radon;
    if (!RADON_DROP_OFF.timeSlot || !RADON_PICK_UP.timeSlot) return notDone(VISITS_MISSING);
    if (!isOnline()) return notDone(NO_CONNECTION);
    const booking = await dispatch(bookOrderFirst());
    const { order } = booking;
    if (!order) return booking;
    const visits = await dispatch(bookRadon({ isOrderNew: true }));
    if (!visits.success) return { ...visits, message: `${visits.message}\nThe order itself is booked.` };
    for (const clear of [drafts.createOrderClear, drafts.createRadonClear, drafts.createAncillaryClear])
      dispatch(clear());
    // It may have been moved since an earlier press booked it.
    const start = withItsTime(draft, radon).BOOK_INSPECTION_TIME.timeSlot?.startTime;
    const orderDate = dayjs(start).format(DATETIME_FORMAT);
    if (!isRadonOnly(draft)) return { ...booking, order: { ...order, orderDate } };
    const types = getState().listValues.listValues.RADON_APPOINTMENT_TYPE_LIST;
    const { radonAppointmentTypeId } = visitRequest('RADON_DROP_OFF', radon, draft, types);
    return {
      ...booking,
      order: { ...order, orderDate, relatedEventDate: orderDate, radonAppointmentTypeId },
    };
  });
};

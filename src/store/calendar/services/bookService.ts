import { ancillaryRequest, createAncillaryService } from '@/calendar/ancillary/ancillaryRequests';
import { deleteEventLocally } from '@/calendar/events/deleteEventLocally';
import * as requests from '@/calendar/events/eventRequests';
import type { RadonVisit } from '@/calendar/radon/radonDraft';
import { processCreateRadonOrder, type ServiceAnswer, visitRequest } from '@/calendar/radon/radonRequests';
import { duringSession } from '@/database/sessionWork';
import { RADON_DROP_OFF, RADON_PICK_UP } from '@/foundation/constants/stepKeys';
import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { isOnline } from '@/foundation/isOnline';
import { logInfo } from '@/foundation/logger';
import { withItsTime } from '@/orders/drafts/appointmentType';
import type { SentAppointment, SentAppointments } from '@/orders/drafts/drafts';
import { done, NO_CONNECTION, noAnswer, notDone, type Outcome, TRY_AGAIN } from '@/orders/outcome';
import { isRefusal, refusalOf } from '@/orders/requests/acceptedAnswer';
import { sendChange } from '@/orders/requests/sendChange';
import { rebuildCalendar } from '@/store/calendar/rebuildCalendar';
import { forgetAllDays, refreshEvents, submission, unreached } from '@/store/calendar/submission';
import { createAncillary } from '@/store/orders/drafts/draftSlices';
import { setCalendar } from '@/store/slices';
import type { AppThunk } from '@/store/thunks';
import { changesOfFlow, saveOrderChanges } from './attachedOrder';

interface Booking extends Pick<SentAppointment, 'request' | 'startDate' | 'marks'> {
  /** Rejects, or gives nothing, without an answer. */
  send: () => Promise<ServiceAnswer | undefined>;
  isBooked: (answer: ServiceAnswer) => boolean;
  /** What a failed press may have booked before the user chose another service. */
  replaces: Name[];
}

type Name = keyof SentAppointments;

const remember =
  (name: Name, appointment?: SentAppointment): AppThunk =>
  (dispatch, getState) => {
    const data = { ...getState().createAncillary.filledData.SENT, [name]: appointment };
    dispatch(createAncillary({ ancillaryStep: 'SENT', data }));
  };

const findAtOffice = async ({ startDate, marks }: SentAppointment) =>
  (
    await requests.findBookedEvent(startDate, (event) =>
      Object.entries(marks).every(
        ([field, value]) => String(event[field as keyof typeof marks]).trim() === String(value).trim(),
      ),
    )
  )?.intId;

/** Whether the office no longer has the appointment. */
async function deleteAtOffice(name: Name, eventIntId: number): Promise<boolean> {
  const [event] = await requests.getEventDetailById(eventIntId);
  if (!event) return true;
  const [radon] = name === 'service' ? [] : await requests.getRadonDetail(eventIntId);
  const send = () => (radon ? requests.deleteRadonDetails(radon.id) : requests.deleteEvent(event.id, false));
  return (await sendChange('delete', 'event', event.id, send)).is === 'gone';
}

/** Deletes what earlier presses have booked under these names. Rejects when the office can't be asked. */
const withdraw =
  (...names: Name[]): AppThunk<Promise<Outcome>> =>
  async (dispatch, getState) => {
    for (const name of names) {
      const earlier = getState().createAncillary.filledData.SENT?.[name];
      const intId = earlier && (earlier.eventIntId ?? (await findAtOffice(earlier)));
      if (earlier && intId) {
        // Forgets its number first: should the answer to the delete get lost, the next press looks for it.
        dispatch(remember(name, { ...earlier, eventIntId: undefined }));
        const isGone = await duringSession(async ({ write }) => {
          if (!(await deleteAtOffice(name, intId))) return false;
          await deleteEventLocally({ id: '', intId }, false, write);
          return true;
        });
        if (!isGone) return noAnswer();
        dispatch(forgetAllDays());
      }
      dispatch(remember(name));
    }
    return done();
  };

/**
 * Books an appointment unless an earlier press has, also when only its answer was lost. One that was changed since
 * is deleted and booked anew. Rejects when the office can't be asked.
 */
const bookOnce =
  (name: Name, { send, isBooked, replaces, ...sent }: Booking): AppThunk<Promise<Outcome>> =>
  async (dispatch, getState) => {
    if (!isOnline()) return notDone(NO_CONNECTION);
    const earlier = getState().createAncillary.filledData.SENT?.[name];
    const isSame = earlier && JSON.stringify(earlier.request) === JSON.stringify(sent.request);
    const withdrawn = await dispatch(withdraw(...replaces, ...(isSame ? [] : [name])));
    if (!withdrawn.success) return withdrawn;
    const intId = isSame && (earlier.eventIntId ?? (await findAtOffice(earlier)));
    if (intId) {
      dispatch(remember(name, { ...earlier, eventIntId: intId }));
      if (!earlier.eventIntId) void dispatch(refreshEvents(intId));
      return done();
    }

    dispatch(remember(name, sent));
    const answer = await send();
    if (!answer) return unreached();
    if (isRefusal(answer) || !isBooked(answer)) {
      // Any other answer may hide a stored appointment, which the next press looks for.
      if (isRefusal(answer)) dispatch(remember(name));
      return notDone(refusalOf(answer));
    }
    dispatch(remember(name, { ...sent, eventIntId: answer.calendarEventId }));
    void dispatch(refreshEvents(answer.calendarEventId));
    return done();
  };

const DAY_IS_OVER = 'The day of this service has passed. Please choose another one.';

/**
 * Only days from today on are offered: the summary has been open since. What an earlier press has sent may be booked.
 */
const isDayOver =
  (name: Name, start: string): AppThunk<boolean> =>
  (_, getState) =>
    dayjs(start).isBefore(dayjs(), 'day') && !getState().createAncillary.filledData.SENT?.[name];

/** Books the service of the draft, any but radon. */
export const bookAncillaryService = () =>
  submission('bookAncillaryService', async (dispatch, getState) => {
    const draft = getState().createAncillary.filledData;
    const startTime = draft.ANCILLARY_DATE.timeSlot?.startTime;
    const start = dayjs(startTime);
    const request = ancillaryRequest(draft, start);
    if (!startTime || !request.orderId) return notDone(TRY_AGAIN);
    if (dispatch(isDayOver('service', startTime))) return notDone(DAY_IS_OVER);
    // The user has been told that both visits are saved: they stay.
    const isRadonSaved = draft.SENT?.RADON_DROP_OFF?.eventIntId && draft.SENT.RADON_PICK_UP?.eventIntId;
    const outcome = await dispatch(
      bookOnce('service', {
        request,
        startDate: start.format(DATETIME_FORMAT),
        marks: { orderId: request.orderId, title: request.otherAppointmentType || request.appointmentType },
        send: () => createAncillaryService(request),
        isBooked: ({ status }) => String(status).toLowerCase() === 'success',
        replaces: isRadonSaved ? [] : [RADON_DROP_OFF, RADON_PICK_UP],
      }),
    );
    if (!outcome.success) return outcome;
    dispatch(setCalendar({ selectedDate: start }));
    dispatch(rebuildCalendar());
    return outcome;
  });

const visitBooking = (request: ReturnType<typeof visitRequest>): Booking => ({
  request,
  startDate: request.startDate,
  marks: { radonOrderId: request.orderId, radonAppointmentTypeId: request.radonAppointmentTypeId },
  send: () => processCreateRadonOrder(request),
  isBooked: ({ id }) => Boolean(id),
  replaces: ['service'],
});

const VISITS: [RadonVisit, string][] = [
  [RADON_DROP_OFF, 'Failed to create Radon drop off appointment:\n'],
  [RADON_PICK_UP, 'Failed to create Radon pick up appointment:\n'],
];

/** Deletes the visits that an earlier press has booked with a new order, for which the user now wants none. */
export const withdrawVisits = () =>
  submission('withdrawVisits', (dispatch) => dispatch(withdraw(RADON_DROP_OFF, RADON_PICK_UP)));

/**
 * Books the drop-off and the pick-up, then saves the order with its fees; one that was just booked only when it was
 * changed since. A second press sends only the rest.
 */
export const bookRadon = ({ isOrderNew = false } = {}) =>
  submission('bookRadon', async (dispatch, getState) => {
    const { createOrder, createRadon, listValues } = getState();
    const order = withItsTime(createOrder.filledData, createRadon.filledData);
    const { orderUUID, orderIntId } = order.EDIT_SETTINGS ?? {};
    if (!orderUUID) return notDone(TRY_AGAIN);
    const types = listValues.listValues.RADON_APPOINTMENT_TYPE_LIST;
    // both requests are built before the first is sent
    const visits = VISITS.map(([visit, failed]) => ({
      visit,
      failed,
      booking: visitBooking(visitRequest(visit, createRadon.filledData, order, types)),
    }));
    // A visit at the inspection has the inspection's day, whichever that is.
    const inspection = createOrder.filledData.BOOK_INSPECTION_TIME.timeSlot?.startTime;
    const late = visits.find(
      ({ visit, booking: { startDate } }) =>
        !dayjs(startDate).isSame(inspection ?? null) && dispatch(isDayOver(visit, startDate)),
    );
    if (late) return notDone(late.failed + DAY_IS_OVER);
    for (const { visit, failed, booking } of visits) {
      const outcome = await dispatch(bookOnce(visit, booking)).catch(unreached);
      if (!outcome.success) return { ...outcome, message: failed + outcome.message };
    }
    void logInfo(`Radon created for order ==> ${orderIntId}`);
    const changes = dispatch(changesOfFlow(order));
    if (isOrderNew && Object.keys(changes).length === 0) return done();
    return dispatch(saveOrderChanges(orderUUID, changes));
  });

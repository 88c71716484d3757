import { toCalendarEvent } from '@/calendar/calendarEventMappers';
import type { CalendarEvent } from '@/calendar/calendarEventModel';
import { type EventEditMode, eventDraft } from '@/calendar/events/eventDraft';
import {
  getEventDetail,
  getEventDetailById,
  getOtherRadonDetail,
  getRadonDetail,
} from '@/calendar/events/eventRequests';
import { isNewerOnPhone, isOfWaitingSeries } from '@/calendar/events/waitingEvents';
import { toLocalCalendarEvent } from '@/calendar/localCalendarEvents';
import { type RadonVisit, radonDraft, radonVisit } from '@/calendar/radon/radonDraft';
import { type EventRow, fetchEventById, fetchEventsByIntId } from '@/database/tables/eventTable';
import { displayLoader } from '@/foundation/actions';
import { isOnline } from '@/foundation/isOnline';
import { logError } from '@/foundation/logger';
import { SERIES_MUST_SYNC_FIRST, TRY_AGAIN } from '@/orders/outcome';
import { notices } from '@/platform/notices';
import { beginFormEdit } from '@/store/orders/drafts/beginOrderEdit';
import { createAncillary, createOtherEvent, editRadon } from '@/store/orders/drafts/draftSlices';
import { fillDraft } from '@/store/orders/drafts/fillDraft';
import type { RootState } from '@/store/rootReducer';
import { fetchRadonUserDetails } from '@/store/session/referenceData';
import type { AppDispatch, AppThunk } from '@/store/thunks';

/** Prepares an edit under the loader. Gives nothing when that fails, and the user has been told. */
const preparation =
  <Prepared>(
    name: string,
    prepare: (dispatch: AppDispatch, getState: () => RootState) => Promise<Prepared>,
  ): AppThunk<Promise<Prepared | undefined>> =>
  async (dispatch, getState) => {
    dispatch(displayLoader(true));
    try {
      return await prepare(dispatch, getState);
    } catch (error) {
      logError(`error in ${name}: ${error}`);
      notices.alert('Error', TRY_AGAIN, [{ text: 'Okay' }]);
      return undefined;
    } finally {
      dispatch(displayLoader(false));
    }
  };

type Found = CalendarEvent | undefined;

/** From the phone when the office can't be asked, or lacks a change that was made here. */
async function readEvent(rows: Promise<EventRow[]>, fromOffice: () => Promise<Found>): Promise<Found> {
  const [row] = await rows;
  if (isOnline() && !(row && (await isNewerOnPhone(row.id)))) return fromOffice();
  return row && toLocalCalendarEvent(row);
}

const firstOfSeries = ({ recurringId = 0 }: CalendarEvent) =>
  readEvent(fetchEventsByIntId(recurringId), async () => (await getEventDetailById(recurringId))[0]);

/** The event as it stands now, with what was changed on the phone and still waits to be sent. */
export const readEventToEdit = (eventUUID: string) =>
  preparation('handleEditOtherEvent', async () => {
    const event = await readEvent(fetchEventById(eventUUID), () => getEventDetail(eventUUID));
    if (!event) throw new Error(`no event ${eventUUID}`);
    return event;
  });

/** Fills the draft for an edit of the event; an edit of its series starts from the series' first event. */
export const beginEventEdit = (event: CalendarEvent, mode: EventEditMode) =>
  preparation('handleEditOtherEvent', async (dispatch) => {
    if (mode === 'oneOfSeries' && (await isOfWaitingSeries(event.id))) {
      notices.alert('Edit Event', SERIES_MUST_SYNC_FIRST, [{ text: 'Okay' }]);
      return false;
    }
    const source = mode === 'series' ? await firstOfSeries(event) : event;
    if (!source) throw new Error(`no first event ${event.recurringId} of the series`);
    dispatch(fillDraft(createOtherEvent, eventDraft(source, mode)));
    return true;
  });

/**
 * Fills the drafts for an edit of a radon appointment, which only the office knows, and tells which of the two
 * visits it is. Nothing when it has no other visit.
 */
export const beginRadonEdit = (eventUUID: string, orderUUID: string) =>
  preparation('handleEditRadon', async (dispatch, getState): Promise<RadonVisit | undefined> => {
    const event = await getEventDetail(eventUUID);
    if (!event) throw new Error(`no event ${eventUUID}`);
    const { intId = 0, radonAppointmentTypeId = 0, radonOrder } = event;
    const [[radon], [other]] = await Promise.all([
      getRadonDetail(intId),
      getOtherRadonDetail(radonOrder?.orderId ?? 0, intId, radonAppointmentTypeId),
      dispatch(fetchRadonUserDetails()),
    ]);
    const partner = other && toCalendarEvent(other);
    if (!partner) notices.toast('The other visit of this radon appointment is missing.', 'long');
    if (!partner || !(await dispatch(beginFormEdit(orderUUID)))) return undefined;

    const { listValues, radonUserDetails } = getState();
    const types = listValues.listValues.RADON_APPOINTMENT_TYPE_LIST;
    const visit = radonVisit(event, types);
    if (!visit) throw new Error(`unknown radon appointment type ${radonAppointmentTypeId}`);
    const draft = radonDraft(
      { event, partner, radon },
      visit,
      radonUserDetails.radonUserDetails ?? [],
      types,
    );
    dispatch(
      createAncillary({ ancillaryStep: 'ANCILLARY_SERVICE', data: { service: 'Radon', otherService: '' } }),
    );
    dispatch(createAncillary({ ancillaryStep: 'LOADED_ORDER', data: getState().editOrder.filledData }));
    dispatch(fillDraft(editRadon, draft));
    return visit;
  });

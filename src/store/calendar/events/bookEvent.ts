import { toCalendarEvent } from '@/calendar/calendarEventMappers';
import {
  endsBeforeItBegins,
  eventRequestOf,
  SERIES_ENDS_TOO_EARLY,
  withTimes,
} from '@/calendar/events/eventDraft';
import type { EventRequest } from '@/calendar/events/eventRequest';
import {
  findBookedEvent,
  processCreateOtherEvent,
  processCreateRecurringEvent,
} from '@/calendar/events/eventRequests';
import { isOnline } from '@/foundation/isOnline';
import { logInfo } from '@/foundation/logger';
import { setObjectData } from '@/foundation/storage/keyValueStorage';
import { EVENT_DETAIL_STORAGE } from '@/foundation/storage/storageKeys';
import type { SentEvent } from '@/orders/drafts/drafts';
import { done, NO_CONNECTION, notDone, type Outcome, TRY_AGAIN } from '@/orders/outcome';
import { isAccepted, isRefusal, refusalOf } from '@/orders/requests/acceptedAnswer';
import { createOtherEventCache } from '@/store/calendar/cacheSlice';
import { refreshEvents, submission } from '@/store/calendar/submission';
import { createOtherEvent } from '@/store/orders/drafts/draftSlices';
import type { AppThunk } from '@/store/thunks';
import { rewriteSeries } from './saveEventEdit';

type Stored = NonNullable<SentEvent['stored']>;

/** `event` is there exactly when it is a success. */
type EventBooking = Outcome & { event?: Stored };

const remember = (data: SentEvent) => createOtherEvent({ orderStep: 'SENT', data });

/** The event of an earlier press, also when only its answer was lost. */
async function storedEarlier({ stored, unanswered }: SentEvent): Promise<Stored | undefined> {
  if (stored || !unanswered) return stored;
  const { startDate, title = '', ownerId } = unanswered;
  const found = await findBookedEvent(
    startDate,
    (event) =>
      event.ownerId === ownerId &&
      !event.orderId &&
      !event.radonOrderId &&
      event.title?.trim() === title.trim(),
  );
  return found && { id: found.id, intId: found.intId };
}

const create =
  (request: EventRequest): AppThunk<Promise<EventBooking>> =>
  async (dispatch) => {
    dispatch(remember({ unanswered: request }));
    const answer = await processCreateOtherEvent(request);
    const event = isAccepted(answer, 'id') && answer.id ? { id: answer.id, intId: answer.intId } : undefined;
    // An answer that neither names the event nor refuses it may hide a stored one, which the next press looks for.
    if (event || isRefusal(answer)) dispatch(remember({ stored: event }));
    if (!event) return notDone(refusalOf(answer));
    const detail = toCalendarEvent(answer);
    if (detail) {
      dispatch(createOtherEventCache(detail));
      setObjectData(EVENT_DETAIL_STORAGE + event.id, detail);
    }
    const series = request.isRecurring ? await processCreateRecurringEvent(event.id) : undefined;
    return isRefusal(series) ? notDone(refusalOf(series)) : { ...done(), event };
  };

/** An event that exists is finished as an edit of its series, which also carries what was changed since. */
const send =
  (request: EventRequest): AppThunk<Promise<EventBooking>> =>
  async (dispatch, getState) => {
    const event = await storedEarlier(getState().createOtherEvent.filledData.SENT ?? {});
    if (!event) return dispatch(create(request));
    dispatch(remember({ stored: event }));
    const answer = await rewriteSeries({ ...withTimes(request), eventId: event.id });
    if (answer === undefined) return dispatch(create(request));
    return isAccepted(answer, 'success') ? { ...done(), event } : notDone(refusalOf(answer));
  };

/** Creates the event or series of the draft, which needs a connection. However often it is sent, there is one. */
export const bookEvent = () =>
  submission('bookEvent', async (dispatch, getState): Promise<EventBooking> => {
    const { createOtherEvent: draft, loggedInUser } = getState();
    const request = eventRequestOf(draft.filledData, loggedInUser.intId);
    if (!request) return notDone(TRY_AGAIN);
    if (endsBeforeItBegins(request)) return notDone(SERIES_ENDS_TOO_EARLY);
    if (!isOnline()) return notDone(NO_CONNECTION);
    const booking = await dispatch(send(request));
    if (!booking.event) return booking;
    if (request.isRecurring) await dispatch(refreshEvents());
    else void dispatch(refreshEvents(booking.event.intId));
    void logInfo(`Event created ==> ${booking.event.id}`);
    return booking;
  });

import { editSeriesOffline, editSingleEventOffline } from '@/calendar/events/editEventOffline';
import { endsBeforeItBegins, eventEditOf, SERIES_ENDS_TOO_EARLY } from '@/calendar/events/eventDraft';
import type { EventEdit } from '@/calendar/events/eventRequest';
import {
  type EventAnswer,
  processEditOtherEvent,
  processEditRecurringEvent,
} from '@/calendar/events/eventRequests';
import { isNewerOnPhone, isOfWaitingSeries } from '@/calendar/events/waitingEvents';
import { EDIT_SERIES, EDIT_SINGLE_EVENT } from '@/foundation/constants/appConstants';
import { isOnline } from '@/foundation/isOnline';
import { logInfo } from '@/foundation/logger';
import { getEventBaseUrl } from '@/foundation/office/apiClient';
import { recordUrl, reject } from '@/foundation/office/officeRequest';
import { removeSetItem } from '@/foundation/storage/keyValueStorage';
import { EVENT_DETAIL_STORAGE } from '@/foundation/storage/storageKeys';
import { done, notDone, type Outcome, SERIES_MUST_SYNC_FIRST, TRY_AGAIN } from '@/orders/outcome';
import { isAccepted, refusalOf } from '@/orders/requests/acceptedAnswer';
import { deleteOtherEventCache } from '@/store/calendar/cacheSlice';
import {
  EVENT_IS_GONE,
  forgetAllDays,
  refreshEvents,
  startSync,
  submission,
} from '@/store/calendar/submission';
import type { AppThunk } from '@/store/thunks';
import { isAtOffice, isUnknown } from '@/sync/pushOutcome';

const SAVED = 'Event successfully updated';
const SERIES_IS_GONE = 'This series no longer exists.';

/** Nothing when the office no longer has the event: it would report success for that one, too. */
export const rewriteSeries = async (edit: EventEdit): Promise<EventAnswer | undefined> =>
  (await isAtOffice((key) => recordUrl(getEventBaseUrl(key), edit.eventId)))
    ? processEditRecurringEvent(edit)
    : undefined;

const editSeries =
  (edit: EventEdit): AppThunk<Promise<Outcome>> =>
  async (dispatch) => {
    const answer = await rewriteSeries(edit);
    if (answer !== undefined && !isAccepted(answer, 'editSeries')) return notDone(refusalOf(answer));
    await dispatch(refreshEvents());
    return answer ? done(SAVED) : notDone(SERIES_IS_GONE);
  };

/** Sends an edit of one event or radon visit, and refreshes the phone without waiting for that. */
export const editSingleEvent =
  (send: () => Promise<EventAnswer>, success: string): AppThunk<Promise<Outcome>> =>
  async (dispatch) => {
    const answer = await send().catch((error): EventAnswer => (isUnknown(error) ? {} : reject(error)));
    if (!isAccepted(answer, 'edit')) return notDone(refusalOf(answer));
    void dispatch(refreshEvents(answer.id ? answer.intId : undefined));
    // For a deleted event the office answers with an empty record.
    return answer.id ? done(success) : notDone(EVENT_IS_GONE);
  };

const editOnPhone =
  (edit: EventEdit, isSeries: boolean): AppThunk<Promise<Outcome>> =>
  async (dispatch) => {
    const isSaved = await (isSeries ? editSeriesOffline : editSingleEventOffline)(edit);
    if (!isSaved) return notDone(isSeries ? SERIES_IS_GONE : EVENT_IS_GONE);
    dispatch(forgetAllDays());
    dispatch(startSync());
    return done(SAVED);
  };

/** Changes an event or its series: on the phone as long as the office can't be asked or lacks an earlier change. */
export const changeEvent =
  (edit: EventEdit, isSeries: boolean): AppThunk<Promise<Outcome>> =>
  async (dispatch) => {
    if (!isSeries && (await isOfWaitingSeries(edit.eventId))) return notDone(SERIES_MUST_SYNC_FIRST);
    if (!isOnline() || (await isNewerOnPhone(edit.eventId))) return dispatch(editOnPhone(edit, isSeries));
    return dispatch(isSeries ? editSeries(edit) : editSingleEvent(() => processEditOtherEvent(edit), SAVED));
  };

/** Saves the draft of an event's edit. The draft stays; its screen empties it when it closes. */
export const saveEventEdit = () =>
  submission('saveEventEdit', async (dispatch, getState) => {
    const draft = getState().createOtherEvent.filledData;
    const { editType, eventId } = draft.EDIT_SETTINGS;
    const edit = eventEditOf(draft);
    if (!editType || !edit) return notDone(TRY_AGAIN);
    const isSeries =
      editType === EDIT_SERIES || (editType === EDIT_SINGLE_EVENT && Boolean(edit.isRecurring));
    if (isSeries && endsBeforeItBegins(edit)) return notDone(SERIES_ENDS_TOO_EARLY);
    const outcome = await dispatch(changeEvent(edit, isSeries));
    if (!outcome.success) return outcome;
    dispatch(deleteOtherEventCache(edit.eventId));
    void removeSetItem(EVENT_DETAIL_STORAGE + edit.eventId);
    void logInfo(`Event updated => ${eventId}`);
    return outcome;
  });

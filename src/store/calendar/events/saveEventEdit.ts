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
import { removeSetItem } from '@/foundation/storage/keyValueStorage';
import { EVENT_DETAIL_STORAGE } from '@/foundation/storage/storageKeys';
import { done, noAnswer, notDone, type Outcome, SERIES_MUST_SYNC_FIRST, TRY_AGAIN } from '@/orders/outcome';
import { isAccepted, refusalOf } from '@/orders/requests/acceptedAnswer';
import { lookAtOffice } from '@/orders/requests/lookAtOffice';
import { sendChange } from '@/orders/requests/sendChange';
import { deleteOtherEventCache } from '@/store/calendar/cacheSlice';
import {
  EVENT_IS_GONE,
  forgetAllDays,
  refreshEvents,
  startSync,
  submission,
} from '@/store/calendar/submission';
import type { AppThunk } from '@/store/thunks';

const SAVED = 'Event successfully updated';
const SERIES_IS_GONE = 'This series no longer exists.';

/**
 * Nothing when the office no longer has the event: it would report success for that one, too. Rejects when the office
 * can't be asked.
 */
export async function rewriteSeries(edit: EventEdit): Promise<EventAnswer | undefined> {
  const look = await lookAtOffice('event', edit.eventId);
  if (look.is === 'unknown') throw new Error(`The office does not tell whether it has event ${edit.eventId}`);
  return look.is === 'there' ? processEditRecurringEvent(edit) : undefined;
}

const editSeries =
  (edit: EventEdit): AppThunk<Promise<Outcome>> =>
  async (dispatch) => {
    const answer = await rewriteSeries(edit);
    if (answer !== undefined && !isAccepted(answer, 'success')) return notDone(refusalOf(answer));
    await dispatch(refreshEvents());
    return answer ? done(SAVED) : notDone(SERIES_IS_GONE);
  };

/** Sends an edit of one event or radon visit, and refreshes the phone without waiting for that. */
export const editSingleEvent =
  (eventUUID: string, send: () => Promise<EventAnswer>, success: string): AppThunk<Promise<Outcome>> =>
  async (dispatch) => {
    const sent = await sendChange('edit', 'event', eventUUID, send);
    if (sent.is === 'refused') return notDone(refusalOf(sent.answer));
    void dispatch(refreshEvents(sent.is === 'stored' ? sent.answer.intId : undefined));
    if (sent.is === 'stored') return done(success);
    return sent.is === 'gone' ? notDone(EVENT_IS_GONE) : noAnswer();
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
    return dispatch(
      isSeries ? editSeries(edit) : editSingleEvent(edit.eventId, () => processEditOtherEvent(edit), SAVED),
    );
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

import { displayLoader } from '@/foundation/actions';
import { CREATE_ANCILLARY, CREATE_OTHER_EVENT } from '@/foundation/constants/routeNames';
import { DATE_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { oneAtATime } from '@/foundation/oneAtATime';
import { discardDrafts } from '@/navigation/leaving/discardDrafts';
import { createOtherEvent } from '@/store/orders/drafts/draftSlices';
import {
  fetchAgentsList,
  fetchClientsList,
  fetchOptionListValues,
  fetchSettings,
  fetchTitleCompanyList,
} from '@/store/session/referenceData';
import type { AppThunk } from '@/store/thunks';
import { isInCalendar, moveTo, type Navigation } from './moves';

/** Loads what can be chosen for a new order, then opens the flow that asks for it. */
export const startNewOrder =
  (navigation: Navigation, route: string): AppThunk<Promise<void>> =>
  (dispatch) =>
    oneAtATime('startNewOrder', async () => {
      dispatch(displayLoader(true));
      try {
        await dispatch(fetchSettings(false));
        void dispatch(fetchAgentsList());
        void dispatch(fetchClientsList());
        await Promise.all([dispatch(fetchOptionListValues()), dispatch(fetchTitleCompanyList())]);
      } finally {
        dispatch(displayLoader(false));
      }
      moveTo(navigation, route);
    });

/** Opens the flow at once: its lists are needed only some steps later. */
export const startAncillaryService =
  (navigation: Navigation, route: string): AppThunk =>
  (dispatch) => {
    dispatch(discardDrafts(CREATE_ANCILLARY));
    void dispatch(fetchOptionListValues());
    void dispatch(fetchTitleCompanyList());
    moveTo(navigation, route);
  };

/**
 * A new event that was left by Back keeps its values. An edit does not, nor what an earlier flow has sent. The event
 * opens on the calendar's day; on a past one only from the calendar itself, where the user sees it.
 */
export const startOtherEvent =
  (navigation: Navigation, route: string): AppThunk =>
  (dispatch, getState) => {
    if (getState().createOtherEvent.filledData.EDIT_SETTINGS.isEdit)
      dispatch(discardDrafts(CREATE_OTHER_EVENT));
    dispatch(createOtherEvent({ orderStep: 'SENT', data: {} }));
    const { startDateTime } = getState().createOtherEvent.filledData.OTHER_EVENT_SCHEDULES;
    const day = startDateTime ? dayjs(startDateTime) : getState().calendar.selectedDate;
    const isOver = day.isBefore(dayjs(), 'day') && !isInCalendar(navigation);
    if (isOver || !startDateTime) {
      // Without a day the step proposes today, also when the flow has been left open overnight.
      const isToday = isOver || day.isSame(dayjs(), 'day');
      const data = isToday ? {} : { selectedDate: day.format(DATE_FORMAT) };
      dispatch(createOtherEvent({ orderStep: 'OTHER_EVENT_SCHEDULES', data }));
    }
    moveTo(navigation, route);
  };

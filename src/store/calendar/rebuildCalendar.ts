import { firstWeekday } from '@/calendar/weekStart';
import type { AppThunk } from '@/store/thunks';
import { createCalendarCache } from './calendar';

/** Lets calendars load again, around today: an owner's show everybody's appointments. */
export const rebuildCalendar = (): AppThunk<Promise<void>> => (dispatch, getState) => {
  const { officeSettings, loggedInUser } = getState();
  return dispatch(createCalendarCache(firstWeekday(officeSettings.data), Boolean(loggedInUser.isOwner)));
};

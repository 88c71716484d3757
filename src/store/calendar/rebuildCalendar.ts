import { firstWeekday } from '@/calendar/weekStart';
import type { AppThunk } from '@/store/thunks';
import { createCalendarCache } from './calendar';

/** Lets calendars and the home page load again. */
export const rebuildCalendar = (): AppThunk => (dispatch, getState) =>
  dispatch(createCalendarCache(firstWeekday(getState().officeSettings.data)));

import { CALENDAR_SUNDAY_STARTING_DAY_OF_WEEK } from '@/foundation/constants/settingKeys';
import type { AppThunk } from '@/store/thunks';
import { createCalendarCache } from './calendar';

/** Lets calendars load again, around today: an owner's show everybody's appointments. */
export const rebuildCalendar = (): AppThunk<Promise<void>> => (dispatch, getState) => {
  const { officeSettings, loggedInUser } = getState();
  const startsOnSunday = officeSettings.data.find(({ key }) => key === CALENDAR_SUNDAY_STARTING_DAY_OF_WEEK);
  const weekStartDay = startsOnSunday?.value === 'no' ? 1 : 0;
  return dispatch(createCalendarCache(weekStartDay, Boolean(loggedInUser.isOwner)));
};

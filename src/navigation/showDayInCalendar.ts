import { CALENDAR } from '@/foundation/constants/routeNames';
import type { Moment } from '@/foundation/format/dates';
import { setData } from '@/foundation/storage/keyValueStorage';
import { MAP_OR_CAL_VIEW_TOGGLE } from '@/foundation/storage/storageKeys';
import { setCalendar } from '@/store/slices';
import type { AppThunk } from '@/store/thunks';
import { moveTo, type Navigation } from './moves';

/** Ends a flow on the timeline of that day, also when the map was used last. */
export const showDayInCalendar =
  (navigation: Navigation, day: Moment): AppThunk =>
  (dispatch) => {
    setData(MAP_OR_CAL_VIEW_TOGGLE, 'cal');
    dispatch(setCalendar({ selectedDate: day }));
    moveTo(navigation, CALENDAR);
  };

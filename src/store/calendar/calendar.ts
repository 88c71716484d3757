import { Dimensions } from 'react-native';
import { fetchEventData } from '@/calendar/calendarEntries';
import { populateEvents } from '@/calendar/dayView/dayViewLayout';
import { getMarkedDatesObject } from '@/calendar/getMarkedDatesObject';
import { keepDetailSnapshots } from '@/calendar/keepDetailSnapshots';
import { populateMapEvents } from '@/calendar/map/mapPins';
import { surroundingWeeks } from '@/calendar/surroundingWeeks';
import { DATE_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs, type Moment } from '@/foundation/format/dates';
import { newestLoad } from '@/store/newestLoad';
import { setDayViewEvents, setMapViewEvents } from '@/store/slices';
import type { AppThunk } from '@/store/thunks';
import { createCalendarEventCache } from './cacheSlice';

const beginDay = newestLoad();

/** Shows these days in the day view and on the map. Tells whether it did: a newer call takes its place. */
export const fetchEvents =
  (firstDay: Moment, lastDay: Moment, allUsers = false): AppThunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    const isNewest = beginDay(getState);
    const entries = await fetchEventData(firstDay, lastDay, allUsers);
    const pins = await populateMapEvents(entries);
    if (!isNewest()) return false;
    dispatch(setDayViewEvents(populateEvents(entries, firstDay, Dimensions.get('window').width)));
    dispatch(setMapViewEvents(pins));
    void keepDetailSnapshots(entries);
    return true;
  };

/** The dates that have appointments, from the day before to the day after these days. */
export const fetchMarkedDates = (firstDay: Moment, lastDay: Moment, allUsers = false): Promise<string[]> =>
  getMarkedDatesObject(firstDay.subtract(1, 'day'), lastDay.add(1, 'day'), allUsers);

/** Marks the days of the weeks around this one as known. Calendars that are in view then load their day again. */
export const createCalendarCache =
  (weekStartDay: number, around = dayjs()): AppThunk =>
  (dispatch) => {
    const [firstDay, lastDay] = surroundingWeeks(around, around, weekStartDay);
    const end = lastDay.add(1, 'day');
    for (let day = firstDay.subtract(1, 'day'); !day.isAfter(end); day = day.add(1, 'day'))
      dispatch(createCalendarEventCache({ date: day.format(DATE_FORMAT) }));
  };

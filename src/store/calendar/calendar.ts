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
import { createCalendarEventCache, createCalendarEventMarkedDateCache } from './cacheSlice';

const beginDay = newestLoad();

/** Shows these days in the day view and on the map. Tells whether it did: a newer call takes its place. */
export const fetchEvents =
  (firstDay: Moment, lastDay: Moment, allUsers = false): AppThunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    const isNewest = beginDay(getState);
    const entries = await fetchEventData(firstDay, lastDay, allUsers);
    const pins = await populateMapEvents(entries);
    if (!isNewest()) return false;
    dispatch(setDayViewEvents(populateEvents(entries, Dimensions.get('window').width)));
    dispatch(setMapViewEvents(pins));
    void keepDetailSnapshots(entries);
    return true;
  };

/**
 * Finds the dates that have appointments, from the day before to the day after these days. They are kept with a
 * range that names one day more on each side.
 */
export const fetchEventsMarkedDateCacheForCalendar =
  (firstDay: Moment, lastDay: Moment, allUsers = false): AppThunk<Promise<string[]>> =>
  async (dispatch) => {
    const [from, to] = [firstDay.subtract(1, 'day'), lastDay.add(1, 'day')];
    const dates = await getMarkedDatesObject(from, to, allUsers);
    const range = [from.subtract(1, 'day'), to.add(1, 'day')].map((day) => day.format(DATE_FORMAT));
    dispatch(createCalendarEventMarkedDateCache({ data: dates, range: range.join('|') }));
    return dates;
  };

/**
 * Marks the days of the weeks around these as known, and which of them have appointments. Calendars that are in
 * view then load their day again.
 */
export const createCalendarCache =
  (weekStartDay: number, allUsers = false, from = dayjs(), to = from): AppThunk<Promise<void>> =>
  async (dispatch) => {
    const [firstDay, lastDay] = surroundingWeeks(from, to, weekStartDay);
    await dispatch(fetchEventsMarkedDateCacheForCalendar(firstDay, lastDay, allUsers));
    const end = lastDay.add(1, 'day');
    for (let day = firstDay.subtract(1, 'day'); !day.isAfter(end); day = day.add(1, 'day'))
      dispatch(createCalendarEventCache({ date: day.format(DATE_FORMAT) }));
  };

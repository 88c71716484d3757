import { Dimensions } from 'react-native';
import { fetchEventData } from '@/calendar/calendarEntries';
import type { CalendarEvent } from '@/calendar/calendarEventModel';
import { populateEvents } from '@/calendar/dayViewLayout';
import { keepDetailSnapshots } from '@/calendar/detailSnapshots';
import { populateMapEvents } from '@/calendar/mapPins';
import { datesOf, getMarkedDatesObject } from '@/calendar/markedDates';
import { surroundingWeeks } from '@/calendar/surroundingWeeks';
import { DATE_FORMAT } from '@/foundation/dateFormats';
import { dayjs, type Moment } from '@/foundation/dates';
import { type CachedDay, createCalendarEventCache, createCalendarEventMarkedDateCache } from './cacheSlice';
import { newestLoad } from './newestLoad';
import { setDayViewEvents, setMapViewEvents } from './slices';
import type { AppThunk } from './thunks';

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
    keepDetailSnapshots(entries);
    return true;
  };

/** Marked dates are kept with a range that names one day more on each side than was looked at. */
const keepMarkedDates = (data: string[], firstDay: Moment, lastDay: Moment) =>
  createCalendarEventMarkedDateCache({
    data,
    range: [firstDay.subtract(1, 'day'), lastDay.add(1, 'day')]
      .map((day) => day.format(DATE_FORMAT))
      .join('|'),
  });

/** Finds the dates that have appointments, from the day before to the day after these days. */
export const fetchEventsMarkedDateCacheForCalendar =
  (firstDay: Moment, lastDay: Moment, allUsers = false): AppThunk<Promise<string[]>> =>
  async (dispatch) => {
    const [from, to] = [firstDay.subtract(1, 'day'), lastDay.add(1, 'day')];
    const dates = await getMarkedDatesObject(from, to, allUsers);
    dispatch(keepMarkedDates(dates, from, to));
    return dates;
  };

/** One record a day, also for a day without appointments. */
function daysOf(entries: readonly CalendarEvent[], firstDay: Moment, lastDay: Moment): CachedDay[] {
  const days = new Map<string | undefined, CalendarEvent[]>();
  for (let day = firstDay; !day.isAfter(lastDay); day = day.add(1, 'day'))
    days.set(day.format(DATE_FORMAT), []);
  for (const entry of entries) days.get(entry.startDate?.format(DATE_FORMAT))?.push(entry);
  return [...days].map(([date, list]) => ({ ...list, date }) as unknown as CachedDay);
}

/** Keeps the appointments and marked dates of the weeks around these days, from one read of the phone. */
export const createCalendarCache =
  (weekStartDay: number, allUsers = false, from = dayjs(), to = from): AppThunk<Promise<void>> =>
  async (dispatch) => {
    const [firstDay, lastDay] = surroundingWeeks(from, to, weekStartDay);
    const range = [firstDay.subtract(1, 'day'), lastDay.add(1, 'day')] as const;
    const entries = await fetchEventData(...range, allUsers);
    for (const day of daysOf(entries, ...range)) dispatch(createCalendarEventCache(day));
    dispatch(keepMarkedDates(datesOf(entries), ...range));
  };

import type { DayViewCalendarEvent } from '@/calendar/calendarEventModel';
import { sortMapEventBaseOnType } from '@/calendar/map/mapPins';
import type { MapEvent } from '@/calendar/mapEvent';
import { TABLE_ORDER } from '@/database/schema';
import { fetchSyncs } from '@/database/tables/syncTable';
import type { Moment } from '@/foundation/format/dates';
import { logError } from '@/foundation/logger';
import type { AppThunk } from '@/store/thunks';
import { fetchEvents } from './calendar';

/** What the calendar shows of one day. */
export interface CalendarDay {
  day: Moment;
  events: readonly DayViewCalendarEvent[];
  /** In the order of their kinds. */
  pins: readonly MapEvent[];
  /** Orders with changes that still wait to be sent. */
  waitingOrderIds: ReadonlySet<number>;
}

async function fetchWaitingOrderIds(): Promise<ReadonlySet<number>> {
  try {
    const rows = (await fetchSyncs()).filter(({ tableName, synced }) => tableName === TABLE_ORDER && !synced);
    return new Set(rows.map(({ intId }) => intId as number));
  } catch (error) {
    logError(`fetchWaitingOrderIds: ${error}`);
    return new Set();
  }
}

/** The day that is selected when this begins; nothing when a newer call has taken its place. */
export const loadCalendarDay =
  (allUsers: boolean): AppThunk<Promise<CalendarDay | undefined>> =>
  async (dispatch, getState) => {
    const day = getState().calendar.selectedDate;
    const waiting = fetchWaitingOrderIds();
    if (!(await dispatch(fetchEvents(day, day, allUsers)))) return undefined;
    const { dayViewEvents: events, mapViewEvents } = getState().calendar;
    return { day, events, pins: sortMapEventBaseOnType(mapViewEvents), waitingOrderIds: await waiting };
  };

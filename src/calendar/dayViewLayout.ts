import { CALENDAR_MAX_COLUMN, LEFT_MARGIN, OFFSET, TOP_MARGIN } from '@/foundation/appConstants';
import type { Moment } from '@/foundation/dates';
import { siteColors } from '@/styles/appColors';
import type { CalendarEvent, DayViewCalendarEvent } from './calendarEventModel';
import { byKind, byStart } from './entryOrder';
import { getBodyColor, getHighlighterColor } from './eventColors';

/** The width of the day view in a window of this width. */
export const getDayViewWidth = (windowWidth: number): number => windowWidth - 25;

interface Appointment {
  entry: CalendarEvent & { startDate: Moment; index: number };
  start: number;
  /** Without an end it is in nobody's way. */
  end?: number;
}

const collide = (first: Appointment, second: Appointment): boolean =>
  first.end !== undefined && second.end !== undefined && first.end > second.start && first.start < second.end;

const HOUR_MS = 3_600_000;
/** Stands for an inspector who has chosen none. */
const NO_COLOR = 'eeeeee';

function stripeOf({ type, calendarBackgroundColor: color }: CalendarEvent, display: boolean): string {
  if (!display) return siteColors.calendarHighLightDarkBlue;
  if (!color) return getHighlighterColor(type);
  return color === NO_COLOR ? siteColors.blue500 : `#${color}`;
}

function buildEvent(
  { entry, start, end = start + HOUR_MS }: Appointment,
  place: Pick<DayViewCalendarEvent, 'left' | 'width' | 'display'>,
): DayViewCalendarEvent {
  // by the clock, so that 14:00 stands at its line also on the days when the clocks change
  const hours = entry.startDate.hour() + entry.startDate.minute() / 60 + entry.startDate.second() / 3600;
  return {
    ...entry,
    ...place,
    top: hours * OFFSET + TOP_MARGIN,
    height: ((end - start) / HOUR_MS) * OFFSET,
    backgroundColor: place.display ? getBodyColor(entry.type) : siteColors.blue500,
    highlightColor: stripeOf(entry, place.display),
    textColor: entry.inactive ? siteColors.black66 : siteColors.black,
  };
}

/** Each appointment widens to the right over the columns in which nothing is in its way. */
function layOut(columns: readonly Appointment[][], room: number): DayViewCalendarEvent[] {
  const shares = Math.min(columns.length, CALENDAR_MAX_COLUMN + 1);
  const gap = shares > 1 ? 4.5 * shares : 0;
  return columns.flatMap((column, i) =>
    column.map((appointment) => {
      const taken = columns.findIndex(
        (other, j) => j > i && other.some((neighbour) => collide(neighbour, appointment)),
      );
      const span = (taken === -1 ? columns.length : taken) - i;
      return buildEvent(appointment, {
        left: (i / shares) * room,
        width: (room * span) / shares - gap,
        display: i < CALENDAR_MAX_COLUMN,
      });
    }),
  );
}

/**
 * The boxes of one day's entries: those that overlap stand side by side. Boxes beyond the columns that are
 * drawn are marked by `display`. Boxes can be laid out again when the window has changed its width.
 */
export function populateEvents(
  entries: readonly CalendarEvent[],
  windowWidth: number,
): DayViewCalendarEvent[] {
  const room = getDayViewWidth(windowWidth) - LEFT_MARGIN - 5;
  const boxes: DayViewCalendarEvent[] = [];
  let columns: Appointment[][] = [];
  let latestEnd = 0;

  for (const entry of byStart(byKind(entries).map((each, index) => ({ ...each, index })))) {
    const { startDate, endDate } = entry;
    if (!startDate) continue;
    const appointment = {
      entry: { ...entry, startDate },
      start: startDate.valueOf(),
      end: endDate?.valueOf(),
    };
    if (appointment.start >= latestEnd) {
      boxes.push(...layOut(columns, room));
      columns = [];
      latestEnd = 0;
    }
    const free = columns.find((column) => !collide(column.at(-1) as Appointment, appointment));
    if (free) free.push(appointment);
    else columns.push([appointment]);
    latestEnd = Math.max(latestEnd, appointment.end ?? 0);
  }
  return [...boxes, ...layOut(columns, room)];
}

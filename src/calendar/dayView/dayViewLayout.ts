import type { CalendarEvent, DayViewCalendarEvent } from '@/calendar/calendarEventModel';
import { byKind, byStart } from '@/calendar/entryOrder';
import { getBodyColor, getHighlighterColor, inspectorColor } from '@/calendar/eventColors';
import { LEFT_MARGIN, OFFSET, TOP_MARGIN } from '@/foundation/constants/appConstants';
import type { Moment } from '@/foundation/format/dates';
import { siteColors } from '@/styles/appColors';
import { placeSideBySide } from './placeSideBySide';

/** The width of the day view in a window of this width. */
export const getDayViewWidth = (windowWidth: number): number => windowWidth - 25;

const HOUR_MS = 3_600_000;

// From the time of day, not from the hours since midnight: on the days of a clock change these differ.
const topOf = (start: Moment) =>
  (start.hour() + start.minute() / 60 + start.second() / 3600) * OFFSET + TOP_MARGIN;

function stripeOf({ type, calendarBackgroundColor: color }: CalendarEvent, display: boolean): string {
  if (!display) return siteColors.calendarHighLightDarkBlue;
  return color ? inspectorColor(color) : getHighlighterColor(type);
}

/**
 * The boxes of one day's entries: those that overlap stand side by side. Boxes can be laid out again when the
 * window has changed its width.
 */
export function populateEvents(
  entries: readonly CalendarEvent[],
  windowWidth: number,
): DayViewCalendarEvent[] {
  const ordered = byStart(byKind(entries).map((entry, index) => ({ ...entry, index })));
  const appointments = ordered.flatMap((entry) => {
    const { startDate, endDate } = entry;
    return startDate ? [{ entry, startDate, start: startDate.valueOf(), end: endDate?.valueOf() }] : [];
  });
  const room = getDayViewWidth(windowWidth) - LEFT_MARGIN - 5;
  return placeSideBySide(appointments, room).map(
    ({ entry, startDate, start, end = start + HOUR_MS, left, width, display }) => ({
      ...entry,
      top: topOf(startDate),
      height: ((end - start) / HOUR_MS) * OFFSET,
      left,
      width,
      display,
      backgroundColor: display ? getBodyColor(entry.type) : siteColors.blue500,
      highlightColor: stripeOf(entry, display),
      textColor: entry.inactive ? siteColors.black66 : siteColors.black,
    }),
  );
}

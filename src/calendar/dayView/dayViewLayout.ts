import type { CalendarEvent, DayViewCalendarEvent } from '@/calendar/calendarEventModel';
import { byKind, byStart } from '@/calendar/entryOrder';
import { getBodyColor, getHighlighterColor, inspectorColor } from '@/calendar/eventColors';
import { LEFT_MARGIN, OFFSET, TOP_MARGIN } from '@/foundation/constants/appConstants';
import type { Moment } from '@/foundation/format/dates';
import { siteColors } from '@/styles/appColors';
import { placeSideBySide } from './placeSideBySide';

/** The width of the day view in a window of this width. */
export const getDayViewWidth = (windowWidth: number): number => windowWidth - 25;

/** The hours of the day that have passed. Not those since midnight: on the days of a clock change these differ. */
function hoursAt(moment: Moment, day: Moment): number {
  if (moment.isBefore(day, 'day')) return 0;
  if (moment.isAfter(day, 'day')) return 24;
  return moment.hour() + moment.minute() / 60 + moment.second() / 3600;
}

function stripeOf({ type, calendarBackgroundColor: color }: CalendarEvent, display: boolean): string {
  if (!display) return siteColors.calendarHighLightDarkBlue;
  return color ? inspectorColor(color) : getHighlighterColor(type);
}

/**
 * The boxes of one day's entries: those that overlap stand side by side, and what begins before or ends after the day
 * is cut at midnight. Boxes can be laid out again when the window has changed its width.
 */
export function populateEvents(
  entries: readonly CalendarEvent[],
  day: Moment,
  windowWidth: number,
): DayViewCalendarEvent[] {
  const ordered = byStart(byKind(entries).map((entry, index) => ({ ...entry, index })));
  const appointments = ordered.flatMap((entry) => {
    const { startDate, endDate } = entry;
    return startDate ? [{ entry, startDate, start: startDate.valueOf(), end: endDate?.valueOf() }] : [];
  });
  const room = getDayViewWidth(windowWidth) - LEFT_MARGIN - 5;
  return placeSideBySide(appointments, room).map(({ entry, startDate, left, width, display }) => {
    const from = hoursAt(startDate, day);
    const to = hoursAt(entry.endDate ?? startDate.add(1, 'hour'), day);
    return {
      ...entry,
      top: from * OFFSET + TOP_MARGIN,
      height: (to - from) * OFFSET,
      left,
      width,
      display,
      backgroundColor: display ? getBodyColor(entry.type) : siteColors.blue500,
      highlightColor: stripeOf(entry, display),
      textColor: entry.inactive ? siteColors.black66 : siteColors.black,
    };
  });
}

import type { DayViewCalendarEvent } from '@/calendar/calendarEventModel';
import { OFFSET, TOP_MARGIN, UNSCHEDULED_INSPECTION } from '@/foundation/constants/appConstants';
import { SHORT_TIME_FORMAT_WITH_MERIDIAN } from '@/foundation/format/dateFormats';
import type { Moment } from '@/foundation/format/dates';
import { siteColors } from '@/styles/appColors';

// All positions are points from the top of the hour grid.

const pointsAt = (moment: Moment) => OFFSET * (moment.hour() + moment.minute() / 60);

interface HourLine {
  hour: number;
  /** "9 AM"; the bare hour on a 24-hour grid. */
  label: string;
  labelTop: number;
  labelLeft: number;
  top: number;
  halfTop: number;
  /** It is this full hour now. `isHalfNow`: it is half past now. */
  isNow: boolean;
  isHalfNow: boolean;
}

const twelveHourLabel = (hour: number) => `${hour % 12 || 12} ${hour < 12 ? 'AM' : 'PM'}`;

const LABEL_HEIGHT = 12;

export const hourLines = (now: Moment, format24h = false): HourLine[] =>
  Array.from({ length: 24 }, (_, hour) => {
    const label = format24h ? String(hour) : twelveHourLabel(hour);
    const top = OFFSET * hour + TOP_MARGIN;
    const nowTop = nowLine(now)?.top ?? Number.NEGATIVE_INFINITY;
    return {
      hour,
      // The label of the current time is drawn there.
      label: Math.abs(nowTop - top) < LABEL_HEIGHT ? '' : label,
      labelTop: top - 6,
      labelLeft: label.length === 5 ? 13 : 20,
      top,
      halfTop: top + OFFSET / 2,
      isNow: now.hour() === hour && now.minute() === 0,
      isHalfNow: now.hour() === hour && now.minute() === 30,
    };
  });

interface NowLine {
  /** "02:30 PM" */
  label: string;
  labelTop: number;
  top: number;
}

/** The line of the current time. Null on the full hour, when the hour's own line shows it. */
export function nowLine(now: Moment): NowLine | null {
  if (now.minute() === 0) return null;
  const top = pointsAt(now) + TOP_MARGIN;
  return { label: now.format(SHORT_TIME_FORMAT_WITH_MERIDIAN), labelTop: top - 7, top };
}

/** The box that stands for all entries beyond the columns that are drawn. */
export interface MoreBox {
  /** The first of them, which gives the box its column and colours. */
  event: DayViewCalendarEvent;
  count: number;
  top: number;
  height: number;
}

const LEAST_HEIGHT_OF_MORE = 65;

const waitingColors = {
  backgroundColor: siteColors.lightGreyF7,
  highlightColor: siteColors.darkerGrey,
  textColor: siteColors.darkerGrey,
};

/** What the day view draws. Orders with changes that still wait to be sent are grey. */
export function dayViewBoxes(
  events: readonly DayViewCalendarEvent[],
  waitingOrderIds: ReadonlySet<number>,
): { boxes: DayViewCalendarEvent[]; more: MoreBox | null } {
  const boxes = events
    .filter(({ display }) => display)
    .map((event) =>
      event.orderId && waitingOrderIds.has(event.orderId) ? { ...event, ...waitingColors } : event,
    );
  const hidden = events.filter(({ display }) => !display);
  const [event] = hidden;
  if (!event) return { boxes, more: null };
  const top = Math.min(...hidden.map((box) => box.top));
  const bottom = Math.max(...hidden.map((box) => box.top + box.height));
  return {
    boxes,
    more: { event, count: hidden.length, top, height: Math.max(bottom - top, LEAST_HEIGHT_OF_MORE) },
  };
}

/** Includes the entries beyond the columns that are drawn, but no unscheduled orders. */
export const countAppointments = (events: readonly DayViewCalendarEvent[]): number =>
  events.filter(({ type }) => type && type !== UNSCHEDULED_INSPECTION).length;

/** Where the day opens: today at the present moment, another day at the first entry that begins on it, or else at the start of work. */
export function scrollTarget(
  events: readonly DayViewCalendarEvent[],
  day: Moment,
  now: Moment,
  workdayStartHour: number,
): number | null {
  if (day.isSame(now, 'day')) return pointsAt(now);
  const begun = events.filter(({ startDate }) => !startDate?.isBefore(day, 'day'));
  const top = begun.length ? Math.min(...begun.map((event) => event.top)) : OFFSET * workdayStartHour;
  return top || null;
}

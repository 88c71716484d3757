import { WEEK_RANGE_NAMES } from '@/foundation/constants/appConstants';
import { dayjs, type Moment, type MomentInput } from '@/foundation/format/dates';

export const MINUTES_IN_DAY = 1440;
/** The longest booking on offer. */
const MAX_DURATION = 480;

/** When an appointment begins, as its card says it: "Now", "In 2h 5m", "Tomorrow" or "Dec 24". */
export function getDateDurationReadableFormat(start: Moment, end: Moment | undefined, now: Moment): string {
  if (!start.isValid()) return '';
  if (start.isSame(now, 'day')) {
    if (now.isAfter(start) && end && now.isBefore(end)) return 'Now';
    const minutes = Math.floor(start.diff(now, 'second') / 60);
    if (!now.isAfter(start)) return `In ${Math.floor(minutes / 60)}h ${minutes % 60}m`;
  }
  return start.isSame(now.add(1, 'day'), 'day') ? 'Tomorrow' : start.format('MMM D');
}

/** Reads "2:30 PM", "02:30 pm" and "14:30" as minutes of the day. Not a number for anything else. */
export function minutesOfTime(text: string): number {
  const [, hourText, minutes, half] = /^\s*(\d{1,2}):(\d{2})\s*([ap]m)?\s*$/i.exec(text) ?? [];
  let hour = Number(hourText);
  if (half?.toLowerCase() === 'pm' && hour < 12) hour += 12;
  if (half?.toLowerCase() === 'am' && hour === 12) hour = 0;
  return hour * 60 + Number(minutes);
}

/** The date at that time of day; an invalid moment when the time cannot be read. */
export function mergeDateTime(date: MomentInput, timeText: string): Moment {
  const minutes = minutesOfTime(timeText);
  return dayjs(date)
    .hour(Math.floor(minutes / 60))
    .minute(minutes % 60);
}

/**
 * "2:30 pm" for minutes of the day. Not computed from a date: on the days of a clock change an hour is missing or comes
 * twice.
 */
export function timeText(minutes: number): string {
  const hour = Math.floor(minutes / 60);
  const twoDigits = String(minutes % 60).padStart(2, '0');
  return `${hour % 12 || 12}:${twoDigits} ${hour < 12 ? 'am' : 'pm'}`;
}

/** Counts up from `first` as long as `isWithin`; empty for a step that is not above 0. */
function steps(step: number, first: number, isWithin: (minutes: number) => boolean): number[] {
  const all: number[] = [];
  if (step > 0) for (let minutes = first; isWithin(minutes); minutes += step) all.push(minutes);
  return all;
}

interface TimeslotChoice {
  startTime: string;
  endTime: string;
  /** "9:00 am - 10:30 am" */
  label: string;
}

/** Every start of the day at which the whole duration ends before midnight. */
export const getTimeslots = (step: number | string, duration: number | string): TimeslotChoice[] =>
  steps(Number(step), 0, (start) => start + Number(duration) < MINUTES_IN_DAY).map((start) => {
    const [startTime, endTime] = [timeText(start), timeText(start + Number(duration))];
    return { startTime, endTime, label: `${startTime} - ${endTime}` };
  });

/** The times of the day, a step apart. */
export const getTimeByInterval = (step: number): string[] =>
  steps(step, 0, (minutes) => minutes < MINUTES_IN_DAY).map(timeText);

/** "1 Hour 30 Minutes" */
export function durationText(minutes: number): string {
  const hours = Math.floor(minutes / 60);
  const rest = minutes % 60;
  return [hours && `${hours} Hour${hours > 1 ? 's' : ''}`, rest && `${rest} Minutes`]
    .filter(Boolean)
    .join(' ');
}

interface DurationChoice {
  label: string;
  /** Minutes as text. */
  value: string;
}

/** The durations on offer; the suffix marks the selected one. */
export const getIntervals = (step: number, selected = 0, suffix = ''): DurationChoice[] =>
  steps(step, step, (minutes) => minutes <= MAX_DURATION).map((minutes) => ({
    label: durationText(minutes) + (minutes === selected ? ` ${suffix}` : ''),
    value: String(minutes),
  }));

const monthAndDay = 'M/D';
const generateLabel = (start: Moment, end: Moment) =>
  `${start.format(monthAndDay)}-${end.format(monthAndDay)}`;

const WEEKS: Record<string, { from: number; label?: string }> = {
  [WEEK_RANGE_NAMES.TWO_WEEKS_AGO]: { from: -2 },
  [WEEK_RANGE_NAMES.LAST_WEEK]: { from: -1 },
  [WEEK_RANGE_NAMES.THIS_WEEK]: { from: 0, label: 'This Week' },
  [WEEK_RANGE_NAMES.NEXT_WEEK]: { from: 1, label: 'Next Week' },
};

interface WeekRange {
  startDate: Moment;
  endDate: Moment;
  label: string;
}

/** A week from Monday to Sunday, or from the Sunday before it to Saturday. */
export function getDateRange(rangeName: string, sundayFirst = false): WeekRange | undefined {
  const week = WEEKS[rangeName];
  if (!week) return undefined;
  const day = dayjs().add(week.from, 'week');
  const earlier = sundayFirst ? 1 : 0;
  const startDate = day.startOf('isoWeek').subtract(earlier, 'day');
  const endDate = day.endOf('isoWeek').subtract(earlier, 'day');
  return { startDate, endDate, label: week.label ?? generateLabel(startDate, endDate) };
}

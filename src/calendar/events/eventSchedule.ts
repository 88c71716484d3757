import {
  getTimeByInterval,
  MINUTES_IN_DAY,
  mergeDateTime,
  minutesOfTime,
  timeText,
} from '@/calendar/timeSlots/scheduleTimeHelpers';
import {
  DATE_FORMAT,
  DATE_IN_A_SENTENCE_FORMAT,
  DATETIME_FORMAT,
  SHORT_TIME_FORMAT_12_HOUR,
} from '@/foundation/format/dateFormats';
import { dayjs, type Moment, type MomentInput } from '@/foundation/format/dates';
import type { OtherEventFilledData } from '@/orders/drafts/drafts';

type Schedule = OtherEventFilledData['OTHER_EVENT_SCHEDULES'];

/** What the schedule step holds. Times are texts such as "2:15 pm". */
interface ScheduleChoice {
  day: Moment;
  start?: string;
  end?: string;
  /** How many days after its start the event ends; absent once the user has chosen the end. */
  daysLater?: number;
}

const SHORTEST = 15;
export const EVENT_TIMES = getTimeByInterval(SHORTEST);

export const timesAfter = (start: string | undefined): string[] =>
  EVENT_TIMES.filter((time) => !start || minutesOfTime(time) > minutesOfTime(start));

const shown = (moment: MomentInput, format: string) => (moment ? dayjs(moment).format(format) : '');
const timeOf = (moment: MomentInput) => shown(moment, SHORT_TIME_FORMAT_12_HOUR);

/** "March 03, 2027, 9:00 am-10:00 am"; an end on a later day is given with its date. */
export function scheduleText({ selectedDate, startDateTime, endDateTime }: Schedule): string {
  const [firstDay, lastDay] = [selectedDate, endDateTime].map((day) => shown(day, DATE_IN_A_SENTENCE_FORMAT));
  const end = [lastDay !== firstDay && lastDay, timeOf(endDateTime)].filter(Boolean).join(', ');
  return `${firstDay}, ${timeOf(startDateTime)}-${end}`;
}

/**
 * What the schedule step shows at first. A stored event keeps its day also when that is in the past: moving a series'
 * first event to today would delete its past events.
 */
export function openingSchedule(draft: OtherEventFilledData, now = dayjs()): ScheduleChoice {
  const { selectedDate, startDateTime, endDateTime } = draft.OTHER_EVENT_SCHEDULES;
  const day = selectedDate ? dayjs(selectedDate) : now;
  if (startDateTime && endDateTime) {
    const daysLater = dayjs(endDateTime).startOf('day').diff(dayjs(startDateTime).startOf('day'), 'day');
    return { day, start: timeOf(startDateTime), end: timeOf(endDateTime), daysLater };
  }
  const minutes = now.hour() * 60 + now.minute() + now.second() / 60;
  const firstIn = (ahead: number) => EVENT_TIMES.find((time) => minutesOfTime(time) >= minutes + ahead);
  return { day, start: firstIn(30), end: firstIn(45) };
}

/** The event keeps its length, also past midnight. */
export function withStart(choice: ScheduleChoice, start: string): ScheduleChoice {
  const { day, start: before, end, daysLater = 0 } = choice;
  if (start === before) return choice;
  const length = before && end ? minutesOfTime(end) + daysLater * MINUTES_IN_DAY - minutesOfTime(before) : 0;
  const ending = minutesOfTime(start) + (length > 0 ? length : SHORTEST);
  return {
    day,
    start,
    end: timeText(ending % MINUTES_IN_DAY),
    daysLater: Math.floor(ending / MINUTES_IN_DAY),
  };
}

export const withEnd = (choice: ScheduleChoice, end: string): ScheduleChoice =>
  end === choice.end ? choice : { day: choice.day, start: choice.start, end };

/** Nothing while a time is missing, or the chosen end does not lie after the start. */
export function scheduleOf({ day, start, end, daysLater }: ScheduleChoice): Schedule | undefined {
  if (!start || !end) return undefined;
  if (daysLater === undefined && minutesOfTime(end) <= minutesOfTime(start)) return undefined;
  const midnight = day.startOf('day');
  return {
    selectedDate: midnight.format(DATE_FORMAT),
    startDateTime: mergeDateTime(midnight, start).format(DATETIME_FORMAT),
    endDateTime: mergeDateTime(midnight.add(daysLater ?? 0, 'day'), end).format(DATETIME_FORMAT),
  };
}

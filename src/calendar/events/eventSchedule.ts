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
  /** How many days after its start the event ends; absent once the user has chosen an end on the first day. */
  daysLater?: number;
  /** The same when the step opened, for an event of more than 24 hours. The user chooses among the times of that day. */
  lastDay?: number;
}

const SHORTEST = 15;
const DAY_OF_END = 'MMM D';
export const EVENT_TIMES = getTimeByInterval(SHORTEST);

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
    const [start, end] = [timeOf(startDateTime), timeOf(endDateTime)];
    const isLong = lengthOf({ start, end, daysLater }) > MINUTES_IN_DAY;
    return { day, start, end, daysLater, ...(isLong && { lastDay: daysLater }) };
  }
  const minutes = now.hour() * 60 + now.minute() + now.second() / 60;
  const firstIn = (ahead: number) => EVENT_TIMES.find((time) => minutesOfTime(time) >= minutes + ahead);
  return { day, start: firstIn(30), end: firstIn(45) };
}

/** In minutes. */
const lengthOf = ({ start, end, daysLater = 0 }: Omit<ScheduleChoice, 'day'>) =>
  start && end ? minutesOfTime(end) + daysLater * MINUTES_IN_DAY - minutesOfTime(start) : 0;

/** The event keeps its length, also past midnight. */
export function withStart(choice: ScheduleChoice, start: string): ScheduleChoice {
  if (start === choice.start) return choice;
  const length = lengthOf(choice);
  const ending = minutesOfTime(start) + (length > 0 ? length : SHORTEST);
  return {
    ...choice,
    start,
    end: timeText(ending % MINUTES_IN_DAY),
    daysLater: Math.floor(ending / MINUTES_IN_DAY),
  };
}

export function withEnd(choice: ScheduleChoice, end: string): ScheduleChoice {
  const { lastDay, daysLater } = choice;
  if (end === choice.end && (!lastDay || lastDay === daysLater)) return choice;
  return { ...choice, end, daysLater: lastDay };
}

/** What the field of the end time offers and shows. An end on a later day is given with its date. */
export function endField({ day, start, end, daysLater = 0, lastDay = 0 }: ScheduleChoice) {
  const named = (time: string, later: number) =>
    later > 0 ? `${day.add(later, 'day').format(DAY_OF_END)}, ${time}` : time;
  const isOffered = (time: string) => lastDay > 0 || !start || minutesOfTime(time) > minutesOfTime(start);
  return {
    items: EVENT_TIMES.filter(isOffered).map((time) => ({ label: named(time, lastDay), value: time })),
    value: daysLater === lastDay ? end : undefined,
    otherText: end && named(end, daysLater),
  };
}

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

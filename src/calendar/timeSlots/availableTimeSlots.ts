import { reportCrashlyticsError } from '@/foundation/crashReporting';
import { DATE_FORMAT, DATETIME_FORMAT, LONG_DATE_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs, type Moment } from '@/foundation/format/dates';
import { logError } from '@/foundation/logger';
import { getAvailableTimeSlotsUrl, type RequestOptions } from '@/foundation/office/apiClient';
import { officeGet, queryOf, reject } from '@/foundation/office/officeRequest';
import type { TimeSlot } from '@/orders/drafts/drafts';
import { mergeDateTime } from './scheduleTimeHelpers';

export interface StartAndEndTime {
  startTime: Moment;
  endTime: Moment;
}

/** The slot of a draft, which holds texts. */
export const readSlot = (slot: TimeSlot | null | undefined): StartAndEndTime | undefined =>
  slot?.startTime && slot.endTime
    ? { startTime: dayjs(slot.startTime), endTime: dayjs(slot.endTime) }
    : undefined;

export const writeSlot = ({ startTime, endTime }: StartAndEndTime) => ({
  startTime: startTime.format(DATETIME_FORMAT),
  endTime: endTime.format(DATETIME_FORMAT),
});

/** Whether a free time begins when this one does. */
export const isOffered = (free: readonly StartAndEndTime[] | undefined, { startTime }: StartAndEndTime) =>
  free?.some((slot) => slot.startTime.isSame(startTime, 'minute')) === true;

/** One day on which something can be booked. */
export interface DayTimeSlots {
  /** Midnight. */
  date: Moment;
  timeSlots: StartAndEndTime[];
}

/** As the office answers it: "05/14/2024" and "09:00 AM". */
interface AnsweredDay {
  date?: string;
  timeSlots?: { startTime: string; endTime: string }[];
}

function readTime(date: Moment, text: string): Moment {
  const moment = mergeDateTime(date, text);
  if (!moment.isValid()) throw new Error(`Not a time of day: ${text}`);
  return moment;
}

/** A slot that cannot be read is left out. */
export const toStartAndEndDate = (
  date: Moment | undefined,
  slots: AnsweredDay['timeSlots'],
): StartAndEndTime[] =>
  date && slots
    ? slots.flatMap((slot) => {
        try {
          const [startTime, end] = [readTime(date, slot.startTime), readTime(date, slot.endTime)];
          // the office names no day for an end after midnight
          return { startTime, endTime: end.isBefore(startTime) ? end.add(1, 'day') : end };
        } catch (error) {
          reportCrashlyticsError(error);
          return [];
        }
      })
    : [];

/** Nothing for a day that cannot be read. */
export function toTimeSlots(day: AnsweredDay | null | undefined): DayTimeSlots | undefined {
  if (!day?.date) return undefined;
  const date = dayjs(day.date, LONG_DATE_FORMAT);
  if (date.isValid()) return { ...day, date, timeSlots: toStartAndEndDate(date, day.timeSlots) };
  const error = new Error(`Not a date: ${day.date}`);
  logError(`in toTimeSlots catch ${error}`);
  reportCrashlyticsError(error);
  return undefined;
}

/** The free times of a user for an appointment of so many minutes. */
export const getAvailableTimeSlots = (
  startDate: Moment,
  endDate: Moment,
  duration: number | string,
  uid: string,
  options?: RequestOptions,
): Promise<DayTimeSlots[]> =>
  officeGet(
    'getAvailableTimeSlots',
    (key) =>
      `${getAvailableTimeSlotsUrl(key)}/availableSlots?${queryOf({
        startDate: startDate.format(DATE_FORMAT),
        endDate: endDate.format(DATE_FORMAT),
        duration,
        uid,
        top: 500,
      })}`,
    {
      ...options,
      onFailure: reject,
      read: (days: AnsweredDay[] | null) => (days ?? []).flatMap((day) => toTimeSlots(day) ?? []),
    },
  );

import * as constants from '@/foundation/constants/appConstants';
import { DATETIME_FORMAT, SHORT_TIME_FORMAT_12_HOUR } from '@/foundation/format/dateFormats';
import { dayjs, type Moment } from '@/foundation/format/dates';
import { secondsToHms } from '@/foundation/format/formatters';

/** An entry of the time clock; a time is null until it is reached. */
export interface CTimeClock {
  /** Given by the office service. */
  id?: number;
  userId: number;
  /** Absent for a workday without an order. */
  orderId?: number;
  checkInDate: string | null;
  lunchStartDate?: string | null;
  lunchStopDate?: string | null;
  checkOutDate?: string | null;
}

/** A record of the office service; `{}` before the first load. */
export type TimeClockRecord = Partial<CTimeClock>;

type MomentField = 'checkInDate' | 'lunchStartDate' | 'lunchStopDate' | 'checkOutDate';

/** The times of a record, the first one first. The last one that is set tells the record's state. */
const MOMENTS = [
  {
    field: 'checkInDate',
    type: constants.TIME_CLOCK_IN,
    recentType: constants.RECENT_CLOCKED_IN,
    view: constants.BREAK_START_VIEW,
  },
  {
    field: 'lunchStartDate',
    type: constants.TIME_CLOCK_LUNCH_IN,
    recentType: constants.RECENT_LUNCH_IN,
    view: constants.BREAK_STOP_VIEW,
  },
  {
    field: 'lunchStopDate',
    type: constants.TIME_CLOCK_LUNCH_OUT,
    recentType: constants.RECENT_LUNCH_OUT,
    view: constants.CLOCK_OUT_VIEW,
  },
  {
    field: 'checkOutDate',
    type: constants.TIME_CLOCK_OUT,
    recentType: constants.RECENT_CLOCKED_OUT,
    view: constants.CLOCK_IN_VIEW,
  },
] as const satisfies { field: MomentField; type: string; recentType: string; view: number }[];

type MomentKind = (typeof MOMENTS)[number];

/** Which buttons the clock shows. */
export type TimeClockView = MomentKind['view'];

/** One row of a time-clock list. */
interface TimeClockEntry {
  /** Its number in the list, from 1. */
  key: number;
  id: number;
  type: MomentKind['type'] | MomentKind['recentType'];
  /** Whether it shows the latest moment of the current record. */
  latestStatus: boolean;
  /** "9:05 am" */
  timeText: string;
  dateTime: string;
}

const latestMomentOf = (record: TimeClockRecord): MomentKind | undefined =>
  MOMENTS.findLast(({ field }) => record[field]);

const isFrom = (day: Moment, { checkInDate }: TimeClockRecord) =>
  Boolean(checkInDate) && dayjs(checkInDate).isSame(day, 'day');

/** The rows of a day's records, the lowest id first. The last record is the current one. */
export function toTimeClockEntries(records: readonly TimeClockRecord[], today: Moment): TimeClockEntry[] {
  const current = records.at(-1);
  const latest = current && isFrom(today, current) ? latestMomentOf(current) : undefined;
  return records
    .flatMap((record) =>
      MOMENTS.flatMap((moment) => {
        const dateTime = record[moment.field];
        if (!dateTime) return [];
        const latestStatus = record === current && moment === latest;
        return {
          id: record.id ?? 0,
          type: latestStatus ? moment.recentType : moment.type,
          latestStatus,
          timeText: dayjs(dateTime).format(SHORT_TIME_FORMAT_12_HOUR),
          dateTime,
        };
      }),
    )
    .map((entry, index) => ({ key: index + 1, ...entry }));
}

/**
 * The time between clock-in and clock-out of the closed records, including breaks. A record can end before it begins
 * when the user has driven over a time zone's border.
 */
const workedSeconds = (records: readonly TimeClockRecord[]): number =>
  records.reduce(
    (sum, { checkInDate, checkOutDate }) =>
      checkInDate && checkOutDate
        ? sum + Math.max(dayjs(checkOutDate).diff(dayjs(checkInDate), 'second'), 0)
        : sum,
    0,
  );

/** Hours, minutes and seconds. */
export const getWorkedTime = (records: readonly TimeClockRecord[]): [string, string, string] =>
  secondsToHms(workedSeconds(records));

/** The days of this week from Sunday: up to today, or all seven when it has no records. */
export const toWeekRows = (records: readonly TimeClockRecord[], today: Moment) =>
  Array.from({ length: records.length > 0 ? today.day() + 1 : 7 }, (_, weekday) => {
    const day = today.day(weekday);
    const ofDay = records.filter((record) => isFrom(day, record));
    const isToday = weekday === today.day() && ofDay.length > 0;
    return {
      key: weekday + 1,
      dayName: day.format('dddd'),
      type: isToday ? constants.TIME_CLOCK_WEEK_TODAY_DATE : constants.TIME_CLOCK_WEEK_PAST_DATE,
      seconds: workedSeconds(ofDay),
    };
  });

/** The view with the buttons that fit a record's state. Without a record it is the one to clock in. */
export const getTimeClockView = (record: TimeClockRecord): TimeClockView =>
  (record.id && latestMomentOf(record)?.view) || constants.CLOCK_IN_VIEW;

/** The tracker's buttons for a day whose last record is `latest`. A day that is over can only be closed. */
export function getTrackerView(
  day: Moment,
  latest: TimeClockRecord | undefined,
  today: Moment,
): TimeClockView | undefined {
  if (latest?.id && !latestMomentOf(latest)) return undefined;
  if (day.isSame(today, 'day')) return getTimeClockView(latest ?? {});
  return latest?.id && !latest.checkOutDate && day.isBefore(today) ? constants.CLOCK_OUT_VIEW : undefined;
}

/** Whether the user may clock in: their latest record, for any order, must be closed. */
export const validateTimeClockAllowed = ({ checkInDate, checkOutDate }: TimeClockRecord): boolean =>
  !checkInDate || Boolean(checkOutDate);

/** That moment, but not before the record's last one: west of a time zone's border it is earlier again. */
function after(record: TimeClockRecord, moment: Moment): string {
  const last = record[latestMomentOf(record)?.field ?? 'checkInDate'];
  return (last && !moment.isAfter(last) ? dayjs(last) : moment).format(DATETIME_FORMAT);
}

// Each function gives a changed copy. The record itself stays as the office has it.

export const startBreak = <Clock extends TimeClockRecord>(record: Clock, now = dayjs()): Clock => ({
  ...record,
  lunchStartDate: after(record, now),
});

export const stopBreak = <Clock extends TimeClockRecord>(record: Clock, now = dayjs()): Clock => ({
  ...record,
  lunchStopDate: after(record, now),
});

/** Work that began after the workday's end and lasts until now, past midnight. What is older was forgotten. */
const isNightWork = (start: Moment, workdayEndHour: number, now: Moment) =>
  start.hour() >= workdayEndHour && now.diff(start, 'hour') < 8;

/**
 * Closes the record, and a break that is still open with it. One that was left open on an earlier day ends with that
 * workday.
 */
export function clockOut<Clock extends TimeClockRecord>(
  record: Clock,
  workdayEndHour: number,
  now = dayjs(),
): Clock {
  const day = dayjs(record.checkInDate);
  const isForgotten = day.isBefore(now, 'day') && !isNightWork(day, workdayEndHour, now);
  const end = after(record, isForgotten ? day.startOf('day').hour(workdayEndHour) : now);
  const isOnBreak = record.lunchStartDate && !record.lunchStopDate;
  return { ...record, ...(isOnBreak && { lunchStopDate: end }), checkOutDate: end };
}

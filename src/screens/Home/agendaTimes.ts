import type { MapEvent } from '@/calendar/mapEvent';
import { getDateDurationReadableFormat } from '@/calendar/timeSlots/scheduleTimeHelpers';
import {
  ANCILLARY_SERVICE,
  RADON,
  SCHEDULED_INSPECTION,
  UNSCHEDULED_INSPECTION,
} from '@/foundation/constants/appConstants';
import { NOT_APPLICABLE_STRING } from '@/foundation/constants/texts';
import { SHORT_TIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs, type Moment } from '@/foundation/format/dates';
import type { InspectionDetail } from '@/orders/details/inspectionDetail';

type Booking = Pick<InspectionDetail, 'date' | 'duration'>;
type Entry = Pick<MapEvent, 'type' | 'startTime' | 'endTime'>;

function spanOf({ date, duration }: Booking): { start?: Moment; end?: Moment } {
  const start = date ? dayjs(date) : undefined;
  return { start, end: duration ? start?.add(duration, 'minute') : undefined };
}

/** Start and end. An inspection has them in its order, a radon visit or an ancillary service in the entry itself. */
function timesOf(order: Booking, entry: Entry | undefined): (Moment | undefined)[] {
  const type = entry?.type ?? SCHEDULED_INSPECTION;
  if (type === RADON || type === ANCILLARY_SERVICE) return [entry?.startTime, entry?.endTime];
  if (type !== SCHEDULED_INSPECTION && type !== UNSCHEDULED_INSPECTION) return [];
  const { start, end } = spanOf(order);
  return [start, end];
}

/** "9:00 am - 11:00 am"; "N/A" when no time is known, or when start and end are the same. */
export function timeRangeOf(order: Booking, entry?: Entry): string {
  const times = timesOf(order, entry).flatMap((time) =>
    time?.isValid() ? time.format(SHORT_TIME_FORMAT) : [],
  );
  return times.length === 0 || times[0] === times[1] ? NOT_APPLICABLE_STRING : times.join(' - ');
}

/** How far away the inspection is: "Now", "In 2h 5m", "Tomorrow" or "Dec 24". */
export function readableStartOf(order: Booking, now: Moment): string {
  const { start, end } = spanOf(order);
  return start ? getDateDurationReadableFormat(start, end, now) : NOT_APPLICABLE_STRING;
}

export function hasEnded(order: Booking, now: Moment): boolean {
  const { start, end = start } = spanOf(order);
  return end?.isBefore(now) ?? false;
}

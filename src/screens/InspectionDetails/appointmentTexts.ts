import type { RadonAppointment } from '@/calendar/radon/orderRadon';
import { getRadonDropOffTypeIds, type RadonAppointmentType } from '@/calendar/radon/radonAppointmentTypes';
import { getDateDurationReadableFormat } from '@/calendar/timeSlots/scheduleTimeHelpers';
import { NOT_APPLICABLE_STRING } from '@/foundation/constants/texts';
import { SHORT_TIME_FORMAT_12_HOUR } from '@/foundation/format/dateFormats';
import { dayjs, type Moment } from '@/foundation/format/dates';
import type { InspectionDetail } from '@/orders/details/inspectionDetail';

const timeOf = (moment: Moment | undefined) => moment?.format(SHORT_TIME_FORMAT_12_HOUR);
const dayOf = (start: Moment | undefined, end: Moment | undefined, now: Moment) =>
  start ? getDateDurationReadableFormat(start, end, now) : NOT_APPLICABLE_STRING;

/** "Tomorrow, 9:00 am - 11:00 am". A range that says nothing reads "N/A". */
export function inspectionTimes(
  { date, duration = 0 }: Pick<InspectionDetail, 'date' | 'duration'>,
  now: Moment,
): string {
  const start = date ? dayjs(date) : undefined;
  const end = start?.add(duration, 'minute');
  const [from, to] = [timeOf(start), timeOf(end)];
  return `${dayOf(start, end, now)}, ${from === to ? NOT_APPLICABLE_STRING : `${from} - ${to}`}`;
}

export const radonTimes = ({ startDate, endDate }: RadonAppointment, now: Moment): string =>
  `${dayOf(startDate, endDate, now)}, ${[startDate, endDate].flatMap((moment) => timeOf(moment) ?? []).join(' - ') || NOT_APPLICABLE_STRING}`;

/** Type 1 is a drop-off in every company. Which of the others are one, the company's list says. */
export const radonLabel = (
  { radonAppointmentTypeId: typeId = 0 }: RadonAppointment,
  types?: readonly RadonAppointmentType[],
): string =>
  typeId === 1 || getRadonDropOffTypeIds(types).includes(typeId) ? 'Radon Drop' : 'Radon Pick Up';

import type { StartAndEndTime } from '@/calendar/timeSlots/availableTimeSlots';
import { getTimeslots, mergeDateTime, minutesOfTime } from '@/calendar/timeSlots/scheduleTimeHelpers';
import { SCHEDULE_TIME_SLICE, WORKDAY_START_HR } from '@/foundation/constants/settingKeys';
import type { Moment } from '@/foundation/format/dates';
import { useCompanySettings } from '@/store/selectors';
import { settingNumber } from './settingNumber';

/** Every time of a day at which an inspection can begin, whether it is free or not. */
export function useStartTimes(day: Moment, duration: number) {
  const settings = useCompanySettings();
  const startTimes = getTimeslots(settingNumber(settings, SCHEDULE_TIME_SLICE, 15), duration);
  const startOfWork = settingNumber(settings, WORKDAY_START_HR, 0) * 60;
  return {
    startTimes,
    firstOfWorkday: startTimes.find(({ startTime }) => minutesOfTime(startTime) >= startOfWork),
    slotNamed(label: string): StartAndEndTime | undefined {
      const times = startTimes.find((one) => one.label === label);
      const midnight = day.startOf('day');
      return (
        times && {
          startTime: mergeDateTime(midnight, times.startTime),
          endTime: mergeDateTime(midnight, times.endTime),
        }
      );
    },
  };
}

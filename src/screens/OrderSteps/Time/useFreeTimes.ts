import { useEffect, useState } from 'react';
import {
  type DayTimeSlots,
  getAvailableTimeSlots,
  type StartAndEndTime,
} from '@/calendar/timeSlots/availableTimeSlots';
import { displayLoader } from '@/foundation/actions';
import type { Moment } from '@/foundation/format/dates';
import { getUserId } from '@/foundation/storage/sessionGetters';
import { notices } from '@/platform/notices';
import { useAppDispatch } from '@/store/selectors';

interface LoadedWeeks {
  from: Moment;
  to: Moment;
  duration: number;
  days: DayTimeSlots[];
}

interface Asking {
  isOnline: boolean;
  /** Leaves the step, after an alert. A step without it shows the failure itself, with `retry`. */
  onFailure?: () => void;
  /** The request starts at the day itself, not in the week before. */
  skipsEarlierDays?: boolean;
  /** Whose free times; the signed-in user's without it. */
  userId?: string | null;
}

interface FreeTimes {
  /** Undefined until they are loaded, and after a failure. */
  slots?: StartAndEndTime[];
  /** Given after a failure. */
  retry?: () => void;
}

/** A user's free times on a day. One request brings the day's week with the weeks before and after it. */
export function useFreeTimes(
  day: Moment,
  duration: number,
  { isOnline, onFailure, userId, skipsEarlierDays }: Asking,
): FreeTimes {
  const dispatch = useAppDispatch();
  const [loaded, setLoaded] = useState<LoadedWeeks>();
  const [failed, setFailed] = useState<{ day: Moment; duration: number }>();
  const [tries, setTries] = useState(0);
  const isLoaded = loaded?.duration === duration && day.isBetween(loaded.from, loaded.to, 'day', '[]');

  // biome-ignore lint/correctness/useExhaustiveDependencies: asks for each day that is chosen, also after a failure
  useEffect(() => {
    if (!isOnline || isLoaded) return;
    const from = skipsEarlierDays ? day.startOf('day') : day.startOf('week').subtract(1, 'week');
    const to = day.endOf('week').add(1, 'week');
    let isWanted = true;
    const end = () => {
      if (isWanted) dispatch(displayLoader(false));
      isWanted = false;
    };
    dispatch(displayLoader(true));
    Promise.resolve(userId || getUserId())
      .then((uid) => getAvailableTimeSlots(from, to, duration, uid))
      .then((days) => {
        if (isWanted) setLoaded({ from, to, duration, days });
      })
      .catch(() => {
        if (!isWanted) return;
        setFailed({ day, duration });
        if (onFailure)
          notices.alert('Error', 'Something went wrong. Please try again.', [
            { text: 'Okay', onPress: onFailure },
          ]);
      })
      .finally(end);
    return end;
  }, [day, duration, isOnline, isLoaded, tries]);

  if (isLoaded) return { slots: loaded.days.find(({ date }) => date.isSame(day, 'day'))?.timeSlots ?? [] };
  if (failed?.day !== day || failed.duration !== duration) return {};
  return {
    retry() {
      setFailed(undefined);
      setTries(tries + 1);
    },
  };
}

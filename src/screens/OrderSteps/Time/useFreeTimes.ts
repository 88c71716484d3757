import { use, useEffect, useState } from 'react';
import {
  type DayTimeSlots,
  getAvailableTimeSlots,
  type StartAndEndTime,
} from '@/calendar/timeSlots/availableTimeSlots';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import { displayLoader } from '@/foundation/actions';
import { TRY_AGAIN } from '@/foundation/constants/texts';
import type { Moment } from '@/foundation/format/dates';
import { isRefused } from '@/foundation/office/officeRequest';
import { getUserId } from '@/foundation/storage/sessionGetters';
import { notices } from '@/platform/notices';
import { useAppDispatch } from '@/store/selectors';

/** For whom, for when and for how long free times are asked. */
interface Wish {
  day: Moment;
  duration: number;
  userId?: string | null;
}

interface LoadedWeeks extends Omit<Wish, 'day'> {
  from: Moment;
  to: Moment;
  days: DayTimeSlots[];
  areOwn: boolean;
}

export interface Asking {
  /** False while there is nothing to ask for yet. */
  isReady?: boolean;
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
  /** They are the signed-in user's: the office keeps those of the user asked for to itself. */
  areOwn?: boolean;
  /** Given after a failure. */
  retry?: () => void;
}

/** An office that keeps the times of others to itself gives those of the signed-in user. */
async function askFor(userId: Wish['userId'], ask: (uid: string) => Promise<DayTimeSlots[]>) {
  const askOwn = async () => ({ days: await ask(await getUserId()), areOwn: true });
  if (!userId) return askOwn();
  return ask(userId).then(
    (days) => ({ days, areOwn: false }),
    (error) => (isRefused(error) ? askOwn() : Promise.reject(error)),
  );
}

/**
 * A user's free times on a day, asked for while there is a connection. One request brings the day's week with the weeks
 * before and after it.
 */
export function useFreeTimes(
  day: Moment,
  duration: number,
  { isReady = true, onFailure, userId, skipsEarlierDays }: Asking,
): FreeTimes {
  const isAsking = use(GlobalContext).isOnline !== false && isReady;
  const dispatch = useAppDispatch();
  const [loaded, setLoaded] = useState<LoadedWeeks>();
  const [failed, setFailed] = useState<Wish>();
  const [tries, setTries] = useState(0);
  const isLoaded =
    loaded?.duration === duration &&
    loaded.userId === userId &&
    day.isBetween(loaded.from, loaded.to, 'day', '[]');

  // biome-ignore lint/correctness/useExhaustiveDependencies: asks for each day that is chosen, also after a failure
  useEffect(() => {
    if (!isAsking || isLoaded) return;
    const from = skipsEarlierDays ? day.startOf('day') : day.startOf('week').subtract(1, 'week');
    const to = day.endOf('week').add(1, 'week');
    let isWanted = true;
    const end = () => {
      if (isWanted) dispatch(displayLoader(false));
      isWanted = false;
    };
    dispatch(displayLoader(true));
    askFor(userId, (uid) => getAvailableTimeSlots(from, to, duration, uid))
      .then((times) => {
        if (isWanted) setLoaded({ from, to, duration, userId, ...times });
      })
      .catch(() => {
        if (!isWanted) return;
        setFailed({ day, duration, userId });
        if (onFailure) notices.alert('Error', TRY_AGAIN, [{ text: 'Okay', onPress: onFailure }]);
      })
      .finally(end);
    return end;
  }, [day, duration, userId, isAsking, isLoaded, tries]);

  if (isLoaded) {
    const slots = loaded.days.find(({ date }) => date.isSame(day, 'day'))?.timeSlots ?? [];
    return { slots, areOwn: loaded.areOwn };
  }
  if (failed?.day !== day || failed.duration !== duration || failed.userId !== userId) return {};
  return {
    retry() {
      setFailed(undefined);
      setTries(tries + 1);
    },
  };
}

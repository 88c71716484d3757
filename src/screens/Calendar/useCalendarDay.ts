import { useIsFocused } from '@react-navigation/native';
import { use, useCallback, useEffect, useRef, useState } from 'react';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import { DATE_FORMAT } from '@/foundation/format/dateFormats';
import type { Moment } from '@/foundation/format/dates';
import { logError } from '@/foundation/logger';
import { useIsShown } from '@/navigation/headers/TopTabs';
import { fetchMarkedDates } from '@/store/calendar/calendar';
import { type CalendarDay, loadCalendarDay } from '@/store/calendar/calendarDay';
import {
  useAppDispatch,
  useCacheCalendarEventList,
  useCalendarSelectedDate,
  useSyncState,
} from '@/store/selectors';

/** The first and the last day that the month view can show, with the days of the months before and after. */
const rangeOf = (day: Moment) =>
  [
    day.startOf('month').subtract(1, 'week').startOf('isoWeek'),
    day.endOf('month').add(1, 'week').endOf('isoWeek'),
  ] as const;

/**
 * The result of the last load, and the function that loads. Calls during a load become one more load after it, so that
 * a user who leafs through many days waits only for the last one.
 */
function useNewest(find: () => Promise<CalendarDay | undefined>) {
  const [newest, setNewest] = useState<CalendarDay>();
  const state = useRef({ isLoading: false, isAskedAgain: false });
  const load = async () => {
    state.current.isAskedAgain = state.current.isLoading;
    if (state.current.isLoading) return;
    state.current.isLoading = true;
    const found = await find().catch((error) => logError(`useCalendarDay: ${error}`));
    state.current.isLoading = false;
    if (state.current.isAskedAgain) await load();
    else if (found) setNewest(found);
  };
  return [newest, load] as const;
}

/**
 * Tells which days have appointments. The dates are read after the day itself, for which the user waits, and only
 * when the month or the data has changed.
 */
function useDots(shown: CalendarDay | undefined, allUsers: boolean, reasons: unknown[]) {
  const [dates, setDates] = useState('');
  const lastRead = useRef<{ month: string }>(undefined);
  useEffect(() => {
    lastRead.current = undefined;
    // biome-ignore lint/correctness/useExhaustiveDependencies: each of them may have changed the data
  }, reasons);
  useEffect(() => {
    const read = { month: shown?.day.format('YYYY-MM') ?? '' };
    if (!shown || lastRead.current?.month === read.month) return;
    lastRead.current = read;
    void fetchMarkedDates(...rangeOf(shown.day), allUsers).then((found) => {
      // one string, so that the same dates cause no new render
      if (lastRead.current === read) setDates(found.join());
    });
  }, [shown, allUsers]);
  return useCallback((day: Moment) => dates.includes(day.format(DATE_FORMAT)), [dates]);
}

/**
 * The selected day and the days with appointments, always from the phone's database. They are read when the page
 * comes into view, and while it is in view whenever the selected day, the connection, the sync flag or an appointment
 * changes. The previous day stays on the screen until the new one is read.
 */
export function useCalendarDay(allUsers: boolean) {
  const dispatch = useAppDispatch();
  const isShown = useIsShown();
  const selected = useCalendarSelectedDate();
  const [shown, load] = useNewest(() => dispatch(loadCalendarDay(allUsers)));
  const [wishes, setWishes] = useState(0);
  const reasons = [
    use(GlobalContext).isOnline,
    useSyncState() === 'true',
    useCacheCalendarEventList(),
    wishes,
  ];

  // biome-ignore lint/correctness/useExhaustiveDependencies: each of them is a reason to load again
  useEffect(() => {
    if (isShown) void load();
  }, [isShown, selected, ...reasons]);

  const isMarked = useDots(shown, allUsers, [useIsFocused(), ...reasons]);
  return { isShown, selected, shown, isMarked, reload: () => setWishes((before) => before + 1) };
}

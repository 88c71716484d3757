import { use, useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { GlobalContext } from '@/components/GlobalContext';
import { DATE_FORMAT } from '@/foundation/dateFormats';
import type { Moment } from '@/foundation/dates';
import { useIsShown } from '@/navigation/MeCompanyTabs';
import { fetchEventsMarkedDateCacheForCalendar } from '@/store/calendar';
import { type CalendarDay, loadCalendarDay } from '@/store/calendarDay';
import {
  useAppDispatch,
  useCacheCalendarEventList,
  useCalendarSelectedDate,
  useParams,
} from '@/store/selectors';
import { getParamValue } from '@/store/slices';

/** Of the selected month, with the weeks that the grid shows around it. */
const rangeOf = (day: Moment) =>
  [
    day.startOf('month').subtract(1, 'week').startOf('isoWeek'),
    day.endOf('month').add(1, 'week').endOf('isoWeek'),
  ] as const;

/**
 * The selected day and the days that have appointments, always from the phone. They are loaded again whenever the
 * page comes into view, and while it is there whenever the day, the connection, a sync or a change of an
 * appointment gives reason to. Until the new day is there, the one before stays.
 */
export function useCalendarDay(allUsers: boolean) {
  const dispatch = useAppDispatch();
  const isShown = useIsShown();
  const selected = useCalendarSelectedDate();
  const { isOnline } = use(GlobalContext);
  const isSyncing = getParamValue(useParams(), 'isSyncing') === 'true';
  const keptDays = useCacheCalendarEventList();
  const [shown, setShown] = useState<CalendarDay>();
  const [dates, setDates] = useState<readonly string[]>([]);
  const newest = useRef({});

  const reload = useCallback(async () => {
    const own = {};
    newest.current = own;
    const day = await dispatch(loadCalendarDay(allUsers));
    if (!day) return;
    setShown(day);
    const marked = await dispatch(fetchEventsMarkedDateCacheForCalendar(...rangeOf(day.day), allUsers));
    if (newest.current === own) setDates(marked);
  }, [dispatch, allUsers]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: each of them is a reason to load again
  useEffect(() => {
    if (isShown) void reload();
  }, [reload, isShown, selected, isOnline, isSyncing, keptDays]);

  const isMarked = useMemo(() => {
    const marked = new Set(dates);
    return (day: Moment) => marked.has(day.format(DATE_FORMAT));
  }, [dates]);
  return { isShown, selected, shown, isMarked, reload };
}

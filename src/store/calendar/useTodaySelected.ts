import { useEffect, useRef } from 'react';
import { useNow } from '@/components/hooks/useNow';
import { DATE_FORMAT } from '@/foundation/format/dateFormats';
import type { Moment } from '@/foundation/format/dates';
import { useAppDispatch } from '@/store/selectors';
import { setCalendar } from '@/store/slices';
import type { AppThunk } from '@/store/thunks';

const follow =
  (before: Moment, today: Moment): AppThunk =>
  (dispatch, getState) => {
    const { selectedDate } = getState().calendar;
    const wasToday = selectedDate.format(DATE_FORMAT) === before.format(DATE_FORMAT);
    dispatch(setCalendar({ selectedDate: wasToday ? today : selectedDate }));
  };

/**
 * When today is selected in the calendar, the next day will be as soon as it begins. Any other day stays, also in
 * another time zone.
 */
export function useTodaySelected(): void {
  const dispatch = useAppDispatch();
  const today = useNow('day');
  const before = useRef(today);
  useEffect(() => {
    if (before.current !== today) dispatch(follow(before.current, today));
    before.current = today;
  }, [dispatch, today]);
}

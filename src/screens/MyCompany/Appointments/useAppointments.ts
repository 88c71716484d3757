import { useMemo, useState } from 'react';
import { weekStartOf } from '@/calendar/weekStart';
import { useFetched } from '@/components/hooks/useFetched';
import { useNow } from '@/components/hooks/useNow';
import { appointmentFilterMyCompanyStatusOptions, loadMyAppointments } from '@/figures/ownerStats';
import { chipsOf, type DayRange, daysFrom, type Period, type PeriodChip, periods } from '@/figures/periods';
import { OWNER_STACK_WEEK, OWNER_STACK_YEAR } from '@/foundation/constants/appConstants';
import type { Moment } from '@/foundation/format/dates';
import { useAppDispatch, useCalendarSelectedDate, useOfficeSettings } from '@/store/selectors';
import { setCalendar } from '@/store/slices';

export const ALL_KINDS: readonly string[] = appointmentFilterMyCompanyStatusOptions.map(({ value }) => value);

function startOf(period: Period, today: Moment) {
  const parts = chipsOf(period, today);
  return { period, today, parts, chip: parts.current };
}

function useLoaded({ first, last }: DayRange, kinds: string) {
  const request = useMemo(
    () => ({ first, last, kinds: kinds ? kinds.split(',') : [] }),
    [first, last, kinds],
  );
  return useFetched(loadMyAppointments, request);
}

/** What the owner has chosen in the List of appointments, and what the office has for it. */
export function useAppointments(firstPeriod: Period) {
  const today = useNow('day');
  const [choice, setChoice] = useState(() => startOf(firstPeriod, today));
  // The parts of this month are others when the next one has begun.
  if (choice.today !== today) setChoice(startOf(choice.period, today));
  /** The kinds chosen in the filter sheet. They are reset when the user chooses other days. */
  const [applied, setApplied] = useState<readonly string[]>();
  const { period, parts, chip } = choice;
  const isWeek = period === OWNER_STACK_WEEK;

  // The week is that of the calendar's day, which this screen also sets.
  const dispatch = useAppDispatch();
  const day = useCalendarSelectedDate();
  const weekStart = weekStartOf(day, useOfficeSettings());
  const weekEnd = weekStart.add(6, 'day');

  const days = isWeek ? daysFrom(weekStart, weekEnd) : chip;
  const fetched = useLoaded(days, (applied ?? ALL_KINDS).join());

  const isOtherWeek = isWeek && !today.isBetween(weekStart, weekEnd, 'day', '[]');
  return {
    ...fetched,
    period,
    text: isOtherWeek ? `${weekStart.format('MMM D')}-${weekEnd.date()}` : undefined,
    caption: period === OWNER_STACK_YEAR ? chip.caption : periods[period].caption(today),
    week: isWeek ? { start: weekStart, day } : undefined,
    parts,
    chip,
    applied,
    choosePeriod(chosen: Period) {
      setChoice(startOf(chosen, today));
      setApplied(undefined);
    },
    chooseDay(selectedDate: Moment) {
      dispatch(setCalendar({ selectedDate }));
      setApplied(undefined);
    },
    chooseChip(tapped: PeriodChip) {
      setChoice({ ...choice, chip: tapped });
      setApplied(undefined);
      if (tapped === chip) fetched.retry();
    },
    apply(chosen: readonly string[]) {
      setApplied(chosen);
      if (!isWeek) fetched.retry();
    },
  };
}

import { use } from 'react';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import { useNow } from '@/components/hooks/useNow';
import { NOT_APPLICABLE_STRING } from '@/foundation/constants/texts';
import type { Moment } from '@/foundation/format/dates';

/** Formats the days and times of events as the company's settings say. */
export function useEventTimes() {
  const { globalDateFormat, globalTimeFormat } = use(GlobalContext);
  const today = useNow('day');
  const timeOf = (moment: Moment | undefined) => moment?.format(globalTimeFormat) ?? '';
  return {
    timeOf,
    /** "Today", or the date. */
    dayOf: (moment: Moment | undefined) =>
      !moment
        ? NOT_APPLICABLE_STRING
        : moment.isSame(today, 'day')
          ? 'Today'
          : moment.format(globalDateFormat),
    /** "N/A" where both ends are the same. */
    rangeOf: (start: Moment | undefined, end: Moment | undefined) =>
      timeOf(start) === timeOf(end) ? NOT_APPLICABLE_STRING : `${timeOf(start)} - ${timeOf(end)}`,
  };
}

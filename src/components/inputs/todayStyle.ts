import { dayjs, type Moment } from '@/foundation/format/dates';
import { siteColors } from '@/styles/appColors';
import type { DayStyle } from './DayGrid';

/** Today stands out; any other day has the strip's own look. */
export const handleCalendarCustomDateStyle = (day: Moment): DayStyle | undefined =>
  day.isSame(dayjs(), 'day')
    ? {
        dateNameStyle: { color: siteColors.blue500 },
        dateNumberStyle: { color: siteColors.blue500 },
        dateContainerStyle: { backgroundColor: siteColors.veryLightBlue },
      }
    : undefined;

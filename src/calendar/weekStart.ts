import { CALENDAR_SUNDAY_STARTING_DAY_OF_WEEK } from '@/foundation/constants/settingKeys';
import type { Moment } from '@/foundation/format/dates';
import type { Setting } from '@/session/records';

/** The weekday on which the office's weeks begin: 0 is Sunday, 1 Monday. */
export const firstWeekday = (officeSettings: readonly Setting[]): 0 | 1 =>
  officeSettings.find(({ key }) => key === CALENDAR_SUNDAY_STARTING_DAY_OF_WEEK)?.value === 'no' ? 1 : 0;

export const weekStartOf = (day: Moment, officeSettings: readonly Setting[]): Moment =>
  day.startOf(firstWeekday(officeSettings) === 1 ? 'isoWeek' : 'week');

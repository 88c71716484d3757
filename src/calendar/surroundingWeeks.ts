import type { Moment } from '@/foundation/format/dates';

/**
 * The weeks of these days with one more on each side. Weeks run from Monday, unless the first day is the one
 * on which the company's week starts.
 */
export function surroundingWeeks(from: Moment, to: Moment, weekStartDay: number): [Moment, Moment] {
  const unit = from.day() === weekStartDay ? 'week' : 'isoWeek';
  return [from.startOf(unit).subtract(1, 'week'), to.endOf(unit).add(1, 'week')];
}

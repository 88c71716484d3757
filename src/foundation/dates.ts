import dayjs, { type ConfigType, type Dayjs } from 'dayjs';
import advancedFormat from 'dayjs/plugin/advancedFormat';
import customParseFormat from 'dayjs/plugin/customParseFormat';
import isBetween from 'dayjs/plugin/isBetween';
import isSameOrAfter from 'dayjs/plugin/isSameOrAfter';
import isSameOrBefore from 'dayjs/plugin/isSameOrBefore';
import utc from 'dayjs/plugin/utc';

// The one place that knows the date library. Its values never change; every operation gives a new one.
for (const plugin of [advancedFormat, customParseFormat, isBetween, isSameOrAfter, isSameOrBefore, utc])
  dayjs.extend(plugin);

/** A moment in the device's own time zone. */
export type Moment = Dayjs;
export type MomentInput = ConfigType;

export { dayjs };

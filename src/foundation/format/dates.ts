import dayjs, { type ConfigType, type Dayjs, type PluginFunc } from 'dayjs';
import advancedFormat from 'dayjs/plugin/advancedFormat';
import customParseFormat from 'dayjs/plugin/customParseFormat';
import isBetween from 'dayjs/plugin/isBetween';
import isoWeek from 'dayjs/plugin/isoWeek';
import isSameOrAfter from 'dayjs/plugin/isSameOrAfter';
import isSameOrBefore from 'dayjs/plugin/isSameOrBefore';
import quarterOfYear from 'dayjs/plugin/quarterOfYear';
import utc from 'dayjs/plugin/utc';

/** Letters that a company's own format may hold and that the library does not know. */
const companyFormats: PluginFunc = (_, { prototype }) => {
  const format = prototype.format;
  const letters: Record<string, (moment: Dayjs) => unknown> = {
    DDD: (moment) => moment.startOf('day').diff(moment.startOf('year'), 'day') + 1,
    E: (moment) => moment.isoWeekday(),
    e: (moment) => moment.day(),
    // the name of the time zone, which a local time does not carry
    zz: () => '',
  };
  prototype.format = function (pattern) {
    return format.call(
      this,
      pattern?.replace(/\[[^\]]*\]|DDD|E|e|zz/g, (part) => String(letters[part]?.(this) ?? part)),
    );
  };
};

// The one place that knows the date library. Its values never change; every operation gives a new one.
for (const plugin of [
  advancedFormat,
  customParseFormat,
  isBetween,
  isoWeek,
  isSameOrAfter,
  isSameOrBefore,
  quarterOfYear,
  utc,
  companyFormats,
])
  dayjs.extend(plugin);

/** A moment in the device's own time zone. */
export type Moment = Dayjs;
export type MomentInput = ConfigType;

export { dayjs };

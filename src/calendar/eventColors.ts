import {
  ANCILLARY_SERVICE,
  EVENT,
  RADON,
  SCHEDULED_INSPECTION,
  UNSCHEDULED_INSPECTION,
} from '@/foundation/constants/appConstants';
import { siteColors } from '@/styles/appColors';
import type { CalendarEventType } from './calendarEventModel';

/** The stripe and the body of an entry's box. */
const COLORS: Record<CalendarEventType, readonly [stripe: string, body: string]> = {
  [SCHEDULED_INSPECTION]: [siteColors.blue500, siteColors.veryLightBlue],
  [UNSCHEDULED_INSPECTION]: [siteColors.qavBlue66, siteColors.veryLightBlue66],
  [RADON]: [siteColors.mediumGreen, siteColors.lighterGreen],
  [ANCILLARY_SERVICE]: [siteColors.darkPurple, siteColors.lightPurple],
  [EVENT]: [siteColors.darkYellow, siteColors.lighterYellow],
};

export const getHighlighterColor = (type: CalendarEventType | undefined): string =>
  type ? COLORS[type][0] : siteColors.grey;
export const getBodyColor = (type: CalendarEventType | undefined): string =>
  type ? COLORS[type][1] : siteColors.grey;

/** The colour of an inspector, from six hexadecimal digits; "eeeeee" stands for none chosen. */
export const inspectorColor = (stored: string | undefined): string =>
  !stored || stored === 'eeeeee' ? siteColors.blue500 : `#${stored}`;

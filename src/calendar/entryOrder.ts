import {
  ANCILLARY_SERVICE,
  EVENT,
  RADON,
  SCHEDULED_INSPECTION,
  UNSCHEDULED_INSPECTION,
} from '@/foundation/constants/appConstants';
import type { CalendarEvent, CalendarEventType } from './calendarEventModel';

const KINDS: readonly CalendarEventType[] = [
  SCHEDULED_INSPECTION,
  RADON,
  EVENT,
  UNSCHEDULED_INSPECTION,
  ANCILLARY_SERVICE,
];

/** Sorts by type, inspections first. Entries of one type keep their order. */
export const byKind = <Entry extends { type: CalendarEventType }>(entries: readonly Entry[]): Entry[] =>
  KINDS.flatMap((kind) => entries.filter(({ type }) => type === kind));

/** Sorts by start. Entries with the same start keep their order. */
export const byStart = <Entry extends Pick<CalendarEvent, 'startDate'>>(entries: readonly Entry[]): Entry[] =>
  [...entries].sort((first, second) => Number(first.startDate ?? 0) - Number(second.startDate ?? 0));

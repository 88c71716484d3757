import { type CalendarEvent, getRecurringName } from '@/calendar/calendarEventModel';
import {
  EDIT_SERIES,
  EDIT_SINGLE_EVENT,
  EDIT_SINGLE_EVENT_OF_SERIES,
} from '@/foundation/constants/appConstants';
import { DATE_FORMAT, DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import type { OtherEventFilledData } from '@/orders/drafts/drafts';
import type { EventEdit, EventRequest } from './eventRequest';

/** What an edit of an event changes: one that stands alone, one of a series, or the whole series. */
const modes = {
  event: {
    editType: EDIT_SINGLE_EVENT,
    editScreenStackWithRecurrence: true,
  },
  oneOfSeries: {
    editType: EDIT_SINGLE_EVENT_OF_SERIES,
    editScreenStackWithRecurrence: false,
  },
  series: {
    editType: EDIT_SERIES,
    editScreenStackWithRecurrence: true,
  },
} as const;

export type EventEditMode = keyof typeof modes;

/** What an edit of an event starts from. */
export const eventDraft = (event: CalendarEvent, mode: EventEditMode): OtherEventFilledData => ({
  EDIT_SETTINGS: {
    isEdit: true,
    isCurrentScreenRecordUpdated: false,
    orderUUID: event.id,
    eventId: event.intId,
    ownerId: event.ownerId,
    ...modes[mode],
  },
  OTHER_EVENT_DESCRIPTION: { eventName: event.title, eventDescription: event.description },
  OTHER_EVENT_SCHEDULES: {
    selectedDate: event.startDate?.format(DATE_FORMAT),
    startDateTime: event.startDate?.format(DATETIME_FORMAT),
    endDateTime: event.endDate?.format(DATETIME_FORMAT),
  },
  OTHER_EVENT_RECURRENCE: {
    recurrenceId: event.recurringType,
    recurrenceName: getRecurringName(event.recurringType),
  },
  OTHER_EVENT_RECURRENCE_END_DATE: { recurrenceEndDate: event.recurringDate?.format(DATE_FORMAT) },
});

/** Nothing for a draft without times. */
export function eventRequestOf(
  draft: OtherEventFilledData,
  ownerId: number | undefined,
): EventRequest | undefined {
  const { startDateTime, endDateTime } = draft.OTHER_EVENT_SCHEDULES;
  if (!startDateTime || !endDateTime) return undefined;
  const isRecurring = draft.OTHER_EVENT_RECURRENCE.recurrenceId ?? 0;
  const lastDay = isRecurring && draft.OTHER_EVENT_RECURRENCE_END_DATE.recurrenceEndDate;
  return {
    ownerId,
    title: draft.OTHER_EVENT_DESCRIPTION.eventName,
    description: draft.OTHER_EVENT_DESCRIPTION.eventDescription,
    startDate: dayjs(startDateTime).format(DATETIME_FORMAT),
    endDate: dayjs(endDateTime).format(DATETIME_FORMAT),
    recurringDate: lastDay ? dayjs(lastDay).format(DATE_FORMAT) : undefined,
    createdDate: dayjs().format(DATETIME_FORMAT),
    isRecurring,
  };
}

/** The requests of an edit repeat the times of day in fields of their own. */
export const withTimes = (request: EventRequest) => ({
  ...request,
  startTime: request.startDate.slice(11),
  endTime: request.endDate.slice(11),
});

/** The request keeps the event's owner, who may not be the signed-in user. */
export function eventEditOf(draft: OtherEventFilledData): EventEdit | undefined {
  const { orderUUID: eventId, ownerId } = draft.EDIT_SETTINGS;
  const request = eventRequestOf(draft, ownerId);
  return request && eventId ? { ...withTimes(request), eventId } : undefined;
}

export const SERIES_ENDS_TOO_EARLY =
  'The end date of the series lies before its first event. Please choose another one.';

/** The office would delete every event of such a series but the first. */
export const endsBeforeItBegins = ({ startDate, recurringDate }: EventRequest): boolean =>
  Boolean(recurringDate) && dayjs(recurringDate).isBefore(startDate, 'day');

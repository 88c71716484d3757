import { type CalendarEvent, getRecurringName } from '@/calendar/calendarEventModel';
import {
  EDIT_SERIES,
  EDIT_SINGLE_EVENT,
  EDIT_SINGLE_EVENT_OF_SERIES,
} from '@/foundation/constants/appConstants';
import type { OtherEventFilledData } from '@/orders/drafts/drafts';

/** What an edit of an event changes: one that stands alone, one of a series, or the whole series. */
const modes = {
  event: {
    editType: EDIT_SINGLE_EVENT,
    editRecurrence: false,
    editScreenStackWithRecurrence: true,
    isCurrentEventSingleUpdate: true,
  },
  oneOfSeries: {
    editType: EDIT_SINGLE_EVENT_OF_SERIES,
    editRecurrence: false,
    editScreenStackWithRecurrence: false,
    isCurrentEventSingleUpdate: true,
  },
  series: {
    editType: EDIT_SERIES,
    editRecurrence: true,
    editScreenStackWithRecurrence: true,
    isCurrentEventSingleUpdate: false,
  },
} as const;

export type EventEditMode = keyof typeof modes;

/** What an edit of an event starts from. */
export const eventDraft = (event: CalendarEvent, mode: EventEditMode): OtherEventFilledData => ({
  EDIT_SETTINGS: {
    isEdit: true,
    isRecordUpdated: false,
    isCurrentScreenRecordUpdated: false,
    orderUUID: event.id,
    eventId: event.intId,
    ...modes[mode],
  },
  OTHER_EVENT_DESCRIPTION: { eventName: event.title, eventDescription: event.description },
  OTHER_EVENT_SCHEDULES: {
    selectedDate: event.startDate,
    startDateTime: event.startDate,
    endDateTime: event.endDate,
  },
  OTHER_EVENT_RECURRENCE: {
    recurrenceId: event.recurringType,
    recurrenceName: getRecurringName(event.recurringType),
  },
  OTHER_EVENT_RECURRENCE_END_DATE: { recurrenceEndDate: event.recurringDate },
});

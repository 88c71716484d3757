import { toCalendarEvent } from '@/calendar/calendarEventMappers';
import type { CalendarEvent } from '@/calendar/calendarEventModel';
import type { RadonEquipmentSchedule } from '@/calendar/radon/radonEquipmentSchedule';
import {
  getApiBaseUrl,
  getEventBaseUrl,
  getRadonBaseUrl,
  type RequestOptions,
} from '@/foundation/office/apiClient';
import {
  officeDelete,
  officeGet,
  officePost,
  officePut,
  queryOf,
  recordUrl,
  reject,
  unchecked,
} from '@/foundation/office/officeRequest';
import { fromOffice } from '@/session/fromOffice';
import type { CreateOtherEventRequestType, EditOtherEventRequestType } from './eventRequest';

/** The office's record of an event as it sends it; `toCalendarEvent` reads it. */
export interface OfficeEvent {
  id: string;
  intId: number;
  [field: string]: unknown;
}

/** What the office service says to a changed event; `isAccepted` tells whether it took the change. */
export interface EventAnswer extends Partial<OfficeEvent> {
  startDate?: string;
  recurringId?: number;
  status?: string;
  error?: string;
  errors?: string[];
}

/** With `wholeSeries` it deletes the whole series that the event belongs to. */
export const deleteEvent = (eventUUID: string, wholeSeries: boolean): Promise<{ message?: string }> =>
  officeDelete(
    'deleteEvent',
    (key) => recordUrl(getEventBaseUrl(key), eventUUID),
    { deleteRecurrenceSeries: wholeSeries },
    { read: unchecked, onFailure: reject },
  );

export const processCreateOtherEvent = (event: CreateOtherEventRequestType): Promise<EventAnswer> =>
  officePost('processCreateOtherEvent', (key) => `${getApiBaseUrl(key)}/events`, event, {
    read: unchecked,
    onFailure: reject,
  });

/** Has the office make the events that follow the first one of a new series. */
export const processCreateRecurringEvent = (eventUUID: string): Promise<unknown> =>
  officeGet(
    'processCreateOtherEvent',
    (key) => `${getApiBaseUrl(key)}/create-calender-recurring-event?${queryOf({ eventUUId: eventUUID })}`,
    { read: fromOffice, onFailure: reject },
  );

export const processEditOtherEvent = (event: EditOtherEventRequestType): Promise<EventAnswer> =>
  officePut(
    'processEditOtherEvent',
    (key) => recordUrl(`${getApiBaseUrl(key)}/events`, event.eventId),
    event,
    { read: unchecked, onFailure: reject },
  );

/** The service expects `startDate` twice, and ids without URL encoding. */
function seriesQuery(event: EditOtherEventRequestType): string {
  const { eventId, isRecurring, ownerId } = event;
  const typed = (
    ...fields: (
      | 'title'
      | 'description'
      | 'startDate'
      | 'endDate'
      | 'startTime'
      | 'endTime'
      | 'recurringDate'
    )[]
  ) => fields.map((field) => (event[field] ? `&${field}=${encodeURIComponent(event[field])}` : '')).join('');
  return [
    eventId ? `eventUUId=${eventId}` : '',
    typed('title', 'description', 'startDate'),
    `&recurring=${Number(isRecurring) > 0 ? 1 : 0}&rid=${isRecurring}`,
    typed('startDate', 'endDate', 'startTime', 'endTime', 'recurringDate'),
    ownerId ? `&ownerId=${ownerId}` : '',
  ].join('');
}

/** Rewrites a whole series. */
export const processEditRecurringEvent = (event: EditOtherEventRequestType): Promise<EventAnswer> =>
  officeGet(
    'processEditRecurringEvent',
    (key) => `${getApiBaseUrl(key)}/edit-calender-recurring-event?${seriesQuery(event)}`,
    { read: unchecked, onFailure: reject },
  );

const readEvents = (answer: OfficeEvent[]): CalendarEvent[] =>
  answer.flatMap((event) => toCalendarEvent(event) ?? []);

export const getEventDetailById = (eventIntId: number, options?: RequestOptions): Promise<CalendarEvent[]> =>
  officeGet('getEventDetail', (key) => `${getEventBaseUrl(key)}?$filter=intId in {${eventIntId}}`, {
    ...options,
    onFailure: reject,
    read: readEvents,
  });

/**
 * Looks for the event that a create request without an answer may have stored. It is not part of a series yet, so
 * events of a series are left out.
 */
export const findBookedEvent = (
  startDate: string,
  isSent: (event: CalendarEvent) => boolean,
): Promise<CalendarEvent | undefined> =>
  officeGet(
    'findBookedEvent',
    (key) => `${getEventBaseUrl(key)}?$filter=startDate ge {${startDate}} and startDate le {${startDate}}`,
    {
      onFailure: reject,
      read: (answer) => readEvents(answer).find((event) => !event.recurringId && isSent(event)),
    },
  );

/** Reads one event by its UUID; undefined when the answer is no event. */
const eventRequest =
  (name: string, query: string) =>
  (eventUUID: string, options?: RequestOptions): Promise<CalendarEvent | undefined> =>
    officeGet(name, (key) => `${recordUrl(getEventBaseUrl(key), eventUUID)}?${query}`, {
      ...options,
      onFailure: reject,
      // A gateway's own answer is JSON too.
      read: (answer) => (answer?.id ? toCalendarEvent(answer) : undefined),
    });

export const getEventDetail = eventRequest(
  'getEventDetail',
  '$select=id, intId, ownerId,isRecurring, recurringDate, orderId, radonOrderId, startDate, endDate, title, location, description, allDay, order, radonOrder, radonAppointmentTypeId, radonAppointmentTypeName, recurringId&$expand=radonOrder($select=id,orderId,date;)',
);

/** A radon appointment with the address of its order. */
export const getRadonDetailWithAddress = eventRequest(
  'getRadonDetailWithAddress',
  '$select=id, intId, isRecurring, recurringDate,ownerId,radonEquipmentId, orderId, radonOrderId, startDate, endDate, title, location, description, allDay, radonAppointmentTypeId, radonAppointmentTypeName, recurringId&$expand=radonOrder($select=addressLine1, addressLine2, city, county, zip,latitude, longitude, contactType)',
);

/** The radon records of an appointment, found by the integer id of its event. */
export const getRadonDetail = (
  eventIntId: string | number,
  options?: RequestOptions,
): Promise<RadonEquipmentSchedule[]> =>
  officeGet('getRadonDetail', (key) => `${getRadonBaseUrl(key)}?$filter=calendarEventId in {${eventIntId}}`, {
    read: unchecked,
    ...options,
    onFailure: reject,
  });

export const deleteRadonDetails = (radonId: string | number): Promise<{ message?: string }> =>
  officeDelete('deleteRadon', (key) => recordUrl(getRadonBaseUrl(key), radonId), undefined, {
    read: unchecked,
    onFailure: reject,
  });

/** The other radon appointments of the order: the pick-up of a drop-off, and the other way round. */
export const getOtherRadonDetail = (
  radonOrderId: number,
  eventIntId: number,
  radonAppointmentTypeId: number,
  options?: RequestOptions,
): Promise<OfficeEvent[]> =>
  officeGet(
    'getOtherRadonDetail',
    (key) =>
      `${getEventBaseUrl(key)}?$filter=radonOrderId in {${radonOrderId}} and intId ne {${eventIntId}} and radonAppointmentTypeId ne {${radonAppointmentTypeId}}`,
    { read: unchecked, ...options, onFailure: reject },
  );

/** The first visit of that type of a radon order; nothing when it has none. */
export const getEventByRadonOrderIdAndAppointmentType = (
  radonOrderId: number,
  radonAppointmentTypeId: number,
): Promise<CalendarEvent | undefined> =>
  officeGet(
    'getRelatedEvent',
    (key) =>
      `${getEventBaseUrl(key)}/?$filter=radonOrderId in {${radonOrderId}} and radonAppointmentTypeId in {${radonAppointmentTypeId}}&select=id, intId, isRecurring, recurringDate, orderId, radonOrderId, startDate, endDate, title, location, description, allDay, order, radonOrder, radonAppointmentTypeId, radonAppointmentTypeName`,
    { onFailure: reject, read: (answer) => readEvents(answer)[0] },
  );

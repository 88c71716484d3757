import { toCalendarEvent } from '@/calendar/calendarEventMappers';
import type { CalendarEvent } from '@/calendar/calendarEventModel';
import { readMoment } from '@/calendar/entryFields';
import type { OfficeEvent } from '@/calendar/events/eventRequests';
import { fetchEventsByRadonOrderId } from '@/database/tables/eventTable';
import { getEventBaseUrl } from '@/foundation/office/apiClient';
import { officeGet, reject } from '@/foundation/office/officeRequest';

/** A drop-off or a pick-up of radon equipment, as an order lists it. */
export type RadonAppointment = Pick<
  CalendarEvent,
  'id' | 'intId' | 'startDate' | 'endDate' | 'radonAppointmentTypeId'
>;

export const getRadonDetailByOrderId = (orderId: number): Promise<RadonAppointment[]> =>
  officeGet(
    'getRadonDetailByOrderId',
    (key) => `${getEventBaseUrl(key)}?$filter=radonOrderId in {${orderId}}`,
    {
      onFailure: reject,
      read: (events: OfficeEvent[]) => events.flatMap((event) => toCalendarEvent(event) ?? []),
    },
  );

/** The radon appointments in the phone's database. Those of other users may be missing there. */
export const fetchLocalRadon = async (orderId: number): Promise<RadonAppointment[]> =>
  (await fetchEventsByRadonOrderId(orderId)).map((row) => ({
    id: row.id,
    intId: row.intId ?? undefined,
    startDate: readMoment(row.startDate),
    endDate: readMoment(row.endDate),
    radonAppointmentTypeId: row.radonAppointmentTypeId ?? undefined,
  }));

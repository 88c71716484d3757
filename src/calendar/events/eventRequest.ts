/** Bodies of the requests about calendar events. What was never set is left out. */

/** A radon drop-off or pick-up of an order. */
export interface CreateRadonOrderRequestType {
  orderId: number | null;
  radonAppointmentTypeId: number | null;
  date?: string;
  startDate?: string;
  endDate?: string;
  /** UUID of the user who goes there. */
  userId?: string;
  /** 1 to 4, see `POINT_OF_CONTACT_VALUES`. */
  contactType?: number;
  contactOtherName?: string;
  contactOtherMobilePhone?: string;
  contactOtherEmail?: string;
  radonEquipmentId?: number;
}

/** An event that belongs to no order. Dates are texts "YYYY-MM-DD HH:mm:ss". */
export interface CreateOtherEventRequestType {
  /** Integer id of the user whose event it is. */
  ownerId?: number;
  title?: string;
  description?: string;
  startDate?: string;
  endDate?: string;
  /** Last day of a series. */
  recurringDate?: string | null;
  createdDate?: string;
  /** Id in `EVENT_RECURRENCE_TYPES`. */
  isRecurring?: number;
}

export interface EditOtherEventRequestType
  extends CreateOtherEventRequestType,
    Pick<
      CreateRadonOrderRequestType,
      | 'contactType'
      | 'contactOtherName'
      | 'contactOtherMobilePhone'
      | 'contactOtherEmail'
      | 'radonEquipmentId'
    > {
  /** UUID of the event. */
  eventId?: string;
  startTime?: string;
  endTime?: string;
  /** UUID of the radon event that is moved. */
  orderUUID?: string;
}

export type EventRequest = CreateOtherEventRequestType & { startDate: string; endDate: string };
export type EventEdit = EventRequest & EditOtherEventRequestType & { eventId: string };

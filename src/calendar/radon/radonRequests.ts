import type { CreateRadonOrderRequestType, EditOtherEventRequestType } from '@/calendar/events/eventRequest';
import type { EventAnswer } from '@/calendar/events/eventRequests';
import { RADON_OTHER_INFO_CONTACT } from '@/foundation/constants/appConstants';
import { RADON_DROP_OFF, RADON_PICK_UP } from '@/foundation/constants/stepKeys';
import { getApiBaseUrl } from '@/foundation/office/apiClient';
import {
  nothing,
  officePost,
  officePut,
  recordUrl,
  reject,
  unchecked,
} from '@/foundation/office/officeRequest';
import { isRadonOnly } from '@/orders/drafts/appointmentType';
import type { OrderFilledData, RadonFilledData } from '@/orders/drafts/drafts';
import {
  getRadonDropOffAtInspectionTypeAvailable,
  getRadonPickupAfterInspectionTypeAvailable,
  type RadonAppointmentType,
} from './radonAppointmentTypes';
import { personOf, type RadonVisit } from './radonDraft';

/** What the office says to a new radon visit or ancillary service. */
export interface ServiceAnswer {
  /** Of a radon visit: the number of its radon record, not of its event. */
  id?: number | string;
  calendarEventId?: number;
  status?: string;
}

export const processCreateRadonOrder = (
  request: CreateRadonOrderRequestType,
): Promise<ServiceAnswer | undefined> =>
  officePost<ServiceAnswer, undefined>(
    'processCreateRadonOrder',
    (key) => `${getApiBaseUrl(key)}/radon`,
    request,
    { read: unchecked, onFailure: nothing },
  );

export const processEditRadonEvent = (request: EditOtherEventRequestType): Promise<EventAnswer> =>
  officePut(
    'processEditRadonEvent',
    (key) => recordUrl(`${getApiBaseUrl(key)}/events`, request.orderUUID),
    request,
    { read: unchecked, onFailure: reject },
  );

function timesOf(radon: RadonFilledData, visit: RadonVisit) {
  const { startTime: startDate, endTime: endDate } = radon[visit].timeSlot ?? {};
  if (!startDate || !endDate) throw new Error(`${visit} has no time`);
  return { startDate, endDate };
}

function contactOf({ RADON_OTHER_INFO: info = {} }: RadonFilledData, withTypedContact: boolean) {
  const typed = {
    contactOtherName: [info.firstName, info.lastName].filter(Boolean).join(' '),
    contactOtherMobilePhone: info.phone,
    contactOtherEmail: info.email,
  };
  return {
    ...(withTypedContact && typed),
    contactType: info.pointOfContactType,
    radonEquipmentId: info.equipment,
  };
}

const RADON_ONLY_TYPES = {
  [RADON_DROP_OFF]: getRadonDropOffAtInspectionTypeAvailable,
  [RADON_PICK_UP]: getRadonPickupAfterInspectionTypeAvailable,
};

/** Throws for a visit without a time. */
export function visitRequest(
  visit: RadonVisit,
  radon: RadonFilledData,
  order: OrderFilledData,
  types: readonly RadonAppointmentType[] | undefined,
) {
  const times = timesOf(radon, visit);
  const isTyped = radon.RADON_OTHER_INFO?.pointOfContactType === RADON_OTHER_INFO_CONTACT;
  return {
    date: times.startDate,
    ...times,
    userId: personOf(radon, visit)?.id ?? undefined,
    orderId: order.EDIT_SETTINGS?.orderIntId ?? 0,
    radonAppointmentTypeId:
      (isRadonOnly(order) ? RADON_ONLY_TYPES[visit](types)?.typeId : radon[visit].id) ?? null,
    ...contactOf(radon, visit === RADON_DROP_OFF || isTyped),
  } satisfies CreateRadonOrderRequestType;
}

/**
 * The visit's owner may be missing in the list of radon users. Then `ownerId` is sent back, so that the visit keeps its
 * owner until the user chooses another.
 */
export function visitEditRequest(radon: RadonFilledData): EditOtherEventRequestType {
  const { isPickup, orderUUID, ownerId } = radon.EDIT_SETTINGS ?? {};
  const visit = isPickup ? RADON_PICK_UP : RADON_DROP_OFF;
  return {
    ownerId: personOf(radon, visit)?.intId ?? ownerId,
    ...timesOf(radon, visit),
    orderUUID,
    ...contactOf(radon, true),
  };
}

import type { CalendarEvent } from '@/calendar/calendarEventModel';
import { RADON_OTHER_INFO_CUSTOMER } from '@/foundation/constants/appConstants';
import { RADON_DROP_OFF, RADON_PICK_UP } from '@/foundation/constants/stepKeys';
import { DATE_FORMAT, DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import type { ChosenUser, RadonFilledData } from '@/orders/drafts/drafts';
import {
  getKnownRadonTypeIds,
  getRadonDropOffTypeIds,
  getRadonPickupTypeIds,
  type RadonAppointmentType,
} from './radonAppointmentTypes';
import type { RadonEquipmentSchedule } from './radonEquipmentSchedule';

export type RadonVisit = typeof RADON_DROP_OFF | typeof RADON_PICK_UP;

/** Who makes the visit. */
export const personOf = (radon: RadonFilledData, visit: RadonVisit): ChosenUser | undefined =>
  visit === RADON_DROP_OFF
    ? radon.RADON_DROP_OFF_USER?.radonDropOffUser
    : radon.RADON_PICK_UP_USER?.radonPickUpUser;

type OtherInfo = NonNullable<RadonFilledData['RADON_OTHER_INFO']>;

/** The equipment and whom to ask at the property, with what counts as long as nothing is chosen. */
export const otherInfoOf = ({ RADON_OTHER_INFO: stored = {} }: RadonFilledData): OtherInfo => ({
  firstName: stored.firstName ?? '',
  lastName: stored.lastName ?? '',
  email: stored.email ?? '',
  phone: stored.phone ?? '',
  equipment: stored.equipment,
  pointOfContactType: stored.pointOfContactType || RADON_OTHER_INFO_CUSTOMER,
});

/** What an edit can change of its visit, as a text to be compared. */
export function visitText(radon: RadonFilledData): string {
  const visit = radon.EDIT_SETTINGS?.isPickup ? RADON_PICK_UP : RADON_DROP_OFF;
  return JSON.stringify([personOf(radon, visit)?.id, radon[visit].timeSlot, otherInfoOf(radon)]);
}

interface RadonAppointments {
  event: CalendarEvent;
  /** The pick-up of a drop-off, and the other way round. */
  partner: CalendarEvent;
  /** What is arranged for the event. */
  radon?: RadonEquipmentSchedule;
}

/** Whether the event is a drop-off or a pick-up; undefined for a type that the company does not have. */
export function radonVisit(
  { radonAppointmentTypeId: type = 0 }: CalendarEvent,
  types: readonly RadonAppointmentType[] | undefined,
): RadonVisit | undefined {
  if (getRadonDropOffTypeIds(types).includes(type)) return RADON_DROP_OFF;
  return getRadonPickupTypeIds(types).includes(type) ? RADON_PICK_UP : undefined;
}

const bookingOf = ({ startDate, endDate }: CalendarEvent, orderStep: RadonVisit) => ({
  date: startDate?.format(DATE_FORMAT),
  timeSlot: { startTime: startDate?.format(DATETIME_FORMAT), endTime: endDate?.format(DATETIME_FORMAT) },
  orderStep,
});

/** What an edit of a radon appointment starts from: both visits, with the people who make them. */
export function radonDraft(
  { event, partner, radon }: RadonAppointments,
  visit: RadonVisit,
  users: readonly ChosenUser[],
  types: readonly RadonAppointmentType[] | undefined,
): Partial<RadonFilledData> {
  const isDropoff = visit === RADON_DROP_OFF;
  const [dropOff, pickUp] = isDropoff ? [event, partner] : [partner, event];
  const ownerOf = ({ ownerId }: CalendarEvent) => users.find(({ intId }) => ownerId && intId === ownerId);
  const [firstName = '', ...lastNames] = radon?.contactOtherName?.split(' ') ?? [];
  return {
    RADON_OTHER_INFO: {
      firstName,
      lastName: lastNames.join(' '),
      email: radon?.contactOtherEmail,
      phone: radon?.contactOtherMobilePhone,
      equipment: radon?.radonEquipmentId,
      pointOfContactType: radon?.contactType,
    },
    RADON_REDIRECT_DETAIL: {
      radonEquipmentScheduleId: radon && String(radon.id),
      orderId: event.id,
      id: event.intId,
      intId: event.intId,
      radonOrderUUID: event.radonOrder?.id,
      isFuture: [event.startDate, event.radonOrder?.date].some(
        (date) => date && dayjs(date).isAfter(dayjs()),
      ),
      isKnownRadon: getKnownRadonTypeIds(types).includes(event.radonAppointmentTypeId ?? 0),
    },
    EDIT_SETTINGS: {
      ...(isDropoff ? { isDropoff } : { isPickup: true }),
      isRadon: true,
      isEdit: true,
      isCurrentScreenRecordUpdated: false,
      orderUUID: event.id,
      ownerId: event.ownerId,
    },
    RADON_DROP_OFF: bookingOf(dropOff, RADON_DROP_OFF),
    RADON_DROP_OFF_USER: { radonDropOffUser: ownerOf(dropOff) },
    RADON_PICK_UP: bookingOf(pickUp, RADON_PICK_UP),
    RADON_PICK_UP_USER: { radonPickUpUser: ownerOf(pickUp) },
  };
}

import type { MomentInput } from '@/foundation/format/dates';
import type { UnreadPart } from '@/orders/details/inspectionDetail';
import type { SentPeople } from '@/orders/drafts/chosenPeople';
import type { Fees } from '@/orders/fees/fees';
import type { FeeSummaryItem } from '@/orders/fees/priceHelpers';
import type { Fields } from '@/orders/offline/orderFields';
import type { ContactRequest, EditOrderRequestType, PersonDetails } from '@/orders/requests/orderBody';

/**
 * When an appointment begins and ends, in `DATETIME_FORMAT`. All times of a draft are texts: a date value would show
 * another hour once the device is in another time zone.
 */
export interface TimeSlot {
  startTime?: string;
  endTime?: string;
}

interface Booking {
  date?: string;
  timeSlot?: TimeSlot;
}

/** The user whom a step has chosen. */
export interface ChosenUser {
  id?: string | null;
  intId?: number;
  first?: string | null;
  last?: string | null;
  display?: string | null;
}

/** How a stored order stood when its draft was filled. */
export interface LoadedOrder {
  isScheduled: boolean;
  start?: string;
  /** What the draft would send unchanged. */
  request?: EditOrderRequestType;
  /** As in `InspectionDetail`. */
  unread?: UnreadPart[];
  hiddenServices?: string[];
  hiddenPackage?: string;
  hiddenFees?: Fees[];
  /** The saves of this draft that the office has not answered. */
  tries?: Fields[];
}

/** The state of an edit; an empty record while nothing is being edited. */
interface EditSettings {
  isEdit?: boolean;
  isCurrentScreenRecordUpdated?: boolean;
  /** The order or event being edited. */
  orderUUID?: string;
  orderIntId?: number;
  hasSignature?: boolean;
  loaded?: LoadedOrder;
  isRadon?: boolean;
  isDropoff?: boolean;
  isPickup?: boolean;
  eventId?: number;
  /** Integer id of the user whose event or radon visit it is. */
  ownerId?: number;
  /** `EDIT_SINGLE_EVENT`, `EDIT_SINGLE_EVENT_OF_SERIES` or `EDIT_SERIES`. */
  editType?: number;
  editScreenStackWithRecurrence?: boolean;
}

/** A new order as it was stored. */
export interface BookedOrder {
  id: string;
  orderId: number;
  orderDate?: string;
  duration?: number | string;
  /** The inspector's integer id when the office has answered, the UUID when the order was booked offline. */
  inspector1ID?: number | string;
  /** Of an order for radon visits alone: the drop-off, which is shown in the order's place. */
  radonAppointmentTypeId?: number | null;
  relatedEventDate?: string;
}

interface Named {
  id?: string;
  name?: string;
}

interface Titled {
  id?: string;
  title?: string;
}

interface Slot {
  timeSlot?: { startTime?: string };
}

/** Of the `PersonDetails`, a draft has only the fields that the user has changed. */
interface PersonEntry extends PersonDetails {
  /** A new person: the office has no record yet. */
  isTypedIn?: boolean;
}

export interface AgentEntry extends PersonEntry {
  id?: string;
  first?: string;
  last?: string;
  email?: string;
  phone?: string;
  sendSMS?: boolean;
}

export interface OrderFee extends Named {
  selectedAmount?: number;
  coupons?: { id?: string; applied?: boolean }[];
}

/** The part of an order's draft that `extractedData` reads. A step that was not visited yet is an empty record. */
export interface OrderSteps {
  TYPE_OF_INSPECTION: Titled;
  PROPERTY_INFO: { sqft?: string; yearBuilt?: string; salesPrice?: string };
  TYPE_OF_APPOINTMENT: { type?: string };
  BOOK_INSPECTION_TIME: Slot;
  BOOK_INSPECTION_DURATION: { duration?: number };
  PROPERTY_ADDRESS: {
    address1?: string;
    address2?: string;
    city?: string;
    zipcode?: string;
    state?: { value?: string };
    latitude?: number | string;
    longitude?: number | string;
  };
  PROPERTY_ACCESS: { alarmCode?: string; gateCode?: string; lockboxCode?: string };
  PACKAGES_AND_SERVICES: {
    selectedPackage?: (Named & { 'package-services'?: { service: Named }[] }) | null;
    selectedServices?: Named[];
  };
  PAC_COMPANY: {
    id?: string;
    name?: string;
    email?: string;
    contact?: string;
    address1?: string;
    address2?: string;
    city?: string;
    zipcode?: string;
    phone?: string;
    /** An entry of the state picker, or the state's own record for a loaded order. */
    state?: { id?: string | number; value?: string; label?: string; name?: string | null };
    /** The name was erased. */
    validation?: boolean;
  } | null;
  PAC_CLOSING_DATE: { PACClosingDate?: string };
  CUSTOMER_INFO: ContactRequest & PersonEntry & { firstName?: string; lastName?: string; phone?: string };
  AGENT_INFO: { addAgentToInspection?: string; buyer?: AgentEntry; seller?: AgentEntry };
  FOUNDATION_TYPE: Titled;
  UTILITIES_ON: Titled;
  CLIENT_PRESENT: Titled;
  OCCUPIED: Titled;
  /** `id` is null when the order has an inspector who is not in the phone's database. */
  INSPECTION_INSPECTOR: { id?: string | null };
  FEES: { orderFees?: OrderFee[] };
}

/** The draft of an inspection order: what the user has entered in each step of a create or edit flow. */
export interface OrderFilledData extends OrderSteps {
  INSPECTION_INSPECTOR: ChosenUser & { inspector1?: ChosenUser };
  PROPERTY_ADDRESS: OrderSteps['PROPERTY_ADDRESS'] & {
    state?: { label?: string; value?: string };
    isSearchAddress?: boolean;
    stateShortCode?: string;
    country?: string;
  };
  PROPERTY_ACCESS: OrderSteps['PROPERTY_ACCESS'] & { isRequiredPropertyAccessCode?: string };
  BOOK_INSPECTION_TIME: Booking & {
    isTimeOverride?: boolean | null;
    /** When the user chose the time; absent for that of a stored order. */
    chosenAt?: string;
  };
  /** `isOutdated`: the package or the services have changed, and the office has not been asked for the amounts since. */
  FEES: { orderFees?: FeeSummaryItem[]; isOutdated?: boolean };
  NOTES: { id?: string; text?: string; date?: MomentInput; user?: { display?: string } }[];
  /**
   * The UUID of a new order, set at the first submit and sent again with each retry, so that the office does not store
   * the order twice, and the requests without an answer. `booked` is set when the order is stored and only its radon visits are missing.
   */
  BOOKING?: { orderUUID?: string; tries?: Fields[]; people?: SentPeople; booked?: BookedOrder };
  /** The client or agent for whom a new order was started from another page (`takeHandOver`), as he was entered then. */
  STARTED_FOR?: ContactRequest;
  PAC_ORDER?: { isSigned?: boolean; hasPayments?: boolean };
  EDIT_SETTINGS?: EditSettings;
}

interface RadonBooking extends Booking {
  /** The radon appointment type. */
  id?: number;
  orderStep?: string;
}

export interface RadonFilledData {
  RADON_PICK_UP: RadonBooking;
  RADON_DROP_OFF: RadonBooking;
  RADON_DROP_OFF_USER?: { radonDropOffUser?: ChosenUser };
  RADON_PICK_UP_USER?: { radonPickUpUser?: ChosenUser };
  RADON_OTHER_INFO?: {
    /** 1 customer, 2 buyer's agent, 3 seller's agent, 4 the contact named here. */
    pointOfContactType?: number;
    firstName?: string;
    lastName?: string;
    email?: string;
    phone?: string;
    equipment?: number;
  };
  /** Where to go after an edit. */
  RADON_REDIRECT_DETAIL?: {
    radonEquipmentScheduleId?: string;
    /** The event's UUID. */
    orderId?: string;
    id?: number;
    intId?: number;
    radonOrderUUID?: string;
    isFuture?: boolean;
    isKnownRadon?: boolean;
  };
  EDIT_SETTINGS?: EditSettings;
}

/** An appointment that a press of the summary's button has sent. */
export interface SentAppointment {
  request: object;
  startDate: string;
  /** Fields by which its event can be found again, besides the start. */
  marks: Partial<
    Record<'orderId' | 'title' | 'radonOrderId' | 'radonAppointmentTypeId', string | number | null>
  >;
  /** Absent as long as it is unknown whether the office has it. */
  eventIntId?: number;
}
export type SentAppointments = Partial<
  Record<'service' | 'RADON_DROP_OFF' | 'RADON_PICK_UP', SentAppointment>
>;

export interface AncillaryFilledData {
  /** The integer id of the order that the service is attached to; an empty record until one is chosen. */
  ANCILLARY_ORDER: number | object;
  ANCILLARY_INSPECTOR: ChosenUser;
  ANCILLARY_DATE: Booking;
  ANCILLARY_SERVICE: { service?: string; otherService?: string };
  /** Its price. The office takes none with a service. */
  ANCILLARY_FEE?: FeeSummaryItem[];
  /** The order's draft before the user changed it. */
  LOADED_ORDER?: OrderFilledData;
  SENT?: SentAppointments;
}

/** The result of the last press of "SCHEDULE EVENT": the stored event, or the request that got no answer. */
export interface SentEvent {
  stored?: { id: string; intId?: number };
  unanswered?: { startDate: string; title?: string; ownerId?: number };
}

export interface OtherEventFilledData {
  OTHER_EVENT_DESCRIPTION: { eventName?: string; eventDescription?: string };
  OTHER_EVENT_SCHEDULES: {
    selectedDate?: string;
    startDateTime?: string;
    endDateTime?: string;
  };
  /** In an edit, a newly chosen recurrence stands in `recurrenceIdTmp` beside the event's own. */
  OTHER_EVENT_RECURRENCE: {
    recurrenceId?: number;
    recurrenceName?: string;
    recurrenceIdTmp?: number;
  };
  OTHER_EVENT_RECURRENCE_END_DATE: { recurrenceEndDate?: string };
  EDIT_SETTINGS: EditSettings;
  SENT?: SentEvent;
}

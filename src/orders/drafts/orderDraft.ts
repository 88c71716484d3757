import type { CouponRow } from '@/database/tables/company/couponTable';
import type { OrderControlRow } from '@/database/tables/company/orderControlTable';
import * as constants from '@/foundation/constants/appConstants';
import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import type { Contact, InspectionDetail } from '@/orders/details/inspectionDetail';
import { offerCoupons } from '@/orders/fees/feeList';
import { getFeesWithCoupon } from '@/orders/fees/getFeesWithCoupon';
import type { ChosenUser, LoadedOrder, OrderFilledData } from './drafts';
import type { ServiceChoice } from './serviceChoice';

/** Records that the draft needs besides the order. */
interface DraftSources {
  /** Every coupon of the company. */
  coupons: readonly CouponRow[];
  controls: readonly OrderControlRow[];
  /** The first inspector; absent when they are not in the phone's database. */
  inspector?: ChosenUser;
}

const yesOrNo = (isYes: boolean | undefined) => (isYes ? constants.YES : constants.NO);

/** An empty record stands for nothing chosen. */
const choiceOf = ({ id, name }: { id: string; name: string }) => (id ? { id, title: name } : {});

function timeOf({ date, duration = 0 }: InspectionDetail): OrderFilledData['BOOK_INSPECTION_TIME'] {
  if (!date) return {};
  const start = dayjs(date);
  const [startTime, endTime] = [start, start.add(duration, 'minute')].map((moment) =>
    moment.format(DATETIME_FORMAT),
  );
  return { date: startTime, timeSlot: { startTime, endTime } };
}

/** Of a client who is not in the phone's database, the draft has only the id. */
function customerOf({ client, clientUUID }: InspectionDetail): OrderFilledData['CUSTOMER_INFO'] {
  if (!client) return clientUUID ? { id: clientUUID } : {};
  const { id, first, last, display, email, mobilePhone, sendSMS } = client;
  return { id, first, last, display, email, mobilePhone, sendSMS: yesOrNo(sendSMS) };
}

const agentOf = (agent: Contact | undefined) =>
  agent && {
    id: agent.id,
    first: agent.first,
    last: agent.last,
    email: agent.email,
    phone: agent.mobilePhone,
    sendSMS: agent.sendSMS,
  };

/** Every fee offers every coupon; those that lower it are marked. */
const feesOf = (order: InspectionDetail, coupons: readonly CouponRow[]): OrderFilledData['FEES'] => ({
  orderFees: getFeesWithCoupon(order).map((fee) => ({
    ...fee,
    coupons: offerCoupons(coupons, fee.coupons),
  })),
});

function servicesOf({ orderPackages, orderServicesWithId }: InspectionDetail): ServiceChoice {
  const selectedPackage = orderPackages[0]?.package;
  const inPackage = new Set(selectedPackage?.['package-services'].map(({ service }) => service.id));
  return { selectedPackage, selectedServices: orderServicesWithId.filter(({ id }) => !inPackage.has(id)) };
}

/** Of several values for one question the newest counts. */
function controlsOf(rows: readonly OrderControlRow[]) {
  const sorted = [...rows].sort((one, other) => (other.id ?? 0) - (one.id ?? 0));
  const newestOf = (name: string) =>
    sorted.find(({ control }) => control === name)?.value?.trim() || undefined;
  const answerOf = (name: string) => {
    const title = newestOf(name);
    if (title !== constants.YES && title !== constants.NO) return {};
    return { id: title === constants.YES ? '1' : '0', title };
  };
  return {
    PROPERTY_ACCESS: {
      gateCode: newestOf(constants.GATE_CODE_CONTROL),
      alarmCode: newestOf(constants.ALARM_CODE_CONTROL),
      lockboxCode: newestOf(constants.LOCKBOX_CODE_CONTROL),
      isRequiredPropertyAccessCode: constants.YES,
    },
    OCCUPIED: answerOf(constants.OCCUPIED_CONTROL),
    CLIENT_PRESENT: answerOf(constants.CLIENT_ATTENDING_CONTROL),
    UTILITIES_ON: answerOf(constants.UTILITY_CONTROL),
  };
}

/** An `id` of null keeps the order's inspector. */
const inspectorOf = (
  { inspector1id: intId, inspector1DisplayName: display }: InspectionDetail,
  user: ChosenUser | undefined,
): OrderFilledData['INSPECTION_INSPECTOR'] => ({
  id: user?.id ?? null,
  inspector1: user ?? (intId ? { intId, display } : undefined),
});

const loadedOf = ({ scheduledDate, date, ...order }: InspectionDetail): LoadedOrder => ({
  isScheduled: Boolean(scheduledDate),
  start: date ? dayjs(date).format(DATETIME_FORMAT) : undefined,
  unread: order.unread,
  hiddenServices: order.hiddenServices,
  hiddenPackage: order.hiddenPackage,
  hiddenFees: order.hiddenFees,
});

/** The steps of an edit, filled from the order. The pay-at-close steps are filled by `readOrderDraft`. */
export function orderDraft(order: InspectionDetail, { coupons, controls, inspector }: DraftSources) {
  const { buyersAgent, sellersAgent, stateObj, salesPrice } = order;
  const answers = controlsOf(controls);
  return {
    EDIT_SETTINGS: {
      isEdit: true,
      isCurrentScreenRecordUpdated: false,
      orderUUID: order.id,
      hasSignature: order.hasSignature,
      loaded: loadedOf(order),
    },
    INSPECTION_INSPECTOR: inspectorOf(order, inspector),
    TYPE_OF_INSPECTION: choiceOf(order.orderType),
    PROPERTY_INFO: {
      sqft: order.squareFeet,
      yearBuilt: order.yearBuilt,
      salesPrice: salesPrice ? `$${salesPrice}` : undefined,
    },
    FOUNDATION_TYPE: choiceOf(order.foundationType),
    PROPERTY_ADDRESS: {
      address1: order.addressLine1,
      address2: order.addressLine2,
      city: order.city,
      state: { label: stateObj.name, value: stateObj.id },
      zipcode: order.zip,
    },
    BOOK_INSPECTION_DURATION: { duration: order.duration },
    BOOK_INSPECTION_TIME: timeOf(order),
    CUSTOMER_INFO: customerOf(order),
    NOTES: order.notes.map(({ id, text, date, userDisplayName = '' }) => ({
      id: String(id),
      text,
      date,
      user: { display: userDisplayName },
    })),
    FEES: feesOf(order, coupons),
    AGENT_INFO: {
      buyer: agentOf(buyersAgent),
      seller: agentOf(sellersAgent),
      addAgentToInspection: yesOrNo(Boolean(buyersAgent || sellersAgent)),
    },
    PACKAGES_AND_SERVICES: servicesOf(order),
    ...answers,
  } satisfies Partial<OrderFilledData>;
}

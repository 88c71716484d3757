import { PAC_SERVICE_NAME, RADON_ONLY, YES } from '@/foundation/constants/appConstants';
import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs, type MomentInput } from '@/foundation/format/dates';
import { readPrice, removeSpecialCharacterAndGetNumber } from '@/foundation/format/numbers';
import { getUserId } from '@/foundation/storage/sessionGetters';
import type {
  ContactRequest,
  CouponRequest,
  CreateOrderRequestType,
  EditOrderRequestType,
  FeeRequest,
} from '@/orders/requests/orderBody';
import { FURTHER_PHONES, filledFields } from '@/orders/requests/requestFields';
import type { AgentEntry, OrderFee, OrderSteps } from './drafts';

const asText = (moment: MomentInput) => dayjs(moment).format(DATETIME_FORMAT);

/** Copies the values that are not empty into `target`. */
function setWhereGiven<T extends object>(target: T, values: { [K in keyof T]?: T[K] | null }) {
  for (const [key, value] of Object.entries(values)) if (value) Object.assign(target, { [key]: value });
}

function servicesOf({ selectedPackage, selectedServices = [] }: OrderSteps['PACKAGES_AND_SERVICES']) {
  const inPackage = selectedPackage?.['package-services']?.map(({ service }) => service) ?? [];
  const ids = [...selectedServices, ...inPackage].map(({ id }) => id as string);
  return ids.length ? ids : undefined;
}

// Some steps name a client's fields in another way.
const CLIENT_FIELDS: Record<string, string> = { firstName: 'first', lastName: 'last', phone: 'mobilePhone' };

/** The display name is only shown: the office makes it anew from the names. */
function clientOf({ isTypedIn: _, display: __, ...customer }: OrderSteps['CUSTOMER_INFO']) {
  const fields = Object.entries(customer).map(([name, value]) => [CLIENT_FIELDS[name] ?? name, value]);
  const client: ContactRequest = Object.fromEntries(fields);
  // A removed client leaves empty texts behind.
  return client.id || client.first || client.last ? client : undefined;
}

function agentOf(entry: AgentEntry | undefined): ContactRequest | null {
  if (!entry?.first && !entry?.id) return null;
  const first = entry.first || '';
  const last = entry.last || '';
  return {
    id: entry.id || '',
    first,
    last,
    // Of an agent chosen from the list only the id is sent. A blank would replace the office's display name.
    display: `${first} ${last}`.trim(),
    email: entry.email || '',
    mobilePhone: entry.phone || '',
    ...filledFields(entry, FURTHER_PHONES),
    // The office keeps the flag of a known agent when the request names none.
    sendSMS: entry.id ? entry.sendSMS : entry.sendSMS || false,
  };
}

const feeOf = ({ id, name, selectedAmount }: OrderFee): FeeRequest => ({
  id: id || '',
  name: name || '',
  price: selectedAmount || 0,
  warning: false,
});

const couponsOf = (fee: OrderFee): CouponRequest[] =>
  (fee.coupons ?? []).flatMap(({ id, applied }) =>
    applied && id && fee.id ? [{ cid: id, cdfid: fee.id }] : [],
  );

const isEdit = (request: CreateOrderRequestType) => 'orderUUID' in request && Boolean(request.orderUUID);

/** Undefined leaves the order's inspector as it is: in an edit without a chosen inspector, or with an unknown one. */
function inspectorOf(request: CreateOrderRequestType, { id }: { id?: string | null }, userId: string) {
  if (id) return id;
  return id === null || isEdit(request) ? undefined : userId;
}

/** In minutes. An order for radon visits alone has none: with one, the office would book an inspection, too. */
function durationOf(request: CreateOrderRequestType, order: OrderSteps): number {
  const { duration } = order.BOOK_INSPECTION_DURATION;
  const isForRadon = isEdit(request) ? duration === 0 : order.TYPE_OF_APPOINTMENT.type === RADON_ONLY.id;
  return isForRadon ? 0 : duration || 60;
}

/** Fills an order request from the draft of a create or edit flow. */
export async function extractedData(
  request: CreateOrderRequestType | EditOrderRequestType,
  order: OrderSteps,
  fees: OrderFee[] | null | undefined,
  scheduled = true,
): Promise<void> {
  const userId = await getUserId();
  const now = asText(undefined);
  const start = order.BOOK_INSPECTION_TIME.timeSlot?.startTime;
  const { PROPERTY_INFO: property, PROPERTY_ADDRESS: address, PACKAGES_AND_SERVICES: chosen } = order;

  Object.assign(request, {
    rwSync: 0,
    squareFeet: removeSpecialCharacterAndGetNumber(property.sqft) || 0,
    yearBuilt: property.yearBuilt || '',
    date: start ? asText(start) : now,
    duration: durationOf(request, order),
    packageId: chosen.selectedPackage?.id,
    servicesId: servicesOf(chosen),
    client: clientOf(order.CUSTOMER_INFO),
    foundationTypeId: typeof order.FOUNDATION_TYPE.title === 'string' ? order.FOUNDATION_TYPE.id : '0',
    createdDate: now,
    scheduledDate: scheduled ? now : '',
    createdById: userId,
    inspector1Id: inspectorOf(request, order.INSPECTION_INSPECTOR, userId),
    isInProgress: scheduled ? 0 : 1,
  } satisfies Partial<CreateOrderRequestType>);

  setWhereGiven(request, {
    orderTypeId: order.TYPE_OF_INSPECTION.id,
    addressLine1: address.address1,
    addressLine2: address.address2,
    city: address.city,
    zip: address.zipcode,
    state: address.state?.value,
    latitude: address.latitude,
    longitude: address.longitude,
    alarmCode: order.PROPERTY_ACCESS.alarmCode,
    gateCode: order.PROPERTY_ACCESS.gateCode,
    lockboxCode: order.PROPERTY_ACCESS.lockboxCode,
    utilitiesOn: order.UTILITIES_ON.title,
    clientAttending: order.CLIENT_PRESENT.title,
    occupied: order.OCCUPIED.title,
  });
  if (property.salesPrice) request.salesPrice = readPrice(property.salesPrice);

  if (order.AGENT_INFO.addAgentToInspection === YES) {
    request.buyersAgent = agentOf(order.AGENT_INFO.buyer);
    request.sellersAgent = agentOf(order.AGENT_INFO.seller);
  }

  if (chosen.selectedServices?.some(({ name }) => name === PAC_SERVICE_NAME)) {
    const company = order.PAC_COMPANY;
    const closingDate = order.PAC_CLOSING_DATE.PACClosingDate;
    Object.assign(request, {
      titleId: company?.id,
      titleName: company?.name,
      titleEmail: company?.email,
      titleContact: company?.contact,
      titleAddress1: company?.address1,
      titleAddress2: company?.address2,
      titleCity: company?.city,
      titleZip: company?.zipcode,
      titlePhone: company?.phone,
      titleStateId: company?.state?.id,
      closingDate: closingDate ? asText(closingDate) : '',
    } satisfies Partial<CreateOrderRequestType>);
  }

  const charged = scheduled
    ? (fees ?? []).filter(({ selectedAmount }) => selectedAmount !== 0)
    : (order.FEES.orderFees ?? []);
  request.fees = charged.map(feeOf);
  request.coupons = charged.flatMap(couponsOf);
}

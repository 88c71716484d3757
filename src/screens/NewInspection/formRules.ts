import { outdatedTime } from '@/calendar/timeSlots/bookingTime';
import * as keys from '@/foundation/constants/stepKeys';
import { NOT_APPLICABLE_STRING } from '@/foundation/constants/texts';
import { LANDING_PAGE_DATE_FORMAT, SHORT_TIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { formatAddress } from '@/foundation/format/formatters';
import type { OrderFilledData, TimeSlot } from '@/orders/drafts/drafts';
import { serviceNames } from '@/orders/drafts/serviceChoice';
import { nameOf } from '@/people/personValues';
import { type ContactFields, completed, isSomebody, roles } from '@/screens/OrderSteps/People/orderPeople';
import type { Person } from '@/store/records';

type OrderPeople = Record<keyof typeof roles, ContactFields>;

export const peopleOf = (
  order: OrderFilledData,
  clients: readonly Person[],
  agents: readonly Person[],
): OrderPeople => ({
  client: completed(roles.client.read(order), clients),
  buyer: completed(roles.buyer.read(order), agents),
  seller: completed(roles.seller.read(order), agents),
});

/** "N/A" for a person who is not in the phone's list. */
export const shownName = (contact: ContactFields): string => nameOf(contact) || NOT_APPLICABLE_STRING;

/** Whether the footer's button is enabled. */
export const canSubmit = (
  { BOOK_INSPECTION_TIME: { date, timeSlot } }: OrderFilledData,
  { client, buyer, seller }: OrderPeople,
): boolean =>
  Boolean(date && timeSlot && (client.first || client.id)) ||
  [buyer, seller].some(({ first, last }) => Boolean(first && last));

/** What a new order still lacks; undefined when it can be sent. */
export function missingText(order: OrderFilledData, people: OrderPeople): string | undefined {
  const isNamed = Object.values(people).some(isSomebody);
  if (order.BOOK_INSPECTION_TIME.date)
    return isNamed ? outdatedTime(order) : 'Client/Agent information required';
  return isNamed
    ? 'Inspection date time required'
    : 'Inspection date time and Client/Agent information is required';
}

const counted = (count: number, unit: string) =>
  count > 0 ? [`${count} ${unit}${count > 1 ? 's' : ''}`] : [];

/** "9:00 am - 10:30 am (1 hour and 30 minutes)" */
function timeText({ startTime, endTime }: TimeSlot, minutes: number): string {
  const times = [startTime, endTime].map((time) => dayjs(time).format(SHORT_TIME_FORMAT)).join(' - ');
  const length = [...counted(Math.floor(minutes / 60), 'hour'), ...counted(minutes % 60, 'minute')];
  return `${times} (${length.join(' and ')})`;
}

/** A row without a value shows "---". */
type Row = readonly [label: string, value?: string | null];

interface Content {
  rows: Row[];
  isEmpty: boolean;
}

const BLANK: Row = [''];
const EMPTY: Content = { rows: [BLANK], isEmpty: true };
const filled = (rows: Row[]): Content => ({ rows: rows.filter(([, value]) => value), isEmpty: false });

function address({ PROPERTY_ADDRESS: { address1, address2, city, zipcode, state } }: OrderFilledData) {
  const text = formatAddress(address1, address2, city, zipcode, state?.label);
  return text ? filled([['Address', text]]) : EMPTY;
}

function property({ PROPERTY_INFO: info, PROPERTY_ACCESS: access, ...order }: OrderFilledData): Content {
  if (Object.keys(info).length === 0) return { ...EMPTY, isEmpty: !order.FOUNDATION_TYPE.title };
  return filled([
    ['Inspection Type', order.TYPE_OF_INSPECTION.title],
    ['Year Built', info.yearBuilt],
    ['Square Footage', info.sqft],
    ['Sales Price', info.salesPrice],
    ['Gate', access.gateCode],
    ['Alarm', access.alarmCode],
    ['LAccess Code', access.lockboxCode],
    ['Foundation Type', order.FOUNDATION_TYPE.title],
    ['Utilities On', order.UTILITIES_ON.title],
    ['Client Attending', order.CLIENT_PRESENT.title],
    ['Occupied', order.OCCUPIED.title],
  ]);
}

function named(people: Record<string, ContactFields>): Content {
  const present = Object.entries(people).filter(([, contact]) => isSomebody(contact));
  return present.length > 0 ? filled(present.map(([label, contact]) => [label, shownName(contact)])) : EMPTY;
}

function services({ PACKAGES_AND_SERVICES: chosen }: OrderFilledData): Content {
  const { included, extra } = serviceNames(chosen);
  const names = [...included, ...extra];
  const { rows } = filled([
    ['Package', chosen.selectedPackage?.name],
    ...names.map((name): Row => ['Service', name]),
  ]);
  return names.length > 0 ? { rows, isEmpty: false } : { rows: [...rows, BLANK], isEmpty: true };
}

function time({
  BOOK_INSPECTION_TIME: { date, timeSlot },
  INSPECTION_INSPECTOR: inspector,
  ...order
}: OrderFilledData): Content {
  const minutes = Number(order.BOOK_INSPECTION_DURATION.duration);
  if (!(minutes > 0)) return EMPTY;
  const { rows } = filled([
    ['Date', date ? dayjs(date).format(LANDING_PAGE_DATE_FORMAT) : ''],
    ['Time', timeSlot?.startTime ? timeText(timeSlot, minutes) : ''],
  ]);
  return { rows: [...rows, ['Inspector', (inspector.inspector1 ?? inspector).display]], isEmpty: false };
}

/** The boxes of the page, except the last one with the fees. */
export const boxesOf = (order: OrderFilledData, { client, buyer, seller }: OrderPeople) =>
  [
    { section: keys.PROPERTY_ADDRESS, title: 'Property Address', ...address(order) },
    { section: keys.PROPERTY_INFO, title: 'Property Info', ...property(order) },
    { section: keys.CUSTOMER_INFO, title: 'Client', ...named({ Primary: client }) },
    { section: keys.AGENT_INFO, title: 'Agent', ...named({ 'Buyer’s': buyer, 'Seller’s': seller }) },
    { section: keys.PACKAGES_AND_SERVICES, title: 'Package & Services', ...services(order) },
    { section: keys.APPOINTMENT_DATE_TIME, title: 'Inspector, Date & Time', ...time(order) },
  ] as const;

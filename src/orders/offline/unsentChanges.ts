/**
 * The office retires services, packages, fees and coupons while changes that name them wait on a phone, and refuses
 * others for reasons of its own. What can't be sent is noted here in words, until the user has seen it and decided.
 */
import { db, type Tx } from '@/database/db';
import { fetchPackageById } from '@/database/tables/company/packageTable';
import { fetchServiceById } from '@/database/tables/company/serviceTable';
import { unsentChanges as table } from '@/database/tables/orders/unsentChangesTable';
import { LAST_SYNC_DATE_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { currencyFormatter, formatAddress } from '@/foundation/format/formatters';
import type { InspectionDetail, NamedService } from '@/orders/details/inspectionDetail';
import { offlineOrderDetails } from '@/orders/details/offlineOrderDetails';
import { ONLY_AT_OFFICE } from '@/orders/outcome';
import type { ContactRequest, EditOrderRequestType } from '@/orders/requests/orderBody';
import { TITLE_FIELDS } from '@/orders/requests/requestFields';
import type { FieldName } from './editBase';

export interface UnsentChanges {
  orderUUID: string;
  /** The order's address and time. */
  order: string;
  /** The whole change waits. */
  waiting?: {
    /** Whether the office has never seen the order. */
    isBooking: boolean;
    /** Retired services and packages that the change names. Empty when it is the order at the office that has one. */
    retired: NamedService[];
    /** The office's words, when it has refused the change for another reason. It may take it at a later sync. */
    refusal?: string;
    /** What the user has changed, a line each. */
    values: string[];
  };
  /** The fees and coupons without which the rest was sent. */
  leftOut?: string[];
  /** The user has seen it and keeps it. */
  isSeen?: boolean;
}

const addressOf = ({ addressLine1, addressLine2, city, zip, state }: InspectionDetail) =>
  formatAddress(addressLine1, addressLine2, city, zip, state);
const shownDate = (date?: string) => (date ? dayjs(date).format(LAST_SYNC_DATE_FORMAT) : '');

function personText(person: ContactRequest | null | undefined): string {
  const { id: _, display: __, sendSMS: ___, first, last, ...others } = person ?? {};
  return [[first, last].filter(Boolean).join(' '), ...Object.values(others)].filter(Boolean).join(', ');
}

const feeTexts = ({ orderFees, orderCoupons }: InspectionDetail): string[] => [
  ...orderFees.flatMap(({ name, price }) => (price ? `${name} ${currencyFormatter(price)}` : [])),
  ...orderCoupons.flatMap(({ coupon }) => coupon.map(({ name }) => name)),
];

type Value = (order: InspectionDetail, request: EditOrderRequestType) => unknown;
/** What the user calls each field, and its value as it is on the phone. */
const SHOWN: Record<FieldName, [label: string, value: Value]> = {
  orderTypeId: ['Type of Inspection', ({ orderTypeName }) => orderTypeName],
  foundationTypeId: ['Foundation Type', ({ foundationType }) => foundationType.name],
  squareFeet: ['Square Feet', ({ squareFeet }) => squareFeet],
  yearBuilt: ['Year Built', ({ yearBuilt }) => yearBuilt],
  salesPrice: ['Sales Price', ({ salesPrice }) => currencyFormatter(salesPrice)],
  date: ['Date', ({ date }) => shownDate(date)],
  duration: ['Duration', ({ duration }) => `${duration ?? 0} minutes`],
  inspector1Id: ['Inspector', ({ inspector1DisplayName }) => inspector1DisplayName],
  closingDate: ['Closing Date', (_, { closingDate }) => shownDate(closingDate)],
  gateCode: ['Gate Code', (_, { gateCode }) => gateCode],
  alarmCode: ['Alarm Code', (_, { alarmCode }) => alarmCode],
  lockboxCode: ['Lockbox Code', (_, { lockboxCode }) => lockboxCode],
  utilitiesOn: ['Utilities On', (_, { utilitiesOn }) => utilitiesOn],
  clientAttending: ['Client Attending', (_, { clientAttending }) => clientAttending],
  occupied: ['Occupied', (_, { occupied }) => occupied],
  address: ['Address', addressOf],
  titleCompany: [
    'Title Company',
    (_, request) => {
      const fields = TITLE_FIELDS.filter((field) => field !== 'titleId' && field !== 'titleStateId');
      return fields.flatMap((field) => request[field] || []).join(', ');
    },
  ],
  client: ['Customer', (_, { client }) => personText(client)],
  buyersAgent: ['Buyer’s Agent', (_, { buyersAgent }) => personText(buyersAgent)],
  sellersAgent: ['Seller’s Agent', (_, { sellersAgent }) => personText(sellersAgent)],
  schedule: ['Scheduled', ({ scheduledDate }) => (scheduledDate ? 'Yes' : 'No')],
  services: [
    'Packages & Services',
    ({ orderPackages, orderServices }) =>
      [...orderPackages.map((chosen) => chosen.package?.name), ...orderServices].filter(Boolean).join(', '),
  ],
  fees: ['Fees', (order) => feeTexts(order).join(', ')],
};

export const readUnsentChanges = async (orderUUID: string, tx?: Tx): Promise<UnsentChanges | undefined> =>
  (await table.fetch(orderUUID, tx))[0] as UnsentChanges | undefined;

export const allUnsentChanges = (): Promise<UnsentChanges[]> => table.all() as Promise<UnsentChanges[]>;

/** Adds to what is noted of the order. An undefined part is taken off; without any the note goes. */
export async function noteUnsent(
  orderUUID: string,
  change: Partial<Pick<UnsentChanges, 'waiting' | 'leftOut' | 'isSeen'>>,
  tx: Tx,
): Promise<void> {
  const before = await readUnsentChanges(orderUUID, tx);
  const { waiting, leftOut, isSeen } = { ...before, ...change };
  if (!waiting && !leftOut) return table.remove(orderUUID, tx);
  const [detail] = await offlineOrderDetails([orderUUID], tx);
  const order = detail ? `${addressOf(detail)}\n${shownDate(detail.date)}` : (before?.order ?? '');
  await table.store(orderUUID, { orderUUID, order, waiting, leftOut, isSeen } satisfies UnsentChanges, tx);
}

/** The office may have taken a later try, whose answer is missing: what it said of an earlier one no longer holds. */
export const forgetRefusal = (orderUUID: string): Promise<void> =>
  db.writeTransaction(async (tx) => {
    const { waiting } = (await readUnsentChanges(orderUUID, tx)) ?? {};
    if (waiting?.refusal) await noteUnsent(orderUUID, { waiting: undefined }, tx);
  });

/** The user has seen the note. What was left out is told once. */
export const keepUnsent = (orderUUID: string): Promise<void> =>
  db.writeTransaction((tx) => noteUnsent(orderUUID, { leftOut: undefined, isSeen: true }, tx));

type Waiting = NonNullable<UnsentChanges['waiting']>;

/** Whether an edit of the order can make the change acceptable. If not, the order itself can't be changed by the app. */
export const canBeMended = ({ retired, refusal }: Waiting): boolean => retired.length > 0 || Boolean(refusal);

/** Why a change waits, and what the user can do. */
export function reasonOf({ retired, refusal }: Waiting): string {
  if (refusal)
    return `The office refused what you entered:\n“${refusal}”\nPlease correct the order, or ask the office.`;
  if (retired.length === 0) return ONLY_AT_OFFICE;
  const texts = retired.map(({ name }) => (name ? `“${name}”` : 'one of the services'));
  return `The office no longer offers ${texts.join(' and ')}. Please choose other services or another package, or leave it out.`;
}

/** Services and packages by their UUIDs. The phone's tables lose a retired one with the next pull; the note keeps its name. */
export async function namesOf(uuids: readonly string[], orderUUID: string, tx: Tx): Promise<NamedService[]> {
  const noted = (await readUnsentChanges(orderUUID, tx))?.waiting?.retired ?? [];
  const nameOf = async (uuid: string) => {
    const [found] = [...(await fetchServiceById(uuid, tx)), ...(await fetchPackageById(uuid, tx))];
    return found?.name ?? noted.find(({ id }) => id === uuid)?.name ?? '';
  };
  const named: NamedService[] = [];
  for (const id of uuids) named.push({ id, name: await nameOf(id) });
  return named;
}

/** The phone's values of these fields, as the user knows them. */
export async function describeFields(
  fields: readonly FieldName[],
  request: EditOrderRequestType,
  tx: Tx,
): Promise<string[]> {
  const [order] = await offlineOrderDetails([request.orderUUID], tx);
  if (!order) return [];
  return fields.map((field) => {
    const [label, value] = SHOWN[field];
    return `${label}: ${value(order, request) || 'removed'}`;
  });
}

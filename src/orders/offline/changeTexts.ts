/** Changes of orders in words: what the user has entered, where, and why it waits. */
import type { Tx } from '@/database/db';
import * as tables from '@/database/schema';
import { LAST_SYNC_DATE_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { formatAddress, showNegativePriceFormat } from '@/foundation/format/formatters';
import { getCurrencyLabel } from '@/foundation/storage/sessionGetters';
import type { NamedService } from '@/orders/details/inspectionDetail';
import { offlineOrderDetails } from '@/orders/details/offlineOrderDetails';
import { ONLY_AT_OFFICE } from '@/orders/outcome';
import type { ContactRequest } from '@/orders/requests/orderBody';
import { TITLE_FIELDS } from '@/orders/requests/requestFields';
import { type FieldName, PEOPLE, type Values, valuesAfter } from './orderFields';
import { notePeople } from './sharedPeople';
import { type Change, entered, type WaitingOrder } from './waitingOrder';

const shownDate = (date?: string) => (date ? dayjs(date).format(LAST_SYNC_DATE_FORMAT) : '');

function personText(person: ContactRequest | null | undefined): string {
  const { id: _, display: __, sendSMS: ___, first, last, ...others } = person ?? {};
  return [[first, last].filter(Boolean).join(' '), ...Object.values(others)].filter(Boolean).join(', ');
}

type Names = Record<string, string>;

/** Of one who was chosen from a list, `person` has only the UUID and what was changed. */
const personLine = (person: ContactRequest | null | undefined, names: Names) =>
  [!(person?.first || person?.last) && names[person?.id ?? ''], personText(person)]
    .filter(Boolean)
    .join(', ');

/** What the user calls each field, and the value that he has entered. */
const SHOWN: Record<
  FieldName,
  [label: string, text: (values: Values, names: Names, currency: string) => unknown]
> = {
  orderTypeId: ['Type of Inspection', ({ orderTypeId = '' }, names) => names[orderTypeId]],
  foundationTypeId: ['Foundation Type', ({ foundationTypeId = '' }, names) => names[foundationTypeId]],
  squareFeet: ['Square Feet', ({ squareFeet }) => squareFeet],
  yearBuilt: ['Year Built', ({ yearBuilt }) => yearBuilt],
  salesPrice: [
    'Sales Price',
    ({ salesPrice }, _, currency) => salesPrice && showNegativePriceFormat(salesPrice, currency),
  ],
  date: ['Date', ({ date }) => shownDate(date)],
  duration: ['Duration', ({ duration }) => `${duration ?? 0} minutes`],
  inspector1Id: ['Inspector', ({ inspector1Id = '' }, names) => names[inspector1Id]],
  closingDate: ['Closing Date', ({ closingDate }) => shownDate(closingDate)],
  gateCode: ['Gate Code', ({ gateCode }) => gateCode],
  alarmCode: ['Alarm Code', ({ alarmCode }) => alarmCode],
  lockboxCode: ['Lockbox Code', ({ lockboxCode }) => lockboxCode],
  utilitiesOn: ['Utilities On', ({ utilitiesOn }) => utilitiesOn],
  clientAttending: ['Client Attending', ({ clientAttending }) => clientAttending],
  occupied: ['Occupied', ({ occupied }) => occupied],
  address: [
    'Address',
    ({ addressLine1, addressLine2, city, zip, state = '' }, names) =>
      formatAddress(addressLine1, addressLine2, city, zip, names[state]),
  ],
  titleCompany: [
    'Title Company',
    (values) => {
      const fields = TITLE_FIELDS.filter((field) => field !== 'titleId' && field !== 'titleStateId');
      return fields.flatMap((field) => values[field] || []).join(', ');
    },
  ],
  client: ['Customer', ({ client }, names) => personLine(client, names)],
  buyersAgent: ['Buyer’s Agent', ({ buyersAgent }, names) => personLine(buyersAgent, names)],
  sellersAgent: ['Seller’s Agent', ({ sellersAgent }, names) => personLine(sellersAgent, names)],
  schedule: ['Scheduled', ({ scheduledDate }) => (scheduledDate ? 'Yes' : 'No')],
  services: [
    'Packages & Services',
    ({ packageId = '', servicesId = [] }, names) =>
      [...new Set([packageId, ...servicesId].map((uuid) => names[uuid]))].filter(Boolean).join(', '),
  ],
  fees: [
    'Fees',
    ({ fees = [], coupons = [] }, names, currency) =>
      [
        ...fees.flatMap(({ id, name, price }) =>
          price ? `${name || names[id] || 'Fee'} ${showNegativePriceFormat(price, currency)}` : [],
        ),
        ...coupons.map(({ cid }) => names[cid] || 'Coupon'),
      ].join(', '),
  ],
};

const isNothing = (value: unknown) => !value || value === '0' || (Array.isArray(value) && value.length === 0);

/** What the user has entered, a line for each field. The phone can't name all that it refers to. */
export async function describe({
  changes,
  names,
}: Pick<WaitingOrder, 'changes' | 'names'>): Promise<string[]> {
  const currency = await getCurrencyLabel();
  return (Object.entries(changes) as [FieldName, Change][]).map(([name, { before = {}, after }]) => {
    const [label, text] = SHOWN[name];
    const values = valuesAfter(name, after, before);
    const unnamed = Object.values(values).every(isNothing) ? 'removed' : 'changed';
    return `${label}: ${text(values, names, currency) || unnamed}`;
  });
}

/** The records to which an order's fields refer. */
const REFERENCES = [
  tables.TABLE_ORDER_TYPE,
  tables.TABLE_FOUNDATION_TYPE,
  tables.TABLE_STATE,
  tables.TABLE_SERVICE,
  tables.TABLE_PACKAGE,
  tables.TABLE_FEE,
  tables.TABLE_COUPON,
];
const NAMES = [
  ...[tables.TABLE_USER, tables.TABLE_AGENT, tables.TABLE_CLIENT].map(
    (table) => `SELECT id, display AS name FROM ${table}`,
  ),
  ...REFERENCES.map((table) => `SELECT id, name FROM ${table}`),
].join(' UNION ALL ');

const idsIn = (values: Values): unknown[] => [
  ...PEOPLE.map((person) => values[person]?.id),
  ...[values.orderTypeId, values.foundationTypeId, values.inspector1Id, values.state, values.packageId],
  ...(values.servicesId ?? []),
  ...(values.fees ?? []).map(({ id }) => id),
  ...(values.coupons ?? []).map(({ cid }) => cid),
];

/** The record with the names of what its changes refer to, and with its people, as long as the phone has them. */
export async function nameRecords(record: WaitingOrder, tx: Tx): Promise<WaitingOrder> {
  const ids = Object.values(entered(record)).flatMap(idsIn).filter(Boolean);
  const { rows } = await tx.run(
    `SELECT id, name FROM (${NAMES}) WHERE id IN (SELECT value FROM json_each(?))`,
    [JSON.stringify(ids)],
  );
  const found = Object.fromEntries(rows.map(({ id, name }) => [id, name ?? '']));
  return { ...record, names: { ...record.names, ...found }, people: await notePeople(record, tx) };
}

type Details = Awaited<ReturnType<typeof offlineOrderDetails>>[number];
export const textOfOrder = ({ addressLine1, addressLine2, city, zip, state, date }: Details): string =>
  `${formatAddress(addressLine1, addressLine2, city, zip, state)}\n${shownDate(date)}`.trim();

/** What an order is called where the user reads of it. */
export async function orderTextOf(orderUUID: string): Promise<string> {
  const [order] = await offlineOrderDetails([orderUUID]);
  return order ? textOfOrder(order) : '';
}

/** Why the office does not take a change. */
export interface HeldReason {
  /** Retired services and packages that the change names. Empty when it is the order at the office that has one. */
  retired: NamedService[];
  /** The office's words, when it has refused the change for another reason. It may take it at a later sync. */
  refusal?: string;
  /** The office fails to save the order, and may have part of it. */
  isFailing?: boolean;
}

/** Why a change waits, and what the user can do. */
export function reasonOf({ retired, refusal, isFailing }: HeldReason): string {
  if (refusal)
    return `The office refused what you entered:\n“${refusal}”\nPlease correct the order, or ask the office.`;
  if (isFailing)
    return 'The office has not been able to save this order for more than a day, and may have part of it. It is tried again at every sync. Please ask the office.';
  if (retired.length === 0) return ONLY_AT_OFFICE;
  const texts = retired.map(({ name }) => (name ? `“${name}”` : 'one of the services'));
  return `The office no longer offers ${texts.join(' and ')}. Please choose other services or another package, or leave it out.`;
}

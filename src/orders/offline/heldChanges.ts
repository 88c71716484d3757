/**
 * Changes that the office does not take: it has retired the services that they name, refuses them for reasons of its
 * own, or fails to save them. What the user reads of them, and what he decides.
 */
import { db, type Tx } from '@/database/db';
import * as tables from '@/database/schema';
import { fetchSyncById } from '@/database/tables/syncTable';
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
import { showWaiting } from './orderRows';
import { notePeople } from './sharedPeople';
import {
  allWaitingOrders,
  type Change,
  type Changes,
  endRecord,
  entered,
  readWaitingOrder,
  storeWaitingOrder,
  type WaitingOrder,
  withoutRetired,
} from './waitingOrder';

export interface HeldChanges {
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
    /** The office fails to save the order, and may have part of it. */
    isFailing?: boolean;
    /** What the user has changed, a line each. */
    values: string[];
  };
  /** The fees and coupons without which the rest was sent. */
  leftOut?: string[];
  /** What was typed of people whom the office has replaced in the order since. */
  replaced?: string[];
  /** The user has seen it and keeps it. */
  isSeen?: boolean;
}

const shownDate = (date?: string) => (date ? dayjs(date).format(LAST_SYNC_DATE_FORMAT) : '');

function personText(person: ContactRequest | null | undefined): string {
  const { id: _, display: __, sendSMS: ___, first, last, ...others } = person ?? {};
  return [[first, last].filter(Boolean).join(' '), ...Object.values(others)].filter(Boolean).join(', ');
}

type Names = Record<string, string>;

/** Of one who was chosen from a list, `person` has only the UUID and what was changed. */
const nameOf = (person: ContactRequest | null | undefined, names: Names) =>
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
  client: ['Customer', ({ client }, names) => nameOf(client, names)],
  buyersAgent: ['Buyer’s Agent', ({ buyersAgent }, names) => nameOf(buyersAgent, names)],
  sellersAgent: ['Seller’s Agent', ({ sellersAgent }, names) => nameOf(sellersAgent, names)],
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

const describeAll = async (all: readonly Changes[], names: Names): Promise<string[]> =>
  (await Promise.all(all.map((changes) => describe({ changes, names })))).flat();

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

/** One failure may pass by itself. */
const FAILS_AFTER_HOURS = 24;

async function waitingOf(record: WaitingOrder): Promise<HeldChanges['waiting']> {
  const { isBooking, names, held, failed } = record;
  const isFailing = Boolean(failed && dayjs(failed.last).diff(failed.first, 'hour') >= FAILS_AFTER_HOURS);
  if (!held && !isFailing) return undefined;
  return {
    isBooking,
    retired: (held?.retired ?? []).map((id) => ({ id, name: names[id] ?? '' })),
    refusal: held?.refusal,
    ...(isFailing && !held && { isFailing }),
    values: isBooking ? [] : await describe(record),
  };
}

type Details = Awaited<ReturnType<typeof offlineOrderDetails>>[number];
const textOf = ({ addressLine1, addressLine2, city, zip, state, date }: Details): string =>
  `${formatAddress(addressLine1, addressLine2, city, zip, state)}\n${shownDate(date)}`.trim();

/** What an order is called where the user reads of it. */
export async function orderTextOf(orderUUID: string): Promise<string> {
  const [order] = await offlineOrderDetails([orderUUID]);
  return order ? textOf(order) : '';
}

async function toHeldChanges(records: readonly WaitingOrder[]): Promise<HeldChanges[]> {
  const all = await Promise.all(
    records.map(async ({ replaced, ...record }) => ({
      ...record,
      waiting: await waitingOf(record),
      replaced: replaced && (await describeAll(replaced, record.names)),
    })),
  );
  const held = all.filter(({ waiting, leftOut, replaced }) => waiting || leftOut || replaced);
  const orders = await offlineOrderDetails(held.map(({ orderUUID }) => orderUUID));
  return held.map(({ orderUUID, orderText = '', waiting, leftOut, replaced, isSeen }) => {
    const found = orders.find(({ id }) => id === orderUUID);
    return { orderUUID, order: found ? textOf(found) : orderText, waiting, leftOut, replaced, isSeen };
  });
}

export const allHeldChanges = async (): Promise<HeldChanges[]> => toHeldChanges(await allWaitingOrders());

export async function readHeldChanges(orderUUID: string): Promise<HeldChanges | undefined> {
  const record = await readWaitingOrder(orderUUID);
  return record && (await toHeldChanges([record]))[0];
}

type Waiting = NonNullable<HeldChanges['waiting']>;

/** Whether an edit of the order can make the change acceptable. If not, the order itself can't be changed by the app. */
export const canBeMended = ({ retired, refusal, isFailing }: Waiting): boolean =>
  retired.length > 0 || Boolean(refusal || isFailing);

/** Why a change waits, and what the user can do. */
export function reasonOf({ retired, refusal, isFailing }: Waiting): string {
  if (refusal)
    return `The office refused what you entered:\n“${refusal}”\nPlease correct the order, or ask the office.`;
  if (isFailing)
    return 'The office has not been able to save this order for more than a day, and may have part of it. It is tried again at every sync. Please ask the office.';
  if (retired.length === 0) return ONLY_AT_OFFICE;
  const texts = retired.map(({ name }) => (name ? `“${name}”` : 'one of the services'));
  return `The office no longer offers ${texts.join(' and ')}. Please choose other services or another package, or leave it out.`;
}

const changeRecord = <Result>(
  orderUUID: string,
  change: (record: WaitingOrder, tx: Tx) => Promise<Result>,
): Promise<Result | undefined> =>
  db.writeTransaction(async (tx) => {
    const record = await readWaitingOrder(orderUUID, tx);
    return record && change({ ...record, leftOut: undefined, replaced: undefined }, tx);
  });

/** The user has seen it. What was not sent is told once. */
export const keepHeld = (orderUUID: string) =>
  changeRecord(orderUUID, async (record, tx) => {
    const waits = (await fetchSyncById(orderUUID, tx)).some(({ synced }) => !synced);
    if (waits) await storeWaitingOrder({ ...record, isSeen: true }, tx);
    else await endRecord(record, tx);
  });

/** Takes the services and packages that the office has retired off a change that waits, so that it can be sent. */
export const dropRetired = (orderUUID: string) =>
  changeRecord(orderUUID, async (record, tx) => {
    await showWaiting(await storeWaitingOrder(withoutRetired(record), tx), record, tx);
  });

/**
 * Gives up an edit that can't be sent: the order is as the office had it last, until a sync brings a newer version.
 * False when the office may have taken it meanwhile. Not to be called during a push.
 */
export async function discardEdit(orderUUID: string): Promise<boolean> {
  const isDiscarded = await changeRecord(orderUUID, async (record, tx) => {
    if (!(await waitingOf(record))) return false;
    await showWaiting({ ...record, changes: {} }, record, tx);
    await tx.run(`DELETE FROM ${tables.TABLE_SYNC} WHERE id = ? AND process = ?`, [
      orderUUID,
      tables.EDIT_ORDER_SYNC_PROCESS,
    ]);
    await endRecord(record, tx);
    return true;
  });
  return isDiscarded ?? false;
}

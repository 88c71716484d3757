import { db, type Tx } from '@/database/db';
import * as names from '@/database/schema';
import { fetchFoundationTypeById } from '@/database/tables/company/foundationTypeTable';
import { fetchOrderTypeById } from '@/database/tables/company/orderTypeTable';
import { fetchStateById } from '@/database/tables/company/stateTable';
import { smartInsertEvent } from '@/database/tables/eventTable';
import { smartInsertOrder } from '@/database/tables/orders/orderTable';
import { storeWaitingTitleCompany } from '@/database/tables/orders/waitingTitleCompanyTable';
import { insertSync } from '@/database/tables/syncTable';
import { fetchUserById } from '@/database/tables/userTable';
import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { logError } from '@/foundation/logger';
import { getOfficeId, getUserId } from '@/foundation/storage/sessionGetters';
import type { ContactRequest, CreateOrderRequestType } from '@/orders/requests/orderBody';
import { TITLE_FIELDS } from '@/orders/requests/requestFields';
import { newUuid } from '@/platform/uuid';
import { noteAllFieldsSent } from './editBase';
import { clearNumber, nextNumber } from './moveProvisionalOrder';
import {
  addCoupons,
  addFees,
  addOrUpdateAgent,
  addOrUpdateClient,
  addPackagesToOrder,
  addServicesToOrder,
  named,
  type OrderIds,
  setOrderControls,
} from './offlineOrderParts';
import { keepClientDetails } from './waitingClient';
import { type RowKey, waitingOrderRequest } from './waitingOrderRequest';

export interface OfflineOrder extends OrderIds {
  orderDate?: string;
  duration?: CreateOrderRequestType['duration'];
  /** UUID of the inspector. */
  inspector1ID?: string;
  scheduledDate?: string;
}

/** Writes the records that refer to the order. */
export async function writeParts(order: CreateOrderRequestType, ids: OrderIds, tx: Tx): Promise<void> {
  if (order.servicesId) await addServicesToOrder(order.servicesId, ids, tx);
  if (order.packageId) await addPackagesToOrder(order.packageId, ids, tx);
  await setOrderControls(ids.orderId, order, tx);
  if (order.fees) await addFees(order.fees, ids.orderId, tx);
  if (order.coupons) await addCoupons(order.coupons, ids.orderId, tx);
  const title = TITLE_FIELDS.flatMap((field) => (order[field] ? [[field, order[field]]] : []));
  if (title.length > 0) await storeWaitingTitleCompany(ids.id, Object.fromEntries(title), tx);
}

const numberOrNothing = (value: number | string | undefined) =>
  value === undefined || value === '' ? undefined : Number(value);

/** The integer id of the record with this UUID. Null for "", which clears the column; undefined for "0" or no UUID. */
export const intIdOf = async (
  find: (uuid: string, tx: Tx) => Promise<{ intId: number | null }[]>,
  uuid: string | undefined,
  tx: Tx,
) => {
  if (uuid === '') return null;
  return uuid && uuid !== '0' ? (await named(find, uuid, tx)).intId : undefined;
};

/** The keys that are stored apart from these columns or under another name. No screen sets the county. */
type OtherKey =
  | 'client'
  | 'buyersAgent'
  | 'sellersAgent'
  | 'inspector1Id'
  | 'packageId'
  | 'servicesId'
  | 'fees'
  | 'coupons'
  | 'closingDate'
  | 'county';

/** The columns that a create and an edit fill alike. */
export async function columnsOf(order: CreateOrderRequestType, tx: Tx) {
  return {
    orderTypeId: await intIdOf(fetchOrderTypeById, order.orderTypeId, tx),
    foundationTypeId: await intIdOf(fetchFoundationTypeById, order.foundationTypeId, tx),
    state: await intIdOf(fetchStateById, order.state, tx),
    inspector1: await intIdOf(fetchUserById, order.inspector1Id, tx),
    date: order.date,
    duration: Number(order.duration),
    scheduledDate: order.scheduledDate,
    isInProgress: order.isInProgress === undefined ? undefined : order.isInProgress === 1,
    squareFeet: String(order.squareFeet ?? 0),
    yearBuilt: order.yearBuilt || '',
    salesPrice: Number(order.salesPrice ?? 0),
    addressLine1: order.addressLine1,
    addressLine2: order.addressLine2,
    city: order.city,
    zip: order.zip,
    latitude: numberOrNothing(order.latitude),
    longitude: numberOrNothing(order.longitude),
    source: 'android',
    ...(order.closingDate && { closingDate: order.closingDate }),
  } satisfies Record<Exclude<RowKey, OtherKey>, unknown> & Record<string, unknown>;
}

/** When the appointment begins and ends. */
export const timesOf = ({ date, duration }: CreateOrderRequestType) => ({
  startDate: date,
  endDate: dayjs(date).add(Number(duration), 'minute').format(DATETIME_FORMAT),
});

export const addAppointment = async (
  order: CreateOrderRequestType,
  orderId: number,
  ownerId: number | null | undefined,
  tx: Tx,
): Promise<void> => {
  const intId = await nextNumber(names.TABLE_EVENT, 'intId', tx);
  await smartInsertEvent([{ id: newUuid(), intId, orderId, ownerId, ...timesOf(order) }], tx);
};

export const resultOf = (order: CreateOrderRequestType, { orderId, id }: OrderIds): OfflineOrder => ({
  orderId,
  id,
  orderDate: order.date,
  duration: order.duration,
  inspector1ID: order.inspector1Id,
});

const TOTALS = [
  'feeTotal',
  'couponTotal',
  'taxTotal',
  'grandTotal',
  'taxesTotal',
  'feeTaxRate',
  'orderFeeTotalNoTaxWithDiscounts',
  'orderTaxes',
];

interface NewOrder extends CreateOrderRequestType {
  orderUUID?: string;
  /** Whether a request with this UUID was sent before. The office may have stored it although its answer was lost. */
  wasSent?: boolean;
}

async function create(order: NewOrder, tx: Tx): Promise<OfflineOrder> {
  const ids = {
    id: order.orderUUID ?? newUuid(),
    orderId: await nextNumber(names.TABLE_ORDER, 'orderId', tx),
  };
  await clearNumber(ids.orderId, tx);
  const [creator] = await fetchUserById(await getUserId(), tx);
  const client = order.client && (await addOrUpdateClient(order.client, tx));
  const agent = async (contact: ContactRequest | null | undefined) =>
    contact && ((await addOrUpdateAgent(contact, tx))?.id ?? contact.id);
  const row = {
    ...Object.fromEntries(TOTALS.map((column) => [column, 0])),
    ...(await columnsOf(order, tx)),
    ...ids,
    createdById: creator?.intId,
    createdDate: order.createdDate || null,
    client: client?.id ?? order.client?.id,
    buyersAgent: await agent(order.buyersAgent),
    sellersAgent: await agent(order.sellersAgent),
    office: await getOfficeId(),
    rwSync: 0,
  };
  await writeParts(order, ids, tx);
  await keepClientDetails(ids.id, { ...order.client, id: row.client }, tx);
  await smartInsertOrder([row], tx);
  if (order.scheduledDate) await addAppointment(order, ids.orderId, creator?.intId, tx);
  await enqueue(names.CREATE_ORDER_SYNC_PROCESS, ids, tx);
  const request = order.wasSent && (await waitingOrderRequest(ids.id, false, tx));
  if (request) await noteAllFieldsSent(request, tx);
  return resultOf(order, ids);
}

export const enqueue = (process: string, { orderId, id }: OrderIds, tx: Tx) =>
  insertSync(
    { intId: orderId, id, tableName: names.TABLE_ORDER, uploadable: true, synced: false, process },
    tx,
  );

/**
 * Books an order offline: writes all of its rows and its row in the queue in one transaction. Undefined when that
 * fails.
 */
export async function createOrderOffline(order: NewOrder): Promise<OfflineOrder | undefined> {
  try {
    return await db.writeTransaction((tx) => create(order, tx));
  } catch (error) {
    logError(`Error occured in createOrderOffline:: ${JSON.stringify((error as Error).message)}`);
    return undefined;
  }
}

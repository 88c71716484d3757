import type { Tx } from '@/database/db';
import * as names from '@/database/schema';
import { type AgentRow, fetchAgentById, insertAgent, updateAgent } from '@/database/tables/agentTable';
import { fetchLocalClientById, insertClient, updateClient } from '@/database/tables/clientTable';
import { fetchCouponById } from '@/database/tables/company/couponTable';
import { fetchFeeById } from '@/database/tables/company/feeTable';
import { deleteOrderControl, smartInsertOrderControl } from '@/database/tables/company/orderControlTable';
import { fetchPackageById } from '@/database/tables/company/packageTable';
import { fetchServiceById } from '@/database/tables/company/serviceTable';
import { insertOrderCoupons } from '@/database/tables/orders/orderCouponTable';
import { fetchOrderFeeByOrderAndFee, insertOrderFees } from '@/database/tables/orders/orderFeeTable';
import { fetchMaxOrderPackageId, smartInsertOrderPackage } from '@/database/tables/orders/orderPackageTable';
import { insertOrderServices } from '@/database/tables/orders/orderServiceTable';
import { getAmount } from '@/orders/fees/priceHelpers';
import type {
  ContactRequest,
  CouponRequest,
  CreateOrderRequestType,
  FeeRequest,
} from '@/orders/requests/orderBody';
import { CONTROL_FIELDS } from '@/orders/requests/requestFields';
import { newUuid } from '@/platform/uuid';
import { nextNumber } from './moveProvisionalOrder';

/** A client or an agent. */
type Person = AgentRow;
type Contact = ContactRequest & Partial<Omit<Person, keyof ContactRequest>>;

const TEXTS = [
  'first',
  'last',
  'email',
  'mobilePhone',
  'display',
  'workPhone',
  'homePhone',
  'mobilePhone2',
  'mobilePhone3',
] as const;
/** These are copied even when empty. The others replace a stored value only when the contact has one. */
const ALWAYS_TAKEN = TEXTS.slice(0, 4) as readonly string[];
const NO_ADDRESS = { addressLine1: '', addressLine2: '', city: '', zip: '' };

function personOf(contact: Contact, known: Person | undefined): Person {
  const texts = TEXTS.filter((field) => !known || contact[field] || ALWAYS_TAKEN.includes(field));
  return {
    ...(known ?? { ...NO_ADDRESS, id: contact.id || newUuid() }),
    ...Object.fromEntries(texts.map((field) => [field, contact[field] ?? ''])),
    // Without a flag in the contact the stored one stays, as at the office.
    sendSMS: [true, 'Yes'].includes(contact.sendSMS ?? Boolean(known?.sendSMS)),
  } as Person;
}

const addOrUpdate =
  (
    find: (id: string, tx: Tx) => Promise<Person[]>,
    insert: (person: object, tx: Tx) => Promise<unknown>,
    update: (person: object, tx: Tx) => Promise<unknown>,
  ) =>
  /** Undefined for a contact that has only an id and is not in the phone's database. */
  async (contact: Contact, tx: Tx): Promise<Person | undefined> => {
    const [known] = contact.id ? await find(contact.id, tx) : [];
    if (contact.id && !contact.first && !contact.last) return known;
    const person = personOf(contact, known);
    await (known ? update : insert)(person, tx);
    return person;
  };

export const addOrUpdateClient = addOrUpdate(fetchLocalClientById, insertClient, updateClient);
const storeAgent = addOrUpdate(fetchAgentById, insertAgent, updateAgent);
export const addOrUpdateAgent = (contact: Contact, tx: Tx): Promise<AgentRow | undefined> =>
  storeAgent({ ...contact, display: [contact.first, contact.last].filter(Boolean).join(' ') }, tx);

export interface OrderIds {
  orderId: number;
  id: string;
}

/**
 * The record with this UUID from the phone's tables. Throws when it is missing, which ends the change with a message:
 * otherwise that part of the request would be lost silently.
 */
export async function named<Row>(
  find: (uuid: string, tx: Tx) => Promise<Row[]>,
  uuid: string,
  tx: Tx,
): Promise<Row> {
  const [row] = await find(uuid, tx);
  if (!row) throw new Error(`${uuid} is unknown on this phone`);
  return row;
}

export async function addServicesToOrder(uuids: readonly string[], order: OrderIds, tx: Tx): Promise<void> {
  let id = await nextNumber(names.TABLE_ORDER_SERVICE, 'id', tx);
  // A `Set`, since a service of the package may also be chosen by itself.
  for (const uuid of new Set(uuids)) {
    const { sid } = await named(fetchServiceById, uuid, tx);
    const ids = { id, orderId: order.orderId, serviceId: sid };
    await insertOrderServices({ ...ids, orderuuid: order.id, serviceuuid: uuid }, tx);
    id += 1;
  }
}

export async function addPackagesToOrder(uuid: string, order: OrderIds, tx: Tx): Promise<void> {
  const found = await named(fetchPackageById, uuid, tx);
  const id = String(((await fetchMaxOrderPackageId(tx)) ?? 0) + 1);
  await smartInsertOrderPackage(
    [{ id, orderId: order.orderId, packageId: found.pid, orderuuid: order.id, packageuuid: uuid }],
    tx,
  );
}

/** Stores the access codes and answers of the request. An empty one deletes the stored value. */
export async function setOrderControls(
  orderId: number,
  order: CreateOrderRequestType,
  tx: Tx,
): Promise<void> {
  for (const [control, field] of Object.entries(CONTROL_FIELDS)) {
    const value = order[field];
    if (value === undefined) continue;
    await deleteOrderControl(orderId, control, tx);
    if (value) await smartInsertOrderControl([{ orderId, control, value: String(value) }], tx);
  }
}

export async function addFees(fees: readonly FeeRequest[], orderId: number, tx: Tx): Promise<void> {
  let id = await nextNumber(names.TABLE_ORDER_FEE, 'id', tx);
  for (const { id: uuid, price } of fees) {
    // A fee whose record is not on the phone has neither an id nor a price in the draft.
    if (!uuid && !price) continue;
    const { feeId } = await named(fetchFeeById, uuid, tx);
    await insertOrderFees({ id, orderId, feeId, value: price }, tx);
    id += 1;
  }
}

export async function addCoupons(coupons: readonly CouponRequest[], orderId: number, tx: Tx): Promise<void> {
  let intId = await nextNumber(names.TABLE_ORDER_COUPON, 'intId', tx);
  for (const { cid, cdfid } of coupons) {
    const coupon = await named(fetchCouponById, cid, tx);
    const fee = await named(fetchFeeById, cdfid, tx);
    const [line] = await fetchOrderFeeByOrderAndFee(orderId, fee.feeId, tx);
    if (!line) continue;
    const amount = Number(coupon.amount);
    await insertOrderCoupons(
      {
        intId,
        id: newUuid(),
        orderId,
        couponId: coupon.intId,
        feeId: fee.feeId,
        value: getAmount({ selectedAmount: Number(line.value) }, coupon),
        originalPercentage: coupon.percentage ? amount : 0,
      },
      tx,
    );
    intId += 1;
  }
}

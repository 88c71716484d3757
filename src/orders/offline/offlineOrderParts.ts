/** The records that an order refers to, or that refer to it, as rows of the phone. */
import type { Tx } from '@/database/db';
import { nextNumber } from '@/database/queries/provisionalNumbers';
import * as names from '@/database/schema';
import { type AgentRow, fetchAgentById, insertAgent, updateAgent } from '@/database/tables/agentTable';
import { fetchLocalClientById, insertClient, updateClient } from '@/database/tables/clientTable';
import { fetchCouponById } from '@/database/tables/company/couponTable';
import { fetchFeeById } from '@/database/tables/company/feeTable';
import { deleteOrderControl, smartInsertOrderControl } from '@/database/tables/company/orderControlTable';
import { fetchPackageById } from '@/database/tables/company/packageTable';
import { fetchServiceById } from '@/database/tables/company/serviceTable';
import { insertOrderCoupons } from '@/database/tables/orders/orderCouponTable';
import { insertOrderFees } from '@/database/tables/orders/orderFeeTable';
import { fetchMaxOrderPackageId, smartInsertOrderPackage } from '@/database/tables/orders/orderPackageTable';
import { insertOrderServices } from '@/database/tables/orders/orderServiceTable';
import { getAmount } from '@/orders/fees/priceHelpers';
import type { ContactRequest, CreateOrderRequestType } from '@/orders/requests/orderBody';
import { CONTROL_FIELDS } from '@/orders/requests/requestFields';
import { newUuid } from '@/platform/uuid';
import { changedTexts, type PEOPLE } from './orderFields';

type Contact = ContactRequest | null | undefined;
type Role = (typeof PEOPLE)[number];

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
/** An empty one is copied, too. */
const CLEARABLE = TEXTS.slice(0, 4) as readonly string[];
const NO_TEXTS = Object.fromEntries(
  [...TEXTS, 'addressLine1', 'addressLine2', 'city', 'zip'].map((field) => [field, '']),
);

/** What the contact does not say of a known person stays as it is, as at the office. */
function personOf(contact: ContactRequest, known: AgentRow | undefined): AgentRow {
  const said = TEXTS.filter(
    (field) => contact[field] || (contact[field] === '' && CLEARABLE.includes(field)),
  );
  return {
    ...(known ?? { ...NO_TEXTS, id: contact.id }),
    ...Object.fromEntries(said.map((field) => [field, contact[field]])),
    sendSMS: [true, 'Yes'].includes(contact.sendSMS ?? Boolean(known?.sendSMS)),
  } as AgentRow;
}

const CLIENTS = { find: fetchLocalClientById, insert: insertClient, update: updateClient };
const AGENTS = { find: fetchAgentById, insert: insertAgent, update: updateAgent };

/** Stores what an order says of a person. Gives the UUID for the order's row, or "" without a person. */
export async function writePerson(role: Role, contact: Contact, tx: Tx): Promise<string> {
  if (!contact?.id) return '';
  // one who was chosen from a list has empty names here
  if (contact.first === '' && contact.last === '') return contact.id;
  const { find, insert, update } = role === 'client' ? CLIENTS : AGENTS;
  const [known] = await find(contact.id, tx);
  const person = personOf(contact, known);
  if (role !== 'client' && (contact.first || contact.last))
    person.display = [person.first, person.last].filter(Boolean).join(' ');
  if (known) await update(person, tx);
  else if (person.first || person.last) await insert(person, tx);
  return contact.id;
}

/** Gives a person back the texts that an order's change has replaced. */
export async function takeBackPerson(role: Role, before: Contact, after: Contact, tx: Tx): Promise<void> {
  if (!before?.id || before.id !== after?.id) return;
  const texts = Object.keys(changedTexts(before, after)) as (keyof ContactRequest)[];
  const said = Object.fromEntries(texts.map((text) => [text, before[text] ?? '']));
  if (texts.length > 0) await writePerson(role, { ...said, id: before.id }, tx);
}

export interface OrderIds {
  orderId: number;
  id: string;
}

/** Rows that are there already keep their numbers. */
export async function writeServices(
  { packageId = '', servicesId = [] }: Partial<CreateOrderRequestType>,
  { orderId, id: orderuuid }: OrderIds,
  tx: Tx,
): Promise<void> {
  const keep = async (table: string, column: string, uuids: readonly string[]) => {
    await tx.run(
      `DELETE FROM ${table} WHERE orderId = ? AND ${column} <> '' AND ${column} NOT IN (SELECT value FROM json_each(?))`,
      [orderId, JSON.stringify(uuids)],
    );
    const { rows } = await tx.run(`SELECT ${column} AS uuid FROM ${table} WHERE orderId = ?`, [orderId]);
    return new Set(rows.map(({ uuid }) => uuid));
  };
  const services = await keep(names.TABLE_ORDER_SERVICE, 'serviceuuid', servicesId);
  let id = await nextNumber(names.TABLE_ORDER_SERVICE, 'id', tx);
  // A `Set`, since a service of the package may also be chosen by itself.
  for (const serviceuuid of new Set(servicesId)) {
    if (services.has(serviceuuid)) continue;
    const serviceId = (await fetchServiceById(serviceuuid, tx))[0]?.sid;
    await insertOrderServices({ id, orderId, serviceId, orderuuid, serviceuuid }, tx);
    id += 1;
  }
  const packages = await keep(names.TABLE_ORDER_PACKAGE, 'packageuuid', [packageId]);
  if (!packageId || packages.has(packageId)) return;
  const row = {
    id: String(((await fetchMaxOrderPackageId(tx)) ?? 0) + 1),
    packageId: (await fetchPackageById(packageId, tx))[0]?.pid,
  };
  await smartInsertOrderPackage([{ ...row, orderId, orderuuid, packageuuid: packageId }], tx);
}

/** Stores the access codes and answers of the request. An empty one deletes the stored value. */
export async function setOrderControls(
  orderId: number,
  order: Partial<CreateOrderRequestType>,
  tx: Tx,
): Promise<void> {
  for (const [control, field] of Object.entries(CONTROL_FIELDS)) {
    const value = order[field];
    if (value === undefined) continue;
    await deleteOrderControl(orderId, control, tx);
    if (value) await smartInsertOrderControl([{ orderId, control, value: String(value) }], tx);
  }
}

/** When the phone can't name one of the fees or coupons, the order keeps the rows that it has. */
export async function writeFees(
  { fees, coupons = [] }: Partial<CreateOrderRequestType>,
  { orderId }: OrderIds,
  tx: Tx,
): Promise<void> {
  if (!fees) return;
  const lines: { feeId: number; uuid: string; value: number }[] = [];
  for (const { id: uuid, price } of fees) {
    const [fee] = await fetchFeeById(uuid, tx);
    if (fee) lines.push({ feeId: fee.feeId, uuid, value: price });
    else if (price) return;
  }
  const discounts: object[] = [];
  for (const { cid, cdfid } of coupons) {
    const [coupon] = await fetchCouponById(cid, tx);
    const line = lines.find(({ uuid }) => uuid === cdfid);
    if (!coupon) return;
    if (!line) continue;
    const amount = Number(coupon.amount);
    discounts.push({
      id: newUuid(),
      orderId,
      couponId: coupon.intId,
      feeId: line.feeId,
      value: getAmount({ selectedAmount: line.value }, coupon),
      originalPercentage: coupon.percentage ? amount : 0,
    });
  }
  for (const table of [names.TABLE_ORDER_FEE, names.TABLE_ORDER_COUPON])
    await tx.run(`DELETE FROM ${table} WHERE orderId = ?`, [orderId]);
  let id = await nextNumber(names.TABLE_ORDER_FEE, 'id', tx);
  for (const { feeId, value } of lines) await insertOrderFees({ id: id++, orderId, feeId, value }, tx);
  let intId = await nextNumber(names.TABLE_ORDER_COUPON, 'intId', tx);
  for (const discount of discounts) await insertOrderCoupons({ ...discount, intId: intId++ }, tx);
}

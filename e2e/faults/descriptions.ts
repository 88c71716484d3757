/*
 * Brings an order at the office and a request from the phone into the same form, so that they can
 * be compared value by value. Both are cut into the same names, with ids in place of the office's
 * internal numbers and with lists sorted and joined into one text. The difference lies in what is
 * absent: an order has a text for each value, while a request may have `undefined`, which says
 * that the office's value stays.
 */
import type {
  ContactRequest,
  CreateOrderRequestType,
  EditOrderRequestType,
} from '@/orders/requests/orderBody';
import type { Record_, Store } from '../../dev_server/src/contract.ts';
import { COMPANY } from './content';

/**
 * An order as one text for each of its values; nothing and 0 are "". A request leaves the office's value as it is where
 * the description has `undefined`.
 */
export type Description = Record<string, string | undefined>;

/** The field to which a value belongs. Those before a dot have several values, which may be sent together. */
export const fieldOf = (value: string): string => value.replace(/\..*/, '');

const PLAIN = ['squareFeet', 'yearBuilt', 'salesPrice', 'date', 'duration'] as const;
const ADDRESS = ['addressLine1', 'addressLine2', 'city', 'zip', 'latitude', 'longitude'] as const;
/**
 * The office stores these as rows with a name and a value, whereas a request has a field for each.
 * The keys must match the names of the stored controls exactly, or the value reads as empty.
 */
const CONTROLS = {
  'Gate Code': 'gateCode',
  Alarm: 'alarmCode',
  'Lockbox Code': 'lockboxCode',
  'Utilities On': 'utilitiesOn',
  'Client Attending': 'clientAttending',
  Occupied: 'occupied',
} as const;
const PERSON = ['id', 'first', 'last', 'email', 'mobilePhone'] as const;

/**
 * A list becomes its items joined by commas, and an empty list becomes "" like null, false and 0.
 */
const plain = (value: unknown): string => (value && value !== '0' ? String(value) : '');
const asTexts = (values: Record<string, unknown>): Record<string, string> =>
  Object.fromEntries(Object.entries(values).map(([name, value]) => [name, plain(value)]));

/** The office's order, also with what has been retired since. */
export function describeOrder(store: Store, order: Record_): Record<string, string> {
  const orderId = order.orderId ?? null;
  const parts = (entity: string) => store.list(entity, COMPANY, { orderId });
  // Looks among retired records too. Otherwise an order whose type or coupon was retired later
  // would seem to have lost it.
  const idOf = (entity: string, where: Record_) =>
    store.find(entity, COMPANY, { ...where, deleted: [false, true] })?.id;
  // Without an id nothing is looked up, and all five values become "", the same as a request gives
  // for an agent who is not there.
  const person = (field: string, entity: string, id: unknown) => {
    const found = id ? store.find(entity, COMPANY, { id: String(id) }) : undefined;
    return PERSON.map((name) => [`${field}.${name}`, found?.[name]]);
  };
  const controls = new Map(parts('control-value').map(({ control, value }) => [control, value]));
  // The package comes first and the services follow sorted, just as in a request; the same goes
  // for fees before coupons. Fees without a value are left out on both sides. `cancelled` has no
  // counterpart in a request.
  return asTexts({
    ...Object.fromEntries(PLAIN.map((name) => [name, order[name]])),
    ...Object.fromEntries(ADDRESS.map((name) => [`address.${name}`, order[name]])),
    'address.state': idOf('state', { intId: order.state ?? null }),
    ...Object.fromEntries(Object.entries(CONTROLS).map(([control, name]) => [name, controls.get(control)])),
    orderType: order.orderTypeId && idOf('order-type', { intId: order.orderTypeId }),
    foundation: order.foundationTypeId && idOf('foundation-type', { intId: order.foundationTypeId }),
    inspector: order.inspector1 && idOf('user', { intId: order.inspector1 }),
    scheduled: order.scheduledDate && 'yes',
    cancelled: order.isCancelled && 'yes',
    services: [
      ...parts('order-package').map(({ packageId }) => idOf('package', { pid: packageId ?? null })),
      ...parts('order-service')
        .map(({ serviceId }) => String(idOf('service', { sid: serviceId ?? null })))
        .sort(),
    ],
    ...Object.fromEntries(person('client', 'client', order.client)),
    ...Object.fromEntries(person('buyer', 'agent', order.buyersAgent)),
    ...Object.fromEntries(person('seller', 'agent', order.sellersAgent)),
    fees: [
      ...parts('order-fee')
        .filter(({ value }) => value)
        .map(({ feeId, value }) => `${idOf('fee', { feeId: feeId ?? null })} ${value}`)
        .sort(),
      ...parts('order-coupon')
        .map(({ couponId }) => String(idOf('coupon', { intId: couponId ?? null })))
        .sort(),
    ],
  });
}

/** A person who is chosen from a list may be sent without texts, and a new one without a UUID. */
const describePerson = (field: string, person: ContactRequest | null | undefined, without?: string) =>
  Object.fromEntries(
    PERSON.map((name) => [`${field}.${name}`, person ? plain(person[name]) || undefined : without]),
  );

/** What the request would make of an order. */
export function describeRequest(request: CreateOrderRequestType | EditOrderRequestType): Description {
  const { date, fees, coupons = [], scheduledDate, isInProgress, packageId, servicesId } = request;
  // The date must follow the plain fields, since it replaces their entry: an empty date means
  // unchanged, not emptied. A missing foundation or list of services, however, counts as empty.
  // Without a scheduled date, an order in progress counts as unscheduled, and any other as
  // unchanged. The set removes services that are sent twice, as when a chosen one is also in the
  // package. Without fees the coupons are ignored as well.
  const values = {
    ...Object.fromEntries([...PLAIN, ...Object.values(CONTROLS)].map((name) => [name, request[name]])),
    ...Object.fromEntries(ADDRESS.map((name) => [`address.${name}`, request[name]])),
    'address.state': request.state,
    date: date || undefined,
    orderType: request.orderTypeId,
    foundation: request.foundationTypeId ?? '',
    inspector: request.inspector1Id,
    scheduled: scheduledDate === undefined ? (isInProgress ? '' : undefined) : scheduledDate && 'yes',
    services: [...(packageId ? [packageId] : []), ...[...new Set(servicesId)].sort()],
    fees: fees && [
      ...fees.flatMap(({ id, price }) => (price ? `${id} ${price}` : [])).sort(),
      ...coupons.map(({ cid }) => cid).sort(),
    ],
  };
  // The order of the parts matters: turning values into texts makes "" of `undefined`, so the
  // second part puts `undefined` back where the request says nothing. A missing client leaves the
  // office's client as he is, but a missing agent means that there is none.
  return {
    ...asTexts(values),
    ...Object.fromEntries(
      Object.entries(values).flatMap(([name, value]) => (value === undefined ? [[name, value]] : [])),
    ),
    ...describePerson('client', request.client),
    ...describePerson('buyer', request.buyersAgent, ''),
    ...describePerson('seller', request.sellersAgent, ''),
  };
}

/*
 * Makes the orders that the runs save, and finds out which records they can refer to. A catalogue
 * of ids is read from the office's store first; an order is then worked out from a save's number,
 * a day and that catalogue, without any randomness, so the same three give the same order again.
 * As the number also begins the address, it can be read back from a stored text to tell which save
 * it came from.
 */
import type { CreateOrderRequestType } from '@/orders/requests/orderBody';
import type { Store } from '../../dev_server/src/contract.ts';

/**
 * The company whose records the helpers here read; a check for records of strangers is given its
 * company as an argument instead.
 */
export const COMPANY = 'harborview';
export const OTHER_COMPANY = 'harborview-test';

/**
 * Ids are turned into text here, since requests and the phone's rows are compared by text.
 */
const texts = (store: Store, entity: string, field = 'id') =>
  store.list(entity, COMPANY).map((record) => String(record[field]));

/** Picks an item by a save's number. Lists with another `pace` change at other saves. */
const turn = <T>(list: readonly T[], number: number, pace = 1): T =>
  list[Math.floor(number / pace) % list.length] as T;

/** The phone's tables of the records that an order can refer to. */
export const CATALOGUE = [
  'OrderType',
  'FoundationType',
  'State',
  'User',
  'Service',
  'Package',
  'Fee',
  'Coupon',
];

/** The records that an order can refer to. */
export function readCatalogue(store: Store) {
  // Order types and foundations are limited to the office of this user. Without such a user the
  // filter asks for the office null.
  const office = store.find('user', COMPANY, { email: 'owner@example.com' })?.office ?? null;
  const ofOffice = (entity: string) => store.list(entity, COMPANY, { office }).map(({ id }) => String(id));
  // Labels are left out, and so is each service with "close" in its name, in capitals or not.
  const services = store
    .list('service', COMPANY)
    .filter(({ name, isLabel }) => !isLabel && !/close/i.test(String(name)));
  // The packages begin with an entry without an id, for orders without a package; its services are
  // those stored under package 0. With three packages there are four entries, so each fourth
  // number gives an order without one. Services that the store does not find are dropped. The
  // lists must not be empty, or picking from them yields undefined.
  return {
    orderTypes: ofOffice('order-type'),
    foundations: ofOffice('foundation-type'),
    states: texts(store, 'state'),
    inspectors: texts(store, 'user').slice(0, 3),
    services: services.map(({ id }) => String(id)),
    packages: [undefined, ...store.list('package', COMPANY)].map((record) => ({
      id: record && String(record.id),
      services: store
        .list('package-service', COMPANY, { packageId: record?.pid ?? 0 })
        .flatMap(({ serviceId }) => store.find('service', COMPANY, { sid: serviceId ?? null })?.id ?? [])
        .map(String),
    })),
    fees: texts(store, 'fee').slice(0, 4),
    coupons: texts(store, 'coupon').slice(0, 4),
  };
}
export type Catalogue = ReturnType<typeof readCatalogue>;

export const newPerson = (role: 'Client' | 'Buyer' | 'Seller', number: number) => ({
  first: role,
  last: `No${number}`,
  email: `${role}${number}@example.com`,
  mobilePhone: String(5_550_000_000 + number),
});

/**
 * The whole order as the save with this number enters it. Every field depends on the number, so that a mixture of two
 * saves is noticed.
 */
export function orderOf(number: number, day: string, catalogue: Catalogue): CreateOrderRequestType {
  const { services, fees, coupons } = catalogue;
  const chosen = turn(catalogue.packages, number);
  // From 08 to 16: number 10 gives 10 % 9 = 1 and so 09.
  const hour = String(8 + (number % 9)).padStart(2, '0');
  // Number 10 gives 90 minutes, no scheduled date but in progress, a buyer's agent, no seller's
  // agent, two fees of 110 and a coupon. A coupon refers to the first fee, which is in each order
  // because the slice starts there. Coupons come with even numbers only, hence their pace of 2:
  // with a pace of 1, every other one of four would never be used.
  return {
    rwSync: 0,
    addressLine1: `${number} Main Street`,
    addressLine2: `Unit ${number}`,
    city: `Town ${number}`,
    zip: String(10_000 + number),
    latitude: 30 + (number % 1000) / 100,
    longitude: -97 - (number % 1000) / 100,
    squareFeet: 1000 + number,
    yearBuilt: 1900 + (number % 100),
    salesPrice: 100_000 + number,
    date: `${day} ${hour}:00:00`,
    duration: 60 + 15 * (number % 8),
    createdDate: `${day} 08:00:00`,
    scheduledDate: number % 5 === 0 ? '' : `${day} 08:00:00`,
    isInProgress: number % 5 === 0 ? 1 : 0,
    gateCode: `0${number}#`,
    alarmCode: `A${number}`,
    lockboxCode: String(number).padStart(4, '0'),
    utilitiesOn: turn(['Yes', 'No'], number),
    clientAttending: turn(['Yes', 'No'], number, 2),
    occupied: turn(['Yes', 'No'], number, 4),
    orderTypeId: turn(catalogue.orderTypes, number),
    foundationTypeId: turn(catalogue.foundations, number),
    state: turn(catalogue.states, number),
    inspector1Id: turn(catalogue.inspectors, number),
    packageId: chosen.id,
    servicesId: [turn(services, number), turn(services, number + 3), ...chosen.services],
    client: newPerson('Client', number),
    buyersAgent: number % 3 === 0 ? null : newPerson('Buyer', number),
    sellersAgent: number % 4 === 0 ? newPerson('Seller', number) : null,
    fees: fees
      .slice(0, 1 + (number % 3))
      .map((id) => ({ id, name: '', price: 100 + number, warning: false })),
    coupons: number % 2 === 0 ? [{ cid: turn(coupons, number, 2), cdfid: fees[0] as string }] : [],
    closingDate: '',
    source: 'android',
  };
}

/** Every address and title begins with the number of the save that it comes from. */
export const numberIn = (text: unknown): number => Number.parseInt(String(text), 10);

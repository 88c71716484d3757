/*
 * Translates the values of an order request into the shape in which the steps of a draft hold
 * them. Each entry gets the whole request and the current draft and gives back only the steps that
 * it touches, without changing either argument. Entries for one detail of a shared step spread the
 * draft's step first, so that its other details stay; the rest replace their step whole. `enter`
 * runs the named entries in turn and merges what they give.
 */
import type { OrderFilledData } from '@/orders/drafts/drafts';
import type { ContactRequest, CreateOrderRequestType } from '@/orders/requests/orderBody';

type Steps = Partial<OrderFilledData>;
type Enter = (order: CreateOrderRequestType, draft: OrderFilledData) => Steps;

const choice = (id: string | undefined) => ({ id, title: id && 'Chosen' });
/**
 * Only the exact text 'Yes' gives the id '1'. A missing answer gets '0' like 'No', but its title
 * stays undefined.
 */
const answer = (title: string | undefined) => ({ id: title === 'Yes' ? '1' : '0', title });
const agent = (person: ContactRequest | null | undefined) =>
  person
    ? {
        id: person.id ?? undefined,
        first: person.first ?? undefined,
        last: person.last ?? undefined,
        email: person.email ?? undefined,
        phone: person.mobilePhone ?? undefined,
      }
    : undefined;

/** What a user can change by itself in the steps of an order, and how the steps hold the value of `order`. */
export const ENTRIES = {
  squareFeet: ({ squareFeet }, { PROPERTY_INFO }) => ({
    PROPERTY_INFO: { ...PROPERTY_INFO, sqft: String(squareFeet) },
  }),
  yearBuilt: ({ yearBuilt }, { PROPERTY_INFO }) => ({
    PROPERTY_INFO: { ...PROPERTY_INFO, yearBuilt: String(yearBuilt) },
  }),
  // A price of 250000 is held as '$250000'. The request must have one, since the template would
  // turn undefined into text.
  salesPrice: ({ salesPrice }, { PROPERTY_INFO }) => ({
    PROPERTY_INFO: { ...PROPERTY_INFO, salesPrice: `$${salesPrice}` },
  }),
  date: ({ date }) => ({ BOOK_INSPECTION_TIME: { date, timeSlot: { startTime: date } } }),
  duration: ({ duration }) => ({ BOOK_INSPECTION_DURATION: { duration: Number(duration) } }),
  gateCode: ({ gateCode }, { PROPERTY_ACCESS }) => ({ PROPERTY_ACCESS: { ...PROPERTY_ACCESS, gateCode } }),
  alarmCode: ({ alarmCode }, { PROPERTY_ACCESS }) => ({ PROPERTY_ACCESS: { ...PROPERTY_ACCESS, alarmCode } }),
  lockboxCode: ({ lockboxCode }, { PROPERTY_ACCESS }) => ({
    PROPERTY_ACCESS: { ...PROPERTY_ACCESS, lockboxCode },
  }),
  utilitiesOn: ({ utilitiesOn }) => ({ UTILITIES_ON: answer(utilitiesOn) }),
  clientAttending: ({ clientAttending }) => ({ CLIENT_PRESENT: answer(clientAttending) }),
  occupied: ({ occupied }) => ({ OCCUPIED: answer(occupied) }),
  orderType: ({ orderTypeId }) => ({ TYPE_OF_INSPECTION: choice(orderTypeId) }),
  foundation: ({ foundationTypeId }) => ({ FOUNDATION_TYPE: choice(foundationTypeId) }),
  inspector: ({ inspector1Id }) => ({ INSPECTION_INSPECTOR: { id: inspector1Id } }),
  address: ({ addressLine1, addressLine2, city, zip, state, latitude, longitude }) => ({
    PROPERTY_ADDRESS: {
      ...{ address1: addressLine1, address2: addressLine2, city, zipcode: zip, latitude, longitude },
      state: { value: state },
    },
  }),
  // Without a package the step holds null, and without services an empty list, so earlier choices
  // don't stay.
  services: ({ packageId, servicesId = [] }) => ({
    PACKAGES_AND_SERVICES: {
      selectedPackage: packageId ? { id: packageId } : null,
      selectedServices: servicesId.map((id) => ({ id })),
    },
  }),
  'one more service': ({ servicesId: [id] = [] }, { PACKAGES_AND_SERVICES }) => ({
    PACKAGES_AND_SERVICES: {
      ...PACKAGES_AND_SERVICES,
      selectedServices: [...(PACKAGES_AND_SERVICES.selectedServices ?? []), { id }],
    },
  }),
  client: ({ client }) => ({ CUSTOMER_INFO: { ...client } }),
  "the client's number": ({ client }, { CUSTOMER_INFO }) => ({
    CUSTOMER_INFO: { ...CUSTOMER_INFO, mobilePhone: client?.mobilePhone },
  }),
  agents: ({ buyersAgent, sellersAgent }) => ({
    AGENT_INFO: {
      addAgentToInspection: buyersAgent || sellersAgent ? 'Yes' : 'No',
      buyer: agent(buyersAgent),
      seller: agent(sellersAgent),
    },
  }),
  // A coupon goes to the fee whose id equals its `cdfid`. With fees 1 and 2 and one coupon for 2,
  // fee 1 gets an empty list and fee 2 that coupon, marked as applied. A coupon that fits no fee
  // is left out.
  fees: ({ fees = [], coupons = [] }) => ({
    FEES: {
      orderFees: fees.map(({ id, name, price }) => ({
        ...{ id, name, selectedAmount: price },
        coupons: coupons.flatMap(({ cid, cdfid }) => (cdfid === id ? { id: cid, applied: true } : [])),
      })) as NonNullable<OrderFilledData['FEES']['orderFees']>,
    },
  }),
} satisfies Record<string, Enter>;
export type EntryName = keyof typeof ENTRIES;
export const ENTRY_NAMES = Object.keys(ENTRIES) as EntryName[];

/** Those that make up a new order. */
export const WHOLE_ORDER = ENTRY_NAMES.filter((name) => !/^(one|the) /.test(name));

/** The steps of the draft after these entries. */
export function enter(
  names: readonly EntryName[],
  order: CreateOrderRequestType,
  draft: OrderFilledData,
): Steps {
  let steps: Steps = {};
  // Each entry must see the steps of those before it, because the merge replaces whole steps.
  // After `squareFeet`, `yearBuilt` spreads a PROPERTY_INFO that has the new `sqft` already; given
  // the bare draft, it would bring the old one back.
  for (const name of names) steps = { ...steps, ...ENTRIES[name](order, { ...draft, ...steps }) };
  return steps;
}

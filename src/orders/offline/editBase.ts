/**
 * An offline edit is sent as a whole order, often hours later. So that it does not undo what the office has
 * changed meanwhile, the phone keeps the request as it was before the edit (the base), and the push lays only
 * the fields that differ from it over the office's current order.
 */
import type { Tx } from '@/database/db';
import { fetchEditBase, storeEditBase } from '@/database/tables/orders/editBaseTable';
import type { ContactRequest, EditOrderRequestType } from '@/orders/requests/orderBody';
import { CLEARABLE_FIELDS, CONTROL_FIELDS, TITLE_FIELDS } from '@/orders/requests/requestFields';

type Key = keyof EditOrderRequestType;

interface EditBase {
  request: EditOrderRequestType;
  /** Fields that an unanswered save may have stored: they are sent again, also when the user has changed them back. */
  sent: FieldName[];
}

/** The keys of a request that change together, and the form in which two values are compared. */
interface Field<Of extends Key = Key> {
  keys: readonly Of[];
  comparable: (request: EditOrderRequestType) => unknown;
}

/** "", null, false and the number 0 all stand for "not set"; a save turns one into another. */
const plain = (value: unknown) => (value ? String(value).trim() : '');
const together = <Of extends Key>(...keys: Of[]): Field<Of> => ({
  keys,
  comparable: (request) => keys.map((key) => plain(request[key])),
});

const person = <Of extends 'client' | 'buyersAgent' | 'sellersAgent'>(key: Of): Field<Of> => ({
  keys: [key],
  comparable: (request) => {
    // a save makes an agent's `display` anew from the names
    const { display: _, ...contact }: ContactRequest = request[key] ?? {};
    return Object.entries(contact)
      .flatMap(([name, value]) => (plain(value) ? `${name} ${plain(value)}` : []))
      .sort();
  },
});

const SINGLE_KEYS = [
  'orderTypeId',
  'foundationTypeId',
  'squareFeet',
  'yearBuilt',
  'salesPrice',
  'date',
  'duration',
  'inspector1Id',
  'closingDate',
  ...Object.values(CONTROL_FIELDS),
] as const satisfies readonly Key[];

/** The fields of several keys, or with a comparison of their own. */
const GROUPS = {
  address: together(
    'addressLine1',
    'addressLine2',
    'city',
    'zip',
    'county',
    'state',
    'latitude',
    'longitude',
  ),
  titleCompany: together(...TITLE_FIELDS),
  client: person('client'),
  buyersAgent: person('buyersAgent'),
  sellersAgent: person('sellersAgent'),
  // every save stamps `scheduledDate` anew
  schedule: { keys: ['scheduledDate', 'isInProgress'], comparable: (request) => !request.scheduledDate },
  // the list holds the package's services too: apart, an order could get one package with the services of another
  services: {
    keys: ['packageId', 'servicesId'],
    comparable: ({ packageId, servicesId = [] }) => [plain(packageId), [...new Set(servicesId)].sort()],
  },
  // a save drops the fees of 0
  fees: {
    keys: ['fees', 'coupons'],
    comparable: ({ fees = [], coupons = [] }) => [
      fees.flatMap(({ feeId, id, price }) => (price ? `${feeId ?? id} ${price}` : [])).sort(),
      coupons.map(({ cid, cdfid }) => `${cid} ${cdfid}`).sort(),
    ],
  },
} as const satisfies Record<string, Field>;

/** What an edit can change, each by itself. */
export type FieldName = (typeof SINGLE_KEYS)[number] | keyof typeof GROUPS;

const FIELDS: Record<FieldName, Field> = {
  ...(Object.fromEntries(SINGLE_KEYS.map((key) => [key, together(key)])) as Record<
    (typeof SINGLE_KEYS)[number],
    Field
  >),
  ...GROUPS,
};
export const FIELD_NAMES = Object.keys(FIELDS) as FieldName[];

export type EditedKey = (typeof SINGLE_KEYS)[number] | (typeof GROUPS)[keyof typeof GROUPS]['keys'][number];

/**
 * The keys that no offline edit changes, with the side whose value the push sends. A new key of the request is a type
 * error until it is added here, to `SINGLE_KEYS` or to `GROUPS`: without a field, an offline edit of it would be lost.
 */
const UNEDITED_KEYS: Record<Exclude<Key, EditedKey>, 'phone' | 'office'> = {
  createdDate: 'phone',
  createdById: 'phone',
  source: 'phone',
  orderUUID: 'office',
  rwSync: 'office',
  isCancelled: 'office',
  cancelledDate: 'office',
  canceledBy: 'office',
};
const PHONE_KEYS = (Object.keys(UNEDITED_KEYS) as (keyof typeof UNEDITED_KEYS)[]).filter(
  (key) => UNEDITED_KEYS[key] === 'phone',
);

export const changedFields = ({ request, sent }: EditBase, phone: EditOrderRequestType): FieldName[] =>
  FIELD_NAMES.filter((name) => {
    const { comparable } = FIELDS[name];
    return sent.includes(name) || JSON.stringify(comparable(request)) !== JSON.stringify(comparable(phone));
  });

/** The names of the fields that an edit changes. Keys that the edit leaves out count as unchanged. */
export const fieldsChangedBy = (edit: EditOrderRequestType, before: EditOrderRequestType): FieldName[] =>
  changedFields({ request: before, sent: [] }, { ...before, ...edit });

/** Whether two requests for an order tell the same of it. They may have been saved at different times. */
export const isSameOrder = (one: EditOrderRequestType, other: EditOrderRequestType): boolean =>
  changedFields({ request: one, sent: [] }, other).length === 0;

/** Stores the request as the base: fields that differ from it later are the user's changes. */
export const setEditBase = (request: EditOrderRequestType, tx: Tx, sent: FieldName[] = []): Promise<void> =>
  storeEditBase(request.orderUUID, { request, sent } satisfies EditBase, tx);

/** For a new order of which the office may have stored an earlier version: the next push sends every field. */
export const noteAllFieldsSent = (request: EditOrderRequestType, tx: Tx): Promise<void> =>
  setEditBase(request, tx, FIELD_NAMES);

export const readEditBase = async (orderUUID: string, tx?: Tx): Promise<EditBase | undefined> =>
  (await fetchEditBase(orderUUID, tx))[0] as EditBase | undefined;

/** The office has put the order on its schedule, or off it: that is no change of the edit that waits. */
export async function noteSchedule(
  orderUUID: string,
  scheduledDate: string | undefined,
  tx: Tx,
): Promise<void> {
  const base = await readEditBase(orderUUID, tx);
  if (base) await setEditBase({ ...base.request, scheduledDate }, tx, base.sent);
}

/** Call it before the request is sent: the office may store it although its answer is lost. */
export const noteSentFields = (base: EditBase, phone: EditOrderRequestType, tx: Tx): Promise<void> =>
  storeEditBase(phone.orderUUID, { ...base, sent: changedFields(base, phone) }, tx);

/** The office's order with these fields as the phone has them. */
export function mergeEdit(
  fields: readonly FieldName[],
  phone: EditOrderRequestType,
  office: EditOrderRequestType,
): EditOrderRequestType {
  const keys: readonly Key[] = fields.flatMap((name) => FIELDS[name].keys);
  const emptied = CLEARABLE_FIELDS.filter((key) => keys.includes(key) && !phone[key] && office[key]);
  return {
    ...office,
    ...Object.fromEntries(keys.map((key) => [key, phone[key]])),
    ...Object.fromEntries(emptied.map((key) => [key, ''])),
    ...Object.fromEntries(PHONE_KEYS.map((key) => [key, phone[key]])),
  };
}

/**
 * What an edit of an order can change, each by itself: how two values of it are compared, and how it is laid over
 * another version of the order.
 */
import type { ContactRequest, EditOrderRequestType } from '@/orders/requests/orderBody';
import {
  CLEARABLE_FIELDS,
  CONTROL_FIELDS,
  PLACE_FIELDS,
  TITLE_FIELDS,
} from '@/orders/requests/requestFields';

type Key = keyof EditOrderRequestType;
/** Keys of a request, mostly those of one field. */
export type Values = Partial<EditOrderRequestType>;
export type Fields = Partial<Record<FieldName, Values>>;

interface Field<Of extends Key = Key> {
  keys: readonly Of[];
  /** Whether `after` says the same as `before`. Without it, the keys are compared one by one. */
  isSame?: (before: Values, after: Values) => boolean;
  /** The values as they are laid over `other`. */
  over?: (values: Values, other: Values) => Values;
}

/** "", null, false and the number 0 all stand for "not set"; a save turns one into another. */
const plain = (value: unknown) => (value ? String(value).trim() : '');
const isSameList = (one: readonly unknown[], other: readonly unknown[]) =>
  [...new Set(one)].sort().join('\n') === [...new Set(other)].sort().join('\n');

type Person = ContactRequest | null | undefined;
const isNamed = (person: Person): person is ContactRequest =>
  Boolean(person?.id || person?.first || person?.last);
const textOf = (key: string, value: unknown) =>
  key === 'sendSMS' ? String(value === true || value === 'Yes') : plain(value);

/**
 * What `after` says otherwise than `before`. The office keeps what a request does not say of a person, and makes
 * `display` anew from the names.
 */
export const changedTexts = (before: Person, after: ContactRequest): ContactRequest =>
  Object.fromEntries(
    Object.entries(after).filter(
      ([key, value]) =>
        value !== undefined &&
        value !== null &&
        !['id', 'display'].includes(key) &&
        textOf(key, value) !== textOf(key, before?.[key as keyof ContactRequest]),
    ),
  );

/** One who was sent without a UUID is the same person when the texts are the same. */
const isSamePerson = (before: Person, after: Person): boolean => {
  if (!isNamed(before) || !isNamed(after)) return isNamed(before) === isNamed(after);
  if (before.id && after.id && before.id !== after.id) return false;
  return Object.keys(changedTexts(before, after)).length === 0;
};

export const PEOPLE = ['client', 'buyersAgent', 'sellersAgent'] as const;
const person = <Of extends (typeof PEOPLE)[number]>(key: Of) =>
  ({
    keys: [key],
    isSame: (before, after) => isSamePerson(before[key], after[key]),
    over: (values, other) => {
      const [said, known] = [values[key], other[key]];
      return { [key]: said?.id && said.id === known?.id ? { ...known, ...said } : said };
    },
  }) satisfies Field;

/** The keys that a request, the office's answer and the phone's row name alike. */
const COPIED_ALONE = ['squareFeet', 'yearBuilt', 'salesPrice', 'date', 'duration', 'closingDate'] as const;
const COPIED_WITH_ADDRESS = [
  'addressLine1',
  'addressLine2',
  'city',
  'zip',
  'county',
  'latitude',
  'longitude',
] as const;
const COPIED = [...COPIED_ALONE, ...COPIED_WITH_ADDRESS] as const;
export type CopiedKey = (typeof COPIED)[number];
export const copiedFrom = <From extends Partial<Record<CopiedKey, unknown>>>(record: From) =>
  Object.fromEntries(COPIED.flatMap((key) => (key in record ? [[key, record[key]]] : []))) as Pick<
    From,
    CopiedKey & keyof From
  >;

const SINGLE_KEYS = [
  ...COPIED_ALONE,
  'orderTypeId',
  'foundationTypeId',
  'inspector1Id',
  ...Object.values(CONTROL_FIELDS),
] as const satisfies readonly Key[];

/** The fields of several keys, or with a comparison of their own. */
const GROUPS = {
  address: {
    keys: [...COPIED_WITH_ADDRESS, 'state'],
    // the latitude and longitude of another address are wrong
    over: (values, other) =>
      PLACE_FIELDS.some((key) => values[key] && plain(values[key]) !== plain(other[key]))
        ? { ...values, latitude: values.latitude ?? 0, longitude: values.longitude ?? 0 }
        : values,
  },
  titleCompany: { keys: TITLE_FIELDS },
  client: person('client'),
  buyersAgent: person('buyersAgent'),
  sellersAgent: person('sellersAgent'),
  // every save stamps `scheduledDate` anew
  schedule: {
    keys: ['scheduledDate', 'isInProgress'],
    isSame: (before, after) => !before.scheduledDate === !after.scheduledDate,
  },
  // the list holds the package's services too: apart, an order could get one package with the services of another
  services: {
    keys: ['packageId', 'servicesId'],
    isSame: (before, after) =>
      plain(before.packageId) === plain(after.packageId) &&
      isSameList(before.servicesId ?? [], after.servicesId ?? []),
  },
  // a save drops the fees of 0
  fees: {
    keys: ['fees', 'coupons'],
    isSame: (...both) => {
      const [before, after] = both.map(({ fees = [], coupons = [] }) => [
        ...fees.flatMap(({ id, feeId, price }) => (price ? `${id || feeId} ${price}` : [])),
        ...coupons.map(({ cid, cdfid }) => `${cid} ${cdfid}`),
      ]);
      return isSameList(before ?? [], after ?? []);
    },
  },
} as const satisfies Record<string, Field>;

/** What an edit can change, each by itself. The names are stored with what waits: a new version must know the old ones. */
export type FieldName = (typeof SINGLE_KEYS)[number] | keyof typeof GROUPS;

const FIELDS: Record<FieldName, Field> = {
  ...(Object.fromEntries(SINGLE_KEYS.map((key): [string, Field] => [key, { keys: [key] }])) as Record<
    (typeof SINGLE_KEYS)[number],
    Field
  >),
  ...GROUPS,
};
const FIELD_NAMES = Object.keys(FIELDS) as FieldName[];

export type EditedKey = (typeof SINGLE_KEYS)[number] | (typeof GROUPS)[keyof typeof GROUPS]['keys'][number];

/**
 * The keys that no offline edit changes, and whose value is sent: as first entered, or as the office has it. A new key
 * of the request is a type error until it is added here, to `SINGLE_KEYS` or to `GROUPS`: without a field, an offline
 * edit of it would be lost.
 */
const UNEDITED_KEYS: Record<Exclude<Key, EditedKey>, 'author' | 'office'> = {
  createdDate: 'author',
  createdById: 'author',
  source: 'author',
  orderUUID: 'office',
  rwSync: 'office',
  isCancelled: 'office',
  cancelledDate: 'office',
  canceledBy: 'office',
};

const pick = (request: Values, keys: readonly Key[]): Values =>
  Object.fromEntries(keys.flatMap((key) => (request[key] === undefined ? [] : [[key, request[key]]])));

/** Who has entered an order, and when. */
export const authorOf = (request: Values): Values =>
  pick(
    request,
    (Object.keys(UNEDITED_KEYS) as (keyof typeof UNEDITED_KEYS)[]).filter(
      (key) => UNEDITED_KEYS[key] === 'author',
    ),
  );

export const valuesOf = (name: FieldName, request: Values): Values => pick(request, FIELDS[name].keys);

/** All that a request says of the order. */
export const fieldsOf = (request: Values): Fields =>
  Object.fromEntries(FIELD_NAMES.map((name) => [name, valuesOf(name, request)]));

export const isSame = (name: FieldName, before: Values, after: Values): boolean => {
  const { keys, isSame } = FIELDS[name];
  return isSame?.(before, after) ?? keys.every((key) => plain(before[key]) === plain(after[key]));
};

/** The office removes these from an order when an edit leaves them out. Of all others it keeps its own. */
const REMOVED_BY_SILENCE: readonly Key[] = [
  ...(['packageId', 'servicesId', 'foundationTypeId', 'buyersAgent', 'sellersAgent'] as const),
];

/** The field of an order as an edit with these values leaves it. `values` may have lost its undefined keys as JSON. */
export function valuesAfter(name: FieldName, values: Values, before: Values): Values {
  const { keys, over } = FIELDS[name];
  const laid = over?.(values, before) ?? values;
  return Object.fromEntries(
    keys.map((key) => [
      key,
      laid[key] === undefined && !REMOVED_BY_SILENCE.includes(key) ? before[key] : laid[key],
    ]),
  );
}

/** The names of the fields that an edit changes. */
export const fieldsChangedBy = (edit: Values, before: Values): FieldName[] =>
  FIELD_NAMES.filter((name) => !isSame(name, before, valuesAfter(name, edit, before)));

/**
 * One agent may stand on both sides of an order. Of him the office keeps what it reads last, so both sides say what was
 * changed on either.
 */
export function withSameAgent<Request extends Values>(request: Request, before: Values): Request {
  const { buyersAgent: buyer, sellersAgent: seller } = request;
  if (!buyer?.id || buyer.id !== seller?.id) return request;
  const known = [before.buyersAgent, before.sellersAgent].find((agent) => agent?.id === buyer.id);
  const changed = { ...changedTexts(known, buyer), ...changedTexts(known, seller) };
  return { ...request, buyersAgent: { ...buyer, ...changed }, sellersAgent: { ...seller, ...changed } };
}

/** The office's order with these fields as they were entered. */
export const layOver = (office: EditOrderRequestType, fields: Fields): EditOrderRequestType =>
  withSameAgent(
    Object.assign(
      { ...office },
      ...(Object.entries(fields) as [FieldName, Values][]).map(([name, values]) =>
        valuesAfter(name, values, office),
      ),
    ),
    office,
  );

/** The request of a new order, for one that an earlier try has stored: what the user has emptied since must go from it. */
export const asEdit = (request: EditOrderRequestType): EditOrderRequestType => ({
  latitude: 0,
  longitude: 0,
  ...request,
  ...Object.fromEntries(CLEARABLE_FIELDS.map((field) => [field, request[field] ?? ''])),
});

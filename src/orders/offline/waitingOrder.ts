/**
 * An order that waits in the queue has one record: what the user has entered, and of that alone the office is told.
 * The order's rows are made from it (see `orderRows.ts`). Here are the rules for what the record holds.
 */
import type { Row, Tx } from '@/database/db';
import type { OrderRow } from '@/database/tables/orders/orderTable';
import { waitingOrders } from '@/database/tables/orders/waitingOrderTable';
import type { ContactRequest, EditOrderRequestType } from '@/orders/requests/orderBody';
import { newUuid } from '@/platform/uuid';
import {
  asEdit,
  authorOf,
  changedTexts,
  type FieldName,
  type Fields,
  fieldsChangedBy,
  fieldsOf,
  isSame,
  PEOPLE,
  type Values,
  valuesAfter,
  valuesOf,
} from './orderFields';

/** The order's own row, and those of its parts by their table. */
export interface OrderRows {
  order: OrderRow;
  parts: Partial<Record<string, Row[]>>;
}

/** A field that the user has changed. `before` is what he saw then; a booking has none. */
export interface Change {
  before?: Values;
  after: Values;
}
export type Changes = Partial<Record<FieldName, Change>>;

export interface WaitingOrder {
  orderUUID: string;
  /** The office has never seen the order: then `changes` has all fields. */
  isBooking: boolean;
  changes: Changes;
  /** What was sent without an answer, the oldest first: the office may have any of it. */
  tries: Fields[];
  /** Who has entered it, and when. A further edit leaves that. */
  author: Values;
  /** What the user calls the records that `changes` refer to, by UUID: the phone loses a retired one. */
  names: Record<string, string>;
  /** The people whom `changes` name, by UUID, as the phone had them before: null for one who was typed in. */
  people?: Record<string, ContactRequest | null>;
  /** The order's rows as the office has it. */
  office?: OrderRows;
  /** Why the office does not take the order: UUIDs of retired services and packages, or its own words. */
  held?: { retired: readonly string[]; refusal?: string };
  /** When a save first and last failed at an office that could be read. */
  failed?: { first: string; last: string };
  /** The fees and coupons without which the rest was sent, in words. */
  leftOut?: string[];
  /** What was typed of people whom the office has replaced in the order since: it was not sent. */
  replaced?: Changes[];
  /** The address and time of the order of which these two tell: it may have left the phone since. */
  orderText?: string;
  /** The user has seen all that is to be told, and keeps what waits. */
  isSeen?: boolean;
}

export const newRecord = (orderUUID: string): WaitingOrder => ({
  orderUUID,
  isBooking: false,
  changes: {},
  tries: [],
  author: {},
  names: {},
});

const entriesOf = <Value>(fields: Partial<Record<FieldName, Value>>) =>
  Object.entries(fields) as [FieldName, Value][];
const mapped = <From, To>(
  fields: Partial<Record<FieldName, From>>,
  to: (value: From, name: FieldName) => To | undefined,
) =>
  Object.fromEntries(
    entriesOf(fields).flatMap(([name, value]) => {
      const result = to(value, name);
      return result === undefined ? [] : [[name, result]];
    }),
  ) as Partial<Record<FieldName, To>>;
export const without = <Value>(fields: Partial<Record<FieldName, Value>>, ...names: FieldName[]) =>
  mapped(fields, (value, name) => (names.includes(name) ? undefined : value));

export const isEmpty = (record: object): boolean => Object.keys(record).length === 0;

/** What the user has entered, to be sent. */
export const entered = ({ changes }: Pick<WaitingOrder, 'changes'>): Fields =>
  mapped(changes, ({ after }) => after);

const requestOf = (fields: Fields): Values => Object.assign({}, ...Object.values(fields));

/** The request of a new order. */
export const bookingRequest = ({ orderUUID, author }: WaitingOrder, fields: Fields) =>
  ({ ...author, ...requestOf(fields), orderUUID }) as EditOrderRequestType;

/** How an edit began. */
export interface BegunEdit {
  /** The request that would have left the order as the user saw it. */
  loaded: EditOrderRequestType;
  /** It was loaded from the office, and may be newer than the phone's rows. */
  isFromOffice?: boolean;
  /** Earlier saves of the same input without an answer. */
  tries?: Fields[];
}

/** For the edit of an order that one of these tries has stored. */
export const begunBy = (tries: Fields[]): BegunEdit | undefined =>
  tries[0] && { loaded: requestOf(tries[0]) as EditOrderRequestType, tries };

/**
 * Of a person who stays, only what the user has changed: another order may change more of him. A new one gets his UUID
 * here, or each try would make another.
 */
function personAfter(
  contact: ContactRequest | null | undefined,
  loaded: ContactRequest | null | undefined,
  earlier: ContactRequest | null | undefined,
): ContactRequest | null {
  if (!contact) return null;
  const { id } = contact;
  if (!id || id !== loaded?.id) return { ...contact, id: id || newUuid() };
  return { ...(earlier?.id === id && earlier), ...changedTexts(loaded, contact), id };
}

function enteredValue(name: FieldName, edit: Values, loaded?: Values, earlier?: Values): Values {
  const person = PEOPLE.find((key) => key === name);
  if (person) return { [person]: personAfter(edit[person], loaded?.[person], earlier?.[person]) };
  const before = earlier ?? loaded;
  return before ? valuesAfter(name, edit, before) : valuesOf(name, edit);
}

/** The record with what a request enters. Without `begun` that is all of it. */
export function enter(record: WaitingOrder, edit: EditOrderRequestType, begun?: BegunEdit): WaitingOrder {
  const { loaded, tries = [] } = begun ?? {};
  const names = loaded
    ? [loaded, ...tries.map(requestOf)].flatMap((known) => fieldsChangedBy(edit, known))
    : (Object.keys(fieldsOf(edit)) as FieldName[]);
  const changes = { ...record.changes };
  for (const name of new Set(names)) {
    const earlier = record.changes[name];
    changes[name] = {
      before: earlier ? earlier.before : loaded && valuesOf(name, loaded),
      after: enteredValue(name, edit, loaded, earlier?.after),
    };
  }
  const author = isEmpty(record.author) ? authorOf(edit) : record.author;
  return { ...record, changes, tries: [...record.tries, ...tries], author };
}

/**
 * Without the fields that are as they were, also in each try: there the office's value counts, which may be newer than
 * the one that the user has set back.
 */
export function withoutUnchanged(record: WaitingOrder): WaitingOrder {
  const { changes, tries } = record;
  const isAsBefore = ({ before, after }: Change, name: FieldName) =>
    before !== undefined &&
    [before, ...tries.flatMap((each) => each[name] ?? [])].every((known) => isSame(name, known, after));
  const rest = mapped(changes, (change, name) => (isAsBefore(change, name) ? undefined : change));
  return {
    ...record,
    changes: rest,
    tries: tries
      .map((each) => mapped(each, (values, name) => rest[name] && values))
      .filter((each) => !isEmpty(each)),
  };
}

/**
 * The office's values of the fields that need not be sent: it has what was entered, or the user has set it back, and no
 * try has brought anything else.
 */
export const settledAt = ({ changes, tries }: WaitingOrder, office: Values): Fields =>
  mapped(changes, ({ before, after }, name) => {
    const isThere = (values: Values) => isSame(name, office, valuesAfter(name, values, office));
    const hasArrived = tries.some(({ [name]: values }) => values && isThere(values));
    const isSetBack = before !== undefined && isSame(name, before, after) && !hasArrived;
    return isSetBack || isThere(after) ? valuesOf(name, office) : undefined;
  });

/** Where the office may have put an agent meanwhile. */
const OTHER_SIDE = { client: undefined, buyersAgent: 'sellersAgent', sellersAgent: 'buyersAgent' } as const;

/**
 * What was typed of a person belongs to him. If the office has put somebody else in his place since, that is not undone:
 * the text goes with him to the other side of the order, or else from `changes` to `replaced`. Gives the same record when
 * nobody was replaced.
 */
export function followPeople(record: WaitingOrder, office: Values): WaitingOrder {
  const roles = PEOPLE.filter((role) => {
    const { before, after } = record.changes[role] ?? {};
    const [id, now] = [after?.[role]?.id, office[role]?.id];
    // an order can't lose its client
    if (!before || !after || !id || id === now || (role === 'client' && !now)) return false;
    // the user has chosen this person, or has set him back
    if (id !== before[role]?.id || isSame(role, before, after)) return false;
    // the office has the other one from this phone: the user has taken him back since
    return !record.tries.some(({ [role]: tried }) => tried && tried[role]?.id === now);
  });
  if (roles.length === 0) return record;
  const changes = without(record.changes, ...roles);
  const replaced: Changes[] = [];
  for (const role of roles) {
    const { before, after } = record.changes[role] ?? {};
    const person = after?.[role];
    const side = OTHER_SIDE[role];
    const there = side && changes[side];
    if (side && (there?.after ?? office)[side]?.id === person?.id)
      changes[side] = {
        before: there ? there.before : { [side]: before?.[role] },
        after: { [side]: { ...person, ...there?.after[side] } },
      };
    else replaced.push({ [role]: record.changes[role] });
  }
  if (replaced.length === 0) return { ...record, changes };
  return { ...record, changes, replaced: [...(record.replaced ?? []), ...replaced], isSeen: false };
}

/** For a new order that the office has stored at one of these tries: what the user has changed since is an edit. */
const asEditSince = (record: WaitingOrder, request: EditOrderRequestType, tries: Fields[]): WaitingOrder =>
  enter({ ...record, isBooking: false, changes: {}, tries: [] }, asEdit(request), begunBy(tries));

export const asKnownToOffice = (record: WaitingOrder): WaitingOrder =>
  asEditSince(record, bookingRequest(record, entered(record)), record.tries);

export const changedSince = (request: EditOrderRequestType, tries: Fields[]): Fields =>
  entered(withoutUnchanged(asEditSince(newRecord(request.orderUUID), request, tries)));

/** The office has taken these values: what the user has changed meanwhile is left, over them. */
export function withoutAccepted(record: WaitingOrder, accepted: Fields): WaitingOrder {
  const changes = mapped(record.changes, (change, name) => {
    const taken = accepted[name];
    if (!taken) return change;
    return isSame(name, taken, change.after) ? undefined : { ...change, before: taken };
  });
  const { held: _, failed: __, ...rest } = record;
  return { ...rest, isBooking: false, changes, tries: [] };
}

/** Without the services and packages that the office has retired, so that the rest can be sent. */
export function withoutRetired({ held, ...record }: WaitingOrder): WaitingOrder {
  const { services } = record.changes;
  if (!held || !services) return record;
  const isOffered = (uuid: string) => !held.retired.includes(uuid);
  const { packageId, servicesId = [] } = services.after;
  const after = {
    packageId: packageId && isOffered(packageId) ? packageId : undefined,
    servicesId: servicesId.filter(isOffered),
  };
  return { ...record, changes: { ...record.changes, services: { ...services, after } } };
}

export const readWaitingOrder = async (orderUUID: string, tx?: Tx): Promise<WaitingOrder | undefined> =>
  (await waitingOrders.fetch(orderUUID, tx))[0] as WaitingOrder | undefined;
export const allWaitingOrders = waitingOrders.all as (tx?: Tx) => Promise<WaitingOrder[]>;

/** Gives the record as it is stored, which the caller has to write into the rows (`writeWaiting`) if `changes` are others. */
export async function storeWaitingOrder(record: WaitingOrder, tx: Tx): Promise<WaitingOrder> {
  const stored = withoutUnchanged(record);
  await waitingOrders.store(record.orderUUID, stored, tx);
  return stored;
}

/** The record of an order of which nothing waits: it has only what is still to be told. */
export const settledRecord = (record: WaitingOrder): WaitingOrder => {
  const { orderUUID, names, leftOut, replaced, orderText, isSeen } = record;
  return { ...newRecord(orderUUID), names, leftOut, replaced, orderText, isSeen };
};

/** For an order of which nothing waits any more. What was not sent stays until the user has seen it. */
export async function endRecord(record: WaitingOrder, tx: Tx): Promise<void> {
  const { orderUUID, leftOut, replaced } = record;
  if (leftOut || replaced) await waitingOrders.store(orderUUID, settledRecord(record), tx);
  else await waitingOrders.remove(orderUUID, tx);
}
export const removeWaitingOrder = waitingOrders.remove;

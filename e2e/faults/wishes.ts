import { type Description, fieldOf } from './descriptions';
import type { Life } from './traffic';

/** What a user wants to stand in one place of an order, from his first change until his phone has nothing to send. */
interface Wish {
  /** What he saw before. */
  saw: string | undefined;
  /** What he has entered since, the newest last. `undefined`: whatever the office has with the field's other values. */
  entered: { value: string | undefined; isTold: boolean }[];
  /** Index of the newest value that has reached the office. */
  arrived: number;
  /** The app that knows this, and has no reason to send the value again. */
  knownBy?: Pick<Life, 'isOver'>;
  /** A request was not answered: for all that the phone knows, the office may have got a value. */
  isUnsure?: boolean;
}

/** What one phone does with one order. */
export interface Work {
  phone: string;
  id: string;
  /** In which the user began. */
  step: number;
  wishes: Map<string, Wish>;
  /** The user has booked it on this phone, and has seen no earlier value. */
  isBooked?: boolean;
  /** While the user waits for a save. `order`: made online, it sends the whole order as he saw it. */
  saving?: { names: string[]; order: Description; isBooking?: boolean };
  /** The phone has noted that the fees could not be sent. */
  isToldOfFees?: boolean;
  /** The phone has told that a service is no longer offered: from then on it leaves that out by itself. */
  isToldOfServices?: boolean;
  /** What the phone has told of people who are no longer on the order: what the user has typed of them. */
  toldOfPeople?: string;
  /** The office's versions that the phone has read for its next request. A colleague's save since then is undone. */
  read: Description[];
  /** The newest of them, until the request for its codes has ended. */
  halfRead?: Order;
}

/** The office's order, by `describeOrder`. */
export type Order = Record<string, string>;

/** An unchanged address is sent without coordinates, somebody from a list without texts. */
export const isAsSeen = (value: string | undefined, saw = '') => value === undefined || value === saw;

/** Whether an order has all that the user entered in this field at one of his saves. */
function has(order: Order, field: string, save: number, { wishes }: Work): boolean {
  const values = [...wishes].filter(([name]) => fieldOf(name) === field);
  return values.every(([name, { entered }]) => [undefined, order[name]].includes(entered[save]?.value));
}

/** Whether an order has the value that a wish got at one of its saves. */
export function isIn(order: Order, name: string, save: number, work: Work): boolean {
  const value = work.wishes.get(name)?.entered[save]?.value;
  return value === undefined ? has(order, fieldOf(name), save, work) : value === order[name];
}

/** Index of the newest value of a wish that an order has; -1 for none. */
export const newestIn = (order: Order, name: string, work: Work): number =>
  (work.wishes.get(name)?.entered ?? []).findLastIndex((_, save) => isIn(order, name, save, work));

/** The user has set the field back, and the office has nothing else that he entered: it may have a colleague's value. */
export function isSetBackAt(order: Order, field: string, work: Work): boolean {
  const wishes = [...work.wishes].flatMap(([name, wish]) => (fieldOf(name) === field ? wish : []));
  const isAsBefore = wishes.every(({ saw, entered }) =>
    isAsSeen(entered.at(-1)?.value, work.isBooked ? entered[0]?.value : saw),
  );
  const earlier = wishes[0]?.entered.slice(0, -1) ?? [];
  return isAsBefore && !earlier.some((_, save) => has(order, field, save, work));
}

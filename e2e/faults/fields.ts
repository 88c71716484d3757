import type { EditOrderRequestType } from '@/orders/requests/orderBody';
import type { Store } from '../../dev_server/src/contract.ts';
import { COMPANY } from './content';
import { type Description, describeOrder, describeRequest, fieldOf } from './descriptions';
import type { Result, Sent } from './officeTraffic';
import { isAsSeen, isIn, isSetBackAt, newestIn, type Order, type Work } from './wishes';

/** Something that a user has entered and the office has not got, although the phone has nothing left to send. */
export interface Loss {
  by: string;
  id: string;
  step: number;
  text: string;
}

const EVERYBODY = { isOver: false };
/** What a change of the schedule sends besides the order as the office has it. */
const SCHEDULE: Description = { scheduled: undefined, cancelled: undefined };

/**
 * Compares an order before and after each request of a phone. What has changed must have been entered there, and not have
 * arrived before: so colleagues' work stays. And all that was entered must arrive.
 */
export class FieldWatch {
  readonly complaints: string[] = [];
  readonly losses: Loss[] = [];
  private readonly works = new Map<string, Work>();
  /** By phone and order, the booking as it was sent last: it may be pressed again much later. */
  private readonly booked = new Map<string, Description>();
  /** By phone, person and text: the last word on him counts in all orders that wait. */
  private readonly lastWords = new Map<string, string>();
  /** By phone: the orders whose missing fees it has noted when it was last asked. */
  private readonly toldOfFees = new Map<string, ReadonlySet<string>>();
  private readonly store: Store;
  private readonly retired: ReadonlySet<string>;
  private readonly step: () => number;
  /** Whether a phone's edit of an order is on its way. */
  private readonly isSending: (phone: string, id: string) => boolean;

  constructor(
    store: Store,
    retired: ReadonlySet<string>,
    step: () => number,
    isSending: FieldWatch['isSending'],
  ) {
    this.store = store;
    this.step = step;
    this.isSending = isSending;
    this.retired = retired;
  }

  private workOf(phone: string, id: string): Work {
    const key = `${phone} ${id}`;
    const work = this.works.get(key) ?? { phone, id, step: this.step(), wishes: new Map(), read: [] };
    this.works.set(key, work);
    return work;
  }

  /**
   * The user saves `request`, which has begun as `loaded`. Without that it books a new order, perhaps not for the first
   * time. Gives the fields that he has changed.
   */
  save(phone: string, id: string, request: EditOrderRequestType, loaded?: EditOrderRequestType): string[] {
    const work = this.workOf(phone, id);
    const { wishes } = work;
    const before = loaded && describeRequest(loaded);
    const order = this.withChosenPeople(describeRequest(request), wishes, before);
    const names = Object.keys(order);
    const changed = names.filter((name) =>
      before
        ? order[name] !== undefined && order[name] !== before[name]
        : order[name] !== this.booked.get(`${phone} ${id}`)?.[name],
    );
    const fields = [...new Set(changed.map(fieldOf))];
    for (const field of fields) {
      const all = names.filter((name) => fieldOf(name) === field);
      for (const name of all) {
        const wish = wishes.get(name) ?? { saw: before?.[name], entered: [], arrived: -1 };
        const value = name === 'services' && work.isToldOfServices ? this.offered(order[name]) : order[name];
        wish.entered.push({ value, isTold: false });
        wishes.set(name, wish);
      }
    }
    if (!before) this.booked.set(`${phone} ${id}`, order);
    work.isBooked ||= !before;
    this.notePeople(phone, order, changed);
    const saved = before ? names.filter((name) => fields.includes(fieldOf(name))) : names;
    work.saving = { names: saved, order: before ? order : {}, isBooking: !before };
    return fields;
  }

  /**
   * Of somebody whom the office knows, the user has only said that he is the one: the phone's list may be old. Unless he
   * has changed him here before.
   */
  private withChosenPeople(
    order: Description,
    wishes: Work['wishes'],
    before: Description = {},
  ): Description {
    const isChosen = (field: string) => {
      const name = `${field}.id`;
      const id = order[name];
      if (!id || id === before[name] || wishes.get(name)?.entered.some(({ value }) => value === id))
        return false;
      return this.store.find(field === 'client' ? 'client' : 'agent', COMPANY, { id }) !== undefined;
    };
    const chosen = ['client', 'buyer', 'seller'].filter(isChosen);
    const isText = (name: string) => chosen.includes(fieldOf(name)) && !name.endsWith('.id');
    return Object.fromEntries(
      Object.entries(order).map(([name, value]) => [name, isText(name) ? undefined : value]),
    );
  }

  private notePeople(phone: string, order: Description, changed: readonly string[]): void {
    for (const name of changed) {
      const [field, text] = name.split('.');
      const value = order[name];
      if (text && value !== undefined) this.lastWords.set(`${phone} ${order[`${field}.id`]} ${text}`, value);
    }
  }

  /** The user puts the order on or off the schedule, or cancels it. */
  changeSchedule(phone: string, id: string): void {
    this.workOf(phone, id).saving = { names: [], order: SCHEDULE };
  }

  /** The user has been told whether his save has worked. */
  end(phone: string, id: string, hasWorked: boolean): void {
    const work = this.workOf(phone, id);
    for (const name of hasWorked ? (work.saving?.names ?? []) : []) {
      const newest = work.wishes.get(name)?.entered.at(-1);
      if (newest) newest.isTold = true;
    }
    if (hasWorked && !work.isBooked && !this.isSending(phone, id)) this.forgetSetBack(work);
    // a booking without an answer may be pressed again
    if (hasWorked || !work.saving?.isBooking) work.saving = undefined;
  }

  /** Who sets a value back before it was sent has changed nothing. */
  private forgetSetBack({ wishes, saving }: Work): void {
    for (const field of new Set(saving?.names.map(fieldOf))) {
      const all = [...wishes].filter(([name]) => fieldOf(name) === field);
      const isAsBefore = all.every(
        ([, { saw, entered, arrived, isUnsure }]) =>
          isAsSeen(entered.at(-1)?.value, saw) && arrived < 0 && !isUnsure,
      );
      if (isAsBefore) for (const [name] of all) wishes.delete(name);
    }
  }

  /** The user gives up what he has entered. */
  discard(phone: string, id: string): void {
    this.works.delete(`${phone} ${id}`);
  }

  /** The user deletes the order. A request that is on its way may still bring what he has entered. */
  drop(phone: string, id: string): void {
    for (const { entered } of this.workOf(phone, id).wishes.values())
      for (const each of entered) each.isTold = false;
  }

  /** The user agrees to send the order without the services that the office has retired. */
  dropRetired(phone: string, id: string): void {
    const { wishes } = this.workOf(phone, id);
    const wish = wishes.get('services');
    const value = this.offered(wish?.entered.at(-1)?.value);
    if (wish && value === wish.saw && !wish.isUnsure) wishes.delete('services');
    else wish?.entered.push({ value, isTold: true });
  }

  /** A list of services or fees without what the office has retired. */
  private offered(value = ''): string {
    const isOffered = (part: string) => !this.retired.has(part.replace(/ .*/, ''));
    return value.split(',').filter(isOffered).join();
  }

  private find(id: string): Record<string, string> | undefined {
    const order = this.store.find('order', COMPANY, { id });
    return order && describeOrder(this.store, order);
  }

  /** A request of a phone is about to reach the office. Gives what is to be called with its result. */
  watch({ life, method, path, body }: Sent): ((result: Result) => unknown) | undefined {
    const { phone } = life;
    if (method === 'GET') return ({ isHeard }) => this.noteRead(phone, path, isHeard);
    const id = String((body as { orderUUID?: string } | undefined)?.orderUUID ?? '');
    if (!id || !/^\/order(\/|$)/.test(path)) return undefined;
    const before = this.find(id);
    return ({ isStored, isHeard }) => {
      const work = this.workOf(phone, id);
      const now = this.find(id);
      // What the phone has only read and sent back may have been entered since: it does not know that it is there.
      const isSentBack = (name: string) =>
        before?.[name] === now?.[name] && work.read.some((each) => each[name] === now?.[name]);
      const sentBack = new Set([...work.wishes.keys()].filter(isSentBack));
      if (isStored && now) this.compare(work, before ?? {}, now);
      for (const [name, wish] of work.wishes) {
        if (sentBack.has(name)) continue;
        // An order can't be created twice, so the next try tells that this one has brought it, unless an earlier one
        // with another value may have done so.
        const isOnlyValue = !before && (!wish.isUnsure || wish.entered.length === 1);
        if (isStored && (isHeard || isOnlyValue) && wish.knownBy?.isOver !== false)
          wish.knownBy = before ? life : EVERYBODY;
        if (!isHeard) wish.isUnsure = true;
      }
    };
  }

  /** An edit and a push read the order together with its coupons, then its codes. Without these they give up. */
  private noteRead(phone: string, path: string, isHeard: boolean): void {
    const [, id] = /^\/orders?\/([^?/]+)\?.*orderCoupons/.exec(path) ?? [];
    const now = id && isHeard && !path.includes('reportNumber') ? this.find(id) : undefined;
    if (id && now) Object.assign(this.workOf(phone, id), { read: [now], halfRead: now });
    const [, number] = /orderIds\[\]=(\d+)/.exec(path) ?? [];
    const order = number && this.store.find('order', COMPANY, { orderId: Number(number) });
    if (!order) return;
    const work = this.workOf(phone, String(order.id));
    if (isHeard) work.read.push(describeOrder(this.store, order));
    if (isHeard && work.halfRead) this.noteKnown(work, work.halfRead);
    work.halfRead = undefined;
  }

  /** A push that has read this version sends neither what is there already nor what was set back. */
  private noteKnown(work: Work, order: Order): void {
    for (const [name, wish] of work.wishes) {
      const { entered, arrived } = wish;
      // an app that was killed may not have stored the last save: then the one before it waits
      const due = entered.findLastIndex(({ isTold }) => isTold);
      if (due <= arrived) continue;
      const isSetBack = due === entered.length - 1 && isSetBackAt(order, fieldOf(name), work);
      if (isSetBack || isIn(order, name, due, work))
        Object.assign(wish, { arrived: due, knownBy: undefined });
    }
  }

  private compare(work: Work, before: Description, now: Record<string, string>): void {
    const { phone, id, wishes, saving, read } = work;
    const foreign: string[] = [];
    for (const [name, value] of Object.entries(now)) {
      const wish = wishes.get(name);
      const isValue = (wished: string | undefined) => wished === undefined || wished === value;
      const index = newestIn(now, name, work);
      // who has changed the details of a person wants nobody back whom the office has replaced
      const isOnlySeen =
        name.endsWith('.id') && wish?.saw && wish.entered.every((each) => each.value === wish.saw);
      const isNews =
        wish &&
        !isOnlySeen &&
        (index > wish.arrived || (index === wish.arrived && wish.knownBy?.isOver !== false));
      const isSaved = saving && name in saving.order && isValue(saving.order[name]);
      // an older value that was there before may be a colleague's
      const hasArrived = value !== (before[name] ?? '') || index === (wish?.entered.length ?? 0) - 1;
      if (wish && index > wish.arrived && hasArrived)
        Object.assign(wish, { arrived: index, knownBy: undefined });
      // without a retired fee the others may go, but the user must be told
      const lacksFee = name === 'fees' && wish?.entered.some((each) => this.offered(each.value) === value);
      const isRead = read.some((each) => each[name] === value);
      if (value === (before[name] ?? '') || isNews || isSaved || lacksFee || isRead) continue;
      foreign.push(`${name} ${value || 'nothing'} instead of ${before[name] || 'nothing'}`);
    }
    if (foreign.length > 0)
      this.complaints.push(`${id}: ${phone} sends what its user has not entered: ${foreign.join('; ')}`);
    work.read = [];
  }

  /** `waiting`: the orders of which the phone has something to send. `told`: those of which it could not send all. */
  settle(
    phone: string,
    waiting: ReadonlySet<string>,
    told: Record<'fees' | 'services', readonly string[]> & {
      people: readonly { id: string; text: string }[];
    },
  ): void {
    for (const id of told.services) this.workOf(phone, id).isToldOfServices = true;
    for (const { id, text } of told.people) {
      const work = this.workOf(phone, id);
      work.toldOfPeople = `${work.toldOfPeople ?? ''}\n${text}`;
    }
    for (const id of told.fees) {
      const work = this.workOf(phone, id);
      if (!this.toldOfFees.get(phone)?.has(id) && !work.wishes.has('fees'))
        this.complaints.push(`${id}: ${phone} is told that fees were not sent, and has entered none`);
      work.isToldOfFees = true;
    }
    this.toldOfFees.set(phone, new Set(told.fees));
    for (const [key, work] of this.works) {
      const { phone: by, id, step, wishes, saving } = work;
      if (by !== phone || saving || waiting.has(id)) continue;
      for (const [name, { saw, entered, arrived }] of wishes) {
        const due = entered.findLastIndex(({ isTold }) => isTold);
        const value = entered[due]?.value;
        // An app that was killed may have stored the last save all the same. What has arrived may be set back, too.
        const isSetBack =
          arrived < 0
            ? entered.slice(due).some((each) => isAsSeen(each.value, saw))
            : value === undefined || [undefined, value].includes(entered[arrived]?.value);
        const [field, text] = name.split('.');
        // a new person gets his UUID after he was entered
        const person = wishes.get(`${field}.id`)?.entered[due]?.value ?? this.find(id)?.[`${field}.id`];
        const lastWord = this.lastWords.get(`${phone} ${person} ${text}`);
        const isRenewed = lastWord !== undefined && lastWord !== value;
        const isTold =
          name === 'fees'
            ? work.isToldOfFees
            : text && text !== 'id' && value !== undefined && work.toldOfPeople?.includes(value);
        if (due <= arrived || isSetBack || isRenewed || isTold) continue;
        this.losses.push({ by, id, step, text: `${id}: ${name} ${value} of ${by} never reached the office` });
      }
      this.works.delete(key);
    }
  }
}

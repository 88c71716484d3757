/*
 * Keeps the e-mail queue of an order in `email-event` records. `settleMails` compares the order
 * before and after a change and fills or adjusts the queue, while `sendMail` delivers one entry to
 * the recipients stored in it and marks it as sent. No timer runs here: entries that are due go
 * out when `readQueue` is called for their order.
 */
import { randomUUID } from 'node:crypto';
import type { Call, Record_ } from '../contract.ts';
import { addDays } from '../seed/moments.ts';
import { isRecord, listOf, text } from './values.ts';

const reminder = 'Inspection Reminder';

/** The people of an order who get its e-mails. */
export function recipientsOf({ store, company }: Pick<Call, 'store' | 'company'>, order: Record_): Record_[] {
  const people = [
    ['client', order.client],
    ['agent', order.buyersAgent],
    ['agent', order.sellersAgent],
  ] as const;
  return people.flatMap(([kind, id]) => {
    // People without an e-mail address are left out, so the list can be empty.
    const person = id ? store.find(kind, company, { id }) : undefined;
    return person?.email
      ? [{ name: person.display ?? '', email: person.email, uuid: person.id ?? null }]
      : [];
  });
}

/** Sends an entry of the queue now. */
export function sendMail(
  { store, company, clock, send }: Pick<Call, 'store' | 'company' | 'clock' | 'send'>,
  entry: Record_,
): void {
  for (const person of listOf(entry.recipients).filter(isRecord)) {
    send({
      kind: 'email',
      to: text(person.email),
      subject: text(entry.name),
      text: `Order ${text(entry.orderId)}`,
    });
  }
  // Sending again adds another id to `sentUUID` and keeps the earlier ones.
  store.update('email-event', company, Number(entry.id), {
    sent: true,
    sendDateTime: clock.now(),
    sentUUID: [...listOf(entry.sentUUID), randomUUID()],
  });
}

/**
 * Works without an order too, so a new order counts as one that was not on schedule before.
 */
const isOnSchedule = (order?: Record_) => Boolean(order?.scheduledDate) && !order?.isCancelled;

/**
 * Fills the queue when an order is scheduled for the first time. Later the reminder moves with the appointment, and
 * unsent e-mails are on hold while the order is not scheduled.
 */
export function settleMails(call: Call, order: Record_, before?: Record_): void {
  const { store, company, clock } = call;
  const orderId = order.orderId ?? null;
  const queue = store.list('email-event', company, { orderId });
  const dayBefore = addDays(text(order.date), -1);
  if (!queue.length && isOnSchedule(order) && !isOnSchedule(before)) {
    const recipients = recipientsOf(call, order);
    const add = (name: string, sendDateTime: string | null) =>
      store.insert('email-event', company, { orderId, name, sendDateTime, recipients });
    sendMail(call, add('Inspection Scheduled', clock.now()));
    add('Agreement Reminder', addDays(clock.now(), 1));
    add(reminder, dayBefore);
    // Without a date `readQueue` does not send this entry by itself.
    add('Report Ready', null);
    return;
  }
  for (const entry of queue.filter(({ sent }) => !sent)) {
    const values: Record_ = {};
    // Written only when the state changes, so that other edits leave a hold as it is.
    if (isOnSchedule(order) !== isOnSchedule(before)) values.onHold = !isOnSchedule(order);
    if (entry.name === reminder && order.date !== before?.date) values.sendDateTime = dayBefore;
    store.update('email-event', company, Number(entry.id), values);
  }
}

/** Sends what is due, and gives an order's whole queue. */
export function readQueue(call: Call, orderId: number): Record_[] {
  const { store, company, clock } = call;
  for (const entry of store.list('email-event', company, {
    orderId,
    sent: false,
    onHold: false,
    active: true,
  })) {
    // Moments are texts that begin with the year, so comparing them as text follows time.
    if (entry.sendDateTime && String(entry.sendDateTime) <= clock.now()) sendMail(call, entry);
  }
  return store.list('email-event', company, { orderId });
}

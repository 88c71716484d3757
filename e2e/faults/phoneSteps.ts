/*
 * Adds to the order steps what a user does with notes, payments, events, syncs and the log-out,
 * and lists separately what happens to the phone itself. Events go through `change`, which notes
 * the result in `world`, while notes and payments go through `writesOnce`, which registers them
 * with `world.onceOnly` to be counted later. Both leave their work in `phone.userWaits` and do not
 * wait for it.
 */
import type { ShownOrder } from '@/orders/requests/officeOrderId';
import type { Record_ } from '../../dev_server/src/contract.ts';
import { ORDER_STEPS } from './orderSteps';
import { type App, change, type PhoneStep, pickBusy, type Row } from './picks';
import { newEvent } from './saves';

/**
 * Events that belong to an order are left out, so the event steps below do not touch them.
 */
const isOtherEvent = ({ orderId, radonOrderId }: Row) => !orderId && !radonOrderId;
const isInSeries = (event: Row) => isOtherEvent(event) && event.recurringId;

/** Writes a record that must be at the office exactly once, even when answers get lost. */
const writesOnce =
  (
    entity: 'order-note' | 'order-payment',
    markOf: (number: number) => Record_,
    write: (app: App, order: ShownOrder, number: number) => Promise<boolean>,
  ): PhoneStep =>
  async (world, phone, chance) => {
    const order = await pickBusy(world, phone, 'TOrder', chance);
    if (!order) return;
    // Ties the write to its later search: for 7 the note reads "Note 7", or the payment has an
    // `amountDue` of 7. A number used twice would look like a record stored twice.
    const number = world.nextSave();
    // An `orderId` of null becomes 0 here, and a missing one NaN.
    const shown = { id: String(order.id), orderId: Number(order.orderId) };
    phone.userWaits = phone
      .run((app) => write(app, shown, number))
      .then((isTold) => {
        // Added whatever the outcome, since a write without an answer may have been stored. Two
        // copies are then still a complaint, but a missing record is one only if `isTold` is true.
        world.onceOnly.add({ entity, where: markOf(number), isTold });
        world.traffic.lines.push(
          `  ${phone.name}: ${entity} ${number} of ${shown.id}: ${isTold ? 'done' : 'failed'}`,
        );
      });
  };

/** What a signed-in user does. A step that finds nothing to change does nothing. */
export const USER_STEPS: Record<string, [weight: number, step: PhoneStep]> = {
  ...ORDER_STEPS,
  'adds a note': [
    2,
    writesOnce(
      'order-note',
      (number) => ({ text: `Note ${number}` }),
      (app, order, number) => app.writeNote(order, `Note ${number}`),
    ),
  ],
  'logs a payment': [
    2,
    writesOnce(
      'order-payment',
      (number) => ({ amountDue: number }),
      (app, order, number) => app.pay(order, number),
    ),
  ],
  'adds an event': [
    3,
    (world, phone, chance) => {
      const { save, request } = newEvent(world, chance, chance.happens(0.3));
      // There is no id yet, so `change` notes the UUID that the app returns.
      change(world, phone, { save, isSeries: request.isRecurring > 0 }, (app) => app.createEvent(request));
    },
  ],
  'edits an event': [
    4,
    async (world, phone, chance) => {
      const event = await pickBusy(world, phone, 'Event', chance, isOtherEvent);
      if (!event) return;
      const { save, request } = newEvent(world, chance);
      // Takes the recurrence out of the request, as this step edits a single event even when it is
      // part of a series.
      const { isRecurring, recurringDate, ...said } = request;
      const eventId = String(event.id);
      const isSeries = Boolean(event.recurringId);
      change(world, phone, { id: eventId, save, isSeries }, (app) => app.editEvent({ ...said, eventId }));
    },
  ],
  'edits a series': [
    2,
    async (world, phone, chance) => {
      const event = await pickBusy(world, phone, 'Event', chance, isInSeries);
      if (!event) return;
      // Asks for a recurring event, and unlike the step above sends the recurrence along.
      const { save, request } = newEvent(world, chance, true);
      const eventId = String(event.id);
      change(world, phone, { id: eventId, save, isSeries: true }, (app) =>
        app.editSeries({ ...request, eventId }),
      );
    },
  ],
  'deletes an event': [
    1,
    async (world, phone, chance) => {
      const event = await pickBusy(world, phone, 'Event', chance, isOtherEvent);
      if (!event) return;
      const isSeries = Boolean(event.recurringId);
      // The coin is tossed only for an event in a series. `isSeries` is noted as true even if just
      // the one event is deleted.
      const wholeSeries = isSeries && chance.happens(0.5);
      change(world, phone, { id: event.id, isSeries }, (app) =>
        app.deleteEvent(String(event.id), wholeSeries),
      );
    },
  ],
  syncs: [6, (world, phone) => void world.sync(phone)],
  retries: [1, (world, phone) => void world.sync(phone, true)],
  'logs out': [1, (world, phone) => world.finish(phone.run((app) => app.logOut()))],
};

/** What happens to the phone itself. */
export const PHONE_STEPS: Record<string, [weight: number, step: PhoneStep]> = {
  'finds or loses the connection': [
    9,
    (world, phone, chance) => world.connect(phone, !phone.isOnline, chance),
  ],
  'is restarted': [2, (world, phone) => world.restart(phone)],
  'will be killed': [
    2,
    (_world, phone, chance) => {
      // The count falls before each statement and the app ends once it is below 0. With 0 the next
      // statement kills it; with 5 five more are let through and the sixth kills it. A restart
      // before that makes a new `Life`, and this count is gone.
      phone.life.statementsLeft = chance.between(0, 80);
    },
  ],
  'works for another company for a while': [2, (world, phone) => world.changeCompany(phone)],
  'is signed out by the office': [1, (world, phone) => world.expireTokens(phone)],
};

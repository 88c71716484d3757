import type { ShownOrder } from '@/orders/requests/officeOrderId';
import type { CreateOrderRequestType } from '@/orders/requests/orderBody';
import type { Record_ } from '../../dev_server/src/contract.ts';
import type { Chance } from '../../dev_server/src/seed/chance.ts';
import { CATALOGUE, newPerson } from './content';
import type { Phone } from './phone';
import { newEvent, newOrder } from './saves';
import type { World } from './world';

type PhoneStep = (world: World, phone: Phone, chance: Chance) => unknown;
type Row = Record<string, unknown>;
type App = typeof import('./app');

const anyRow = (_row: Row): unknown => true;

/** One of the phone's own rows. */
async function pickRow(
  phone: Phone,
  table: string,
  chance: Chance,
  isWanted: (row: Row) => unknown = anyRow,
) {
  const rows = ((await phone.run((app) => app.rowsOf(table))) ?? []).filter(isWanted);
  return rows.length > 0 ? chance.pick(rows) : undefined;
}

/** Mostly the record that was changed last, so that phones and office often change the same one. */
const pickBusy = async (world: World, phone: Phone, table: string, chance: Chance, isWanted = anyRow) =>
  (chance.happens(0.6) &&
    (await pickRow(
      phone,
      table,
      chance,
      (row) => isWanted(row) && row.id === world.ledger.lastChanged(table),
    ))) ||
  pickRow(phone, table, chance, isWanted);

const isOpen = ({ isCancelled }: Row) => !isCancelled;
const isOtherEvent = ({ orderId, radonOrderId }: Row) => !orderId && !radonOrderId;
const isInSeries = (event: Row) => isOtherEvent(event) && event.recurringId;

/** Some people order more than once. */
const pickClient = async (phone: Phone, chance: Chance) =>
  chance.happens(0.4) ? (await pickRow(phone, 'Client', chance))?.id : undefined;

/** A change by the user. The phone's next step waits for its result: the record's UUID, or nothing. */
function change(
  world: World,
  phone: Phone,
  what: { id?: unknown; save?: number; isSeries?: boolean },
  work: (app: App) => Promise<string | undefined>,
): void {
  phone.userWaits = phone.run(work).then((told) => {
    world.note(phone, { ...what, id: String(what.id ?? told), takenAs: told, hasWorked: Boolean(told) });
  });
}

/** Whether the phone has all the lists from which an order is made. */
async function canOrder(phone: Phone): Promise<boolean> {
  const tables = await phone.run((app) => Promise.all(CATALOGUE.map(app.rowsOf)));
  return tables?.every((rows) => rows.length > 0) ?? false;
}

/** The address tells the number of the save. */
const NEW_IN_EVERY_EDIT = [
  ...['addressLine1', 'addressLine2', 'city', 'zip', 'state', 'latitude', 'longitude', 'client'],
] as (keyof CreateOrderRequestType)[];
const EDITED_ALONE = ['squareFeet', 'yearBuilt', 'salesPrice', 'gateCode', 'duration'] as const;

const ACTIVATIONS = ['reActivateInspection'] as const;
const CANCELLATIONS = ['cancelInspection', 'unscheduledInspection', 'scheduleInspection'] as const;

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
    const number = world.nextSave();
    const shown = { id: String(order.id), orderId: Number(order.orderId) };
    phone.userWaits = phone
      .run((app) => write(app, shown, number))
      .then((isTold) => {
        world.onceOnly.add({ entity, where: markOf(number), isTold });
        world.traffic.lines.push(
          `  ${phone.name}: ${entity} ${number} of ${shown.id}: ${isTold ? 'done' : 'failed'}`,
        );
      });
  };

/** What a signed-in user does. A step that finds nothing to change does nothing. */
export const USER_STEPS: Record<string, [weight: number, step: PhoneStep]> = {
  books: [
    6,
    async (world, phone, chance) => {
      if (!(await canOrder(phone))) return;
      const { save, request } = newOrder(world, chance, await pickClient(phone, chance));
      change(world, phone, { save }, (app) => app.book(request));
    },
  ],
  edits: [
    14,
    async (world, phone, chance) => {
      const order = await pickBusy(world, phone, 'TOrder', chance, isOpen);
      if (!order || !(await canOrder(phone))) return;
      const { save, request } = newOrder(world, chance, await pickClient(phone, chance));
      // an edit leaves an order on or off the schedule
      if (!order.scheduledDate) Object.assign(request, { scheduledDate: '', isInProgress: 1 });
      // an edit can't remove an agent that the phone does not have, only replace it
      const agents = (await phone.run((app) => app.rowsOf('Agent'))) ?? [];
      const isUnknown = (id: unknown) => id && !agents.some((agent) => agent.id === id);
      if (isUnknown(order.buyersAgent)) request.buyersAgent ??= newPerson('Buyer', save);
      if (isUnknown(order.sellersAgent)) request.sellersAgent ??= newPerson('Seller', save);
      phone.openEdit = undefined;
      const orderUUID = String(order.id);
      if (world.retired.size > 0) {
        const parts = await world.finish(phone.run((app) => app.editableParts(orderUUID)));
        if (!parts) return;
        if (!parts.fees) Object.assign(request, { fees: undefined, coupons: undefined });
      }
      // half of the edits leave the fees and the time as the phone shows them
      const shown = chance.happens(0.5) ? await phone.run((app) => app.shownOrder(orderUUID)) : undefined;
      // a phone that lacks some of the company's fees names them by number only, which the ledger can't compare
      if (request.fees && shown?.coupons && shown.fees?.every(({ id }) => id))
        Object.assign(request, { fees: shown.fees, coupons: shown.coupons, date: shown.date });
      change(world, phone, { id: orderUUID, save }, (app) =>
        app.edit({ ...request, orderUUID }, (before, waits) =>
          world.fields.noteOfflineEdit(phone.name, orderUUID, save, before, waits),
        ),
      );
    },
  ],
  'begins an edit': [
    2,
    async (world, phone, chance) => {
      const order = await pickBusy(world, phone, 'TOrder', chance, isOpen);
      phone.openEdit = order && (await world.finish(phone.run((app) => app.beginEdit(String(order.id)))));
    },
  ],
  'saves the edit begun before': [
    2,
    (world, phone, chance) => {
      const begun = phone.openEdit;
      if (!begun?.loaded.client) return;
      const { loaded } = begun;
      phone.openEdit = undefined;
      const { save, request } = newOrder(world, chance);
      const changed = [...NEW_IN_EVERY_EDIT, ...EDITED_ALONE.filter(() => chance.happens(0.3))];
      const edit = { ...loaded, ...Object.fromEntries(changed.map((field) => [field, request[field]])) };
      world.ledger.requests.set(save, edit);
      change(world, phone, { id: loaded.orderUUID, save }, (app) =>
        app.edit(
          edit,
          (before, waits) => world.fields.noteOfflineEdit(phone.name, loaded.orderUUID, save, before, waits),
          begun,
        ),
      );
    },
  ],
  'decides what becomes of unsent changes': [
    1,
    async (world, phone, chance) => {
      const index = chance.between(0, 2);
      const decided = await world.finish(phone.run((app) => app.decideUnsent(index)));
      for (const { id, pressed } of decided ?? []) {
        world.traffic.lines.push(`  ${phone.name} presses ${pressed} for ${id}`);
        if (pressed === 'Discard') world.ledger.discard(phone.name, id);
        if (pressed === 'Send Without It') world.fields.dropped.add(id);
      }
    },
  ],
  'changes the schedule': [
    3,
    async (world, phone, chance) => {
      const order = await pickBusy(world, phone, 'TOrder', chance);
      if (!order) return;
      const wanted = chance.pick(order.isCancelled ? ACTIVATIONS : CANCELLATIONS);
      phone.userWaits = phone.run((app) => app.changeSchedule(wanted, String(order.id)));
    },
  ],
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
  deletes: [
    2,
    async (world, phone, chance) => {
      const order = await pickBusy(world, phone, 'TOrder', chance);
      if (order) change(world, phone, { id: order.id }, (app) => app.deleteOrder(String(order.id)));
    },
  ],
  'adds an event': [
    3,
    (world, phone, chance) => {
      const { save, request } = newEvent(world, chance, chance.happens(0.3));
      change(world, phone, { save, isSeries: request.isRecurring > 0 }, (app) => app.createEvent(request));
    },
  ],
  'edits an event': [
    4,
    async (world, phone, chance) => {
      const event = await pickBusy(world, phone, 'Event', chance, isOtherEvent);
      if (!event) return;
      const { save, request } = newEvent(world, chance);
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
      phone.life.statementsLeft = chance.between(0, 80);
    },
  ],
  'works for another company for a while': [2, (world, phone) => world.changeCompany(phone)],
  'is signed out by the office': [1, (world, phone) => world.expireTokens(phone)],
};

/*
 * Holds the weighted steps by which a simulated user books, edits, reschedules and deletes orders
 * on a phone. A step usually picks an order, opens it for editing where needed, and hands the
 * app's work to `save`. The promise of that work is left in `phone.userWaits`, so the step itself
 * ends before the app has answered. `world` hears what was entered as soon as the app makes its
 * request, and hears the outcome when the work ends, which lets the two be compared even if the
 * app is killed in between.
 */
import type { CreateOrderRequestType } from '@/orders/requests/orderBody';
import type { Chance } from '../../dev_server/src/seed/chance.ts';
import { CATALOGUE } from './content';
import { ENTRY_NAMES, type EntryName, enter, WHOLE_ORDER } from './entries';
import type { Phone } from './phone';
import { type App, type PhoneStep, pickBusy, pickRow, type Row } from './picks';
import { newOrder } from './saves';
import type { World } from './world';

const isOpen = ({ isCancelled }: Row) => !isCancelled;

const ACTIVATIONS = ['reActivateInspection'] as const;
const CANCELLATIONS = ['cancelInspection', 'unscheduledInspection', 'scheduleInspection'] as const;

/** Whether the phone has all the lists from which an order is made. */
async function canOrder(phone: Phone): Promise<boolean> {
  // `run` gives nothing when no app is loaded or it is killed, and that counts as not being able
  // to order, just as one empty table does.
  const tables = await phone.run((app) => Promise.all(CATALOGUE.map(app.rowsOf)));
  return tables?.every((rows) => rows.length > 0) ?? false;
}

/** A save as the user enters it. Some people are on several orders. */
async function nextOrder(world: World, phone: Phone, chance: Chance) {
  const { save, request } = newOrder(world, chance);
  const known = async (table: string) => {
    // In about 4 of 10 cases an existing person is taken. An empty table or a killed app gives no
    // row, and the caller then keeps the new person of the request.
    const row = chance.happens(0.4) ? await pickRow(phone, table, chance) : undefined;
    if (!row) return undefined;
    const { id, first, last, email, mobilePhone } = row;
    return { id, first, last, email, mobilePhone } as CreateOrderRequestType['client'];
  };
  request.client = (await known('Client')) ?? request.client;
  // An order without an agent stays without one: `&&=` does not even call `known` then, so no
  // random number is drawn for it.
  request.buyersAgent &&= (await known('Agent')) ?? request.buyersAgent;
  return { save, request };
}

/** Tells `world` what the user saves, and whether he was told that it worked. */
function save(
  world: World,
  phone: Phone,
  number: number,
  work: (app: App, onSave: Parameters<App['book']>[0]) => Promise<string | undefined>,
): void {
  // Stays empty until the app calls `onSave`, and so tells apart work that ended before anything
  // was entered.
  let id = '';
  const onSave: Parameters<App['book']>[0] = (request, loaded) => {
    id = request.orderUUID;
    const fields = world.fields.save(phone.name, id, request, loaded);
    world.traffic.lines.push(`  ${phone.name} enters ${loaded ? fields.join(', ') : 'a new order'}`);
  };
  // A killed app makes `run` resolve with nothing, so `told` is falsy both for a failure and for a
  // kill. The change may be stored all the same, which is why `world` hears only that the user was
  // not told of a success.
  phone.userWaits = phone
    .run((app) => work(app, onSave))
    .then((told) => {
      if (!id) return;
      world.fields.end(phone.name, id, Boolean(told));
      world.note(phone, { id, save: number, isOrder: true, hasWorked: Boolean(told) });
    });
}

/** Most edits change one or two fields. */
const pickEntries = (chance: Chance): readonly EntryName[] =>
  chance.happens(0.15)
    ? WHOLE_ORDER
    : Array.from({ length: chance.between(1, 2) }, () => chance.pick(ENTRY_NAMES));

/** Saves the edit that has begun. */
async function saveEdit(
  world: World,
  phone: Phone,
  chance: Chance,
  entries = pickEntries(chance),
): Promise<void> {
  // If the caller gave no entries, they have been drawn before this call. Two picks may hit the
  // same name, so an edit meant for two fields can change just one.
  const { save: number, request } = await nextOrder(world, phone, chance);
  save(world, phone, number, (app, onSave) =>
    app.saveEdit(onSave, (draft) => enter(entries, request, draft)),
  );
}

/**
 * Must come before `saveEdit`, which names no order to the app and saves the edit that is open
 * there.
 */
const begin = (world: World, phone: Phone, order: Row) =>
  world.finish(phone.run((app) => app.beginEdit(String(order.id))));

/** What a signed-in user does with orders. */
export const ORDER_STEPS: Record<string, [weight: number, step: PhoneStep]> = {
  books: [
    6,
    async (world, phone, chance) => {
      if (!(await canOrder(phone))) return;
      const { save: number, request } = await nextOrder(world, phone, chance);
      save(world, phone, number, (app, onSave) =>
        app.book(onSave, (draft) => enter(WHOLE_ORDER, request, draft)),
      );
    },
  ],
  'presses again after a booking without an answer': [
    3,
    async (world, phone) => {
      if (!(await phone.run((app) => app.canBookAgain()))) return;
      // No callback to fill the draft is passed, so nothing new is entered. The attempt still gets
      // its own save number.
      save(world, phone, world.nextSave(), (app, onSave) => app.book(onSave));
    },
  ],
  edits: [
    14,
    async (world, phone, chance) => {
      const order = await pickBusy(world, phone, 'TOrder', chance, isOpen);
      // The lists are checked before the edit begins, so that a phone lacking them is not left
      // with an open edit.
      if (order && (await canOrder(phone)) && (await begin(world, phone, order)))
        await saveEdit(world, phone, chance);
    },
  ],
  'gives an order its time': [
    2,
    async (world, phone, chance) => {
      const order = await pickBusy(
        world,
        phone,
        'TOrder',
        chance,
        (row) => isOpen(row) && !row.scheduledDate,
      );
      // Only the date is entered, so the rest of the generated request is not asked for.
      if (order && (await begin(world, phone, order))) await saveEdit(world, phone, chance, ['date']);
    },
  ],
  'begins an edit': [
    2,
    async (world, phone, chance) => {
      const order = await pickBusy(world, phone, 'TOrder', chance, isOpen);
      // Kept for the next step, which may come much later. A failed beginning clears the mark of
      // an earlier edit, and so does `Phone.load`.
      phone.openEdit = order && (await begin(world, phone, order)) ? String(order.id) : undefined;
    },
  ],
  'saves the edit begun before': [
    2,
    async (world, phone, chance) => {
      if (phone.openEdit) await saveEdit(world, phone, chance);
      phone.openEdit = undefined;
    },
  ],
  'sets back what he changed last': [
    2,
    async (world, phone, chance) => {
      const order = await pickBusy(world, phone, 'TOrder', chance, isOpen);
      if (!order || !(await begin(world, phone, order))) return;
      // Returns the second value that the app offers instead of changing the draft, so no
      // generated request is needed, just a save number.
      save(world, phone, world.nextSave(), (app, onSave) => app.saveEdit(onSave, (_, before) => before));
    },
  ],
  "opens an order's page": [
    4,
    async (world, phone, chance) => {
      const order = await pickBusy(world, phone, 'TOrder', chance);
      // Neither awaited nor put into `userWaits`, so other steps can run while the page loads.
      // Cancelled orders are opened too.
      if (order) void phone.run((app) => app.openPage(String(order.id)));
    },
  ],
  'decides what becomes of unsent changes': [
    1,
    async (world, phone, chance) => {
      const index = chance.between(0, 2);
      // Asked before the decision, because a phone killed during it can no longer say which orders
      // were concerned.
      const held = await phone.run((app) => app.heldOrders());
      const decided = await world.finish(phone.run((app) => app.decideUnsent(index)));
      // killed meanwhile: an edit may have been discarded
      if (!decided) for (const id of held ?? []) world.fields.drop(phone.name, id);
      for (const { id, pressed } of decided ?? []) {
        world.traffic.lines.push(`  ${phone.name} presses ${pressed} for ${id}`);
        // Discarding gives up the order's unsent changes, while sending without the retired part
        // drops just those fields. Any other button leaves what `world` expects as it was.
        if (pressed === 'Discard') world.discard(phone, id);
        if (pressed === 'Send Without It') world.fields.dropRetired(phone.name, id);
      }
    },
  ],
  'changes the schedule': [
    3,
    async (world, phone, chance) => {
      const order = await pickBusy(world, phone, 'TOrder', chance);
      if (!order) return;
      const id = String(order.id);
      const wanted = chance.pick(order.isCancelled ? ACTIVATIONS : CANCELLATIONS);
      // Told before the app starts, so that the change is known even if the app is killed at once.
      world.fields.changeSchedule(phone.name, id);
      // The outcome is not looked at: `end` gets `false` whether the app reports success or not.
      phone.userWaits = phone
        .run((app) => app.changeSchedule(wanted, id))
        .then(() => world.fields.end(phone.name, id, false));
    },
  ],
  deletes: [
    2,
    async (world, phone, chance) => {
      const order = await pickBusy(world, phone, 'TOrder', chance);
      if (!order) return;
      const id = String(order.id);
      phone.userWaits = phone
        .run((app) => app.deleteOrder(id))
        .then((told) => {
          // The expected fields are dropped only after a reported success. After a failure or a
          // kill they stay, since the order may still exist, but the attempt is noted in either
          // case.
          if (told) world.fields.drop(phone.name, id);
          world.note(phone, { id, isOrder: true, hasWorked: Boolean(told) });
        });
    },
  ],
};

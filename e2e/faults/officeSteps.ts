/*
 * Holds a table of weighted steps by which the office acts while the phones work. A step gets the
 * world and a source of chance; it sends a request with `world.act`, changes the catalogue, plans
 * a fault in `world.traffic` for later requests, or moves the fake clock. Steps that save or
 * delete an order or event themselves report it with `world.note` once the request is through.
 * Those that need a record do nothing when none fits.
 */
import { vi } from 'vitest';
import type { Record_ } from '../../dev_server/src/contract.ts';
import type { Chance } from '../../dev_server/src/seed/chance.ts';
import { COMPANY } from './content';
import { OUTAGES } from './officeTraffic';
import { newEvent, newOrder } from './saves';
import { RETIRED, type World } from './world';

type OfficeStep = (world: World, chance: Chance) => unknown;

const pick = (world: World, chance: Chance, entity: string, where: Record_ = {}): string | undefined => {
  const records = world.services.store.list(entity, COMPANY, where);
  return records.length > 0 ? String(chance.pick(records).id) : undefined;
};

/** With one of the office's orders, if it has any. */
const withOrder =
  (work: (world: World, id: string, chance: Chance) => unknown, where: Record_ = {}): OfficeStep =>
  async (world, chance) => {
    // The order is looked up when the step runs, not when the table is built, so `where` is
    // matched against the current records.
    const id = pick(world, chance, 'order', where);
    if (id) await work(world, id, chance);
  };

/** The office's steps: what its staff do, its outages, and the time that passes. */
export const OFFICE_STEPS: Record<string, [weight: number, step: OfficeStep]> = {
  books: [
    2,
    async (world, chance) => {
      const { save, request } = newOrder(world, chance);
      // This is false when chance decides against it and undefined when the office has no client;
      // both leave the client that `newOrder` has made up. Otherwise only the id is sent, without
      // details.
      const client = chance.happens(0.4) && pick(world, chance, 'client');
      if (client) request.client = { id: client };
      const answer = await world.act('POST', '/order', request);
      // The order's UUID is known only from the answer, so the note can't come before the request.
      world.note('office', { id: String(answer.id), save, isOrder: true });
    },
  ],
  edits: [
    4,
    withOrder(
      async (world, id, chance) => {
        const { save, request } = newOrder(world, chance);
        await world.act('PUT', `/order/${id}`, { ...request, orderUUID: id });
        world.note('office', { id, save, isOrder: true });
      },
      { isCancelled: false },
    ),
  ],
  'corrects the order that is worked on': [
    2,
    async (world, chance) => {
      // An order that is open on a phone comes first; `flatMap` leaves out phones without one.
      // Only if no phone has any does the default apply, the order that was changed last.
      const [open = world.ledger.lastChanged('TOrder')] = world.phones.flatMap(
        ({ openEdit }) => openEdit ?? [],
      );
      // The order may have been deleted meanwhile, so it is looked up again, and the step ends if
      // it is gone.
      const id = open && pick(world, chance, 'order', { id: open });
      if (!id) return;
      const { save, request } = newOrder(world, chance);
      await world.act('PUT', `/order/${id}`, { ...request, orderUUID: id });
      world.note('office', { id, save, isOrder: true });
    },
  ],
  deletes: [
    1,
    withOrder(async (world, id) => {
      await world.act('DELETE', `/order/${id}`);
      // A change without `save` counts as a deletion in the ledger.
      world.note('office', { id, isOrder: true });
    }),
  ],
  'reassigns an order': [
    1,
    withOrder((world, id, chance) =>
      world.act('GET', `/reassign-inspector?id=${id}&inspectorId=${chance.pick(world.catalogue.inspectors)}`),
    ),
  ],
  'adds a note': [1, withOrder((world, id) => world.act('GET', `/add-note?oid=${id}&note=Bring a ladder`))],
  'books a radon test': [
    1,
    withOrder((world, id, chance) => {
      const { startDate, endDate } = newEvent(world, chance).request;
      return world.act('POST', '/radon', { orderId: id, radonAppointmentTypeId: 1, startDate, endDate });
    }),
  ],
  'edits an event': [
    1,
    async (world, chance) => {
      const id = pick(world, chance, 'event', { orderId: 0, radonOrderId: null, recurringId: 0 });
      if (!id) return;
      const { save, request } = newEvent(world, chance);
      await world.act('PUT', `/events/${id}`, request);
      // Without `isOrder` the ledger follows this save by its number, which it reads from the
      // event's title.
      world.note('office', { id, save });
    },
  ],
  ...Object.fromEntries(
    RETIRED.map((entity) => [
      `retires a ${entity}`,
      [1, (world: World, chance: Chance) => world.retire(entity, chance)],
    ]),
  ),
  'changes the services of a package': [1, (world, chance) => world.changePackage(chance)],
  'will refuse a save': [1, (world) => Object.assign(world.traffic, { nextSave: 'refused' })],
  'will fail to store a save': [1, (world) => Object.assign(world.traffic, { nextSave: 'status 500' })],
  'will lose the answer to a save': [1, (world) => Object.assign(world.traffic, { nextSave: 'answer lost' })],
  'is out of order': [
    1,
    (world, chance) => {
      // An outage is measured in requests, not in time: each one that it answers takes one off
      // `left`. A new outage replaces one that still runs.
      world.traffic.outage = { left: chance.between(1, 40), answer: chance.pick(OUTAGES) };
    },
  ],
  'lets time pass': [
    3,
    (_world, chance) =>
      vi.advanceTimersByTimeAsync(chance.pick([60, 3600, 86_400, 5 * 86_400, 20 * 86_400]) * 1000),
  ],
};

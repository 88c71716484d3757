/*
 * Adds clients, agents, orders and meetings in bulk to a company that is already seeded. Clients
 * and agents come first, because the orders refer to their ids by position. Most links are dealt
 * out by index with a remainder, while dates and personal details are drawn from chance, so the
 * order of the steps affects the result. Orders are written directly, not through addOrder, and
 * get just one fee and one calendar event.
 */
import { orderTotals } from '../office/totals.ts';
import { addMinutes, at } from './moments.ts';
import type { World } from './orders.ts';
import { personOf } from './people.ts';
import { addressOf, austin, denver, houseIn } from './places.ts';
import { stateNumber } from './states.ts';

/**
 * With these numbers the first 20,000 clients get two orders and the others one; the first 10,000
 * agents get three and the others two.
 */
const counts = { clients: 30_000, agents: 20_000, orders: 50_000, meetings: 10_000 };

/** A company of 50,000 orders, larger than any that is expected, to test how much a device can hold. */
export const addCrowd = ({ book, staff, catalogue, chance, today }: World): void => {
  const office = staff.offices.austin?.id ?? null;
  // personOf has 1,000 pairs of names, so starting at 1000 gives every e-mail a numeric suffix and
  // keeps it apart from those of addPeople, which stay below that index.
  const person = (index: number) => ({ ...personOf(index + 1000, chance, today), office });
  const clients = Array.from({ length: counts.clients }, (_, index) => book.add('client', person(index)).id);
  const agents = Array.from(
    { length: counts.agents },
    (_, index) => book.add('agent', { ...person(index + 400), agencyId: index % 6 }).id,
  );
  const inspectors = ['owner', 'anna', 'ben', 'carl', 'south'].map(
    (name) => staff.users[name]?.number ?? null,
  );
  const feeId = catalogue.fee.inspection.number;
  // Read once before the loop, since the orders add no tax lines.
  const taxLines = book.rows('tax-line');
  const moment = () =>
    at(today, chance.between(-29, 365), `${String(chance.between(8, 15)).padStart(2, '0')}:30`);

  for (let index = 0; index < counts.orders; index++) {
    const date = moment();
    // Indexes 0, 4, 8 and so on go to Denver, the other three quarters to Austin.
    const [branch, town] = index % 4 ? (['austin', austin] as const) : (['denver', denver] as const);
    // With an empty list the remainder below is NaN, the lookup finds nothing and the order gets
    // null.
    const [types, foundations] = [catalogue.types[branch] ?? [], catalogue.foundations[branch] ?? []];
    const state = stateNumber(town.state);
    const house = houseIn(town, index, 100 + (index % 9000));
    const inspector1 = inspectors[index % inspectors.length] ?? null;
    const fee = 300 + (index % 20) * 10;
    // Earlier than any date that moment can give, which goes back 29 days at most.
    const created = at(today, -40, '10:00');
    const { number: orderId } = book.add('order', {
      createdById: inspector1,
      client: clients[index % clients.length] ?? null,
      buyersAgent: agents[index % agents.length] ?? null,
      office: staff.offices[branch]?.id ?? null,
      orderTypeId: types[index % types.length]?.number ?? null,
      foundationTypeId: foundations[index % foundations.length]?.number ?? null,
      inspector1,
      date,
      duration: 120,
      squareFeet: String(900 + (index % 40) * 100),
      ...addressOf(house),
      state,
      createdDate: created,
      scheduledDate: created,
      ...orderTotals({ fees: [{ value: fee }], coupons: [], taxLines, state }),
    });
    book.add('order-fee', { orderId, feeId, value: fee });
    book.add('event', { ownerId: inspector1, orderId, startDate: date, endDate: addMinutes(date, 120) });
  }
  for (let index = 0; index < counts.meetings; index++) {
    const startDate = moment();
    const ownerId = inspectors[index % inspectors.length] ?? null;
    book.add('event', {
      ownerId,
      title: `Meeting ${index + 1}`,
      startDate,
      endDate: addMinutes(startDate, 30),
    });
  }
};

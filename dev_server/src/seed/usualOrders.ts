import type { ServiceKind } from './catalogue.ts';
import { at, dayOf, isWorkday } from './moments.ts';
import { addOrder, type World } from './orders.ts';
import { austin, denver, houseIn } from './places.ts';

const [daysBack, daysAhead] = [92, 31];
const starts = ['08:00', '08:30', '09:00', '12:30', '13:00', '13:30'];
const extras: ServiceKind[] = ['radon', 'termite', 'mold', 'thermal', 'roof', 'water'];
const cities = { owner: austin, anna: austin, ben: austin, carl: austin, south: denver };

/** How many orders name a client or an agent whose number of orders matters. */
const orderCounts = { loyal: 12, busiest: 12, five: 5 };

/** The everyday work of all inspectors, at most one order a half day, so that nothing overlaps. */
export const addUsualOrders = (world: World): void => {
  const { book, staff, people, chance, today } = world;
  const taken = new Set(
    book.rows('order').map(({ inspector1, date }) => `${String(inspector1)} ${dayOf(String(date))}`),
  );
  const times = <T>(count: number, one: T): T[] => Array.from({ length: count }, () => one);
  const clients = times(orderCounts.loyal, people.client.loyal);
  const agents = [
    ...times(orderCounts.five, people.agent.five),
    ...times(orderCounts.busiest, people.agent.busiest),
  ];
  let added = 0;
  for (let day = -daysBack; day <= daysAhead; day++) {
    if (!isWorkday(at(today, day, '12:00'))) continue;
    for (const [name, town] of Object.entries(cities)) {
      const busy = taken.has(`${String(staff.users[name]?.number)} ${dayOf(at(today, day, '12:00'))}`);
      if (busy || !chance.happens(day < 0 ? 0.58 : 0.5)) continue;
      const date = at(today, day, chance.pick(starts));
      const past = day < 0;
      const cancelled = chance.happens(0.05);
      const signed = past || chance.happens(0.4);
      added += 1;
      addOrder(world, {
        date,
        duration: chance.pick([120, 150, 180, 180, 210]),
        inspectors: [name],
        house: houseIn(town, chance.between(0, 40), chance.between(100, 9800)),
        client: (added % 15 === 0 && clients.pop()) || chance.pick(people.clients),
        buyersAgent:
          (added % 12 === 0 && agents.pop()) || (chance.happens(0.8) ? chance.pick(people.agents) : null),
        sellersAgent: chance.happens(0.5) ? chance.pick(people.agents) : null,
        type: chance.pick([0, 0, 0, 1, 1, 2, 3, 4, 5]),
        squareFeet: chance.between(8, 46) * 100,
        services: extras.filter(() => chance.happens(0.2)),
        ...(chance.happens(0.2) && { package: chance.pick(['essential', 'garden'] as const) }),
        ...(chance.happens(0.1) && { coupons: [['agent', 'inspection']] }),
        stage: cancelled ? 'cancelled' : past && chance.happens(0.93) ? 'completed' : 'booked',
        signed: signed && !cancelled,
        paid: cancelled ? 0 : past ? chance.pick([1, 1, 1, 1, 0.5]) : chance.pick([0, 0, 0, 1]),
        photo: chance.happens(0.3),
        fields: {
          yearBuilt: String(chance.between(1925, 2023)),
          salesPrice: chance.between(180, 950) * 1000,
        },
      });
    }
  }
};

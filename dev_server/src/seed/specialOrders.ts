/*
 * Builds a fixed list of example orders around the current day and hour and adds them to the book
 * through addOrder. Each entry has a title, a partial plan and sometimes a callback for further
 * records. The position in the list picks the default house, agents and client, and the plan may
 * replace them. After each order its title is stored as an order-meta record, and then the
 * callback runs, because its records need the number of the order. The list must be added before
 * other orders to keep its numbers stable.
 */
import type { Kept } from './book.ts';
import { addMinutes, afterWorkdays, at, weekday } from './moments.ts';
import { addOrder, type OrderPlan, type World } from './orders.ts';
import { austin, houseIn } from './places.ts';

export const specialOrderKey = 'SHOWS';

/**
 * Client and house may be left out because addSpecialOrders supplies them by position. A plan that
 * names one of them wins.
 */
interface Special {
  title: string;
  plan: Omit<OrderPlan, 'client' | 'house'> & Partial<Pick<OrderPlan, 'client' | 'house'>>;
  /** Further records, such as radon appointments. */
  more?: (order: Kept) => void;
}

/** Today's orders hang on the hour: one runs now, one comes later. */
const todaysTimes = ({ today, hour }: World) => {
  // At hour 10 the orders start at 09:00 and 13:00. Near midnight the times are clamped to stay
  // within today: at hour 0 the running order starts at 00:00, and at hours 21 and 22 the later
  // one at 23:00. At hour 23 a start of 23:00 would no longer lie ahead, so it becomes 23:59.
  const time = (value: number) => `${String(value).padStart(2, '0')}:00`;
  return {
    running: at(today, 0, time(Math.max(0, hour - 1))),
    later: hour < 23 ? at(today, 0, time(Math.min(23, hour + 3))) : at(today, 0, '23:59'),
  };
};

/** Orders that show one thing each. They come first, so that each keeps its number whatever the day. */
const specials = (world: World): Special[] => {
  const { book, staff, people, today } = world;
  // A day of this week, for weeks that start on Sunday and on Monday.
  const thisWeek = [0, 1, 1, 1, 1, 1, -1][weekday(today)] ?? 0;
  const { running, later } = todaysTimes(world);
  const { client } = people;

  const radon = (order: Kept, typeId: number, startDate: string, owner: string, contact = {}) => {
    // The type is looked up by position: type 3 is the third row of RadonAppointmentType, at index
    // 2. The rows must therefore keep their order.
    const title = String(book.rows('RadonAppointmentType')[typeId - 1]?.name);
    // The event comes first because the radon record stores its number. It refers to the order
    // only through radonOrderId, which keeps it apart from the inspection event. An unknown owner
    // gives null and no error.
    const event = book.add('event', {
      ownerId: staff.users[owner]?.number ?? null,
      radonOrderId: order.number,
      radonAppointmentTypeId: typeId,
      radonEquipmentId: 1,
      title,
      startDate,
      endDate: addMinutes(startDate, 30),
    });
    // The contact is spread last, so it can replace the contactType of 1 given here.
    book.add('radon', {
      calendarEventId: event.number,
      orderId: order.number,
      date: startDate,
      contactType: 1,
      radonEquipmentId: 1,
      ...contact,
    });
  };

  // Insert new entries with care: each one shifts the number, house, agents and client of those
  // behind it, and the numbers of the orders that are added later. Tests look orders up by how
  // these titles begin.
  return [
    { title: 'Today, running now', plan: { date: running, inspectors: ['anna'], squareFeet: 2150 } },
    {
      title: 'Today, later: signed and paid',
      plan: {
        date: later,
        duration: 150,
        inspectors: ['owner'],
        signed: true,
        paid: 1,
        services: ['termite'],
      },
    },
    {
      title: 'Tomorrow: two inspectors, package, coupons, taxes',
      plan: {
        date: at(today, 1, '09:00'),
        inspectors: ['owner', 'anna'],
        package: 'complete',
        services: ['pool', 'mold'],
        coupons: [
          ['welcome', 'inspection'],
          ['season', 'radon'],
        ],
        squareFeet: 3200,
      },
    },
    {
      title: 'This week: unscheduled, without a price',
      plan: { date: at(today, thisWeek, '13:00'), inspectors: ['carl'], stage: 'unscheduled', free: true },
    },
    {
      title: 'This week: cancelled',
      plan: { date: at(today, 0, '13:00'), inspectors: ['ben'], stage: 'cancelled' },
    },
    {
      title: 'Yesterday: completed, report sent',
      plan: {
        date: at(today, -1, '09:00'),
        inspectors: ['anna'],
        stage: 'completed',
        signed: true,
        paid: 1,
        photo: true,
        services: ['radon'],
      },
    },
    {
      title: 'Yesterday: not completed yet, no report',
      plan: { date: at(today, -1, '13:00'), inspectors: ['ben'], signed: true, paid: 0.5 },
    },
    {
      title: 'Next week: pay at close, not signed; radon with another contact',
      plan: {
        date: at(today, 7, '09:00'),
        inspectors: ['anna'],
        services: ['payAtClose', 'radon'],
        titleCompany: 0,
        fields: { closingDate: at(today, 28, '12:00') },
      },
      // Both appointments get the same contact, whose contactType of 4 replaces the default. The
      // first is at the time of the inspection, the second two days later at 16:00.
      more: (order) => {
        const contact = {
          contactType: 4,
          contactOtherName: 'Mary Ann Smith',
          contactOtherMobilePhone: '512-555-0188',
        };
        radon(order, 3, at(today, 7, '09:00'), 'anna', contact);
        radon(order, 2, at(today, 9, '16:00'), 'anna', contact);
      },
    },
    {
      title: 'Next week: pay at close, signed, first payment',
      plan: {
        date: at(today, 7, '13:00'),
        inspectors: ['owner'],
        services: ['payAtClose', 'sewer'],
        titleCompany: 1,
        signed: true,
        paid: 0.5,
        fields: { closingDate: at(today, 35, '12:00') },
      },
    },
    {
      title: 'This week: radon monitor before and after',
      plan: { date: at(today, thisWeek, '14:00'), inspectors: ['owner'], services: ['radon'] },
      // When thisWeek is 1, the appointments are today and in two days, both at 16:00, and the
      // inspection is between them, tomorrow at 14:00.
      more: (order) => {
        radon(order, 1, at(today, thisWeek - 1, '16:00'), 'anna');
        radon(order, 2, at(today, thisWeek + 1, '16:00'), 'anna');
      },
    },
    {
      title: 'This week: radon monitor at the inspection',
      plan: { date: at(today, thisWeek, '13:30'), inspectors: ['anna'], services: ['radon'] },
      // Both appointments are on the day of the inspection: one starts together with it at 13:30,
      // the other at 16:00.
      more: (order) => {
        radon(order, 3, at(today, thisWeek, '13:30'), 'anna');
        radon(order, 4, at(today, thisWeek, '16:00'), 'anna');
      },
    },
    {
      title: 'This week: sewer scope as an appointment of its own',
      plan: { date: at(today, thisWeek, '08:30'), inspectors: ['ben'], services: ['sewer'] },
      // Unlike the radon events, this one carries the orderId itself, so only its title tells it
      // from the inspection event. It belongs to the first inspector of the order and lasts from
      // 12:00 to 13:00, well after the inspection starts at 08:30.
      more: ({ number, row }) => {
        const startDate = at(today, thisWeek, '12:00');
        const owner = { orderId: number, ownerId: row.inspector1 ?? null };
        book.add('event', { ...owner, title: 'Sewer Scope', startDate, endDate: addMinutes(startDate, 60) });
      },
    },
    {
      title: 'Client without a phone',
      plan: { date: afterWorkdays(today, 2, '09:00'), inspectors: ['carl'], client: client.noPhone },
    },
    {
      title: 'No agents',
      plan: {
        // the fee summary of the Austin office leaves it out
        moreFees: ['mountain'],
        date: afterWorkdays(today, 2, '13:00'),
        inspectors: ['ben'],
        buyersAgent: null,
        sellersAgent: null,
      },
    },
    {
      title: 'No position on the map',
      plan: {
        date: afterWorkdays(today, 3, '09:00'),
        inspectors: ['owner'],
        fields: { latitude: 0, longitude: 0 },
      },
    },
    {
      title: 'Very long address',
      plan: {
        date: afterWorkdays(today, 3, '13:00'),
        inspectors: ['carl'],
        buyersAgent: people.denverAgent,
        fields: {
          addressLine1:
            '12845 Upper Bluebonnet Meadows Parkway Northwest, Building 14, Rear Entrance by the Boat House',
          addressLine2: 'Apartment 1207, second door behind the caretaker’s workshop',
        },
      },
    },
    {
      title: 'Gate codes, alarm and all other controls',
      plan: {
        date: afterWorkdays(today, 4, '09:00'),
        inspectors: ['anna'],
        controls: {
          Alarm: '4711',
          'Gate Code': '#2580',
          'Lockbox Code': 'OAK7',
          Occupied: 'Yes',
          'Utilities On': 'Yes',
          'Client Attending': 'No',
        },
      },
    },
    {
      title: 'Client who is no longer active',
      plan: {
        date: at(today, -9, '09:00'),
        inspectors: ['ben'],
        stage: 'completed',
        client: client.movedAway,
        paid: 1,
      },
    },
    {
      title: 'Client who closed the account',
      plan: {
        date: at(today, -16, '09:00'),
        inspectors: ['carl'],
        stage: 'completed',
        client: client.closedAccount,
        paid: 1,
      },
    },
  ];
};

/** The title of each order is stored with it, for the page /dev that lists them. */
export const addSpecialOrders = (world: World): void => {
  const { agents, agent } = world.people;
  // They accept text messages, so that links can be sent from each of these orders.
  const clients = world.people.clients.filter(({ row }) => row.sendSMS);
  // The index runs from 0 to 18. Three entries bring their own client, at 12, 17 and 18, so at
  // least 17 clients must accept text messages to fill the places up to index 16. The cast to Kept
  // hides a missing one from the type checker.
  for (const [index, { title, plan, more }] of specials(world).entries()) {
    // The plan is spread last and overrides these defaults, also with null: 'No agents' loses both
    // agents that way. For index 3 the defaults are houseIn(austin, 17, 1449), the agent without
    // email as the buyer's agent, because the index is odd, and agents[6] for the seller.
    const order = addOrder(world, {
      house: houseIn(austin, index * 5 + 2, 1200 + index * 83),
      buyersAgent: index % 2 ? agent.noEmail : agents[index],
      sellersAgent: agents[index + 3],
      client: clients[index] as Kept,
      ...plan,
    });
    world.book.add('order-meta', { orderId: order.number, key: specialOrderKey, value: title });
    more?.(order);
  }
};

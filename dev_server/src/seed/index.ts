/*
 * Seeds the store company by company, each through a Book of its own. Every company gets states,
 * staff, a catalogue and a library; people, orders and what follows from them depend on the
 * scenario and the plan. The steps build on each other: the catalogue needs the staff, and orders
 * need both as well as the people. Rows can still change after they are added, as when addOrder
 * fills in totals, so book.store comes last.
 */
import type { Store } from '../contract.ts';
import { Book } from './book.ts';
import { addMeetings, addTimeClock } from './calendar.ts';
import { addCatalogue } from './catalogue.ts';
import { Chance } from './chance.ts';
import { addStaff, companies } from './companies.ts';
import { addCrowd } from './crowd.ts';
import { at } from './moments.ts';
import { addPeople } from './people.ts';
import { addLibrary } from './reportWriter/library.ts';
import { addReports } from './reportWriter/reports.ts';
import { addSpecialOrders } from './specialOrders.ts';
import { addStates } from './states.ts';
import { addUsualOrders } from './usualOrders.ts';

export type Scenario = 'standard' | 'empty' | 'large';
export const scenarios: Scenario[] = ['standard', 'empty', 'large'];

/** Replaces everything in the store. The same scenario and hour give the same records, byte for byte. */
export const seed = (store: Store, scenario: Scenario, now: string): void => {
  // The hour is cut from the text by position: a time of "09:30:00" gives 9.
  const [today, hour] = [at(now, 0, '00:00'), Number(now.slice(11, 13))];
  store.transaction(() => {
    store.clear();
    for (const [index, company] of companies.entries()) {
      const book = new Book(company.key, index + 1);
      // Just the first entry of companies can grow large, so its position there matters.
      const isLarge = scenario === 'large' && index === 0;
      addStates(book);
      const staff = addStaff(book, company);
      const catalogue = addCatalogue(book, staff, today);
      if (scenario !== 'empty' && company.orders) {
        // A new start for each company, so the extra draws of addCrowd in the first one do not
        // shift the records of the next.
        const chance = new Chance(20_240_514);
        const people = addPeople(book, staff, chance, today);
        const world = { book, staff, catalogue, people, chance, today, hour };
        addSpecialOrders(world);
        addUsualOrders(world);
        addMeetings(world);
        addTimeClock(world);
        addReports(world, isLarge);
        if (isLarge) addCrowd(world);
      }
      addLibrary(book, company.orders && (scenario === 'empty' || isLarge ? scenario : 'standard'));
      book.store(store);
    }
  });
};

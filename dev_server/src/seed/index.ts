import type { Store } from '../contract.ts';
import { Book } from './book.ts';
import { addCatalogue } from './catalogue.ts';
import { addStaff, companies } from './companies.ts';
import { addStates } from './states.ts';

export type Scenario = 'standard' | 'empty' | 'large';
export const scenarios: Scenario[] = ['standard', 'empty', 'large'];

/** Replaces everything in the store. The same scenario and hour give the same records, byte for byte. */
export const seed = (store: Store, scenario: Scenario, now: string): void => {
  store.transaction(() => {
    store.clear();
    companies.forEach((company, index) => {
      const book = new Book(company.key, index + 1);
      addStates(book);
      const staff = addStaff(book, company);
      addCatalogue(book, staff, now);
      book.store(store);
    });
  });
};

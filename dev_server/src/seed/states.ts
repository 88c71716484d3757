/*
 * Turns one text of abbreviations and names into the state records and adds them to a book. The
 * position in the text is also the number that stateNumber returns, so both uses depend on the
 * same order.
 */
import type { Book } from './book.ts';

/**
 * Append new entries at the end only, since inserting one renumbers all that follow. Alabama is 1
 * and Texas 43; an unknown abbreviation gives 0.
 */
const names = `AL Alabama, AK Alaska, AZ Arizona, AR Arkansas, CA California, CO Colorado, CT Connecticut, DE Delaware,
FL Florida, GA Georgia, HI Hawaii, ID Idaho, IL Illinois, IN Indiana, IA Iowa, KS Kansas, KY Kentucky, LA Louisiana,
ME Maine, MD Maryland, MA Massachusetts, MI Michigan, MN Minnesota, MS Mississippi, MO Missouri, MT Montana,
NE Nebraska, NV Nevada, NH New Hampshire, NJ New Jersey, NM New Mexico, NY New York, NC North Carolina, ND North Dakota,
OH Ohio, OK Oklahoma, OR Oregon, PA Pennsylvania, RI Rhode Island, SC South Carolina, SD South Dakota, TN Tennessee,
TX Texas, UT Utah, VT Vermont, VA Virginia, WA Washington, WV West Virginia, WI Wisconsin, WY Wyoming,
AB Alberta, BC British Columbia, MB Manitoba, NB New Brunswick, NL Newfoundland and Labrador, NS Nova Scotia,
ON Ontario, PE Prince Edward Island, QC Quebec, SK Saskatchewan`;

/**
 * The pattern also matches the line breaks after commas. The fixed slices need a code of exactly
 * two letters and one space: 'NH New Hampshire' gives 'NH' and 'New Hampshire'.
 */
const states = names
  .split(/,\s+/)
  .map((state) => ({ abbreviation: state.slice(0, 2), name: state.slice(3) }));

/** The integer identity of a state in every company. */
export const stateNumber = (abbreviation: string): number =>
  states.findIndex((state) => state.abbreviation === abbreviation) + 1;

/**
 * The records carry no number of their own, so they must go in by list order, into a book that has
 * no states yet, to agree with stateNumber.
 */
export const addStates = (book: Book): void => {
  for (const state of states) book.add('state', state);
};

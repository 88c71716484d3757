/*
 * Times four moves around the calendar, on orders that it first creates at the office. `arrange`
 * books one order for each of two users on each of two days, and the street names tell them apart.
 * The taps then look for those streets in the labels of the boxes, so `street`, `DAYS` and `day`
 * have to agree on which index means which day.
 */
import type { Page } from 'playwright-core';
import type { Services } from '../../../e2e/support/servers.ts';
import { buttonOn, headingOn, seen } from '../../../e2e/support/waysToReport.ts';
import type { Tap } from '../tap.ts';

/** Tuesday and Wednesday of next week: working days, whatever day it is today. */
const DAYS = [2, 3].map((weekday) => {
  const day = new Date();
  // Sunday is 0 in `getDay` and has to count as 7, the end of its week. For Tuesday, a Wednesday
  // adds 7 - 3 + 2 = 6 days and a Sunday 7 - 7 + 2 = 2; without the 7, Sunday would land a week
  // too late.
  day.setDate(day.getDate() + 7 - (day.getDay() || 7) + weekday);
  return day;
});

const street = (whose: string, day: number) => `${1 + (day % 2)} ${whose} Street`;
const boxOf = (whose: string, day: number) => ({ css: `[role=button][aria-label*="${street(whose, day)}"]` });

/** On both days an order of the owner and one of a colleague, so early that a full day has room for their boxes. */
export async function arrange({ act, control }: Services): Promise<void> {
  for (const whose of ['owner', 'anna']) {
    const [user] = await control<{ id: string }[]>('GET', `/records/user?email=${whose}@example.com`);
    for (const [index, day] of DAYS.entries()) {
      // The Swedish locale writes year-month-day in local time; `toISOString` could give the
      // neighbouring day.
      const date = `${day.toLocaleDateString('sv')} 05:00:00`;
      const client = { first: 'Ann', last: 'Lee' };
      const order = { date, scheduledDate: date, duration: 60, inspector1Id: user?.id, client };
      await act('POST', '/order', {
        ...order,
        addressLine1: street(whose, index),
        city: 'Austin',
        zip: '78701',
      });
    }
  }
}

const tab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true }).locator(seen);
const days = (page: Page) => page.getByRole('radiogroup', { name: 'Day' }).getByRole('radio').locator(seen);
/**
 * Even passes take the second radio and odd ones the third, which have to be the two `DAYS`.
 */
const day = (page: Page, index: number) => days(page).nth(1 + (index % 2));

async function open(page: Page): Promise<void> {
  await page.getByRole('tab', { name: 'Calendar' }).click();
  await days(page).first().focus();
  // `DAYS` lie in the week after this one, so the key has to bring the calendar there.
  await page.keyboard.press('ArrowDown');
  // Ends on the odd day, so that pass 0 already changes the day.
  await day(page, 1).click();
}

export const taps: Tap[] = [
  {
    name: 'calendar: another day',
    open,
    // Neighbouring passes differ in parity, also from pass 4 at one rate to pass 5 at the next, so
    // the awaited box is not there before the tap.
    ready: async (page, pass) => ({ target: day(page, pass), sign: boxOf('owner', pass) }),
  },
  {
    name: 'calendar: My Company',
    open,
    async ready(page, pass) {
      // another day each time, or the page would still hold it
      await tab(page, 'Me').click();
      await day(page, pass).click();
      return { target: tab(page, 'My Company'), sign: boxOf('anna', pass) };
    },
  },
  {
    name: 'calendar: an order',
    open,
    // `open` ends on the day of index 1, so this box is in the list whatever the pass.
    async ready(page, pass) {
      if (pass > 0) await page.goBack();
      const target = page.locator(boxOf('owner', 1).css).locator(seen);
      return { target, sign: { css: '[role=heading]', text: 'Appointments' } };
    },
  },
  {
    name: 'calendar: back from an order',
    open,
    // The timed tap itself leads back to the calendar, so there is nothing to undo here.
    async ready(page) {
      await page.locator(boxOf('owner', 1).css).locator(seen).click();
      await headingOn(page, 'Appointments').waitFor();
      return { target: buttonOn(page, 'Back'), sign: boxOf('owner', 1) };
    },
  },
];

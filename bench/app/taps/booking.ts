/*
 * Drives the booking wizard from the calendar to the step for the time and gives `measureTap` two
 * inputs to time. Both taps share that walk through the steps; the second goes one step further
 * and into the person search. `open` makes the walk once, and `ready` then restores the starting
 * state before each pass.
 */
import type { Page } from 'playwright-core';
import { buttonOn, headingOn, seen } from '../../../e2e/support/waysToReport.ts';
import type { Tap } from '../tap.ts';

/**
 * `last` settles on one of several matches, which Playwright would otherwise refuse to click.
 * `exact` is ignored for a regular expression.
 */
const named = (page: Page, role: Parameters<Page['getByRole']>[0], name: string | RegExp) =>
  page.getByRole(role, { name, exact: true }).locator(seen).last();
const next = (page: Page) => named(page, 'button', 'Next');

/**
 * The steps share the button's name, so without this wait the next click could still hit the step
 * being left.
 */
async function nextTo(page: Page, heading: string | RegExp) {
  await next(page).click();
  await headingOn(page, heading).waitFor();
}

/** Goes to the step before the client's. */
async function openTimeStep(page: Page) {
  await named(page, 'tab', 'Calendar').click();
  await named(page, 'tab', 'My Company').click();
  await named(page, 'button', /^New/i).click();
  await named(page, 'button', /^Inspection Residential/).click();
  await page.getByRole('searchbox').locator(seen).fill('120 Oak');
  await named(page, 'button', /120 Oak.*\d{5}/).click();
  await named(page, 'textbox', 'Square feet').fill('2100');
  await named(page, 'button', 'Year built').click();
  await named(page, 'radio', '1990').click();
  await nextTo(page, /inspector/i);
  await next(page).click();
  await named(page, 'radio', 'Residential Inspection').click();
  await next(page).click();
  await named(page, 'radio', 'Crawl Space').click();
  await nextTo(page, /access/i);
  await named(page, 'radio', 'No').click();
  await nextTo(page, 'Select package and services');
  await named(page, 'radio', 'Essential').click();
  await nextTo(page, /How long/);
  await next(page).click();
  await page.getByText('Override availability').click();
  await named(page, 'button', /^Inspection Time/).click();
  await named(page, 'radio', /^9:00 am - /).click();
}

export const taps: Tap[] = [
  {
    // To the client's step: the one whose data grows with the company.
    name: 'booking: a wizard step',
    open: openTimeStep,
    async ready(page, pass) {
      // Pass numbers run on through all rates, so just the very first pass finds the wizard
      // already on the time step.
      if (pass > 0) await buttonOn(page, 'Back').click();
      return { target: next(page), sign: { css: '[role=button]', text: 'Add client' } };
    },
  },
  {
    name: 'booking: a key in a person search',
    async open(page) {
      await openTimeStep(page);
      await next(page).click();
      await buttonOn(page, 'Add client').click();
    },
    async ready(page) {
      // The third letter is the first that narrows the list.
      const target = page.getByRole('searchbox').locator(seen);
      // Replaces the `vic` of the last pass. `watch` throws if Victor is there before the key,
      // hence the wait for the list to be back.
      await target.fill('vi');
      await buttonOn(page, /^A/).waitFor();
      return { target, key: 'c', sign: { css: '[role=dialog] [role=button]', text: 'Victor' } };
    },
  },
];

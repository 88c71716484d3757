/*
 * Times the report writer, from opening a report to typing in a comment. `arrange` has to run
 * first, because it stores the services and picks the sample report that the other functions read.
 * The taps start from the category list and go deeper through `openThrough`, except for the first,
 * which times the opening itself. The same module serves both scenarios in turn, so `sample`
 * changes between them.
 */
import type { Page } from 'playwright-core';
import type { Services } from '../../../e2e/support/servers.ts';
import { buttonOn, guidOf, seen, writeReport } from '../../../e2e/support/waysToReport.ts';
import type { Tap } from '../tap.ts';

/** Only `large` has the report of 5 MB. */
const LARGE = { orderId: 1011, category: 'Unit A1' };
const STANDARD = { orderId: 1001, category: 'Exterior' };

/**
 * Kept here because `open` and `ready` receive just the page.
 */
let services: Services;
let sample = STANDARD;

export async function arrange(started: Services): Promise<void> {
  services = started;
  // An empty list means that this office lacks the large report, and the taps then use the
  // standard one.
  const found = await services.control<unknown[]>('GET', `/records/report?guid=${guidOf(LARGE.orderId)}`);
  sample = found.length > 0 ? LARGE : STANDARD;
}

/**
 * A function, since `taps` is built on import, before `arrange` has chosen the sample.
 */
const category = (page: Page) => buttonOn(page, sample.category);
/** The name on the first card that has a description. */
const line = (page: Page) =>
  page
    .getByRole('group')
    .filter({ has: page.getByRole('button', { name: /^Description/ }) })
    .locator(seen)
    .getByRole('button')
    .first();

/** Opens the order through the search: on a day of `large` the calendar draws only some of the orders. */
async function openOrder(page: Page) {
  const { orderId } = sample;
  const [order] = await services.control<{ addressLine1: string }[]>(
    'GET',
    `/records/order?orderId=${orderId}`,
  );
  await page.getByRole('tab', { name: 'Inspections', exact: true }).click();
  await page.getByRole('tab', { name: 'Search', exact: true }).click();
  const field = page.getByPlaceholder('Search').locator(seen);
  await field.fill(order?.addressLine1 ?? '');
  await field.press('Enter');
  // The comma ends the number, so that 1011 does not also match an order such as 10110.
  await buttonOn(page, new RegExp(`^Inspection ${orderId},`)).click();
}

async function openCategories(page: Page) {
  await openOrder(page);
  await writeReport(page);
  await buttonOn(page, 'Edit Inspection').click();
}

/** Goes to the category list, then through these taps. */
const openThrough =
  (...steps: (typeof line)[]) =>
  async (page: Page) => {
    await openCategories(page);
    // The taps go one after the other, as each target appears through the one before it. With no
    // steps the page stays on the category list.
    for (const step of steps) await step(page).click();
  };

/**
 * Pass 0 finds the page where `open` left it. Later passes first leave the screen that the last
 * one opened.
 */
const opening = (target: typeof line, css: string): Tap['ready'] =>
  async function ready(page, pass) {
    if (pass > 0) await buttonOn(page, 'Back').click();
    return { target: target(page), sign: { css } };
  };

const openComments = openThrough(category, line, (page) => page.getByRole('tab', { name: 'Comments' }));
const checkBox = (page: Page) => page.getByRole('checkbox').locator(seen).first();

/**
 * The editor is a document of its own. `timeInput` evaluates `watch` on the target, so the sign is
 * looked up inside this frame too.
 */
const editor = (page: Page) =>
  page.frameLocator('iframe[title="Text"]').getByRole('textbox', { name: 'Text' });

async function openNewComment(page: Page) {
  await openComments(page);
  await buttonOn(page, '+ NEW COMMENT').click();
  await editor(page).click();
  await page.keyboard.type('Moss');
}

export const taps: Tap[] = [
  {
    name: 'report: opened from the device',
    // Opened once before, in case the first sync has not downloaded this report.
    open: openCategories,
    async ready(page) {
      // After a new start neither the report nor the report writer's code is in memory.
      await page.goto(services.url);
      await openOrder(page);
      return {
        target: buttonOn(page, 'Write Report'),
        sign: { css: '[role=button]', text: 'Edit Inspection' },
      };
    },
  },
  {
    name: 'report: a category',
    open: openThrough(),
    ready: opening(category, '[aria-label^="Comments of"]'),
  },
  {
    name: 'report: a line',
    open: openThrough(category),
    ready: opening(line, '[role=button][aria-label^="Open Media"]'),
  },
  {
    name: 'report: a tick',
    open: openComments,
    async ready(page) {
      const target = checkBox(page);
      // The mark ties the sign to this one box, as others may already be in the awaited state. A
      // ticked box waits for `aria-checked=false`, and the next pass for `true`, so no pass has to
      // be undone.
      await target.evaluate((box) => box.setAttribute('data-tapped', ''));
      return { target, sign: { css: `[data-tapped][aria-checked=${!(await target.isChecked())}]` } };
    },
  },
  {
    name: 'report: a run of ticks',
    open: openComments,
    // Without a sign each tap counts up to the next frame. Eight taps, 150 ms apart, show whether
    // work put off by one holds up a later one.
    ready: async (page) => ({ target: checkBox(page) }),
    isRun: true,
  },
  {
    name: 'report: a key in a comment',
    open: openNewComment,
    // The letters stay, so the awaited text grows with the pass: `Mossy` for pass 0, `Mossyyy` for
    // pass 2. A fixed text would already be there on the second pass, and `watch` would throw.
    ready: async (page, pass) => ({
      target: editor(page),
      key: 'y',
      sign: { css: '.ProseMirror', text: `Moss${'y'.repeat(pass + 1)}` },
    }),
  },
  {
    name: 'report: a run of keys in a comment',
    open: openNewComment,
    ready: async (page) => ({ target: editor(page), key: 'y' }),
    isRun: true,
  },
];

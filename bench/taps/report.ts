import type { Page } from 'playwright-core';
import type { Services } from '../../e2e/support/servers.ts';
import { buttonOn, guidOf, seen, writeReport } from '../../e2e/support/waysToReport.ts';
import type { Tap } from '../tap.ts';

/** Only `large` has the report of 5 MB. */
const LARGE = { orderId: 1011, category: 'Unit A1' };
const STANDARD = { orderId: 1001, category: 'Exterior' };

let services: Services;
let sample = STANDARD;

export async function arrange(started: Services): Promise<void> {
  services = started;
  const found = await services.control<unknown[]>('GET', `/records/report?guid=${guidOf(LARGE.orderId)}`);
  sample = found.length > 0 ? LARGE : STANDARD;
}

const category = (page: Page) => buttonOn(page, sample.category);
/** The name on the first card that has a description. */
const line = (page: Page) =>
  page
    .getByRole('group')
    .filter({ has: page.getByRole('button', { name: /^Description/ }) })
    .locator(seen)
    .getByRole('button')
    .first();

/** By the search: on a day of `large` the calendar draws only some of the orders. */
async function openCategories(page: Page) {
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
  await buttonOn(page, new RegExp(`^Inspection ${orderId},`)).click();
  await writeReport(page);
  await buttonOn(page, 'Edit Inspection').click();
}

/** To the category list, then through these taps. */
const openThrough =
  (...steps: (typeof line)[]) =>
  async (page: Page) => {
    await openCategories(page);
    for (const step of steps) await step(page).click();
  };

const opening = (target: typeof line, css: string): Tap['ready'] =>
  async function ready(page, pass) {
    if (pass > 0) await buttonOn(page, 'Back').click();
    return { target: target(page), sign: { css } };
  };

export const taps: Tap[] = [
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
    open: openThrough(category, line, (page) => page.getByRole('tab', { name: 'Comments' })),
    async ready(page) {
      const target = page.getByRole('checkbox').locator(seen).first();
      await target.evaluate((box) => box.setAttribute('data-tapped', ''));
      return { target, sign: { css: `[data-tapped][aria-checked=${!(await target.isChecked())}]` } };
    },
  },
];

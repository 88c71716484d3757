// The bench uses these too, in plain Node: no test runner here.
import type { Page } from 'playwright-core';
import type { Services } from './servers.ts';

/** A page, and the services behind it. */
export interface Device {
  page: Page;
  services: Services;
}

export const seen = 'visible=true';

/** Screens below the top one stay in the page: these find only what is in sight. */
export const buttonOn = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).locator(seen).first();
export const headingOn = (page: Page, name: string | RegExp) =>
  page.getByRole('heading', { name, exact: true }).locator(seen).first();
export const textOn = (page: Page, text: string | RegExp) =>
  page.getByText(text, { exact: true }).locator(seen).first();

/** The guid of the report of one of the sample company's orders. */
export const guidOf = (orderId: number) => `${String(orderId).padStart(8, '0')}-874e-4001-8000-5eed00000000`;

const dayOf = (date: Date) => Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()) / 86_400_000;

/** From the home page or the calendar to an order's page. */
export async function openOrder({ page, services }: Device, orderId: number) {
  const [order] = await services.control<{ date: string; addressLine1: string }[]>(
    'GET',
    `/records/order?orderId=${orderId}`,
  );
  await page.getByRole('tab', { name: 'Calendar', exact: true }).locator(seen).click();
  const days = page.getByRole('radiogroup', { name: 'Day' }).getByRole('radio').locator(seen);
  const back = buttonOn(page, 'Back');
  await days.first().or(back).first().waitFor();
  if (await back.isVisible()) await back.click();
  await page.getByRole('tab', { name: 'My Company' }).locator(seen).click();
  await days.first().focus();
  const wanted = dayOf(new Date(order!.date.replace(' ', 'T')));
  const way = wanted - (shownDays.get(page) ?? dayOf(new Date()));
  shownDays.set(page, wanted);
  for (let step = 0; step < Math.abs(way); step++)
    await page.keyboard.press(way > 0 ? 'ArrowRight' : 'ArrowLeft');
  // The day's grid leaves out some of the orders that overlap.
  await page.getByRole('radio', { name: 'Agenda' }).locator(seen).click();
  const box = buttonOn(page, new RegExp(order!.addressLine1));
  await box
    .or(buttonOn(page, /^\+\d+ more$/))
    .first()
    .waitFor();
  // On a full day the timeline has no room for every order; the agenda has.
  if (!(await box.isVisible())) await page.getByRole('radio', { name: 'Agenda' }).locator(seen).click();
  await box.click();
  await headingOn(page, `Order ${orderId}`).waitFor();
}

/** The day on which `openOrder` has left a page's calendar. */
const shownDays = new WeakMap<Page, number>();

/** Use this in place of `page.reload()`: the calendar is then on today again. */
export async function reload(page: Page) {
  shownDays.delete(page);
  await page.reload();
}

/** Presses "Write Report" on an order's page; again, when a running sync has held it back. */
export async function writeReport(page: Page) {
  const syncing = page.getByRole('dialog', { name: 'Syncing In Progress' });
  const opened = headingOn(page, /^Inspection( overview)?$/).or(
    page.getByRole('dialog', { name: 'Information' }),
  );
  for (;;) {
    await buttonOn(page, 'Write Report').click();
    await syncing.or(opened).first().waitFor();
    if (await opened.first().isVisible()) return;
    // a company with 50,000 orders takes minutes on a busy machine
    await syncing.waitFor({ state: 'detached', timeout: 600_000 });
  }
}

/** To the overview of an order that has a report. */
export async function openReport(device: Device, orderId: number) {
  await openOrder(device, orderId);
  await writeReport(device.page);
  await headingOn(device.page, 'Inspection overview').waitFor();
}

/** To the category list of an order that has a report. */
export async function openCategories(device: Device, orderId: number) {
  await openReport(device, orderId);
  await buttonOn(device.page, 'Edit Inspection').click();
}

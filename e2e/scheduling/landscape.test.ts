/*
 * Turns the phone on its side, 844 by 390, and measures whether the last controls of sheets and of
 * the month can be reached on so low a screen. The tests share one signed-in page, and the first
 * two put away what they opened before the next begins.
 */
import type { Locator, Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { App } from '../support/app';
import { buttonOn, openOrder, openSignedIn, seen } from '../support/report';

const LANDSCAPE = { width: 844, height: 390 };

let app: App;
let page: Page;

beforeAll(async () => {
  app = await openSignedIn();
  page = app.page;
  await page.setViewportSize(LANDSCAPE);
});
afterAll(() => app?.close());

/**
 * Without a box the result is NaN, which fails every comparison, so a poll goes on until the
 * control is laid out.
 */
const bottomOf = (control: Locator) =>
  control.boundingBox().then((box) => (box ? box.y + box.height : Number.NaN));

/** By its box: a click would first scroll even what the user can't. */
const expectOnScreen = (control: Locator) =>
  expect.poll(() => bottomOf(control)).toBeLessThanOrEqual(LANDSCAPE.height);

async function closeSheet() {
  await page.keyboard.press('Escape');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
}

test('the sheet for a new appointment shows its last option', async () => {
  await buttonOn(page, /Create/).click();
  await expectOnScreen(buttonOn(page, /^Other Event/));
  await closeSheet();
});

test('the open month scrolls to its last week', async () => {
  await page.getByRole('tab', { name: 'Calendar' }).click();
  await buttonOn(page, 'Show the month').click();
  const days = page.getByRole('radiogroup', { name: 'Day' }).getByRole('radio').locator(seen);
  // Six weeks of seven days.
  await expect.poll(() => days.count()).toBe(42);
  // The wheel scrolls what lies under the mouse, so the mouse has to be over the days first.
  await days.first().hover();
  const tabs = (await page.getByRole('tab', { name: 'Home' }).boundingBox())!;
  // Each try scrolls further; the last day must end above the tab bar, not behind it.
  await expect.poll(() => page.mouse.wheel(0, 300).then(() => bottomOf(days.last()))).toBeLessThan(tabs.y);
  await buttonOn(page, 'Show the week').click();
});

test("an order's sheets keep their field and their buttons", async () => {
  await openOrder(app, 1003);
  await buttonOn(page, 'Add Note').click();
  await expectOnScreen(buttonOn(page, 'Save'));
  expect((await page.getByRole('textbox', { name: 'Notes' }).boundingBox())!.height).toBeGreaterThan(100);
  await closeSheet();
  await buttonOn(page, 'Add Property Photo').click();
  await expectOnScreen(buttonOn(page, 'Delete Photo'));
});

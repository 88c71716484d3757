/*
 * Goes through the menu, the keyboard's way around it and the browser's steps back, all on one
 * signed-in page. The tests depend on their order, since each starts where the one before stopped:
 * the second needs the menu that the first leaves open, and the last finds its buttons in the menu
 * opened for the biometric login. The back button is tried both through Playwright and through
 * Chromium's debugging protocol, which comes closer to a user's press.
 */
import { setTimeout } from 'node:timers/promises';
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { expectAccessible, pressChecked } from '../support/accessibility';
import { type App, openApp } from '../support/app';
import { signInOn } from '../support/signIn';

let app: App;
let page: Page;

beforeAll(async () => {
  app = await openApp();
  page = app.page;
  await signInOn(page);
});

afterAll(() => app?.close());

const button = (name: string) => page.getByRole('button', { name, exact: true });
const item = (name: string) => page.getByRole('link', { name, exact: true });
const tab = (name: string) => page.getByRole('tab', { name });
const isOpen = (name: string) => page.getByRole('tab', { name, selected: true }).waitFor();
const menu = () => page.getByRole('navigation', { name: 'Menu' });
const title = (name: string) => page.getByRole('heading', { name, exact: true }).first().waitFor();

test('the menu opens the tools, and Back leads from them to the menu again', async () => {
  expect(await menu().count(), 'closed, it is out of reach').toBe(0);
  for (const name of ['Settings', 'Help & Support', 'Real Estate Dashboard']) {
    // Back leads to the open menu again, so the button is needed only in the first round.
    if (!(await menu().isVisible())) await button('Menu').click();
    await pressChecked(item(name));
    await title(name);
    await pressChecked(button('Back'));
    await menu().waitFor();
  }
  // Content that sticks out sideways would make this larger than the 390 pixels of the screen.
  const width = await page.evaluate(() => document.documentElement.scrollWidth);
  expect(width, 'a phone would make room for the page that was moved aside').toBe(390);
});

test('the keyboard stays in the open menu, and Escape closes it', async () => {
  await page.keyboard.press('Tab');
  // The first Tab has to land on an entry of the menu, not on the page behind it.
  await expect.poll(() => page.evaluate(() => document.activeElement?.ariaLabel)).toBe('Settings');
  await page.keyboard.press('Escape');
  await menu().waitFor({ state: 'detached' });
  // Escape may only close the menu. It must not also count as a step back from the home page,
  // which would bring up this hint.
  expect(await page.getByText('Press back again to exit').count()).toBe(0);
  await button('Menu').focus();
  await page.keyboard.press('Enter');
  await menu().waitFor();
  await page.keyboard.press('Escape');
  // The focus returns to the button that opened the menu, so a keyboard user goes on from there.
  await expect.poll(() => page.evaluate(() => document.activeElement?.ariaLabel)).toBe('Menu');
});

test('the browser’s back button and a reload keep to the page', async () => {
  await tab('Calendar').click();
  await isOpen('Calendar');
  // The home page stays behind the calendar, out of the keyboard's reach.
  await page.locator('[inert] button[aria-label=Menu]').waitFor({ state: 'attached' });
  await page.reload();
  await isOpen('Calendar');
  // The way back to Home has to survive the reload just before.
  await page.goBack();
  await isOpen('Home');
  await pressChecked(button('Menu'));
  await page.goBack();
  await menu().waitFor({ state: 'detached' });
});

/**
 * As the user does it; the page's own way back is another matter. Between two presses the test must not look at the
 * page: Chromium takes that for a touch, and only the first step back after a touch can be stopped.
 */
async function pressBrowsersBack(times = 1) {
  const debug = await app.context.newCDPSession(page);
  // Read once, before the first press, so every press aims at the same entry. That fits a page
  // which stops the step back and stays where it is. There must be an earlier entry to go to.
  const { entries, currentIndex } = await debug.send('Page.getNavigationHistory');
  for (let press = 0; press < times; press++) {
    // A fixed pause gives the page time to react, as waiting for something on it would count as
    // looking at it.
    if (press > 0) await setTimeout(300);
    await debug.send('Page.navigateToHistoryEntry', { entryId: entries[currentIndex - 1]!.id });
  }
}

test('the browser’s back button closes a sheet and leaves the page below it', async () => {
  await tab('Calendar').click();
  await pressChecked(button('New appointment'));
  const sheet = page.getByRole('dialog', { name: 'New appointment' });
  await sheet.waitFor();
  await expectAccessible(page);
  await pressBrowsersBack();
  await sheet.waitFor({ state: 'detached' });
  await isOpen('Calendar');
});

test('the browser’s back button asks before it ends a flow', async () => {
  await button('New appointment').click();
  await page.getByRole('button', { name: /^Other Event/ }).click();
  const name = page.getByRole('textbox', { name: 'Name of Event' });
  await name.fill('Lunch');
  // While it slides out, it would take Back for itself.
  await page.getByRole('dialog', { name: 'New appointment' }).waitFor({ state: 'detached' });
  // The second press comes while the question is open. It must neither leave the flow nor lose the
  // text, as the next two lines check.
  await pressBrowsersBack(2);
  await button('Continue Scheduling').click();
  expect(await name.inputValue()).toBe('Lunch');
  await pressBrowsersBack();
  await button('Discard').click();
  await isOpen('Calendar');
  // The next test opens the menu from the home page.
  await tab('Home').click();
});

test('the biometric login is switched on and off for the company', async () => {
  await pressChecked(button('Menu'));
  // The order counts: the button to disable appears only after enabling, and the last wait shows
  // that the first label is back.
  for (const [name, told] of [
    ['ENABLE BIOMETRIC LOGIN', 'Biometric login enabled successfully.'],
    ['DISABLE BIOMETRIC LOGIN', 'Biometric login disabled.'],
  ] as const) {
    await pressChecked(button(name));
    await page.getByText(told).waitFor();
    await pressChecked(button('OK'));
  }
  await button('ENABLE BIOMETRIC LOGIN').waitFor();
});

test('a log-out and a change of company both lead to the choice of the company, offline after a question', async () => {
  await app.context.setOffline(true);
  await page.getByText('OFFLINE').waitFor();
  await pressChecked(button('LOG OUT'));
  // Declining keeps the user signed in, without which the change of company below could not be
  // tried.
  await pressChecked(button('Cancel'));
  await app.context.setOffline(false);
  await page.getByText('OFFLINE').waitFor({ state: 'hidden' });
  await pressChecked(button('SWITCH COMPANY KEY'));
  await page.getByText('Select Company key').waitFor();
  // The choice has to be there after a reload too, so it is a lasting state and not just a view on
  // top of the old session.
  await page.reload();
  await page.getByText('Select Company key').waitFor();
});

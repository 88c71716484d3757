/*
 * Works through the `ReportKit` page of a folder served for the test, by keyboard, touch and
 * mouse. It checks where the focus goes, which layer closes and whether a new order is stored. The
 * browser keeps its profile in a temporary folder, and the last test closes the tab and opens
 * another in the same profile to see that the order is still there.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { BrowserContext, Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { launchPersistent, phone } from '../support/browser';
import { dragToTop } from '../support/report';
import { type Running, serveFolder } from '../support/servers';

let site: Running;
let browser: BrowserContext;
let page: Page;
const folder = mkdtempSync(join(tmpdir(), 'browser-'));

/**
 * Replaces the shared `page`. The helpers below read it when called, so after a reopening they act
 * on the new tab.
 */
async function openKit() {
  page = await browser.newPage();
  await page.goto(`${site.url}/#ReportKit`);
  await button('Rename').waitFor();
}

beforeAll(async () => {
  site = await serveFolder(process.env.WORKBENCH_FOLDER ?? 'dist-workbench');
  browser = await launchPersistent(folder, phone);
  await openKit();
});
// The browser is closed before its profile folder is removed, as it may still be writing there.
// The optional calls cover a setup that failed halfway.
afterAll(async () => {
  await browser?.close();
  await site?.stop();
  rmSync(folder, { recursive: true, force: true });
});

const button = (name: string) => page.getByRole('button', { name, exact: true });
const key = (name: string) => page.keyboard.press(name);
/**
 * Polled, because the focus moves some time after the key or tap that causes it.
 */
const expectFocusOn = (name: string) =>
  expect
    .poll(() => page.evaluate(() => document.activeElement?.getAttribute('aria-label')), { timeout: 20_000 })
    .toBe(name);

test('a list inside a sheet works by keys and touch, and the back key closes one layer at a time', async () => {
  await button('Rename').tap();
  await expectFocusOn('Category name');
  await page.keyboard.type('Roof');

  const sheet = page.locator('[aria-label="Rename category"]');
  await sheet.getByRole('combobox', { name: 'Template' }).press('Enter');
  // The panel takes the focus a moment after it is drawn.
  await page.locator(':focus').getByRole('listbox').waitFor();
  await key('ArrowDown');
  await expectFocusOn('Search');
  // The search ignores accents: "cafe" finds "Café".
  await page.keyboard.type('cafe');
  await key('ArrowDown');
  await expectFocusOn('Café');
  // Choosing closes the list and returns the focus to its combobox, whose name now includes the
  // choice.
  await key('Space');
  await expectFocusOn('Template: Café');

  await sheet.getByRole('button', { name: 'Remove Attic' }).first().tap();
  await sheet.getByRole('combobox', { name: /^Tags/ }).press('Enter');
  await page.getByRole('option', { name: 'Deck' }).tap();
  // The first Escape closes only the list: the sheet keeps its tags and the typed name. The second
  // closes the sheet and gives the focus back to the button that opened it.
  await key('Escape');
  await sheet
    .getByRole('combobox', { name: 'Tags: Roof Covering Material, Café, Deck', exact: true })
    .waitFor();
  await page.getByRole('listbox').waitFor({ state: 'detached' });
  expect(await page.getByLabel('Category name').inputValue()).toBe('Roof');
  await key('Escape');
  await sheet.waitFor({ state: 'detached' });
  await expectFocusOn('Rename');
});

test('a choice that is missing is added while the list stays open', async () => {
  await page.getByRole('combobox', { name: 'Room', exact: true }).tap();
  await page.getByText('+ Add new').tap();
  await page.getByRole('option', { name: 'Room 3' }).tap();
  await page.getByRole('listbox').waitFor({ state: 'detached' });
  await page.getByRole('combobox', { name: 'Room: Room 3' }).waitFor();
});

test('rows are moved by keys and mouse, and the order outlives the tab', async () => {
  await button('Move Shingles').press('ArrowDown');
  await page.getByText('Saved 1: Flashing, Shingles, Gutters, Chimney').waitFor();
  await expectFocusOn('Move Shingles');
  // Sent to whatever has the focus, so it moves Shingles again only because the focus went along
  // with the row.
  await key('ArrowDown');
  await page.getByText('Saved 2: Flashing, Gutters, Shingles, Chimney').waitFor();

  await dragToTop(page, 'Chimney', 'Flashing');
  await page.getByText('Saved 3: Chimney, Flashing, Gutters, Shingles').waitFor();

  await page.close();
  await openKit();
  // The counter starts again at 0 in the new tab, so this order was loaded and not saved anew.
  await page.getByText('Saved 0: Chimney, Flashing, Gutters, Shingles').waitFor();

  await button('Sort photos').tap();
  await button('Move Photo 1').press('ArrowDown');
  // Here ArrowDown moves by two places, from 1 to 3, where in the list above it moved by one.
  await page.getByText('Photo 1 moved to position 3 of 40').waitFor();
});

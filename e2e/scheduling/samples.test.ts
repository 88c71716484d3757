/*
 * Drives the folder of built samples in a browser and checks keyboard order, text entry, focus in
 * sheets and alerts, and dragging. One server, browser and page serve the whole run. The load
 * before each test, which ends when the Samples heading shows, clears what the test before it
 * typed or opened. The helpers press keys on that page and read the focused element by name, so
 * many checks come down to comparing names.
 */
import type { Browser, Page } from 'playwright-core';
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { launchBrowser, phone } from '../support/browser';
import { type Running, serveFolder } from '../support/servers';

let site: Running;
let browser: Browser;
let page: Page;

beforeAll(async () => {
  site = await serveFolder(process.env.WORKBENCH_FOLDER ?? 'dist-workbench');
  browser = await launchBrowser();
  page = await (await browser.newContext(phone)).newPage();
});
afterAll(async () => {
  // The hook also runs when the setup failed halfway, and then the browser or the site may still
  // be undefined.
  await browser?.close();
  await site?.stop();
});
beforeEach(async () => {
  await page.goto(site.url);
  await page.getByRole('heading', { name: 'Samples' }).waitFor();
});

const key = (name: string) => page.keyboard.press(name);
const button = (name: string) => page.getByRole('button', { name, exact: true });
/** What a person at the keyboard is on now. */
const focused = () =>
  page.evaluate(() => {
    const element = document.activeElement;
    // The label wins over the text, so a field or an icon button is known by its aria-label. With
    // nothing focused the active element is the body, and the result is then its label or the text
    // of the whole page.
    return element?.getAttribute('aria-label') ?? element?.textContent ?? '';
  });

test('Tab reaches every button and field in order; Enter and Space press', async () => {
  await button('Save solid').focus();
  await key('Enter');
  await key('Space');
  await page.getByText('Pressed 2 times').waitFor();

  const reached: string[] = [];
  // The limit of 40 ends the loop if the focus never gets to Open sheet. The comparison below then
  // fails with the list of what was reached.
  while (reached.length < 40 && reached.at(-1) !== 'Open sheet') {
    await key('Tab');
    reached.push(await focused());
  }
  expect(reached).toEqual([
    ...['Save outline', 'Save outlineBlue', 'Save link'],
    ...['Small solid', 'Small outline', 'Small outlineBlue', 'Small link', 'N/A', 'Close'],
    ...['Email', 'Company key', 'First Name', 'Notes', 'Mobile Phone'],
    ...['Street Address', 'State, Ohio', 'Fax', 'Sale Price'],
    ...['Search for inspectors (Min 3 characters)', 'Open sheet'],
  ]);
});

test('fields take what is typed, in the form that they ask for', async () => {
  await page.getByRole('textbox', { name: 'Mobile Phone' }).focus();
  await page.keyboard.type('555x1234567');
  await page.getByText('Phone: (555) 123-4567').waitFor();
  // a digit in the middle is corrected
  for (let step = 0; step < 11; step++) await key('ArrowLeft');
  await key('Backspace');
  await page.keyboard.type('0');
  await page.getByText('Phone: (505) 123-4567').waitFor();

  const price = page.getByRole('textbox', { name: 'Sale Price' });
  await price.press('End');
  // The field holds the digits 450000 before this key, and the added zero has to move the commas.
  await page.keyboard.type('0');
  expect(await price.inputValue()).toBe('$ 4,500,000');

  const search = page.getByRole('searchbox');
  await search.focus();
  await page.keyboard.type('x'.repeat(40));
  expect(await search.inputValue()).toHaveLength(30);
  // Tab goes from the field to its Clear search button and Enter presses it. The button goes away
  // together with the text.
  await key('Tab');
  await key('Enter');
  expect(await search.inputValue()).toBe('');
  expect(await button('Clear search').count()).toBe(0);
});

test('a sheet keeps the focus inside, and an alert above it gives the focus back', async () => {
  const sheet = page.getByRole('dialog', { name: 'Actions' });
  await button('Open sheet').focus();
  await key('Enter');
  await sheet.waitFor();
  const inside: string[] = [];
  // The sheet has three stops, so the fourth reading must be the first one again.
  for (let step = 0; step < 4; step++) {
    inside.push(await focused());
    await key('Tab');
  }
  expect(inside).toEqual(['Edit', 'Close sheet', 'Close', 'Edit']);

  await button('Edit').press('Enter');
  await page.getByRole('dialog', { name: 'Edited' }).waitFor();
  expect(await focused()).toBe('OK');
  // Escape closes the upper layer alone. The focus may come back a moment later, hence the wait,
  // and the second Escape then closes the sheet itself.
  await key('Escape');
  await page.waitForFunction(() => document.activeElement?.textContent === 'Edit');

  await key('Escape');
  await sheet.waitFor({ state: 'detached' });
  await page.waitForFunction(() => document.activeElement?.textContent === 'Open sheet');
});

test('Escape closes a sheet while one types in it', async () => {
  await button('Open bottom sheet').press('Enter');
  const sheet = page.getByRole('dialog', { name: 'Bottom sheet' });
  await sheet.getByRole('searchbox').focus();
  await page.keyboard.type('ann');
  await key('Escape');
  await sheet.waitFor({ state: 'detached' });
  await page.waitForFunction(() => document.activeElement?.textContent === 'Open bottom sheet');
});

test('alerts follow each other; Escape takes the way back, never the other', async () => {
  await button('Ask').press('Enter');
  await page.getByRole('dialog', { name: 'Discard changes?' }).waitFor();
  await key('Escape');
  await page.getByRole('dialog', { name: 'Saved' }).waitFor();
  // The other answer ends in an alert saying Discarded, so a count of 0 shows that Escape did not
  // take it.
  expect(await page.getByRole('alert').count()).toBe(0);
  await key('Enter');
  await page.getByRole('dialog').waitFor({ state: 'detached' });

  await button('Ask').press('Enter');
  await key('Tab');
  await key('Enter');
  await page.getByRole('alert').getByText('Discarded').waitFor();
});

test('a slow drag brings the sheet back, a flick down closes it', async () => {
  const open = async () => {
    await button('Open sheet').click();
    const title = page.getByRole('dialog').getByText('Actions');
    // Ends when the sheet has come to rest.
    await title.hover();
    return { title, top: (await title.boundingBox())!.y };
  };
  /** From the edge of the sheet: a mouse on a text would select it. */
  const drag = async (title: number, steps: number[], pause: number) => {
    // The steps are distances from this starting point, not from the step before: 20, 40, 60, 80
    // moves the sheet by 80 in all.
    const from = title - 20;
    await page.mouse.move(300, from);
    await page.mouse.down();
    for (const step of steps) {
      await page.mouse.move(300, from + step);
      // The pause decides between the two gestures: with 50 ms a step the sheet is let go slowly,
      // with 0 the jump from 5 to 145 is a flick.
      if (pause) await page.waitForTimeout(pause);
    }
  };

  const { title, top } = await open();
  await drag(top, [20, 40, 60, 80], 50);
  expect((await title.boundingBox())!.y).toBeCloseTo(top + 80, 0);
  await page.mouse.up();
  // The way back takes time, so the position is asked for until it is within half a pixel of where
  // it began.
  await expect.poll(async () => (await title.boundingBox())!.y).toBeCloseTo(top, 0);

  await drag(top, [5, 145], 0);
  await page.mouse.up();
  await title.waitFor({ state: 'detached' });
});

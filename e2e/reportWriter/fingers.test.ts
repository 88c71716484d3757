import type { Locator, Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { App } from '../support/app';
import { buttonOn, headingOn, openReport, openSignedIn, seen } from '../support/report';

/** Not finished: "Mark Complete" would publish it. */
const ORDER = 1010;

let app: App;
let page: Page;

beforeAll(async () => {
  app = await openSignedIn();
  page = app.page;
  await openReport(app, ORDER);
});
afterAll(() => app?.close());

const tap = async (...names: (string | RegExp)[]) => {
  for (const name of names) await buttonOn(page, name).tap();
};

/** A tap elsewhere: without it a quick one in the same place would end a double tap, and press nothing new. */
const endDoubleTap = () => page.getByRole('heading').locator(seen).last().tap();

/** A finger where the control is, whatever lies over it. A browser sends the click only after the touch has ended. */
async function tapPlaceOf(control: Locator) {
  const { x, y, width, height } = (await control.boundingBox())!;
  await page.touchscreen.tap(x + width / 2, y + height / 2);
}

test('a tap beside a notice, sheet, list or popover closes it and presses nothing beneath', async () => {
  const mode = page.getByRole('switch', { name: 'Online mode' });
  const dialog = page.getByRole('dialog');
  await mode.tap();
  await tap('Continue');
  await mode.tap();
  await headingOn(page, 'The internet is now available').waitFor();
  await tapPlaceOf(buttonOn(page, 'Mark Complete'));
  await dialog.waitFor({ state: 'detached' });

  await tap('Edit Inspection', 'Options for Roof');
  await buttonOn(page, 'Delete').waitFor();
  await tapPlaceOf(buttonOn(page, 'Grounds'));
  await dialog.waitFor({ state: 'detached' });

  await tap('+ CATEGORY');
  await page.getByRole('combobox', { name: /Template/ }).tap();
  await page.getByRole('listbox').waitFor();
  await tapPlaceOf(buttonOn(page, 'Close'));
  await page.getByRole('listbox').waitFor({ state: 'detached' });
  await endDoubleTap();
  await tap('Close', 'Findings', 'Information on G');

  const cell = page.getByRole('checkbox', { name: 'A, Mud tubes' });
  await page.getByRole('dialog', { name: 'Garage' }).waitFor();
  await tapPlaceOf(cell);
  await dialog.waitFor({ state: 'detached' });
  await tap('Information on G', 'Close');
  expect(await cell.isChecked()).toBe(false);

  await tap('Back');
  await endDoubleTap();
  await tap('Back');
  expect(await buttonOn(page, 'Mark Complete').isEnabled()).toBe(true);
});

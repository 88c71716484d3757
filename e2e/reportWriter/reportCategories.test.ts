/*
 * Changes the categories of one order's report on one signed-in page, and watches them arrive on a
 * colleague's page that has a browser context of its own. The tests share the app, both pages and
 * the order, and each builds on the categories left by the one before, so they must run in this
 * order. Edits go through accessible names and are checked on the screen, at the service and at
 * last on the colleague's page.
 */
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { Report } from '../../report_writer/document/types';
import { pressChecked } from '../support/accessibility';
import type { App } from '../support/app';
import { tablet } from '../support/browser';
import {
  atService,
  buttonOn,
  dragToTop,
  headingOn,
  openCategories,
  openSignedIn,
  textOn,
} from '../support/report';
import { signInOn } from '../support/signIn';

/** Residential, Roof and Attic, and a form; nothing is answered. */
const ORDER = 1010;
const SECOND = 'Roof and Attic';

let app: App;
let page: Page;
/**
 * Lives in a separate context, so it shares no cookies or storage with `page`: what it shows of an
 * edit must have come through the service.
 */
let colleague: Page;

beforeAll(async () => {
  app = await openSignedIn();
  page = app.page;
  colleague = await (await app.context.browser()!.newContext(tablet)).newPage();
  await colleague.goto(app.services.url);
  await signInOn(colleague);
  // The spread swaps only `page`, so the same helper opens the order on both pages, side by side.
  await Promise.all([page, colleague].map((each) => openCategories({ ...app, page: each }, ORDER)));
}, 300_000);
// `app` is still undefined when the setup fails early; the optional call then keeps the teardown
// from throwing as well.
afterAll(() => app?.close());

const press = (name: string) => pressChecked(buttonOn(page, name));
/**
 * The default `on = page` is evaluated at each call, so it finds the page that `beforeAll`
 * assigned. Hidden matches are passed over.
 */
const role = (kind: Parameters<Page['getByRole']>[0], name: string, on = page) =>
  on.getByRole(kind, { name, exact: true }).locator('visible=true');
const noSheet = () => page.getByRole('dialog').waitFor({ state: 'detached' });
const choose = async (category: string, option: string) => {
  await press(`Options for ${category}`);
  await press(option);
};
/**
 * Reads the card names in document order from their option buttons: "Options for Shed" gives
 * "Shed". `evaluateAll` does not wait for elements, so callers have to poll.
 */
const cardsOn = (on: Page) =>
  role('group', SECOND, on)
    .getByRole('button', { name: /^Options for/ })
    .evaluateAll((cards) => cards.map((card) => card.ariaLabel?.replace('Options for ', '')));
const cards = (on = page) => expect.poll(() => cardsOn(on), { timeout: 60_000 });
/**
 * Index 1 is the second template of the order, the one that `SECOND` names on the screen.
 */
const categoryIn = (report: Report, name: string) =>
  report.inspectiontemplates[1]?.categories?.find(({ prompt }) => prompt === name);

test('categories are added, copied, renamed and deleted', async () => {
  const add = role('group', SECOND).getByRole('button', { name: '+ CATEGORY' });
  await cards().toEqual(['Roof Surface', 'Attic Space']);
  await add.click();
  await textOn(page, 'No optional category found').waitFor();
  await press('Create new category');
  await role('textbox', 'Category name').fill('Shed');
  await press('SAVE');
  await textOn(page, 'Category added successfully').waitFor();

  await add.click();
  await role('combobox', `TEMPLATE: Current Template (${SECOND})`).click();
  await pressChecked(role('option', 'Residential'));
  // A tap on the open tab stays there.
  await role('tab', 'Optional').click();
  // One tick is set on each tab before the single ADD, so a tick has to survive the change of tab:
  // Garage comes from Optional, Grounds from Standard.
  await role('checkbox', 'Garage').click();
  await role('tab', 'Standard').click();
  await role('checkbox', 'Grounds').click();
  await press('ADD');
  await textOn(page, 'Categories added successfully').waitFor();

  await choose('Roof Surface', 'Duplicate category');
  await choose('Roof Surface 2', 'Edit category name');
  // The field takes the focus from the option sheet, with the caret at its end.
  await role('textbox', 'Category name').and(page.locator(':focus')).waitFor();
  // Typed at the keyboard and not into a locator, so the text lands only where the focus is. The
  // "!" after "Roof Surface 2" proves the place of the caret.
  await page.keyboard.type('!');
  expect(await role('textbox', 'Category name').inputValue()).toBe('Roof Surface 2!');
  await role('textbox', 'Category name').fill('Porch Roof');
  await press('SAVE');
  await noSheet();

  await press('Edit template');
  await press('Edit Categories');
  await role('group', SECOND).getByRole('button', { name: 'Delete Grounds' }).click();
  await press('Delete');
  await press('DONE');
  // The copy stands right after its original, the added ones follow at the end in the order of
  // adding, and Grounds is gone.
  await cards().toEqual(['Roof Surface', 'Porch Roof', 'Attic Space', 'Shed', 'Garage']);
});

test('a category is completed, left out of print and given a new colour indicator', async () => {
  await press('Options for Porch Roof');
  // The next test relies on this: the moved line must be complete, and the colleague must see 100
  // percent.
  await role('switch', 'Mark all lines complete').click();
  await press('Options for Shed');
  await role('switch', 'Print in report').click();

  await choose('Garage', 'Assign color');
  await role('checkbox', 'Show the client').click();
  await press('Edit list');
  await headingOn(page, 'Edit color indicator').waitFor();
  await press('Delete Come back to this');
  await press('Add new');
  await page.getByRole('dialog').getByRole('textbox').fill('Electrician');
  await press('Color');
  await pressChecked(role('radio', 'Orange'));
  await textOn(page, '#F29500').waitFor();
  await pressChecked(role('dialog', 'Color').getByRole('button', { name: 'SAVE' }).last());
  await press('ADD');
  await buttonOn(page, 'Color of Electrician').waitFor();
  await press('SAVE');

  // The sheet is back, with the tick from before.
  await role('checkbox', 'Electrician').click();
  await press('DONE');
  await role('img', 'Color indicators: Show the client, Electrician').waitFor();
  // A new indicator goes to the end of the list, hence `at(-1)`.
  await atService(app.services, ORDER, (report) => report.inspectorFlagList?.at(-1)).toMatchObject({
    name: 'Electrician',
    color_code: '#F29500',
  });
});

test('categories are reordered by mouse and lines by keyboard; a colleague gets it all', async () => {
  await press('Edit template');
  await press('Reorder Categories');
  await press(SECOND);
  await dragToTop(page, 'Shed', 'Roof Surface');
  await press('DONE');

  await choose('Porch Roof', 'Reorder Lines');
  await headingOn(page, 'Porch Roof').waitFor();
  const handle = buttonOn(page, /^Move /);
  // The name is read from the handle, so the test doesn't depend on which line comes first.
  const moved = (await handle.getAttribute('aria-label'))?.replace('Move ', '');
  await handle.press('ArrowDown');
  await page.getByText(`${moved} moved to position 2`).waitFor();
  await press('DONE');
  // `order` counts from zero, so position 2 on the screen is 1 here.
  await atService(app.services, ORDER, (report) =>
    categoryIn(report, 'Porch Roof')?.lines?.find(({ prompt }) => prompt === moved),
  ).toMatchObject({ order: 1, is_completed: true });

  // Pulls pause while the page is idle.
  await headingOn(colleague, 'Inspection').click();
  // Shed went from fourth place to the top; the other four keep their order among themselves.
  const expected = ['Shed', 'Roof Surface', 'Porch Roof', 'Attic Space', 'Garage'];
  await cards(colleague).toEqual(expected);
  await role('img', 'Color indicators: Show the client, Electrician', colleague).waitFor();
  await role('img', 'Not printed', colleague).waitFor();
  expect(await role('progressbar', 'Porch Roof completion', colleague).getAttribute('aria-valuenow')).toBe(
    '100',
  );
  // The page that made the changes must still show the same order after the exchange with the
  // service.
  await cards().toEqual(expected);

  await buttonOn(colleague, 'Options for Porch Roof').click();
  await buttonOn(colleague, 'Reorder Lines').click();
  // `nth(1)` is the second handle, the place the line was moved to. It is polled because the lines
  // may reach the colleague later than the cards.
  await expect
    .poll(
      () =>
        colleague
          .getByRole('button', { name: /^Move / })
          .nth(1)
          .getAttribute('aria-label'),
      { timeout: 60_000 },
    )
    .toBe(`Move ${moved}`);
});

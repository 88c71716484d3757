/*
 * Searches the inspections of a running app through the chips, custom lists and the text search.
 * The setup books three orders with a radon visit and a sewer scope on the third, and then signs
 * in on the one page that the tests share. The tests run in order on that page, each from the tab
 * where the one before left off. The lists are checked on screen, while the log of requests to the
 * office tells which pages of results were asked for.
 */
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { expectAccessible, pressChecked } from '../support/accessibility';
import type { App } from '../support/app';
import { openApp } from '../support/app';
import { at } from '../support/daysAhead';
import { buttonOn, headingOn, textOn } from '../support/report';
import { signInOn } from '../support/signIn';

let app: App;
let page: Page;
/**
 * Kept because the last test changes the address of this order by its id.
 */
let third: { id: string; orderId: number };

/**
 * Restricts a locator to what is visible, so that an element of the same name hidden elsewhere in
 * the page does not count or make the match ambiguous.
 */
const seen = 'visible=true';
const named = (role: 'tab' | 'radio' | 'checkbox', name: string) =>
  page.getByRole(role, { name, exact: true }).locator(seen);
const press = (name: string | RegExp) => pressChecked(buttonOn(page, name));
const cards = () =>
  page.getByRole('button', { name: /^(Inspection|Radon|Ancillary service) \d+/ }).locator(seen);

async function choose(chip: string, option: string) {
  await press(chip);
  await pressChecked(named('radio', option));
}

async function search(text: string) {
  await page.getByRole('searchbox').locator(seen).fill(text);
  await page.keyboard.press('Enter');
}

beforeAll(async () => {
  app = await openApp();
  page = app.page;
  const { act, control } = app.services;
  const user = async (name: string) =>
    (await control<{ id: string; intId: number }[]>('GET', `/records/user?email=${name}@example.com`))[0]!;
  // A user goes by two ids here: orders and radon take the id, the ancillary service takes the
  // intId.
  const [{ id: owner, intId: ownerId }, { id: anna }] = await Promise.all([user('owner'), user('anna')]);
  const book = (date: string, addressLine1: string, inspector1Id?: string) =>
    act<typeof third>('POST', '/order', {
      ...{ date, scheduledDate: date, duration: 60, isInProgress: 0, inspector1Id },
      ...{ addressLine1, city: 'Austin', zip: '78701', client: { firstName: 'Ann', lastName: 'Lee' } },
    });
  // The Swedish locale writes a date as year-month-day, which gives midnight of today in the local
  // time zone. Both orders therefore fall under the Today chip.
  const early = `${new Date().toLocaleDateString('sv')} 00:00:00`;
  await book(early, '1 Quince Street', owner);
  await book(early, '2 Quince Street', anna);
  third = await book(at('09:00'), '3 Quince Street', owner);
  const { orderId } = third;
  await act('POST', '/radon', {
    orderId,
    userId: owner,
    radonAppointmentTypeId: 1,
    startDate: at('12:00'),
    endDate: at('12:30'),
  });
  // The start time is in minutes after midnight: 14:00 is 14 × 60 = 840.
  const when = `startDate=${at('14:00').slice(0, 10)}&startTime=840`;
  await act(
    'GET',
    `/create-ancillary-service?orderId=${orderId}&userId=${ownerId}&${when}&appointmentType=Sewer scope`,
  );
  await signInOn(page);
  await named('tab', 'Inspections').click();
});

afterAll(() => app?.close());

test('Me and All are narrowed by their chips, which stay while an order is open', async () => {
  await headingOn(page, 'Upcoming').waitFor();
  await choose('Date', 'Today');
  await buttonOn(page, /Ann Lee 1 Quince Street/).waitFor();
  // The second order belongs to Anna, so it must be missing under Me although it is also of today.
  expect(await buttonOn(page, /2 Quince Street/).count()).toBe(0);

  await named('tab', 'All').click();
  await cards().first().waitFor();
  // Joins the queries of all requests into one text, in which a page can be looked for and its
  // requests counted.
  const pagesAsked = async () =>
    (await app.services.control<{ query: string }[]>('GET', '/requests?service=office'))
      .map(({ query }) => query)
      .join();
  // The wheel scrolls what is under the mouse, so the mouse has to be over the list first.
  await page.mouse.move(200, 500);
  // Each try scrolls another 2000 pixels and then reads the log, until the second page of past
  // inspections has been asked for.
  await expect
    .poll(() => page.mouse.wheel(0, 2000).then(pagesAsked), { timeout: 30_000 })
    .toContain('skip=30&record_type=past');
  // Takes just the cards that lie wholly between 200 and 760 pixels from the top, so one cut off
  // at either edge is left out.
  const inView = () =>
    cards().evaluateAll((all) =>
      all
        .filter((card) => card.getBoundingClientRect().top > 200 && card.getBoundingClientRect().bottom < 760)
        .map(({ textContent }) => textContent),
    );
  // the list may still be moving, and its rows are drawn a moment later
  const card = await vi.waitUntil(
    async () => {
      // Undefined makes waitUntil try again, both when fewer than two cards are in view and when
      // the click does not land within two seconds. The text of the card is the result, to find it
      // again after the way back.
      const [, second] = await inView();
      if (!second) return undefined;
      const press = cards().filter({ hasText: second }).click({ timeout: 2000 });
      return press.then(
        () => second,
        () => undefined,
      );
    },
    { timeout: 30_000 },
  );
  await headingOn(page, /^Order/).waitFor();
  await page.goBack();
  await expect.poll(inView).toContain(card);
  // Splitting gives one part more than there are matches, so 3 means two requests: one from
  // scrolling and one after the return. The card has to stay in view through that reload too.
  const lastPage = () => pagesAsked().then((asked) => asked.split('skip=30&record_type=past').length);
  await expect.poll(lastPage, { timeout: 30_000 }).toBe(3);
  expect(await inView()).toContain(card);

  await choose('Date', 'Today');
  await press(/Anna.* 2 Quince Street/);
  await buttonOn(page, 'Write Report').waitFor();
  await page.goBack();
  // The chip must still say Today after the way back, and the other order of today must be in the
  // list again.
  await buttonOn(page, 'Today').waitFor();
  await buttonOn(page, /1 Quince Street/).waitFor();
});

test('a custom list is saved, renamed and applied, outlives a log-out, and is changed and deleted', async () => {
  await named('tab', 'Custom').click();
  await page.getByRole('checkbox', { name: /^Anna/ }).click();
  await press('Save Custom List');
  const name = page.getByRole('textbox', { name: 'Name' });
  // The name of an unsaved list cannot be given to a saved one. The refusal leaves the field open,
  // so the next name goes into the same field.
  await name.fill('New Custom List');
  await press('Save');
  await textOn(page, /This name is reserved/).waitFor();
  await name.fill('North');
  await press('Save');
  await name.waitFor({ state: 'hidden' });
  // Choosing the saved list brings its name field back, and saving then renames it. The tab takes
  // the new name.
  await pressChecked(named('radio', 'North'));
  await name.fill('Coast');
  await press('Save');
  await named('tab', 'Coast').waitFor();

  await press('Apply');
  await cards().first().waitFor();
  await headingOn(page, /^\w+day, \w+ \d+$/).waitFor();
  // Clears the only person chosen, which empties the applied list. The saved list keeps Anna, as
  // the check after the new log-in shows.
  await page.getByRole('checkbox', { name: /^Anna/ }).click();
  await textOn(page, 'No inspections').waitFor();
  await expectAccessible(page);
  await named('tab', 'Coast').click();
  await buttonOn(page, 'Delete').waitFor();

  await named('tab', 'Home').click();
  await press('Menu');
  await press('LOG OUT');
  await page.getByText('Select Company key').click();
  await page.getByText('harborview', { exact: true }).click();
  await page.getByLabel('Username').fill('owner@example.com');
  await page.getByRole('textbox', { name: 'Password' }).fill('password');
  await press('Log in');
  await named('tab', 'Inspections').click({ timeout: 60_000 });
  await buttonOn(page, 'Date').waitFor();
  await named('tab', 'Custom').click();
  await pressChecked(named('radio', 'Coast'));
  await page.getByRole('checkbox', { name: /^Anna/, checked: true }).waitFor();

  await named('checkbox', 'Ben Okafor').click();
  // Updating ends the choice of the list and the tab falls back to its unsaved name. Choosing
  // Coast once more shows whether Ben was really saved with it.
  await press('Update');
  await named('tab', 'New Custom List').waitFor();
  await pressChecked(named('radio', 'Coast'));
  await page.getByRole('checkbox', { name: 'Ben Okafor', checked: true }).waitFor();
  await press('Delete');
  // The confirmation has a Delete button of its own, so the search for it is limited to the
  // dialog.
  await pressChecked(page.getByRole('dialog').getByRole('button', { name: 'Delete' }));
  await named('radio', 'Coast').waitFor({ state: 'hidden' });
});

test('the text search opens each kind of appointment, and works offline', async () => {
  await named('tab', 'Search').click();
  await search('3 quince');
  // The three are the inspection, its radon visit and its sewer scope. The address was booked with
  // a capital, so the search must ignore case.
  await expect.poll(() => cards().count(), { timeout: 30_000 }).toBe(3);
  await press(/^Radon/);
  await textOn(page, /Radon (Drop|Pickup)/).waitFor();
  await page.goBack();
  await press(/^Ancillary service/);
  await textOn(page, 'Sewer scope').waitFor();
  // The address changes at the office while the sewer scope is open. Going back has to show the
  // new one without another search.
  await app.services.act('PUT', `/order/${third.id}`, { addressLine1: '3 Quince Lane' });
  await page.goBack();
  await buttonOn(page, /^Inspection.*3 Quince Lane/).waitFor();

  await app.context.setOffline(true);
  await search('quince');
  await buttonOn(page, /^Inspection.*1 Quince Street/).waitFor();
  expect(await cards().count()).toBe(3);
  await press('Cancel');
  await textOn(page, 'The Search tab still works without a connection.').waitFor();
  await app.context.setOffline(false);
  // No key is pressed after the connection returns: the cards have to appear by themselves.
  await cards().first().waitFor();
});

/*
 * Follows one order through its details page: opening it, changing its time, taking it off the
 * schedule, notes, a payment request, a photo, and the limits while offline. beforeAll books the
 * order for tomorrow; the first test opens it, and the later ones work on the page where it stays
 * open, so they cannot run alone or in another order. Many tests set a fault at the office first,
 * see the failure told on the page, and then repeat the step with success. The request log and the
 * records confirm what was really sent and kept.
 */
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { expectAccessible, pressChecked } from '../support/accessibility';
import { type App, openApp } from '../support/app';
import { signInOn } from '../support/signIn';

let app: App;
let page: Page;
let order: { id: string; orderId: number };

/**
 * Makes the office fail for one method and path. Unless told otherwise a fault is used up by one
 * request: the tests below repeat the step and expect success without deleting it.
 */
const fault = (method: string, path: string, how: object) =>
  app.services.control('POST', '/faults', { match: { method, path }, ...how });
/**
 * A refusal the office words itself: the status is 200 and the body alone tells whether it worked.
 */
const answers = (body: object) => ({ fault: 'status', status: 200, body });
const sent = (method: string, path: string) =>
  app.services.control<{ query: string }[]>('GET', `/requests?service=office&method=${method}&path=${path}`);

/**
 * setDate carries over the end of a month or year. The replacement pads single digits, so 2030-3-7
 * becomes 2030-03-07, while in 2030-12-31 no digit stands alone and nothing changes.
 */
const tomorrow = () => {
  const date = new Date();
  date.setDate(date.getDate() + 1);
  return `${date.getFullYear()}-${date.getMonth() + 1}-${date.getDate()}`.replace(/-(\d)\b/g, '-0$1');
};

beforeAll(async () => {
  app = await openApp();
  page = app.page;
  const [user] = await app.services.control<{ id: string }[]>('GET', '/records/user?email=owner@example.com');
  // Half an hour is also the length of the time slot picked in the last test, from 6:00 to 6:30.
  order = await app.services.act('POST', '/order', {
    date: `${tomorrow()} 09:00:00`,
    scheduledDate: `${tomorrow()} 08:00:00`,
    duration: 30,
    isInProgress: 0,
    inspector1Id: user?.id,
    client: { first: 'Ann', last: 'Lee', mobilePhone: '5125550199', sendSMS: true },
    ...{ addressLine1: '7 Cherry Street', city: 'Austin', zip: '78701' },
  });
  await signInOn(page);
});

afterAll(() => app?.close());

const seen = 'visible=true';
const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true }).locator(seen);
/**
 * Takes the first match, since a text such as "Ann Lee" may stand in several places, which would
 * otherwise be an error.
 */
const shows = (text: string | RegExp) => page.getByText(text).locator(seen).first().waitFor();
const isGone = (name: string) => page.getByRole('dialog', { name }).waitFor({ state: 'detached' });
/**
 * The button's name starts with "Inspection " and goes on with the time, so comparing its text
 * before and after shows whether a new time reached the page.
 */
const appointment = () => button(/^Inspection /);

test('an order opens from the calendar with all that belongs to it', async () => {
  await page.getByRole('tab', { name: 'Calendar' }).click();
  await page.getByRole('tab', { name: 'My Company' }).waitFor();
  // The calendar starts on today, so one step to the right is the day of the order.
  await page.getByRole('radiogroup', { name: 'Day' }).getByRole('radio').locator(seen).first().focus();
  await page.keyboard.press('ArrowRight');
  await pressChecked(button(/7 Cherry Street/));
  await page.getByRole('heading', { name: `Order ${order.orderId}` }).waitFor();
  for (const text of ['Ann Lee', 'Quick Actions', 'Property Details', 'Total Fees', 'Write Report'])
    await shows(text);
});

test('beside an order that was opened from the home page it stays the one that is shown and changed', async () => {
  // Tabs keep their pages side by side in the document, so two orders are open at once here. These
  // locators are resolved anew at each use and find the one in view.
  const tab = (name: string) => page.getByRole('tab', { name, exact: true }).locator(seen);
  const title = page.getByRole('heading', { name: /^Order / }).locator(seen);
  await tab('Home').click();
  await pressChecked(button(/Austin/));
  await title.waitFor();
  // The home page has to open a different order, or the comparison after the return to the
  // calendar would prove nothing.
  expect(await title.textContent()).not.toContain(String(order.orderId));
  expect(await button(/7 Cherry Street/).count()).toBe(0);
  await tab('Calendar').click();
  await button(/7 Cherry Street/).waitFor();
  expect(await title.textContent()).toBe(`Order ${order.orderId}`);
});

/** Through the three steps of the open sheet. */
async function chooseTime(toSlot: number) {
  await pressChecked(button('Next'));
  await pressChecked(
    page.getByRole('radiogroup', { name: 'Available timeslots' }).getByRole('radio').nth(toSlot),
  );
  await pressChecked(button('Done'));
  await shows('Applicable fees');
  await pressChecked(button('Done'));
}

async function isSaved() {
  await shows('Inspection successfully updated');
  // the sheet slides out
  await page.getByText('Applicable fees').waitFor({ state: 'detached' });
}

test('a refused time can be changed in the sheet; the second try is sent once and shows on the page', async () => {
  // The first save is refused for a reason the user can act on, so the sheet has to stay open and
  // lead through its steps again.
  await fault('PUT', '/order', answers({ errors: ['The time is taken'] }));
  const before = await appointment().textContent();
  await appointment().click();
  await chooseTime(2);
  await shows(/The time is taken/);
  expect(await page.getByText(/successfully/).count()).toBe(0);

  // Drops the refused request from the log; the one PUT counted below is then the second try.
  await app.services.control('DELETE', '/requests');
  await chooseTime(1);
  await isSaved();
  expect(await sent('PUT', '/order')).toHaveLength(1);
  expect(await appointment().textContent()).not.toBe(before);
});

test('a save without an answer can be sent again as it was entered', async () => {
  const before = await appointment().textContent();
  await fault('PUT', '/order', { fault: 'status', status: 500 });
  await appointment().click();
  await chooseTime(0);
  await shows('Something went wrong. Please try again.');
  // Here one press is enough. After a failure without a reason the sheet stays on its last step
  // with the entries kept, unlike after the refusal above, where a time is chosen again.
  await pressChecked(button('Done'));
  await isSaved();
  expect(await appointment().textContent()).not.toBe(before);
});

test('an order leaves the schedule when the user agrees, and comes back', async () => {
  await pressChecked(button('Unschedule Order'));
  // Declining first has to leave the order as it was, so that the same button can be pressed once
  // more.
  await pressChecked(button('Discard'));
  await pressChecked(button('Unschedule Order'));
  await pressChecked(button('Unschedule'));
  await shows('Inspection successfully unscheduled.');
  // The office gives its own reason in the message, and the page has to show that text instead of
  // a general one.
  await fault('GET', '/mark-inspection-schedule', answers({ status: 'error', message: 'The day is full' }));
  await pressChecked(button('SCHEDULE'));
  await shows(/The day is full/);
  await pressChecked(button('SCHEDULE'));
  await shows('Order successfully scheduled!');
  // The button for the report is back, which shows the page in its scheduled state again.
  await button('Write Report').waitFor();
});

test('a note is added, with its signs as typed, and shown; its text can be changed', async () => {
  await pressChecked(button('Add Note'));
  // In a URL, & starts another parameter and # ends the query. The note goes out with a GET, so
  // unescaped signs would cut the text short.
  await page.getByRole('textbox', { name: 'Notes' }).fill('A&B #2');
  await page.getByRole('checkbox', { name: /owners/ }).click();
  // An empty answer counts as a failure although its status is 200. The form keeps the note, so
  // "Save" can be pressed again without typing.
  await fault('GET', '/add-note', answers({}));
  await pressChecked(button('Save'));
  await shows('Error while adding note');
  await pressChecked(button('Save'));
  await shows('Note Added Successfully');
  await shows('Notes (1)');
  const notes = await app.services.control('GET', `/records/order-note?orderId=${order.orderId}`);
  // Exactly one note may exist: the failed attempt must not have left a second one.
  expect(notes).toEqual([expect.objectContaining({ text: 'A&B #2' })]);

  await pressChecked(button(/^Edit notes/));
  await page.getByRole('textbox', { name: 'Notes' }).fill('Gate fixed');
  await fault('PUT', '/order-note', answers({}));
  await pressChecked(button('Update'));
  await shows('Error while adding note');
  // The changed text must survive the failed save, or the user would have to type it again.
  expect(await page.getByRole('textbox', { name: 'Notes' }).inputValue()).toBe('Gate fixed');
  await pressChecked(button('Update'));
  await page.getByRole('textbox').waitFor({ state: 'detached' });
  await shows('Gate fixed');
  expect(await page.getByText('A&B #2').count()).toBe(0);
});

test('a payment request tells how it went', async () => {
  await fault('GET', '/send-payment-link', answers({ status: 'error' }));
  // The one fault meets the first round, so that round fails and the second succeeds.
  for (const outcome of [/Failed to send text message/, 'Text message sent to Ann Lee']) {
    await pressChecked(button('Send Payment Request'));
    await pressChecked(button('Send via Text'));
    await shows(outcome);
    // The dialog has to be closed for the next round to reach the button on the page.
    await pressChecked(page.getByRole('dialog').getByRole('button', { name: 'Close' }).first());
  }
});

test('a photo of the property is picked, sent and shown; then it is deleted', async () => {
  await pressChecked(button('Add Property Photo'));
  // Listening starts before the press and is awaited after it; begun later, it could miss the
  // chooser and wait in vain.
  const chooser = page.waitForEvent('filechooser');
  await pressChecked(button('+ Add Photo'));
  const pixel =
    'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==';
  await (await chooser).setFiles({
    name: 'house.png',
    mimeType: 'image/png',
    buffer: Buffer.from(pixel, 'base64'),
  });
  await pressChecked(button('Upload Photo'));
  await pressChecked(button('Done'));
  await page.getByRole('img', { name: 'Property', exact: true }).waitFor();
  await pressChecked(button('Add Property Photo'));
  await pressChecked(button('Delete Photo'));
  await button('+ Add Photo').waitFor();
  await pressChecked(page.getByRole('dialog').getByRole('button', { name: 'Close' }).first());
  // The photo has to vanish from the order page too, not just from the dialog.
  await page.getByRole('img', { name: 'Property', exact: true }).waitFor({ state: 'detached' });
});

test('a report waits for a running sync, unless the connection is gone', async () => {
  const slow = { fault: 'slow', ms: 20_000 };
  // The slow answer holds the sync open for 20 seconds, long enough to ask for the report while it
  // is running.
  await fault('GET', '/event/count', slow);
  await page.getByRole('tab', { name: 'Home', exact: true }).locator(seen).click();
  // The home tab still shows the order opened there by the second test; this leaves it to reach
  // "Sync now".
  await pressChecked(button('Back'));
  await pressChecked(button('Sync now'));
  await page.getByRole('tab', { name: 'Calendar', exact: true }).locator(seen).click();
  await pressChecked(button('Write Report'));
  await page.getByRole('dialog', { name: 'Syncing In Progress' }).waitFor();
  await expectAccessible(page);
  // Without a connection the sync cannot finish, so waiting for it would be pointless: the dialog
  // goes and the report opens.
  await app.context.setOffline(true);
  await isGone('Syncing In Progress');
  await pressChecked(button('Write Report'));
  await page.getByRole('heading', { name: 'Inspection', exact: true }).waitFor();
  await app.context.setOffline(false);
  await pressChecked(button('Back'));
});

test('without a connection a new time is kept on the phone, and what needs the office says so', async () => {
  await app.context.setOffline(true);
  // the sync of the test before may have been cut
  await shows(/OFFLINE|Data failed to sync/);
  await pressChecked(button(/^Client/));
  await button('Call').waitFor();
  // The wait for "Call" comes first, because a count of zero would also be true before the sheet
  // has opened.
  expect(await button('View').count()).toBe(0);
  await page.keyboard.press('Escape');
  await isGone('Client');

  // Unscheduling needs an answer from the office, so offline it is turned down, while the new time
  // below is accepted.
  await pressChecked(button('Unschedule Order'));
  await shows(/No internet connection/);

  await appointment().click();
  await pressChecked(button('Next'));
  // Offline, the time is picked from a plain list and not from the available slots that chooseTime
  // uses.
  await pressChecked(button(/^Inspection Time/));
  await pressChecked(page.getByRole('radio', { name: '6:00 am - 6:30 am' }));
  await pressChecked(button('Done'));
  await shows(/^Fees cannot be set while offline/);
  await pressChecked(button('Done'));
  await shows('Inspection successfully updated');
  await shows(/6:00 am - 6:30 am/);
  await app.context.setOffline(false);
});

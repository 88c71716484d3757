/*
 * Leaves the app open over several days and checks that it follows the date without a reload. Both
 * clocks start at four on Thursday, 14 May 2026: the office gets its time with the reset, the
 * browser through an installed clock. `seenAt` moves the browser's clock and tells the page that
 * it is visible again. The days go forward from test to test on the same page, so the order of the
 * tests is fixed.
 */
import type { Browser, Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { launchBrowser, phone } from '../support/browser';
import { type Services, startServices } from '../support/servers';
import { signInOn } from '../support/signIn';

let services: Services;
let browser: Browser;
let page: Page;
let inspector1Id: string;

/**
 * Has no zone, so it is read as local time; the `now` given to the office below has to name the
 * same hour.
 */
const THURSDAY = new Date('2026-05-14T16:00:00');

/** At half past nine, so many days after that Thursday. */
const book = (daysLater: number, addressLine1: string) =>
  services.act<{ id: string }>('POST', '/order', {
    date: `2026-05-${14 + daysLater} 09:30:00`,
    scheduledDate: '2026-05-14 08:00:00',
    ...{ duration: 90, isInProgress: 0, inspector1Id },
    ...{ addressLine1, city: 'Austin', zip: '78701' },
    client: { firstName: 'Ann', lastName: 'Lee' },
  });

beforeAll(async () => {
  services = await startServices({ app: process.env.APP_FOLDER ?? 'dist', scenario: 'empty' });
  await services.control('POST', '/reset', { scenario: 'empty', now: '2026-05-14 16:00:00' });
  const [owner] = await services.control<{ id: string }[]>('GET', '/records/user?email=owner@example.com');
  inspector1Id = owner!.id;
  await book(0, '14 Cherry Street');
  // One inspection a day from 15 to 19 May, and a second one on the 18th. The dashboard test
  // counts on this: one on the 17th, two on the 18th.
  for (const daysLater of [1, 2, 3, 4, 5]) await book(daysLater, `${14 + daysLater} Cherry Street`);
  await book(4, '80 Cherry Street');
  browser = await launchBrowser();
  const context = await browser.newContext(phone);
  // Comes before the page is made, so that the app's timers run on this clock from the start.
  await context.clock.install({ time: THURSDAY });
  page = await context.newPage();
  await page.goto(services.url);
  await signInOn(page);
});

afterAll(async () => {
  await browser?.close();
  await services?.stop();
});

const seen = 'visible=true';
const openTab = (name: string) => page.getByRole('tab', { name, exact: true }).locator(seen).click();
const shows = (text: string | RegExp) =>
  page.getByText(text, { exact: true }).locator(seen).first().waitFor();

const comesBack = () => page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));

/** The app was left as it is, and is seen again at this hour, so many days after that Thursday. */
async function seenAt(hour: number, daysLater: number) {
  // A copy, because the setters would otherwise move `THURSDAY` for later calls. The minutes stay
  // at zero: `seenAt(7, 1)` is Friday at 7:00.
  const time = new Date(THURSDAY);
  time.setDate(time.getDate() + daysLater);
  time.setHours(hour);
  // A phone's timers stand still while it sleeps.
  await page.clock.setSystemTime(time);
  await comesBack();
}

test('the home page counts down to the next inspection, and follows the office and the day', async () => {
  await shows('Tomorrow');
  const [order] = await services.control<{ id: string }[]>(
    'GET',
    '/records/order?addressLine1=15 Cherry Street',
  );
  await services.act('PUT', `/order/${order!.id}`, { date: '2026-05-15 08:30:00' });
  await shows('8:30 am - 10:00 am');
  await seenAt(7, 1);
  await shows('Friday, May 15th');
  // From 7:00 to 8:30 is an hour and a half; a minute less is accepted since the clock runs on.
  // Twenty minutes further, with timers firing this time, 1h 10m is left.
  await shows(/^In 1h (30|29)m$/);
  await page.clock.fastForward('20:00');
  await shows(/^In 1h (10|9)m$/);
});

test("an order's page says how far away it is", async () => {
  await seenAt(16, 1);
  await page.getByRole('button', { name: /^16 Cherry Street/ }).click();
  await shows('Tomorrow, 9:30 am - 11:00 am');
  await seenAt(7, 2);
  await shows(/^In 2h (30|29)m, 9:30 am - 11:00 am$/);
  await page.clock.fastForward('20:00');
  await shows(/^In 2h (10|9)m, 9:30 am - 11:00 am$/);
});

test('the calendar goes from today to the new day', async () => {
  await seenAt(16, 2);
  await openTab('Calendar');
  // Matches when the day is the chosen one, not merely listed.
  const day = (name: string) => page.getByRole('radio', { name, checked: true }).locator(seen);
  await day('Saturday, May 16').waitFor();
  await seenAt(7, 3);
  await day('Sunday, May 17').waitFor();
  await page.getByRole('button', { name: '17 Cherry Street' }).locator(seen).waitFor();
});

test("over a time zone's border the calendar stays on its day", async () => {
  const day = (name: string, checked: boolean) => page.getByRole('radio', { name, checked }).locator(seen);
  await day('Saturday, May 16', false).click();
  await page.getByRole('button', { name: '16 Cherry Street' }).locator(seen).waitFor();
  // One hour west of the machine's own zone. The offset counts minutes west of UTC, and the Etc
  // zones use the same sign: at UTC+2 it is -120, which gives -1 and Etc/GMT-1, an hour ahead of
  // UTC.
  const hoursWest = new Date().getTimezoneOffset() / 60 + 1;
  const browserTools = await page.context().newCDPSession(page);
  await browserTools.send('Emulation.setTimezoneOverride', {
    timezoneId: `Etc/GMT${hoursWest < 0 ? '' : '+'}${hoursWest}`,
  });
  await comesBack();
  await openTab('People');
  await openTab('Calendar');
  await day('Saturday, May 16', true).waitFor();
  await page.getByRole('button', { name: '16 Cherry Street' }).locator(seen).waitFor();
  await browserTools.detach();
});

test('the dashboard has the figures of the new day', async () => {
  await seenAt(16, 3);
  await openTab('Home');
  // Leads from the order's page to the first one.
  await openTab('Home');
  await openTab('My Company');
  const summary = () => page.getByRole('group', { name: 'Summary', exact: true }).locator(seen).innerText();
  await shows('MAY-17');
  await expect.poll(summary).toMatch(/Inspections\s+1/);
  await seenAt(7, 4);
  await shows('MAY-18');
  await expect.poll(summary).toMatch(/Inspections\s+2/);
});

test('an inspection of yesterday is no longer an upcoming one', async () => {
  await seenAt(16, 4);
  await openTab('Inspections');
  await shows('Tuesday, May 19');
  await shows('Upcoming');
  // The last inspection was on the 19th from 9:30 to 11:00, so at four that day nothing is left to
  // come.
  await seenAt(16, 5);
  await shows('No Upcoming Inspections');
});

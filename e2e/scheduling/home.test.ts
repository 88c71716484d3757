/*
 * Checks the home page on a morning that is set in advance, 2026-05-14 at ten, both at the office
 * and in the browser, so that texts such as "In 2h" can be foretold. Orders are booked at the
 * office directly, and the page has to pick them up at sign-in or when the user returns to it. The
 * first three tests share one signed-in phone and run in order: the inspection that the first
 * leaves for tomorrow is the one the second reschedules. The last test signs in another user on a
 * fresh phone.
 */
import type { Browser, BrowserContext, Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { pressChecked } from '../support/accessibility';
import { launchBrowser, phone } from '../support/browser';
import { type Services, startServices } from '../support/servers';
import { signInOn } from '../support/signIn';

let services: Services;
let browser: Browser;
let context: BrowserContext;
let page: Page;
const users: Record<string, string> = {};

/**
 * What is passed as more comes last and wins over the defaults, as a duration of 45 does over 90.
 * The inspector is a key of users, so beforeAll must have filled that first.
 */
const book = (date: string, inspector = 'owner', more: object = {}) =>
  services.act<{ id: string }>('POST', '/order', {
    date,
    scheduledDate: '2026-05-14 08:00:00',
    duration: 90,
    isInProgress: 0,
    inspector1Id: users[inspector],
    client: { firstName: 'Ann', lastName: 'Lee' },
    ...{ addressLine1: '7 Cherry Street', city: 'Austin', zip: '78701' },
    ...more,
  });
const cancel = ({ id }: { id: string }) => services.act('PUT', `/order/${id}`, { isCancelled: 1 });

/** Signs this user in on a new phone. Its clock stands at ten in the morning, as that of the office. */
async function signIn(email: string) {
  await context?.close();
  context = await browser.newContext(phone);
  // Installed before the page loads, so that the app never reads the real time. The clock runs on
  // from there.
  await context.clock.install({ time: new Date('2026-05-14T10:00:00') });
  page = await context.newPage();
  await page.goto(services.url);
  await signInOn(page, email);
}

beforeAll(async () => {
  services = await startServices({ app: process.env.APP_FOLDER ?? 'dist', scenario: 'empty' });
  await services.control('POST', '/reset', { scenario: 'empty', now: '2026-05-14 10:00:00' });
  for (const name of ['owner', 'carl'])
    users[name] = (
      await services.control<{ id: string }[]>('GET', `/records/user?email=${name}@example.com`)
    )[0]!.id;
  browser = await launchBrowser();
});

afterAll(async () => {
  await browser?.close();
  await services?.stop();
});

const seen = 'visible=true';
const press = (name: string) => pressChecked(page.getByRole('button', { name, exact: true }).locator(seen));
const shows = (text: string | RegExp) =>
  page.getByText(text, { exact: true }).locator(seen).first().waitFor();
const isGone = (name: string) => page.getByRole('dialog', { name }).waitFor({ state: 'detached' });
/** What the sheet offers, below its cross. */
async function offers() {
  // "Ancillary Services" is offered to both users here, so waiting for it makes sure that the
  // options are drawn before they are read.
  const sheet = page.getByRole('dialog', { name: 'New appointment' });
  await sheet.getByText('Ancillary Services').waitFor();
  return (await sheet.getByRole('button').allTextContents()).slice(1);
}

/**
 * Orders change at the office without the app's doing; leaving the home page and returning gives
 * it the occasion to show them.
 */
async function comeBack() {
  await page.getByRole('tab', { name: 'Calendar' }).click();
  await page.getByRole('tab', { name: 'Home' }).click();
}

test('the next inspection is there whenever the user comes home, and says how far away it is', async () => {
  await book('2026-05-15 00:00:00');
  // From 10:00 this is 2h 5m 55s away. The pattern below takes any single digit of minutes, which
  // leaves the test more than five minutes to get there.
  const later = await book('2026-05-14 12:05:55');
  await signIn('owner@example.com');
  await shows('Thursday, May 14th');
  await shows(/^In 2h \dm$/);
  // Runs from 9:30 to 10:15 and so spans the present moment, which puts it before the later one.
  const running = await book('2026-05-14 09:30:00', 'owner', { duration: 45 });
  await comeBack();
  await shows('Now');
  await shows('9:30 am - 10:15 am');
  // Twenty minutes on, the running inspection is over and the one at 12:05:55 is about 1h 45m
  // away.
  await page.clock.fastForward('20:00');
  await shows(/^In 1h 4\dm$/);
  // Leaves only the inspection at midnight, the first moment that counts as tomorrow.
  await Promise.all([later, running].map(cancel));
  await comeBack();
  await shows('Tomorrow');

  await page.getByRole('button', { name: 'Inspection options' }).focus();
  await page.keyboard.press('Tab');
  // Reads the role as written on the element that Tab reached after the options button.
  const stop = await page.evaluate(() => document.activeElement?.getAttribute('role'));
  expect(stop, 'the card around the button is no stop of its own').toBe('button');
  await page.keyboard.press('Enter');
  await page.getByRole('heading', { name: /Order \d+/ }).waitFor();
  await press('Back');
  await shows('Tomorrow');
});

test('a new duration and time are sent once, and the card shows them', async () => {
  await services.control('DELETE', '/requests');
  await press('Inspection options');
  await press('Reschedule Inspection');
  await press('Duration, 1 Hour 30 Minutes');
  await pressChecked(page.getByRole('radio', { name: '2 Hours', exact: true }));
  await press('Next');
  await page.getByText('Override availability').click();
  await page.getByRole('button', { name: /^Inspection Time/ }).click();
  await pressChecked(page.getByRole('radio', { name: '1:30 pm - 3:30 pm' }));
  await press('Done');
  await shows('Applicable fees');
  await press('Done');
  await isGone('Edit order');
  await shows('Inspection successfully updated');
  await shows('1:30 pm - 3:30 pm');
  const sent = await services.control<object[]>('GET', '/requests?service=office&method=PUT');
  // The array must match in length as well, so a second PUT would fail here. Two hours from 13:30
  // give the 3:30 pm on the card.
  expect(sent).toMatchObject([{ body: { date: '2026-05-15 13:30:00', duration: 120 } }]);
});

test('without a connection no other event can be created, and nobody can be looked up', async () => {
  await press('Create');
  expect(await offers()).toEqual(['Inspection', 'Ancillary Services', 'Other Event']);
  await press('Close');
  await isGone('New appointment');
  await context.setOffline(true);
  await shows(/OFFLINE/);
  await press('Create');
  expect(await offers()).toEqual(['Inspection', 'Ancillary Services']);
  await press('Close');
  await isGone('New appointment');
  // a finger may miss the dots by a little
  const dots = (await page.getByRole('button', { name: 'Inspection options' }).boundingBox())!;
  // Four pixels left of the button's corner and ten above it. A locator's own click would go to
  // the middle and prove nothing about the margin.
  await page.mouse.click(dots.x - 4, dots.y - 10);
  await press('Contact Customer');
  await page.getByRole('dialog', { name: 'Unable to load the client' }).waitFor();
  await press('Ok');
  await isGone('Loading');
});

test('who must not see fees sees none; who may not book inspections is not asked to', async () => {
  await book('2026-05-14 11:00:00', 'carl');
  await signIn('carl@example.com');
  await shows('Unpaid');
  // Counting doesn't wait. Only because "Unpaid" is already on the page does a count of zero mean
  // that the amount is withheld and not just late.
  expect(await page.getByText('$').count()).toBe(0);
  await press('Create');
  expect(await offers()).toEqual(['Ancillary Services', 'Other Event']);
});

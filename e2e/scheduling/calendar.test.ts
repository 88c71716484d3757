/*
 * Checks the calendar against a known set of appointments: its timeline, its map, its tabs, its
 * use offline and a change that arrives during a sync. beforeAll books orders on days numbered
 * from the one that openDayAhead opens, and turn moves between those days by arrow keys. The tests
 * share one page and go on from the day where the test before stopped, so their order matters:
 * they end on days 0, 1, 1, 2 and 5.
 */
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { expectAccessible, pressChecked } from '../support/accessibility';
import { type App, openApp } from '../support/app';
import { at, openDayAhead } from '../support/daysAhead';
import { signInOn } from '../support/signIn';

let app: App;
let page: Page;

/**
 * The lookup throws when no user has the address, so a changed sample company stops the setup at
 * once.
 */
const user = async (email: string) =>
  (await app.services.control<{ id: string }[]>('GET', `/records/user?email=${email}`))[0]!.id;

/**
 * The fields in more are spread last and win over the defaults, which is how an order gets another
 * place or an empty scheduledDate.
 */
const book = (day: number, time: string, addressLine1: string, more: object = {}) =>
  app.services.act<{ id: string; orderId: number }>('POST', '/order', {
    date: at(time, day),
    scheduledDate: at('08:00'),
    duration: 60,
    isInProgress: 0,
    client: { firstName: 'Ann', lastName: 'Lee' },
    ...{ addressLine1, city: 'Austin', zip: '78701', latitude: 40, longitude: -75 },
    ...more,
  });

// what another tab holds stays in the page, out of view
const seen = 'visible=true';
const days = () => page.getByRole('radiogroup', { name: 'Day' }).getByRole('radio').locator(seen);
/** The boxes of the timeline, or the cards under the map. */
const appointments = (text: string) => page.getByRole('button', { name: text }).locator(seen);
const press = (name: string) => pressChecked(page.getByRole('button', { name, exact: true }).locator(seen));
/**
 * The match is exact, so "4 Appointments" is not met by "14 Appointments".
 */
const shows = (text: string) => page.getByText(text, { exact: true }).locator(seen).waitFor();

/** Leads from one of the days above to another. */
async function turn(by: number) {
  // The steps count from the day on show, not from the first: turn(1) on day 1 leads to day 2, and
  // turn(2) from there to day 4. A negative number presses ArrowLeft.
  await days().first().focus();
  for (let n = 0; n < Math.abs(by); n++) await page.keyboard.press(by < 0 ? 'ArrowLeft' : 'ArrowRight');
}

beforeAll(async () => {
  app = await openApp();
  page = app.page;
  const [inspector1Id, colleague] = await Promise.all([user('owner@example.com'), user('anna@example.com')]);
  const own = { inspector1Id };
  // Four orders at the same hour are one more than the timeline has boxes for side by side.
  for (const number of [1, 2, 3, 4]) await book(0, '09:00', `${number} Elm Street`, own);
  await book(0, '14:00', '5 Elm Street', { ...own, scheduledDate: '', isInProgress: 1 });
  await book(1, '09:00', '1 Oak Street', own);
  // This order and the next share one point, north-east of the default place, for the test of the
  // pins.
  await book(1, '11:00', '2 Oak Street', { ...own, latitude: 40.1, longitude: -74.8 });
  await book(1, '13:00', '3 Oak Street', { ...own, latitude: 40.1, longitude: -74.8 });
  // The colleague's order makes the difference between the tabs on day 1: four under "My Company",
  // three under "Me".
  await book(1, '15:00', '4 Oak Street', { inspector1Id: colleague });
  // The radon appointment hangs on this order but has a time of its own, so day 2 shows two
  // appointments.
  const radon = await book(2, '09:00', '1 Pine Street', own);
  await app.services.act('POST', '/radon', {
    orderId: radon.orderId,
    userId: inspector1Id,
    radonAppointmentTypeId: 1,
    startDate: at('12:00', 2),
    endDate: at('12:30', 2),
  });

  await signInOn(page);
  await openDayAhead(page);
});

afterAll(() => app?.close());

test('four appointments at once are three boxes and one more; one without a time does not count', async () => {
  await shows('4 Appointments');
  // Three boxes of the nine o'clock orders and the one for "5 Elm Street" make four; the remaining
  // order is behind "+1 more".
  expect(await appointments('Elm Street').count()).toBe(4);
  await appointments('5 Elm Street').waitFor();
  await expectAccessible(page);
  await press('+1 more');
  await page.getByText('Appointments', { exact: true }).first().waitFor();
  await page.goBack();
  await shows('4 Appointments');
});

test('the map numbers the appointments, also two at one address; its cards open them', async () => {
  await turn(1);
  await shows('3 Appointments');
  await pressChecked(page.getByRole('radio', { name: 'Agenda' }).locator(seen));
  const pins = await Promise.all(
    [1, 2, 3].map(async (number) => {
      const pin = page.getByRole('img', { name: `Pin ${number}`, exact: true });
      await pin.waitFor();
      return (await pin.boundingBox())!;
    }),
  );
  const [first, second, third] = pins as [(typeof pins)[0], (typeof pins)[0], (typeof pins)[0]];
  // The second place lies further east and north, so its pin is further right and, as y grows
  // downwards on a screen, has the smaller y.
  expect(second.x).toBeGreaterThan(first.x);
  expect(second.y).toBeLessThan(first.y);
  // Pins of one address would cover each other; the third is drawn 16 pixels to the right of the
  // second, at the same height.
  expect([third.x - second.x, third.y - second.y]).toEqual([16, 0]);

  await appointments('2 Oak Street').click();
  await page.getByRole('heading', { name: /Order \d+/ }).waitFor();
  await press('Back');
  await page.getByRole('img', { name: 'Pin 1', exact: true }).waitFor();
  await expectAccessible(page);
  // The tests that follow look for the boxes of the timeline, so the map is left again.
  await pressChecked(page.getByRole('radio', { name: 'Calendar' }).locator(seen));
});

test('each tab keeps to its own appointments, however fast the days change', async () => {
  await page.getByRole('tab', { name: 'My Company' }).click();
  await shows('4 Appointments');
  await appointments('4 Oak Street').waitFor();
  await page.getByRole('tab', { name: 'Me', exact: true }).click();
  // One day back, two on and one back end on day 1 again, without waiting for any day to load.
  await turn(-1);
  await turn(1);
  await turn(1);
  await turn(-1);
  await shows('3 Appointments');
  // Gives a late answer for one of the days passed through time to arrive; it must not replace
  // what is shown.
  await page.waitForTimeout(500);
  await shows('3 Appointments');
  expect(await appointments('4 Oak Street').count()).toBe(0);
});

test('without a connection an inspection opens, and a radon appointment tells that it can’t', async () => {
  await turn(1);
  await shows('2 Appointments');
  await app.context.setOffline(true);
  await shows('OFFLINE');
  await appointments('12:00 pm').click();
  await page.getByRole('dialog', { name: 'Unable to load the radon' }).waitFor();
  await press('Ok');
  await appointments('9:00 am').click();
  await page.getByRole('heading', { name: /Order \d+/ }).waitFor();
  await press('Back');
  await shows('2 Appointments');
  await app.context.setOffline(false);
});

test('a sheet on a card stays open when the office moves the appointment to another day', async () => {
  const day = 4;
  const { id } = await book(day, '09:00', '1 Birch Street', {
    inspector1Id: await user('owner@example.com'),
  });
  // Starts a sync and returns to the calendar without waiting for its end. The order was booked
  // after the sign-in, so the first call brings it to the page.
  const beginSync = async () => {
    await page.getByRole('tab', { name: 'Home' }).click();
    await press('Sync now');
    await page.getByRole('tab', { name: 'Calendar' }).click();
  };
  await beginSync();
  await turn(2);
  await shows('1 Appointment');
  // The message of the first sync has to be gone, or the later wait for "SYNCED" would be met by
  // it.
  await page.getByText('SYNCED').waitFor({ state: 'hidden' });

  await app.services.act('PUT', `/order/${id}`, { date: at('09:00', day + 1) });
  // A promise runs its function at once, so release already holds the real resolve by the time it
  // is called.
  let release = () => {};
  const held = new Promise<void>((resolve) => {
    release = resolve;
  });
  // Holds back the requests for orders from a date on, with the space written in any of three
  // ways. It has to be in place before the second sync starts; once release is called, later
  // requests pass without delay.
  await page.route(/\/orders\b.*date(%20| |\+)ge/, (route) => held.then(() => route.continue()));
  await beginSync();
  await pressChecked(page.getByRole('radio', { name: 'Agenda' }).locator(seen));
  await press('Inspection options');
  await press('Reschedule Inspection');
  await page.getByRole('button', { name: /^Duration/ }).waitFor();
  // The sheet is open by now, so the move to the next day arrives underneath it.
  release();
  await shows('SYNCED');
  await page.getByText('SYNCED').waitFor({ state: 'hidden' });
  await press('Next');
  await shows('Override availability');
  await press('Close');
  // With the sheet closed, day 4 is empty and the appointment is found one day on.
  await shows('0 Appointments');
  await turn(1);
  await appointments('1 Birch Street').waitFor();
});

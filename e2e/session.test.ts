/*
 * Follows one phone through the life of a session: finding the company, signing in, the first
 * download, reloading offline, changing tabs, a failed sync and a change of user. The tests share
 * one app and one page and must run in order, since each begins where the one before it stopped.
 * What the device holds is read through the user interface, by way of the agents' list, and
 * compared between the steps.
 */
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { expectAccessible, pressChecked } from './support/accessibility';
import { type App, openApp } from './support/app';

let app: App;
let page: Page;

beforeAll(async () => {
  app = await openApp();
  page = app.page;
});

afterAll(() => app?.close());

/**
 * The default `page` is read at each call, so the helpers follow when a later test puts another
 * tab in its place.
 */
const shows = (text: string | RegExp, on = page) => on.getByText(text).first().waitFor();
const press = (name: string, on = page) => pressChecked(on.getByRole('button', { name, exact: true }));

/**
 * The fields of `how` join the match: the slow fee below is sent as match { path: '/fee' }, fault
 * 'slow', ms 2000, times 2.
 */
const fault = (path: string, how: object) =>
  app.services.control('POST', '/faults', { match: { path }, ...how });

const findCompany = async (email: string) => {
  await page.getByLabel('Email').fill(email);
  await press('Find my qav');
};

const logIn = async (username: string, password: string) => {
  await page.getByLabel('Username').fill(username);
  await page.getByRole('textbox', { name: 'Password' }).fill(password);
  await press('Log in');
};

/** Who is signed in, and the company's first agents as the phone knows them. */
const dataOnDevice = async (user: string) => {
  // Must start on the home page with the menu shut; Back and Escape at the end restore that for
  // the next step.
  await press('Menu');
  await page.getByRole('heading', { name: user }).waitFor();
  await page.getByRole('link', { name: 'Real Estate Dashboard' }).click();
  const agents = page.getByRole('button', { name: /^share / });
  // Either an agent or the empty message ends the wait, so a company without agents gives an empty
  // list instead of a timeout.
  await agents.first().or(page.getByText('No record found.')).waitFor();
  const names = await agents.evaluateAll((buttons) => buttons.map((one) => one.getAttribute('aria-label')));
  await press('Back');
  await page.keyboard.press('Escape');
  // the list draws more of them as time goes on
  return names.slice(0, 5);
};
const isHome = (on = page) => shows('Create a New Appointment', on);

test('a new user finds the company, signs in and has its data after the first download', async () => {
  await findCompany('anna@example.com');
  await shows('harborview');
  await logIn('anna@example.com', 'wrong');
  await shows('Please enter valid login credentials.');
  await expectAccessible(page);

  // Two answers held back for 2 seconds each keep the sync screen up long enough to be read and
  // checked.
  await fault('/fee', { fault: 'slow', ms: 2000, times: 2 });
  await logIn('anna@example.com', 'password');
  await shows('Syncing your QAV information');
  await shows('Syncing is in progress...');
  await expectAccessible(page);
  await isHome();
  expect(await dataOnDevice('Anna')).toHaveLength(5);
});

test('a reload keeps the session, without a connection too', async () => {
  const agents = await dataOnDevice('Anna');
  await page.reload();
  await isHome();

  // Without an active service worker, the reload offline would find nothing to load the app from.
  await page.evaluate(() => navigator.serviceWorker.ready);
  await app.context.setOffline(true);
  await shows('OFFLINE');
  await page.reload();
  await isHome();
  await shows('OFFLINE');
  expect(await dataOnDevice('Anna')).toEqual(agents);

  await app.context.setOffline(false);
  await page.getByText('OFFLINE').waitFor({ state: 'detached' });
});

test('a second tab says that the app is open already, and goes on once the first is closed', async () => {
  const second = await app.context.newPage();
  await second.goto(app.services.url);
  await shows('QAV is open in another tab', second);
  await page.close();
  // Must come before the press, which would otherwise look for its button on the closed tab.
  page = second;
  await press('Try again');
  await isHome();
});

test('a failed sync can be tried again from the strip above every page', async () => {
  await fault('/agent', { fault: 'status', status: 500 });
  await press('Sync now');
  await shows('Data failed to sync');
  // The failure has to be remembered on the device, not just by the running page.
  await page.reload();
  await shows('Data failed to sync');
  await press('SYNC');
  await shows('SYNCED');
  await page.getByText('SYNCED').waitFor({ state: 'detached' });
});

test('after a log-out somebody signs in to another company, which has no clients yet, and sees none', async () => {
  await press('Menu');
  await press('LOG OUT');
  await page.getByText('Use a different email').click();
  await findCompany('solo@example.com');
  await shows('smallco');
  await logIn('solo@example.com', 'password');
  await shows('Syncing your QAV information');
  await isHome();
  // An empty list also proves that none of Anna's agents stayed behind on the device.
  expect(await dataOnDevice('Simon')).toEqual([]);
});

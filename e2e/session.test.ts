import type { Browser, BrowserContext, Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { launchBrowser, phone } from './support/browser';
import { type Running, startServices } from './support/servers';

let services: Running;
let browser: Browser;
let context: BrowserContext;
let page: Page;

beforeAll(async () => {
  services = await startServices({ app: process.env.APP_FOLDER ?? 'dist' });
  browser = await launchBrowser();
  context = await browser.newContext(phone);
  page = await context.newPage();
  await page.goto(services.url);
});

afterAll(async () => {
  await browser?.close();
  await services?.stop();
});

const shows = (text: string | RegExp, on = page) => on.getByText(text).first().waitFor();
const press = (name: string, on = page) => on.getByRole('button', { name, exact: true }).click();

const fault = (path: string, how: object) =>
  fetch(`${services.url}/dev/faults`, { method: 'POST', body: JSON.stringify({ match: { path }, ...how }) });

const findCompany = async (email: string) => {
  await page.getByLabel('Email').fill(email);
  await press('Find my qav');
};

const logIn = async (username: string, password: string) => {
  await page.getByLabel('Username').fill(username);
  await page.getByRole('textbox', { name: 'Password' }).fill(password);
  await press('Log in');
};

const dataOnDevice = async () => {
  const line = await page.getByText(/On this device: [1-9]/).textContent();
  return /(\d+) clients/.exec(line ?? '')?.[1];
};

test('a new user finds the company, signs in and has its data after the first download', async () => {
  await findCompany('anna@example.com');
  await shows('harborview');
  await logIn('anna@example.com', 'wrong');
  await shows('Please enter valid login credentials.');

  await fault('/fee', { fault: 'slow', ms: 2000, times: 2 });
  await logIn('anna@example.com', 'password');
  await shows('Syncing your QAV information');
  await shows('Syncing is in progress...');
  await shows('Hello Anna');
  expect(Number(await dataOnDevice())).toBeGreaterThan(100);
});

test('a reload keeps the session, without a connection too', async () => {
  const clients = await dataOnDevice();
  await page.reload();
  await shows('Hello Anna');

  await page.evaluate(() => navigator.serviceWorker.ready);
  await context.setOffline(true);
  await shows('OFFLINE');
  await page.reload();
  await shows('Hello Anna');
  await shows('OFFLINE');
  expect(await dataOnDevice()).toBe(clients);

  await context.setOffline(false);
  await page.getByText('OFFLINE').waitFor({ state: 'detached' });
});

test('a second tab says that the app is open already, and goes on once the first is closed', async () => {
  const second = await context.newPage();
  await second.goto(services.url);
  await shows('QAV is open in another tab', second);
  await page.close();
  page = second;
  await press('Try again');
  await shows('Hello Anna');
});

test('a failed sync can be tried again from the strip above every page', async () => {
  await fault('/agent', { fault: 'status', status: 500 });
  await press('Sync now');
  await shows('Data failed to sync');
  await page.reload();
  await shows('Data failed to sync');
  await press('SYNC');
  await shows('SYNCED');
  await page.getByText('SYNCED').waitFor({ state: 'detached' });
});

test('after a log-out somebody signs in to another company, which has no clients yet, and sees none', async () => {
  await press('Log out');
  await page.getByText('Use a different email').click();
  await findCompany('solo@example.com');
  await shows('smallco');
  await logIn('solo@example.com', 'password');
  await shows('Syncing your QAV information');
  await shows('Hello Simon');
  await shows('On this device: 0 clients, 0 agents');
});

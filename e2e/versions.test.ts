/*
 * Checks how an open app and its service worker cope with new versions, a lost ping and a lost
 * connection. The tests share one browser context, one page and one set of services, and must run
 * in order: the first logs in, and the later ones build on that log-in. After each deployment
 * storeNewVersion() has to finish before a page is opened, so that the new worker is there to take
 * over.
 */
import type { BrowserContext, Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { launchBrowser, phone } from './support/browser';
import { controlsOf } from './support/controls';
import { deployment } from './support/deployment';
import { openReport } from './support/report';
import { type Services, startServices } from './support/servers';
import { signInOn } from './support/signIn';

const site = deployment();
let services: Services;
let context: BrowserContext;
let page: Page;

beforeAll(async () => {
  services = await startServices({ app: site.folder });
  const browser = await launchBrowser();
  context = await browser.newContext(phone);
  page = await context.newPage();
  // Vitest runs a function that beforeAll returns as the clean-up after the tests.
  return async () => {
    await browser.close();
    await services.stop();
  };
});
afterAll(site.remove);

/**
 * A function, because the page does not exist until beforeAll has run.
 */
const { named, press, fill, shows } = controlsOf(() => page);

/**
 * The browser stores the deployed version, as it does by itself at each visit and every day. An update that it has begun
 * by itself just before the deployment finds nothing new, and ends this one, too.
 */
const storeNewVersion = () =>
  page.evaluate(async () => {
    const registration = await navigator.serviceWorker.ready;
    // A worker waits only while an older one still controls a page, so this needs an open page of
    // the app. Without one the new worker could become active between two looks and the loop would
    // go on.
    while (!registration.waiting) {
      // No second update is asked for while a worker is installing. A failed one is swallowed, and
      // the next round tries again.
      if (!registration.installing) await registration.update().catch(() => undefined);
      await new Promise((resolve) => setTimeout(resolve, 100));
    }
  });

test('the first log-in on a device goes on when the first ping was lost', async () => {
  await services.control('POST', '/faults', { match: { path: '/ping' }, fault: 'status' });
  await page.goto(services.url);
  await signInOn(page);
  await shows('Create a New Appointment');
});

const cacheNames = () =>
  page.evaluate(async () => (await caches.keys()).filter((name) => name.startsWith('app-')));

test('a page that stays open while a second tab opens two later versions still opens all its screens', async () => {
  // Only a page that a worker controls keeps later workers waiting.
  await page.waitForFunction(() => navigator.serviceWorker.controller);
  // As earlier workers stored it, from a host that answers a missing file with the page.
  const picture = await page.evaluate(async () => {
    const cache = await caches.open((await caches.keys()).find((name) => name.startsWith('app-'))!);
    const { url } = (await cache.keys()).find((request) => request.url.endsWith('.png'))!;
    await cache.put(url, new Response('<html>', { headers: { 'content-type': 'text/html' } }));
    return url;
  });
  const tab = await context.newPage();
  // Two different script addresses prove that the tab really ran two builds and did not get the
  // same page twice.
  const scripts = new Set<string | null>();
  for (const version of ['7.0.4', '7.0.5']) {
    site.deploy(version);
    await storeNewVersion();
    await tab.goto(services.url);
    await tab.getByRole('heading', { name: 'QAV is open in another tab' }).waitFor();
    scripts.add(await tab.locator('script[src*="/index-"]').getAttribute('src'));
  }
  expect(scripts.size).toBe(2);
  // Asked from inside the tab, so that its service worker can answer. A type of text/html would
  // mean that the planted entry had been passed on.
  const typeOf = (url: string) => fetch(url).then(({ headers }) => headers.get('content-type'));
  expect(await tab.evaluate(typeOf, picture)).toBe('image/png');
  await tab.close();
  await openReport({ page, services }, 1001);
});

test('a new version that is opened offline logs out at its next start, not when the line returns', async () => {
  site.deploy('7.0.6');
  await storeNewVersion();
  // The new version must be stored by now, since offline the page can come only from the browser's
  // own storage.
  await context.setOffline(true);
  await page.goto(services.url);
  await shows('OFFLINE');
  await named('tab', 'Calendar').click();
  await named('tab', 'My Company').click();
  await press(/^New/i);
  await press(/^New Inspection/);
  await press(/^Property Address/);
  await fill('Street Address', '9 Quiet Lane');
  await context.setOffline(false);
  await page.getByText('OFFLINE').waitFor({ state: 'detached' });
  // Gives an unwanted reload or log-out time to happen; the typed street would then be lost.
  await page.waitForTimeout(2000);
  expect(await named('textbox', 'Street Address').inputValue()).toBe('9 Quiet Lane');

  // Set before the navigation, which may raise the dialog by leaving a half-filled form.
  page.once('dialog', (dialog) => dialog.accept());
  await page.goto(services.url);
  await named('button', 'Log in').waitFor();
  await expect.poll(cacheNames, { message: 'no page is left that needs an older one' }).toHaveLength(1);
});

/*
 * Checks what the built app loads and when: the weight of the first scripts, a start that fails,
 * screens opened offline, and scripts that must stay unloaded. Script files are listed from the
 * build folder, while a listener on the shared page collects the paths it requests. The last test
 * compares the two, so it needs the sign-in and reload of the offline test before it.
 */
import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type App, openApp } from './support/app';
import { phone } from './support/browser';
import { at, openDayAhead } from './support/daysAhead';
import { project } from './support/servers';
import { signInOn } from './support/signIn';

const CHUNKS = '/_expo/static/js/web';

let app: App;
/** The paths of the scripts that the page has run. The service worker's copies are not among them. */
const loaded = new Set<string>();
beforeAll(async () => {
  app = await openApp();
  app.page.on('request', (request) => {
    // The bare pathname, without origin or query, has the same form as the entries of `chunks`.
    if (request.resourceType() === 'script') loaded.add(new URL(request.url()).pathname);
  });
});
afterAll(() => app?.close());

/**
 * Read from disk, so scripts that no page has asked for are listed too. The folder is chosen as
 * `openApp` chooses it.
 */
const chunks = () =>
  readdirSync(join(project, process.env.APP_FOLDER ?? 'dist', CHUNKS)).map((name) => `${CHUNKS}/${name}`);
/**
 * Fetched by the test process, so these downloads never count as loaded by the page.
 */
const download = async (path: string) => (await fetch(app.services.url + path)).text();

test('the scripts of the first page are under 475 kB together', async () => {
  const scripts = [...(await download('/')).matchAll(/<script[^>]* src="([^"]+)"/g)];
  // Compressed here, so the sum does not depend on how the server sends the files.
  const sizes = await Promise.all(scripts.map(async ([, path]) => gzipSync(await download(path!)).length));
  // Has to come first: `reduce` without a start value throws on an empty list.
  expect(sizes.length).toBeGreaterThan(0);
  expect(sizes.reduce((sum, size) => sum + size)).toBeLessThan(475_000);
});

test('when the database can not be fetched, the start says so and can be tried again', async () => {
  // A context of its own keeps the blocked route and the false clock away from the shared page.
  const context = await app.context.browser()!.newContext(phone);
  const page = await context.newPage();
  // Installed before the page opens, so that the app's timers run on this clock and the 20 seconds
  // pass at once.
  await page.clock.install();
  // Listening begins before the navigation, since the request may fail while `goto` is still
  // waiting.
  const isFetched = context.waitForEvent('requestfailed');
  await context.route(/\/worker-\w+\.js$/, (route) => route.abort());
  await page.goto(app.services.url);
  await isFetched;
  await page.clock.fastForward(20_000);
  await page.getByRole('heading', { name: 'QAV takes long to start' }).waitFor();
  // The block must be lifted before the button is pressed, or the second try would fail as well.
  await context.unrouteAll();
  await page.getByRole('button', { name: 'Try again' }).click();
  await page.getByLabel('Email').waitFor();
  await context.close();
});

test('after a reload without a connection, screens that were never opened still load', async () => {
  const { page, context, services } = app;
  const seen = 'visible=true';
  const button = (name: string) => page.getByRole('button', { name, exact: true }).locator(seen);
  const title = (name: string) => page.getByRole('heading', { name, exact: true }).locator(seen).waitFor();
  // the home page does not load while it is covered, and may keep its spinner there
  const nothingLoads = () => page.getByLabel('Loading').locator(seen).first().waitFor({ state: 'detached' });
  const [owner] = await services.control<{ id: string }[]>('GET', '/records/user?email=owner@example.com');
  // 84 days from today, the same day that `openDayAhead` reaches with 12 steps of a week.
  const date = at('09:00');
  const order = { date, scheduledDate: date, duration: 60, inspector1Id: owner?.id };
  await services.act('POST', '/order', { ...order, addressLine1: '1 Elm Street' });
  await signInOn(page);
  // Until a worker controls the page, a reload offline has nobody to answer it.
  await page.waitForFunction(() => navigator.serviceWorker.controller);

  // only the service worker's copy may help
  const devTools = await context.newCDPSession(page);
  await devTools.send('Network.clearBrowserCache');
  await context.setOffline(true);
  await page.reload();

  await button('Menu').click();
  for (const name of ['Settings', 'Help & Support']) {
    await page.getByRole('link', { name, exact: true }).click();
    await title(name);
    await nothingLoads();
    // `count` does not wait, so it is asked only after the spinner has gone.
    expect(await page.getByText('This could not be loaded').count()).toBe(0);
    await button('Back').click();
  }
  await page.keyboard.press('Escape');
  await nothingLoads();
  await openDayAhead(page);
  await page.getByRole('button', { name: '1 Elm Street' }).locator(seen).click();
  await title('Quick Actions');

  // the scripts of all other screens are there too
  const missing = await page.evaluate(async (paths) => {
    // A failed fetch becomes undefined instead of rejecting them all, so the result names every
    // missing script.
    const answers = await Promise.all(paths.map((path) => fetch(path).catch(() => undefined)));
    return paths.filter((_, index) => !answers[index]?.ok);
  }, chunks());
  expect(missing).toEqual([]);
});

test('all that, with its sync and its preloading, has loaded no screen of the report writer', async () => {
  // Scripts are recognised by texts inside them, not by their file names.
  const texts = await Promise.all(chunks().map(async (path) => ({ path, text: await download(path) })));
  const chunksWith = (words: string) =>
    texts.filter(({ text }) => text.includes(words)).map(({ path }) => path);
  // The test has not opened the booking steps. Once their script is loaded, the preloading has been through all
  // routes.
  await expect
    .poll(() => chunksWith('Search existing').some((path) => loaded.has(path)), { timeout: 60_000 })
    .toBe(true);

  // the overview, a line's screen, and the header of all of them
  for (const words of ['Inspection overview', 'Add a comment rating', 'Online mode']) {
    // If a text were in no script at all, the check after it would pass without proving anything.
    expect(chunksWith(words), words).not.toEqual([]);
    expect(
      chunksWith(words).filter((path) => loaded.has(path)),
      words,
    ).toEqual([]);
  }
});

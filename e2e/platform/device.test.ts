/*
 * Checks the ports for network, settings, device, biometrics, sign-in, logs, links and web pages
 * in a real browser against local services. All tests share one context and one page, so whatever
 * a test changes there stays for the next unless it is undone or the page reloads. Most call
 * `ports` inside the page, then look at the answer, at a popup, tab or download, or at the
 * requests that the services have received. Values that must survive between two calls into the
 * page are kept on its `globalThis`.
 */
import type { Browser, BrowserContext, Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { Ports } from '../../workbench/ports';
import { launchBrowser, phone } from '../support/browser';
import { type Services, startServices } from '../support/servers';

declare const ports: Ports;

let services: Services;
let browser: Browser;
let context: BrowserContext;
let page: Page;

beforeAll(async () => {
  services = await startServices({
    scenario: 'empty',
    app: process.env.WORKBENCH_FOLDER ?? 'dist-workbench',
  });
  browser = await launchBrowser();
  // The clipboard test reads back what was written, which the browser refuses without these
  // permissions.
  context = await browser.newContext({ ...phone, permissions: ['clipboard-read', 'clipboard-write'] });
  page = await context.newPage();
  await page.goto(services.url);
  // The page's own script sets `ports`, possibly after `goto` returns; a test that began earlier
  // would not find it.
  await page.waitForFunction(() => 'ports' in globalThis);
});

afterAll(async () => {
  await browser?.close();
  await services?.stop();
});

/**
 * Each call asks the services anew, so it can be polled until a request has arrived.
 */
const requests = (filter: string) =>
  services.control<{ path: string; body: unknown }[]>('GET', `/requests?${filter}`);

test('the network is unknown, then reachable, and a lost connection shows at once', async () => {
  const seen = await page.evaluate(async () => {
    // Read before `start`, when nothing has been asked yet: null means unknown, not unreachable.
    const states = [ports.network.current().reachable];
    ports.network.subscribe((state) => states.push(state.reachable));
    Object.assign(globalThis, { states });
    ports.network.start({ timeoutMs: 3000, intervalMs: 30_000 });
    await ports.network.query();
    return states;
  });
  expect(seen).toEqual([null, true]);
  await context.setOffline(true);
  // Read straight after the connection is cut. With 30 seconds between checks, the answer cannot
  // have waited for the next one.
  expect(await page.evaluate(() => ports.network.current())).toEqual({ connected: false, reachable: false });
  await context.setOffline(false);
  // Being reachable again takes an answer from the network, so this waits instead of reading once.
  await page.waitForFunction(() => ports.network.current().reachable);
});

test('remote settings outlive a reload without the service', async () => {
  const address = await page.evaluate(async () => {
    await ports.remoteSettings.fetchAndActivate();
    return ports.remoteSettings.text('API_DOMAIN');
  });
  expect(address).toContain('/office');
  // The reload clears the page's memory, so what comes back afterwards must have been stored.
  await page.reload();
  const after = await page.evaluate(async () => {
    const before = ports.remoteSettings.text('API_DOMAIN');
    await ports.remoteSettings.load();
    return [before, ports.remoteSettings.text('API_DOMAIN')];
  });
  // The address is back only after `load`, and the test does not call `fetchAndActivate` again.
  expect(after).toEqual(['', address]);
});

test('the device knows its version and has Escape as its back key', async () => {
  const device = await page.evaluate(async () => {
    const { version, build } = ports.device;
    return { version, build, tablet: ports.device.isTablet(), lowPower: await ports.device.isLowPower() };
  });
  expect(device).toEqual({ version: '7.0.3', build: '1', tablet: false, lowPower: false });
  await page.evaluate(() => {
    const pressed: string[] = [];
    Object.assign(globalThis, { pressed });
    // `push` returns the new length, so `> 0` is true and claims the key, while `< 0` is false and
    // passes it on.
    ports.device.onBack(() => pressed.push('screen') > 0);
    ports.device.onBack(() => pressed.push('passes on') < 0);
    // The returned function is called at once and removes the handler, so "closed" must not show
    // up.
    ports.device.onBack(() => pressed.push('closed') > 0)();
  });
  await page.keyboard.press('Escape');
  // The handler added last is asked first. It declines, and the key goes on to the one before it.
  expect(await page.evaluate(() => (globalThis as unknown as { pressed: string[] }).pressed)).toEqual([
    'passes on',
    'screen',
  ]);
});

test('biometrics ask the browser to verify the user', async () => {
  // A virtual authenticator, reached through Chromium's debugging protocol, stands in for the
  // fingerprint reader and answers without a person.
  const debug = await context.newCDPSession(page);
  await debug.send('WebAuthn.enable');
  const { authenticatorId } = await debug.send('WebAuthn.addVirtualAuthenticator', {
    options: {
      protocol: 'ctap2',
      transport: 'internal',
      hasUserVerification: true,
      isUserVerified: true,
      automaticPresenceSimulation: true,
    },
  });
  // Asks for enrolment first and then authenticates; the pairs below are in that order.
  const ask = () =>
    page.evaluate(async () => [
      await ports.biometrics.isEnrolled(),
      await ports.biometrics.authenticate({ prompt: 'Login with biometric', cancelLabel: 'Cancel' }),
    ]);
  expect(await ask()).toEqual([true, true]); // makes the key
  expect(await ask()).toEqual([true, true]); // uses it
  await debug.send('WebAuthn.setUserVerified', { authenticatorId, isUserVerified: false });
  // A failed check of the user turns only the second answer false: the device still counts as
  // enrolled.
  expect(await ask()).toEqual([true, false]);
  await debug.send('WebAuthn.setUserVerified', { authenticatorId, isUserVerified: true });
  // The refusal has not spoilt the key, which works again as soon as the user is verified.
  expect(await ask()).toEqual([true, true]);
  // Takes the authenticator away again, since later tests use the same page.
  await debug.send('WebAuthn.disable');
});

test('sign-in with another provider gives the address and its token, or says that it was cancelled', async () => {
  const choose = async (account: string) => {
    // Listening starts before the sign-in does, or the popup could open unnoticed.
    const popup = context.waitForEvent('page');
    // Not awaited here: the answer comes only after the click in the popup, and waiting now would
    // block that click.
    const result = page.evaluate(() => ports.signIn.google());
    await (await popup).getByRole('link', { name: account }).first().click();
    return result;
  };
  // The pattern asks for three parts joined by dots, the shape of a JSON Web Token.
  expect(await choose('nobody@example.com')).toMatchObject({
    kind: 'ok',
    email: 'nobody@example.com',
    idToken: expect.stringMatching(/^\S+\.\S+\.\S+$/),
  });
  // "Cancel" is a link in the popup like the accounts, so the same helper presses it. A cancelled
  // sign-in is an ordinary result, not an exception.
  expect(await choose('Cancel')).toEqual({ kind: 'cancelled' });
});

test('logs and reports arrive at their services', async () => {
  await page.evaluate(() => {
    const options = {
      group: 'g',
      stream: 's',
      region: 'r',
      accessKeyId: 'a',
      secretAccessKey: 'b',
      periodMs: 1,
    };
    ports.openLogSink(options).log('a line');
    ports.crash.init({ endpoint: '', environment: 'production', replayRate: 0 });
    // `void` leaves the rejection without a handler, so the report has to come from the page's
    // handling of uncaught errors.
    void Promise.reject(new Error('nobody handles this'));
  });
  // Sending goes on in the background, so the count is polled. Exactly one request is expected for
  // the one line.
  await expect.poll(() => requests('service=logs'), { timeout: 10_000 }).toHaveLength(1);
  await expect.poll(() => requests('service=telemetry&path=/crash'), { timeout: 10_000 }).toHaveLength(1);
  expect(JSON.stringify(await requests('service=telemetry&path=/crash'))).toContain('nobody handles this');
});

test('links open apart from the app, files in a tab or as a download', async () => {
  await page.evaluate(() => ports.clipboard.write('120 Oak Street'));
  expect(await page.evaluate(() => navigator.clipboard.readText())).toBe('120 Oak Street');

  // Writes a small script as the file's text and opens it; the name's ending decides what happens
  // next.
  const view = (name: string) =>
    page.evaluate(async (file) => {
      const path = `${ports.files.downloads}/${file}`;
      await ports.files.writeText(path, '<script>document.title = "ran"</script>');
      await ports.links.view(`file://${path}`, 'The report is ready');
    }, name);
  const tab = context.waitForEvent('page');
  await view('notes.txt');
  // The tag is visible as text, so the tab shows the file instead of running it as a page.
  expect(await (await tab).locator('body').textContent()).toContain('<script>');
  await (await tab).close();

  // The press that led here is too old for a new tab.
  await page.evaluate(() =>
    Object.defineProperty(navigator, 'userActivation', { value: { isActive: false }, configurable: true }),
  );
  // Without a recent press, the app shows a dialog first. The call returns while that is still
  // open, and the click on "Open" is the fresh press that a new tab needs.
  await view('notes.txt');
  const late = context.waitForEvent('page');
  await page
    .getByRole('dialog', { name: 'The report is ready' })
    .getByRole('button', { name: 'Open' })
    .click();
  await (await late).close();
  const download = page.waitForEvent('download');
  // The same text named as a web page is downloaded instead of opened. The press still counts as
  // too old here, but a download needs no dialog.
  await view('page.html');
  expect((await download).suggestedFilename()).toBe('page.html');
});

test('an own page talks with the app but cannot reach it; an outside page has a way out', async () => {
  await page.evaluate(
    (html) => {
      const got: string[] = [];
      Object.assign(globalThis, { got });
      // Scripts are allowed, so the page can run its attempt on the app and report the outcome
      // through `onMessage`.
      ports.showWebPage({ html, allowScripts: true, title: 'Editor', onMessage: (text) => got.push(text) });
    },
    `<script>
    let reach = 'cut off';
    try { reach = parent.document.title } catch {}
    if (window.ReactNativeWebView) ReactNativeWebView.postMessage(reach);
    else parent.postMessage(reach, '*');
  </script>`,
  );
  await page.waitForFunction(() => (globalThis as unknown as { got: string[] }).got.length);
  // Reading the parent's title throws, so `reach` keeps its first value. A page that got through
  // would send the title instead.
  expect(await page.evaluate(() => (globalThis as unknown as { got: string[] }).got)).toEqual(['cut off']);

  // A page given by its address is shown in a frame, and the link beside it must lead to the real
  // browser.
  await page.evaluate((url) => ports.showWebPage({ url, title: 'Help' }), `${services.url}/signed-in.html`);
  await page.frameLocator('iframe[title=Help]').getByText('You can close this window').waitFor();
  await page.getByRole('link', { name: 'Open in browser' }).waitFor();
});

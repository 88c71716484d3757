// `npm run screenshots`: the README's pictures, taken of the built app with the sample company.
import { join } from 'node:path';
import { launchBrowser, phone } from './support/browser.ts';
import { project, startServices } from './support/servers.ts';
import { signInOn } from './support/signIn.ts';
import { buttonOn, headingOn, openCategories, seen, textOn } from './support/waysToReport.ts';

/**
 * The browser starts first and the services second; the block below stops both in the same order.
 */
const browser = await launchBrowser();
const services = await startServices();
try {
  const page = await (await browser.newContext({ ...phone, deviceScaleFactor: 1.5 })).newPage();
  // Covered screens stay in the page, so the last visible match is the one on top.
  const named = (role: 'tab' | 'radio' | 'checkbox', name: string) =>
    page.getByRole(role, { name, exact: true }).locator(seen).last();

  /** Once nothing has moved for a second. */
  const take = async (name: string) => {
    // Parked in the corner, the pointer leaves no control drawn as hovered.
    await page.mouse.move(0, 0);
    // Each pass overwrites the same file and compares it with the shot before, so at least two are
    // taken. After 20 passes the last one stays, without an error.
    for (let before: Buffer | undefined, tries = 0; tries < 20; tries += 1) {
      await page.waitForTimeout(1000);
      const now = await page.screenshot({ path: join(project, 'docs/screenshots', `${name}.png`) });
      if (before?.equals(now)) break;
      before = now;
    }
    console.log(`docs/screenshots/${name}.png`);
  };

  await page.goto(services.url);
  await signInOn(page);
  await textOn(page, /^Next Inspection$/i).waitFor();
  await take('home');

  await named('tab', 'Calendar').click();
  await named('tab', 'My Company').click();
  // The day opens at the present time, below the top of the inspection that is running.
  await buttonOn(page, /Austin, Texas/).waitFor();
  await page.waitForTimeout(1000);
  // The wheel turns whatever lies under the pointer, so the pointer goes over the day first. Minus
  // 240 scrolls up.
  await page.mouse.move(200, 500);
  await page.mouse.wheel(0, -240);
  await take('calendar');

  await buttonOn(page, /^New/i).click();
  await buttonOn(page, /^Inspection Residential/).click();
  // Waiting for the heading keeps the next choice from landing on the screen being left.
  const nextTo = async (heading: string | RegExp) => {
    await buttonOn(page, 'Next').click();
    await headingOn(page, heading).waitFor();
  };
  await page.getByRole('searchbox').fill('120 Oak');
  await buttonOn(page, /120 Oak/).click();
  await page.getByRole('textbox', { name: 'Square feet' }).fill('2100');
  await buttonOn(page, 'Year built').click();
  await named('radio', '1990').click();
  await nextTo(/inspector/i);
  // Next comes before the choice here, so the last answer, 'No', is confirmed by the `nextTo` that
  // follows.
  for (const choice of ['Residential Inspection', 'Crawl Space', 'No']) {
    await buttonOn(page, 'Next').click();
    await named('radio', choice).click();
  }
  await nextTo('Select package and services');
  await named('radio', 'Essential').click();
  await take('booking');

  // Leaves the unfinished booking behind; the same browser context needs no second sign-in.
  await page.goto(services.url);
  await openCategories({ page, services }, 1006);
  await buttonOn(page, /^Roof/).click();
  await buttonOn(page, /^Roof Covering/).click();
  await take('report');
} finally {
  // Runs after a failed step too, so neither browser nor services outlive the script.
  await browser.close();
  await services.stop();
}

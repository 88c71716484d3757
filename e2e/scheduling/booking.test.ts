/*
 * Drives the booking wizard in a browser from an empty order to a booked one, with a connection,
 * without one, and under quick clicks. The helpers cover stretches of the wizard and are chained
 * in its own order: openWizard, the address, describeProperty, chooseTime, typeClient. What the
 * screen showed is then compared with the office's records and its log of requests. One app and
 * one page serve the tests in turn, so a test has to end where the next can reach the Calendar
 * tab.
 */
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { App } from '../support/app';
import { controlsOf } from '../support/controls';
import { mouseOver } from '../support/mouse';
import { openSignedIn, seen } from '../support/report';

let app: App;
let page: Page;

beforeAll(async () => {
  app = await openSignedIn();
  page = app.page;
});
afterAll(() => app?.close());

/**
 * Takes a function because page is still unset when this line runs; beforeAll assigns it later,
 * and passing page itself would hand over undefined.
 */
const { named, press, choose, fill, shows, nextTo, leadsTo } = controlsOf(() => page);
const isGone = (name: string) => page.getByRole('dialog', { name }).waitFor({ state: 'detached' });
/**
 * Searches for the amount inside the parent of the label, so the same sum beside a single fee does
 * not pass for the total.
 */
const totalIs = (amount: string) =>
  page.getByText('TOTAL FEE(S)').locator(seen).locator('..').getByText(amount, { exact: true }).waitFor();

const posts = () => app.services.control<object[]>('GET', '/requests?service=office&method=POST&path=/order');
/**
 * Orders are looked up by client id, so the client comes first. Exactly one client may carry the
 * last name, which is why the two booking tests use different ones, Online and Offline.
 */
const ordersOf = async (last: string) => {
  const clients = await app.services.control<{ id: string }[]>('GET', `/records/client?last=${last}`);
  expect(clients).toHaveLength(1);
  return app.services.control<{ orderId: number }[]>('GET', `/records/order?client=${clients[0]?.id}`);
};

async function openWizard() {
  await named('tab', 'Calendar').click();
  await named('tab', 'My Company').click();
  await press(/^New/i);
  await press(/^Inspection Residential/);
}

/** From the step after the address to the packages. */
async function describeProperty() {
  await fill('Square feet', '2100');
  await press('Year built');
  await choose('1990');
  await nextTo(/inspector/i);
  await press('Next');
  await choose('Residential Inspection');
  await press('Next');
  await named('radio', 'Crawl Space').press('Space');
  await nextTo(/access/i);
  await choose('No');
  await nextTo('Select package and services');
}

/** Nine o'clock today, whether that is free or not. */
async function chooseTime(isOnline: boolean) {
  await nextTo(/How long/);
  await press('Next');
  // The override is clicked with a connection; the offline test goes straight to the list of
  // times.
  if (isOnline) await page.getByText('Override availability').click();
  await press(/^Inspection Time/);
  await choose(/^9:00 am - /);
}

async function typeClient(last: string) {
  await press('Add client');
  await named('tab', 'Create new').click();
  await fill('First Name', 'Nell');
  await fill('Last Name', last);
  await fill('Email', 'nell@example.com');
  await fill('Mobile Phone', '5125550142');
  await press('SAVE');
  // The dialog must have left the page before the wizard behind it is led on.
  await isGone('Add Client');
  await nextTo(/agent/i);
}

test('online: an order is priced and booked, and the office has what the summary showed', async () => {
  await openWizard();
  await page.getByRole('searchbox').fill('120 Oak');
  await named('button', /120 Oak/).click();
  await describeProperty();
  await choose('Essential');
  await named('checkbox', 'Mold').click();
  await named('checkbox', 'Pay at Close').click();
  await chooseTime(true);

  // This step follows from the "Pay at Close" box ticked above; the offline test leaves the box
  // alone and goes from the time to the client.
  await nextTo('Pay At Close');
  await press(/^Closing Date/);
  await press('Done');
  await page.getByRole('searchbox').locator(seen).fill('keys');
  await press('select Keystone Title');
  await press('Next');
  await typeClient('Online');

  await nextTo('Fees');
  await totalIs('$50.00');
  // The total is $50.00 until the package pricing is applied, then $625.00. The season offer takes
  // off 39, which gives $586.00.
  await press('APPLY package pricing');
  await totalIs('$625.00');
  await press(/^Inspection Fee/);
  await named('checkbox', 'Season offer').click();
  await press('UPDATE');
  await totalIs('$586.00');

  await nextTo('Order Summary');
  // a changed box leads through the fees, which stay as they were chosen
  await press(/^Foundation Type/);
  await choose('Basement');
  await press('Next');
  await totalIs('$586.00');
  await press('Next');
  await isGone('Edit order');
  await named('button', /Keystone Title/).scrollIntoViewIfNeeded();
  await named('button', /TOTAL FEES \(excluding taxes\) \$586\.00/).scrollIntoViewIfNeeded();
  // another package brings its own prices, also when the fees are closed unread
  await app.services.control('DELETE', '/requests');
  await press(/^Package/);
  await press('Change a package');
  await choose('Complete Home');
  // not at every tap
  expect(await app.services.control('GET', '/requests?service=office&path=/fee-summary-v2')).toEqual([]);
  await press('Next');
  await totalIs('$752.00');
  await page.keyboard.press('Escape');
  await isGone('Edit order');
  await named('button', /TOTAL FEES \(excluding taxes\) \$752\.00/).scrollIntoViewIfNeeded();

  const refusal = { fault: 'status', status: 200, body: { errors: ['a', 'b'] } };
  // The refusal comes with status 200 and tells of its errors in the body, which the message has
  // to list. It is spent on the first press: the second one succeeds although the fault is not
  // deleted.
  await app.services.control('POST', '/faults', { match: { method: 'POST', path: '/order' }, ...refusal });
  await press('BOOK INSPECTION');
  await shows(/^Failed to create inspection appointment:\sa\sb$/);
  // Forgets the refused attempt, so that posts() counts the second press alone.
  await app.services.control('DELETE', '/requests');
  await press('BOOK INSPECTION');
  await shows('Your inspection is successfully booked!');
  expect(await page.getByText('BOOK INSPECTION').count()).toBe(0);
  expect(await posts()).toHaveLength(1);
  const orders = await ordersOf('Online');
  // The order keeps the fees before the discount: 790 less the coupon of 38 is the $752.00 of the
  // summary.
  expect(orders).toMatchObject([{ feeTotal: 790, couponTotal: 38, pacFlag: true }]);

  await press('Take me to my order');
  await named('heading', `Order ${orders[0]?.orderId}`).waitFor();
  await shows(/Season offer/);
  await press('Back');
  await named('tab', 'My Company').waitFor();
});

test('offline after a reload: the order shows on the calendar and reaches the office once', async () => {
  // The reload below happens without a network, so a service worker has to be active first to
  // answer it; otherwise the page would not load at all.
  await page.evaluate(() => navigator.serviceWorker.ready);
  await app.context.setOffline(true);
  await page.goto(app.services.url);
  await shows('OFFLINE');
  await openWizard();
  await fill('Street Address', '9 Quiet Lane');
  await fill('City', 'Austin');
  await press(/^State/);
  await choose('Texas');
  await fill('ZIP Code', '78701');
  await press('Next');
  await describeProperty();
  await named('checkbox', 'Radon').click();
  await chooseTime(false);
  await press('Next');
  await typeClient('Offline');
  await nextTo('Fees');
  await shows(/^Fees cannot be set while offline/);
  await nextTo('Order Summary');
  await press('BOOK INSPECTION');
  await shows('Your inspection is successfully booked!');
  // the browser's history holds none of the steps
  await page.goBack();
  await named('tab', 'My Company').waitFor();
  await named('button', /9 Quiet Lane/).waitFor();

  await app.context.setOffline(false);
  // The order is sent some time after the connection returns, so the client's record is polled for
  // up to 30 seconds.
  await expect
    .poll(() => app.services.control('GET', '/records/client?last=Offline'), { timeout: 30_000 })
    .toHaveLength(1);
  // toMatchObject also compares the length of the list, so an order sent twice would fail here.
  expect(await ordersOf('Offline')).toMatchObject([{ addressLine1: '9 Quiet Lane', feeTotal: 0 }]);
});

test('a double-click on "Next" leads one step on, and so does each of some steady clicks', async () => {
  await openWizard();
  await page.getByRole('searchbox').fill('120 Oak');
  await named('button', /120 Oak/).click();
  await describeProperty();
  // Walks back the five steps that describeProperty went forward, from the packages to "Property
  // info".
  for (const heading of [/access/i, 'Foundation type', 'Type of inspection', /inspector/i, 'Property info'])
    await leadsTo('Back', heading);
  const click = await mouseOver(named('button', 'Next'));
  // Three clicks have to end two steps on. The first leads to the inspector; of the next two, one
  // counts and leads to "Type of inspection", not further.
  await click(0);
  await named('heading', /inspector/i).waitFor();
  await click(150);
  await click(400);
  await named('heading', 'Type of inspection').waitFor();
  await nextTo('Foundation type');
});

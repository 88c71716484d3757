/*
 * Drives the order form in a browser against a test office and then reads the office's records to
 * see what was stored. The helpers open the form, its sections and its sheets, while `records` and
 * `requests` ask the office directly. The tests build on one another: the first books the order
 * that the second edits and the last looks at again, so they have to run in this order. The third
 * makes a booking of its own offline and waits for it to arrive.
 */
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { App } from '../support/app';
import { phone } from '../support/browser';
import { controlsOf } from '../support/controls';
import { openSignedIn, seen } from '../support/report';
import { signInOn } from '../support/signIn';

type Fields = Record<string, unknown>;

let app: App;
let page: Page;

beforeAll(async () => {
  app = await openSignedIn();
  page = app.page;
});
afterAll(() => app?.close());

/**
 * The controls get a function and not the page itself, since `page` is still unset when this line
 * runs and is replaced in the last test.
 */
const { named, press, choose, fill, shows } = controlsOf(() => page);
const isGone = (name: string) =>
  page.getByRole('dialog', { name, exact: true }).waitFor({ state: 'detached' });
/** Ends a section or a sheet with its button. */
async function finish(button = 'Done', sheet = 'Edit order') {
  await press(button);
  await isGone(sheet);
}
/**
 * The row's button is found by its name up to a comma or the end, because the current value can
 * follow: "Duration, 2 Hours" matches as well as a bare "Duration". The sheet that opens bears the
 * row's name, and its disappearance shows that the choice was taken. `row` goes into the pattern
 * unescaped, so it must hold no special characters.
 */
async function pick(row: string, choice: string | RegExp) {
  await press(new RegExp(`^${row}(,|$)`));
  await choose(choice);
  await isGone(row);
}

const records = (entity: string, query: string) =>
  app.services.control<Fields[]>('GET', `/records/${entity}?${query}`);
const requests = (query: string) =>
  app.services.control<Fields[]>('GET', `/requests?service=office&${query}`);
/**
 * Demands exactly one match, so a lookup through it also fails on a duplicate. The tests rely on
 * this to show that a repeated attempt left no second agent, client or order.
 */
async function only(entity: string, query: string) {
  const found = await records(entity, query);
  expect(found).toHaveLength(1);
  return found[0] as Fields;
}
const orderOf = async (last: string) => only('order', `client=${(await only('client', `last=${last}`)).id}`);

/**
 * Looks the order up by its buyer's agent, because the second test gives it another client and
 * `orderOf('Online')` would then no longer find it.
 */
const editedOrder = async () => only('order', `buyersAgent=${(await only('agent', 'last=Buyerside')).id}`);

async function openForm() {
  await named('tab', 'Calendar').click();
  await named('tab', 'My Company').click();
  await press(/^New/i);
  await press(/^New Inspection/);
  await named('heading', 'Order Summary').waitFor();
}
async function openEdit() {
  await press('More actions');
  await press('Edit Inspection');
  await named('button', 'SAVE UPDATES').waitFor();
}
async function saveEdit() {
  await press('SAVE UPDATES');
  await shows('Inspection successfully updated');
  await page.keyboard.press('Escape');
  // For as long as the window slides out, it takes the browser's Back for itself.
  await page.getByText('Inspection successfully updated').waitFor({ state: 'detached' });
}

async function typeContact(last: string) {
  await fill('First Name', 'Nell');
  await fill('Last Name', last);
  await fill('Email', 'nell@example.com');
  await press(/^Add Phone/);
  await fill('Mobile Phone 2', '5125550143');
}
/**
 * Expects the person's sheet to be open. The address has a sheet of its own, which has to be
 * closed with Next before Done can end the person's.
 */
async function typePerson(sheet: string, last: string) {
  await typeContact(last);
  await fill('Notes', `About ${last}`);
  await press(/^Address/);
  await fill('Street Address', '4 Home Road');
  await press(/^State/);
  await choose('Texas');
  await finish('Next', 'Address');
  await finish('Done', sheet);
}
const typed = (last: string) => ({
  mobilePhone2: '5125550143',
  addressLine1: '4 Home Road',
  notes: `About ${last}`,
});

async function search(text: string, name: string) {
  await named('tab', 'Search').click();
  await page.getByRole('searchbox').locator(seen).fill(text);
  await press(name);
}
async function chooseNineOClock() {
  await press(/^Inspection Time/);
  await choose(/^9:00 am - /);
}

test('all seven boxes are filled, and one order is booked although an answer is lost', async () => {
  await openForm();
  expect(await named('button', 'Schedule Order').isDisabled()).toBe(true);

  await press(/^Agent/);
  await press(/^Buyer's Agent/);
  await typePerson("Buyer's Agent", 'Buyerside');
  await finish();
  await press('Schedule Order');
  await shows('Inspection date time required');
  await press('OK');
  await press(/^Agent/);
  await press(/^Seller's Agent/);
  await search('MARSH', 'Kira Marsh');
  await isGone("Seller's Agent");
  await finish();

  await press(/^Property Address/);
  await page.getByRole('searchbox').locator(seen).fill('120 Oak');
  await press(/120 Oak/);
  await isGone('Edit order');
  await press(/^Property Info/);
  await pick('Property Type', 'Residential Inspection');
  await fill('Square Footage', '2100');
  await finish();
  await press(/^Client/);
  await typePerson('Client', 'Online');
  await finish();
  await press(/^Package & Services/);
  await choose('Essential');
  await finish();

  await press(/^Inspector, Date & Time/);
  await pick('Duration', /^1 Hour 30 Minutes/);
  await press('Override availability');
  await chooseNineOClock();
  // The length changes after the time was picked: nine o'clock stays, the end moves to 11:00, and
  // the latest request for free slots has to ask for 120 minutes.
  await pick('Duration', /^2 Hours( \(|$)/);
  await finish();
  await shows('9:00 am - 11:00 am (2 hours)');
  expect((await requests('path=/availableSlots')).at(-1)).toMatchObject({
    query: expect.stringContaining('duration=120'),
  });

  await press(/^Fees/);
  await press('Apply');
  await press(/^Inspection Fee/);
  // The offer takes a tenth of this fee: 400.50 gives the coupon total of 40.05 expected below.
  // With the second package the fees add up to 760.50, and 760.50 - 40.05 is the 720.45 shown.
  await fill('Inspection Fee', '$400.50');
  await named('checkbox', /^Season offer/).click();
  await finish('Update', 'Fee');
  await finish('Next');
  await shows('$545.45');
  await press(/^Package & Services/);
  // the chosen package hides the others
  await choose('Essential');
  await choose('Complete Home');
  await finish();
  await shows('$720.45');

  await app.services.control('POST', '/faults', {
    match: { method: 'POST', path: '/order' },
    fault: 'lost-answer',
  });
  // The first attempt ends without an answer, the second one books. The checks afterwards ask for
  // a single order, and for a single PUT of the agent in spite of the repeated attempt.
  await press('Schedule Order');
  await shows(/^The office did not answer/);
  await press('Schedule Order');
  await shows('Inspection Booked!');
  expect(await page.getByText('Order Summary').count()).toBe(0);

  const agent = await only('agent', 'last=Buyerside');
  expect(agent).toMatchObject(typed('Buyerside'));
  expect(await requests(`method=PUT&path=/agent/${agent.id}`)).toHaveLength(1);
  expect(await only('client', 'last=Online')).toMatchObject(typed('Online'));
  expect(await orderOf('Online')).toMatchObject({
    buyersAgent: agent.id,
    sellersAgent: (await only('agent', 'first=Kira&last=Marsh')).id,
    duration: 120,
    couponTotal: 40.05,
    feeTotal: 760.5,
  });
});

test('an edit without a change leaves the order; then each box is changed', async () => {
  // Drops the two fields that may differ after a save, so that the rest can be compared as a
  // whole.
  const kept = ({ lastModifiedUTC: _, scheduledDate: __, ...rest }: Fields) => rest;
  const before = await orderOf('Online');
  await openEdit();
  await saveEdit();
  expect(kept(await orderOf('Online'))).toEqual(kept(before));

  await openEdit();
  await press(/^Client/);
  await press(/^Client/);
  await shows('About Online');
  await press('Remove Client');
  await named('tab', 'New').waitFor();
  await page.keyboard.press('Escape');
  await isGone('Edit order');
  await press('SAVE UPDATES');
  await shows(/^The client of an order can only be replaced/);
  await press(/^Client/);
  await search('zimmer', 'Dexter Zimmer');
  await isGone('Edit order');
  const dexter = await only('client', 'first=Dexter&last=Zimmer');
  await press(/^Client/);
  await press(/^Client/);
  await page.getByRole('button', { name: 'Edit', exact: true }).first().click();
  // A client taken from the search must arrive with his stored details. If the form started
  // without the notes, saving the new last name could wipe them; the comparison with `dexter` at
  // the end looks for that.
  expect(await named('textbox', 'Notes').inputValue()).toBe(dexter.notes);
  await fill('Last Name', 'Zimmermann');
  await finish('Done', 'Client');
  await finish();

  await press(/^Property Address/);
  await fill('City', 'Buda');
  await finish();
  await press(/^Property Info/);
  await fill('Square Footage', '900');
  await finish();
  await press(/^Agent/);
  await press(/^Seller's Agent/);
  await finish('Remove Seller Agent', "Seller's Agent");
  await finish();
  await press(/^Package & Services/);
  await named('checkbox', 'Mold').click();
  await finish();
  await press(/^Inspector, Date & Time/);
  await named('button', /^Duration, 2 Hours/).waitFor();
  // Nothing was changed here, so Close ends the section at once. After the inspector is picked
  // below, the same button asks first, and Continue Editing keeps the choice.
  await finish('Close');
  await press(/^Inspector, Date & Time/);
  const inspector = await only('user', 'email=ben@example.com');
  await pick('Primary Inspector', String(inspector.display));
  await press('Close');
  await press('Continue Editing');
  await finish();
  await press(/^Fees/);
  await press(/^Inspection Fee/);
  await fill('Inspection Fee', '$500');
  await finish('Update', 'Fee');
  await finish();
  await saveEdit();

  // The id and the date are those from before, so the same order was changed and not booked anew.
  // The coupon follows the new fee: a tenth of 500 is 50.
  expect(await editedOrder()).toMatchObject({
    id: before.id,
    client: dexter.id,
    date: before.date,
    city: 'Buda',
    buyersAgent: before.buyersAgent,
    inspector1: inspector.intId,
    couponTotal: 50,
  });
  expect((await editedOrder()).sellersAgent).toBeFalsy();
  const { notes, sendSMS, addressLine1, email } = dexter;
  expect(await only('client', 'last=Zimmermann')).toMatchObject({ notes, sendSMS, addressLine1, email });
  await page.goBack();
  await named('tab', 'My Company').waitFor();
});

test('offline after a reload: a booking with typed-in people and its edit reach the office once', async () => {
  // The page is loaded again without a connection, so the service worker has to be active before
  // the network goes.
  await page.evaluate(() => navigator.serviceWorker.ready);
  // Cuts off the browser alone. The test's own calls to the office still work, which the lookup of
  // the inspector further down needs.
  await app.context.setOffline(true);
  await page.goto(app.services.url);
  await shows('OFFLINE');
  await openForm();
  await press(/^Property Address/);
  await fill('City', 'Austin');
  await fill('ZIP Code', '78701');
  await fill('Street Address', '9 Quiet Lane');
  await finish('Next');
  await press(/^Client/);
  await typePerson('Client', 'Offline');
  await finish();
  await press(/^Agent/);
  await press(/^Seller's Agent/);
  // Offline, an agent's sheet offers no address or notes, so `typePerson` would wait for fields
  // that do not come.
  await typeContact('Sellerside');
  await shows(/An agent's address and notes need a connection/);
  expect(await named('textbox', 'Notes').count()).toBe(0);
  await finish('Done', "Seller's Agent");
  await finish();
  await press(/^Inspector, Date & Time/);
  await chooseNineOClock();
  await finish();
  await press('Schedule Order');
  await shows('Inspection Booked!');
  await press('OK');
  await press('Close');

  await press(/9 Quiet Lane/);
  await openEdit();
  await press(/^Inspector, Date & Time/);
  const inspector = await only('user', 'email=ben@example.com');
  await pick('Primary Inspector', String(inspector.display));
  await finish();
  await press('SAVE UPDATES');
  await page.getByText('Order Summary').waitFor({ state: 'detached' });

  await app.context.setOffline(false);
  // Sending starts by itself once the connection is back, so the office is asked again for up to
  // 30 seconds. The array has one element and must match in length, so a client sent twice fails.
  await expect
    .poll(() => records('client', 'last=Offline'), { timeout: 30_000 })
    .toMatchObject([typed('Offline')]);
  const agent = await only('agent', 'last=Sellerside');
  expect(agent.mobilePhone2).toBe('5125550143');
  // The inspector was set in the edit and not in the booking, so his id here shows that both
  // reached the office.
  expect(await orderOf('Offline')).toMatchObject({
    addressLine1: '9 Quiet Lane',
    sellersAgent: agent.id,
    inspector1: inspector.intId,
  });
});

test('who may not see fees has no Fees box in an edit, and the fees stay; "Discard" sends nothing', async () => {
  const browser = app.context.browser()!;
  // A new context does not share the first user's session. Assigning to `page` moves the helpers
  // over to it.
  page = await (await browser.newContext(phone)).newPage();
  await page.goto(app.services.url);
  await signInOn(page, 'office@example.com');
  const { feeTotal, couponTotal } = await editedOrder();
  await named('tab', 'Calendar').click();
  await named('tab', 'My Company').click();
  await press(/120 Oak Street/);
  await openEdit();
  // `count` does not wait, so the form must be there first; otherwise the missing Fees box would
  // prove nothing.
  await named('button', /^Inspector, Date & Time/).waitFor();
  expect(await named('button', /^Fees/).count()).toBe(0);
  await saveEdit();

  await openEdit();
  await press(/^Property Address/);
  await fill('City', 'Kyle');
  await finish();
  await press('Close');
  await press('Discard');
  await named('tab', 'My Company').waitFor();
  // Buda comes from the second test, while Kyle was typed and discarded. The totals must equal
  // those read before this user's edit, whose form showed no fees.
  expect(await editedOrder()).toMatchObject({ feeTotal, couponTotal, city: 'Buda' });

  // office staff book for an inspector, at his free times
  await openForm();
  await press(/^Inspector, Date & Time/);
  await press('Override availability');
  await chooseNineOClock();
  // `finish` would not do here, because the section has to stay open until an inspector is picked.
  await press('Done');
  await shows('Please choose an inspector');
  await press('OK');
  const inspector = await only('user', 'email=ben@example.com');
  await pick('Primary Inspector', String(inspector.display));
  await finish();
  expect((await requests('path=/availableSlots')).at(-1)).toMatchObject({
    query: expect.stringContaining(`uid=${inspector.id}`),
  });
});

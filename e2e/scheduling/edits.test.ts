/*
 * Books one order at the office, opens it in the app and edits it through its sheets. Most tests
 * hand their presses to changesOf, which compares the office's records before and after and gives
 * back the fields that differ, so an unwanted change fails a test just as a missing one does. The
 * tests share one page and one order and must run in sequence: the address, square footage,
 * client's name and added service that one test saves are what the later ones find. Each therefore
 * has to leave the order's page without an open sheet.
 */
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { pressChecked } from '../support/accessibility';
import { type App, openApp } from '../support/app';
import { signInOn } from '../support/signIn';

type Fields = Record<string, unknown>;

let app: App;
let page: Page;
let order: { id: string; orderId: number };

const records = (entity: string, query: string) =>
  app.services.control<Fields[]>('GET', `/records/${entity}?${query}`);
/**
 * Takes the first match. A name the office doesn't know gives undefined instead of an error, so a
 * mistyped one shows only later, in the booked order.
 */
const idOf = async (entity: string, name: string) => (await records(entity, `name=${name}`))[0]?.id;

/**
 * Local time; setDate carries a day past the end of the month into the next. The replace pads
 * single digits: 2026-3-5 becomes 2026-03-05, while -12 stays, since no word boundary follows its
 * 1.
 */
const tomorrow = () => {
  const date = new Date();
  date.setDate(date.getDate() + 1);
  return `${date.getFullYear()}-${date.getMonth() + 1}-${date.getDate()}`.replace(/-(\d)\b/g, '-0$1');
};

const seen = 'visible=true';
/** Of several sheets, the one on top. */
const role = (kind: Parameters<Page['getByRole']>[0]) => (name: string | RegExp) =>
  page.getByRole(kind, { name, exact: true }).locator(seen).last();
/**
 * Each of these turns a name into a locator. A string has to be the whole accessible name, whereas
 * a regular expression may match a part of it. They read page only when called, so they can be
 * made before beforeAll has set it.
 */
const [button, radio, field, tab] = [role('button'), role('radio'), role('textbox'), role('tab')];
/**
 * Passes at once if no such dialog is there, so it shows that a sheet is closed, not that it was
 * ever open.
 */
const isGone = (name: string) =>
  page.getByRole('dialog', { name, exact: true }).waitFor({ state: 'detached' });

beforeAll(async () => {
  app = await openApp();
  page = app.page;
  const [user] = await records('user', 'email=owner@example.com');
  const fee = await idOf('fee', 'Inspection Fee');
  // The three differ only in first name and email, so "Ann Lee" and "Bea Lee" each name one
  // person. Their flag starts as false, so that an edit which switched it on would show.
  const person = (first: string) => ({
    first,
    last: 'Lee',
    email: `${first}@example.com`,
    mobilePhone: '+1 (512) 555-0199',
    sendSMS: false,
  });
  // The inner spreads only group the fields; no key occurs twice, and one flat object is sent.
  order = await app.services.act('POST', '/order', {
    ...{
      date: `${tomorrow()} 09:00:00`,
      scheduledDate: `${tomorrow()} 08:00:00`,
      duration: 60,
      isInProgress: 0,
    },
    ...{
      addressLine1: '7 Cherry Street',
      addressLine2: 'Unit 4',
      city: 'Buda',
      zip: '78610',
      state: await idOf('state', 'Texas'),
    },
    ...{
      squareFeet: 1850,
      yearBuilt: '1990',
      salesPrice: 450000,
      gateCode: '1234',
      alarmCode: '77',
      occupied: 'Yes',
    },
    ...{ client: person('Ann'), buyersAgent: person('Bea'), sellersAgent: person('Sam') },
    inspector1Id: user?.id,
    orderTypeId: await idOf('order-type', 'Residential Inspection'),
    foundationTypeId: await idOf('foundation-type', 'Crawl Space'),
    fees: [{ id: fee, price: 400 }],
    coupons: [{ cid: await idOf('coupon', 'Welcome'), cdfid: fee }],
  });
  await signInOn(page);
  await tab('Calendar').click();
  await tab('My Company').waitFor();
  // The arrow key moves the choice from the first visible day to the one after it. That has to be
  // tomorrow, or the press on the address below finds no order.
  await page.getByRole('radiogroup', { name: 'Day' }).getByRole('radio').locator(seen).first().focus();
  await page.keyboard.press('ArrowRight');
  await pressChecked(button(/7 Cherry Street/));
  await page.getByRole('heading', { name: `Order ${order.orderId}` }).waitFor();
});

afterAll(() => app?.close());

/** Every save writes these anew. */
const STAMPS = /^(lastModified|createdDate|scheduledDate|source)/;

/** All that the office holds of the order, as one flat record. */
async function atOffice(): Promise<Fields> {
  // Removed rows may stay at the office, marked as deleted. Without this filter a fee or service
  // taken off the order would still count.
  const ofOrder = (entity: string) =>
    records(entity, `orderId=${order.orderId}`).then((rows) => rows.filter(({ deleted }) => !deleted));
  const [stored = {}] = await ofOrder('order');
  // STAMPS drops scheduledDate itself because its value changes with a save. Whether there is one
  // at all still matters, and this flag keeps that.
  const all: Fields = { ...stored, isScheduled: Boolean(stored.scheduledDate) };
  for (const [field, entity] of Object.entries({
    client: 'client',
    buyersAgent: 'agent',
    sellersAgent: 'agent',
  })) {
    const [{ first, last, email, mobilePhone, sendSMS } = {}] = await records(entity, `id=${stored[field]}`);
    all[field] = [first, last, email, mobilePhone, sendSMS].join(' ');
  }
  // An emptied value and one that was never stored both become undefined, and so compare as equal.
  for (const { control, value } of await ofOrder('control-value')) all[String(control)] = value || undefined;
  // Each row becomes its id and value in one string. Sorting them keeps the order in which the
  // office lists the rows from looking like a change.
  for (const entity of ['order-fee', 'order-coupon', 'order-service', 'order-package'])
    all[entity] = (await ofOrder(entity))
      .map((row) => [row.feeId ?? row.serviceId ?? row.packageId, row.value].join(' '))
      .sort()
      .join();
  return Object.fromEntries(Object.entries(all).filter(([name]) => !STAMPS.test(name)));
}

/** Ends an edit through the fee step, and gives what it has changed at the office. */
async function changesOf(edit: () => Promise<void>): Promise<Fields> {
  const before = await atOffice();
  // Empties the log of requests, so that the single PUT expected below can only come from this
  // edit.
  await app.services.control('DELETE', '/requests');
  await edit();
  await page.getByRole('heading', { name: 'Applicable fees' }).waitFor();
  await pressChecked(button('Done'));
  await isGone('Edit order');
  await isGone('Loading');
  expect(await app.services.control('GET', '/requests?service=office&method=PUT')).toHaveLength(1);
  const after = await atOffice();
  // Names from both sides are needed: a field may exist only before the edit or only after it.
  const names = Object.keys({ ...before, ...after });
  const changed = names.filter((name) => JSON.stringify(before[name]) !== JSON.stringify(after[name]));
  // A field that has gone is given as an empty string, so a test can tell "emptied" from "not
  // changed", which is left out.
  return Object.fromEntries(changed.map((name) => [name, after[name] ?? '']));
}

test('closing a sheet asks only when something was entered', async () => {
  // Each list holds the presses that lead to one sheet of the order.
  const boxes = [
    [/7 Cherry Street/],
    ['Property Details'],
    [/^Inspection \D*\d/],
    [/Ann Lee/, 'Edit'],
    ['Packages & Services'],
    ['Fees'],
  ];
  for (const presses of boxes) {
    for (const name of presses) await pressChecked(button(name));
    await page.getByRole('dialog', { name: 'Edit order' }).waitFor();
    await isGone('Loading');
    // Nothing was entered, so no question may come. If one did, the sheet would stay and the wait
    // below would time out.
    await pressChecked(button('Close'));
    await isGone('Edit order');
  }
  await pressChecked(button('Property Details'));
  await field('Square Footage').fill('2100');
  await pressChecked(button('Close'));
  await pressChecked(button('Continue Editing'));
  expect(await field('Square Footage').inputValue()).toBe('2,100');
  await pressChecked(button('Close'));
  await pressChecked(button('Discard Changes'));
  await isGone('Edit order');

  // Here a second sheet lies on the first. Discarding drops the name with the upper sheet, so the
  // lower one has nothing to ask about and closes on a single press.
  for (const name of [/Ann Lee/, 'Edit', 'Ann Lee Edit']) await pressChecked(button(name));
  await field('Last Name').fill('Li');
  for (const name of ['Close', 'Discard Changes']) await pressChecked(button(name));
  await isGone('Client');
  await pressChecked(button('Close'));
  await isGone('Edit order');
});

test('a new address leaves no apartment behind', async () => {
  const changes = await changesOf(async () => {
    await pressChecked(button(/7 Cherry Street/));
    await page.getByRole('searchbox').fill('120 Oak');
    await pressChecked(button(/120 Oak Street/));
  });
  const position = { latitude: expect.any(Number), longitude: expect.any(Number) };
  // The state isn't listed, so it must stay as booked; "Unit 4" has to be emptied.
  expect(changes).toEqual({
    addressLine1: '120 Oak Street',
    addressLine2: '',
    city: 'Austin',
    zip: '78701',
    ...position,
  });
  await button(/120 Oak Street/).waitFor();
});

test('the property: an emptied code and a cleared answer go', async () => {
  const changes = await changesOf(async () => {
    await pressChecked(button('Property Details'));
    await field('Square Footage').fill('2100');
    await pressChecked(button('Access Code, Gate 1234, Alarm 77'));
    await field('Gate').fill('');
    await pressChecked(button('Done'));
    await isGone('Access Code');
    await pressChecked(button('Occupied?, Yes'));
    // "Yes" is already chosen, and pressing it again clears the answer, which the button then
    // shows as "---".
    await pressChecked(radio('Yes'));
    await pressChecked(button('Back'));
    await button('Occupied?, ---').waitFor();
    await isGone('Occupied?');
    await pressChecked(button('Done'));
  });
  // The alarm code is missing here on purpose: emptying the gate code must leave 77 alone.
  expect(changes).toEqual({ squareFeet: '2100', 'Gate Code': '', Occupied: '' });
});

test("the client's name changes; her number and her flag do not", async () => {
  const changes = await changesOf(async () => {
    await pressChecked(button(/Ann Lee/));
    await pressChecked(button('Edit'));
    await pressChecked(button('Ann Lee Edit'));
    await field('Last Name').fill('Li');
    await pressChecked(button('UPDATE'));
    await pressChecked(button('Done'));
  });
  // The office may give the flag back as 0 or as false; both mean that it is still off.
  expect(changes).toEqual({
    client: expect.stringMatching(/^Ann Li Ann@example.com \+1 \(512\) 555-0199 (0|false)$/i),
  });
});

test('another agent is chosen, and still takes no text messages', async () => {
  // Bea and Sam are stored as agents with the flag off too, so the surname Lee is ruled out to get
  // somebody new.
  const quiet = (await records('agent', 'sendSMS=false')).find(({ last }) => last !== 'Lee') ?? {};
  const changes = await changesOf(async () => {
    await pressChecked(button(/Bea Lee/));
    await pressChecked(button('Edit'));
    await pressChecked(button('Bea Lee Edit'));
    await pressChecked(button('Remove'));
    await isGone("Buyer's agent");
    await pressChecked(button('Add an agent'));
    await page.getByRole('searchbox').fill(String(quiet.last));
    await pressChecked(button(`${quiet.first} ${quiet.last}`));
    await pressChecked(button('Done'));
  });
  const { first, last, email, mobilePhone, sendSMS } = quiet;
  expect(changes).toEqual({ buyersAgent: [first, last, email, mobilePhone, sendSMS].join(' ') });
});

test('the time, a service and a fee', async () => {
  const time = await changesOf(async () => {
    await pressChecked(button(/^Inspection \D*\d/));
    await pressChecked(button('Next'));
    // The slot has to differ from the booked 09:00, or there would be no change to find.
    await pressChecked(
      page.getByRole('radiogroup', { name: 'Available timeslots' }).getByRole('radio').last(),
    );
    await pressChecked(button('Done'));
  });
  // Which slot comes last isn't fixed, so only the name of the changed field is checked.
  expect(Object.keys(time)).toEqual(['date']);

  const service = await changesOf(async () => {
    await pressChecked(button('Packages & Services'));
    await role('checkbox')(/Mold/).click();
    await pressChecked(button('Done'));
  });
  expect(Object.keys(service)).toEqual(['order-service']);

  const fee = await changesOf(async () => {
    await pressChecked(button('Fees'));
    await pressChecked(button(/^Inspection Fee.*400/));
    await page.getByRole('dialog', { name: 'Fee' }).getByRole('textbox').fill('450');
    await pressChecked(button('UPDATE'));
    await isGone('Fee');
  });
  expect(fee).toMatchObject({ feeTotal: 450 });
  // Totals and taxes follow from the price. Apart from them, only the fee's own row may differ.
  expect(Object.keys(fee).filter((name) => !/total|tax/i.test(name))).toEqual(['order-fee']);
});

test('a change that can’t be sent is shown, and only the user gives it up', async () => {
  const strip = page.getByRole('status').getByText('A change can’t be sent');
  await app.context.setOffline(true);
  await page.getByText('OFFLINE').waitFor();
  await pressChecked(button('Property Details'));
  await field('Square Footage').fill('3300');
  await pressChecked(button('Done'));
  await page.getByRole('heading', { name: 'Applicable fees' }).waitFor();
  await pressChecked(button('Done'));
  await isGone('Edit order');
  // The order still carries the Mold service from the test before. With that record gone, the
  // waiting edit can't be sent once the connection is back.
  await app.services.control('DELETE', '/records/service?name=Mold');
  // Read after the deletion, so that the deletion doesn't count as a difference at the end.
  const before = await atOffice();
  await app.context.setOffline(false);
  await strip.waitFor();

  await pressChecked(button('SHOW'));
  await page.getByText('Square Feet: 3300').waitFor();
  await pressChecked(button('Discard'));
  await strip.waitFor({ state: 'detached' });
  // The page falls back from 3300 to the footage saved by the property test.
  await page.getByText('2,100').waitFor();
  expect(await atOffice()).toEqual(before);
});

/*
 * Takes one inspection from booking to payment through two browser pages, the office's and Anna's.
 * The test at the end runs the steps in a fixed order, and a step relies on the screen that the
 * one before it has left open. `bookInspection` fills the shared `order`, by which later steps
 * find the inspection on either page and in the service's records. Anna writes the report without
 * a connection, then sends it while the service is made to fail. The screens are worked by role
 * and accessible name, while `records` and `requests` show what has reached the service.
 */
import type { Locator, Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { live } from '../report_writer/document/find';
import type { MediaItem, Report } from '../report_writer/document/types';
import { pressChecked } from './support/accessibility';
import { type App, openApp } from './support/app';
import { tablet, withCamera } from './support/browser';
import { buttonOn, headingOn, reload, seen, textOn, writeReport } from './support/report';
import { drawArrow, inspectPhoto, pickFiles, pictureShows } from './support/sampleMedia';
import { signInOn } from './support/signIn';

type Role = Parameters<Page['getByRole']>[0];
type Name = string | RegExp;

/** What a person does in one browser. */
function personAt(page: Page) {
  // Two apps share the machine here.
  page.setDefaultTimeout(60_000);
  // A string must equal the whole accessible name, while a RegExp is searched for in it. Of
  // several matches the last in document order is taken; `inspect` relies on this to reach the
  // second "Electrical".
  const find = (role: Role, name: Name, within: Page | Locator = page) =>
    within.getByRole(role, { name, exact: true }).locator(seen).last();
  // One after another, since a later button may appear only through the press before it.
  const press = async (...names: Name[]) => {
    for (const name of names) await pressChecked(find('button', name));
  };
  return {
    page,
    find,
    press,
    choose: (name: Name) => find('radio', name).click(),
    tick: (name: Name) => find('checkbox', name).click(),
    fill: (name: Name, text: string) => find('textbox', name).fill(text),
    openTab: (name: string) => find('tab', name).click(),
    shows: (text: Name) => textOn(page, text).waitFor(),
    sheetGone: () => page.getByRole('dialog').waitFor({ state: 'detached' }),
    // Waiting for the heading matters because successive steps have a button of the same name: a
    // second press of "Next" could otherwise land on the step that is being left.
    async nextTo(heading: Name) {
      await press('Next');
      await headingOn(page, heading).waitFor();
    },
  };
}
type Person = ReturnType<typeof personAt>;

const FOUND = /^Inspection \d+.*Nell Quill/;
const ANNA = 'anna@example.com';
const CLIENT_EMAIL = 'nell@example.com';
/**
 * The order counts: the templates are ticked in it, and `serviceHasEverything` expects and unpacks
 * the stored ones in it.
 */
const TEMPLATES = ['Residential', 'Narrative Home', 'Termite Form'];
const PERMIT = { name: 'permit.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4 permit') };

let app: App;
let office: Person;
let anna: Person;
/**
 * Set by `bookInspection`. `id` finds the report (`report?guid=`), `orderId` is the number in the
 * headings and in the other queries.
 */
let order: { id: string; orderId: number };

beforeAll(async () => {
  app = await openApp();
  anna = personAt(app.page);
  // `newPage` on the browser opens a context of its own. Setting `app.context` offline therefore
  // cuts off Anna's page and leaves the office connected.
  office = personAt(await app.context.browser()!.newPage(tablet));
  await withCamera(app.context);
  await office.page.goto(app.services.url);
  await Promise.all([
    signInOn(office.page, 'owner@example.com', 'harborview', 180_000),
    signInOn(anna.page, ANNA, 'harborview', 180_000),
  ]);
}, 240_000);
// When `openApp` has failed there is no app to close, and a second error here would only distract
// from the first.
afterAll(() => app?.close());

/**
 * The row type is the caller's claim and is not checked. The query goes into the address as it is,
 * so it must already be fit for one.
 */
const records = <Row = Record<string, unknown>>(query: string) =>
  app.services.control<Row[]>('GET', `/records/${query}`);
const requests = (path: string) =>
  app.services.control<{ user: string; body: unknown }[]>('GET', `/requests?service=rw&path=${path}`);

/** Revenue and number of inspections, as the dashboard has them for its period. */
async function dashboard() {
  const { find, openTab } = office;
  await openTab('Home');
  await openTab('My Company');
  // The group is looked up afresh at each call, so a reader obtained before the booking also reads
  // the dashboard when it is opened again later.
  return async () => {
    const text = await find('group', 'Summary').innerText();
    // "Revenue $1,580 Inspections 12" gives [1580, 12]. A text that does not match, as while the
    // figures are still loading, gives undefined, which a poll can wait out.
    return /Revenue\s+\$([\d,]+)\s+Inspections\s+(\d+)/
      .exec(text)
      ?.slice(1)
      .map((figure) => Number(figure.replaceAll(',', '')));
  };
}

async function bookInspection() {
  const { page, press, choose, tick, fill, openTab, shows, sheetGone, nextTo } = office;
  await openTab('Calendar');
  await openTab('My Company');
  await press(/^New/i, /^Inspection Residential/);
  await page.getByRole('searchbox').locator(seen).fill('120 Oak');
  await press(/120 Oak/);
  await fill('Square feet', '2100');
  await press('Year built');
  await choose('1990');
  await nextTo(/who is performing/i);
  // The inspection goes to Anna, whose page must later find the order in its calendar.
  await press(/^Olivia Hart Edit/, /^Anna/);
  await sheetGone();
  await press('Next');
  await choose('Residential Inspection');
  await press('Next');
  await choose('Crawl Space');
  await nextTo(/access/i);
  await choose('No');
  await nextTo('Select package and services');
  await choose('Essential');
  await nextTo(/How long/);
  await press('Next');
  // Nine o'clock today, whether that is free or not.
  await page.getByText('Override availability').click();
  await press(/^Inspection Time/);
  await choose(/^9:00 am - /);
  await press('Next', 'Add client');
  await openTab('Create new');
  await fill('First Name', 'Nell');
  await fill('Last Name', 'Quill');
  await fill('Email', CLIENT_EMAIL);
  await fill('Mobile Phone', '5125550142');
  await press('SAVE');
  await sheetGone();
  await nextTo(/agent/i);
  await nextTo('Fees');
  await press('APPLY package pricing', /^Inspection Fee/);
  await tick('Season offer');
  await press('UPDATE');
  await nextTo('Order Summary');
  await press('BOOK INSPECTION');
  await shows('Your inspection is successfully booked!');
  await press('GO TO CALENDAR');

  // `twins` must be empty: the client was stored once. The expectation also demands exactly one
  // order, which is why `orders[0]` can be used without a check.
  const [client, ...twins] = await records('client?last=Quill');
  const orders = await records<typeof order>(`order?client=${client?.id}`);
  expect([twins, orders]).toMatchObject([[], [{ inspector1: 12, feeTotal: 575, couponTotal: 39 }]]);
  order = orders[0]!;
}

async function addRadonTest() {
  const { find, press, choose, shows, nextTo } = office;
  await press(/^New/i, /^Ancillary Service/);
  await choose('Radon');
  await nextTo('Attach to order');
  await find('searchbox', 'Search by address or id').fill(String(order.orderId));
  await press(/120 Oak/, 'Attach to Order');
  await nextTo(/drop off the radon/);
  await choose('Radon Drop @ The Inspection');
  await nextTo(/picking up/);
  await nextTo(/pick up the radon/);
  // The first day on which the sample company has left a free time.
  const day = find('radiogroup', 'Day').getByRole('radio', { checked: true });
  // Both locators are evaluated anew at each use. While no time is visible, the poll presses the
  // right arrow on whichever day is then checked; the press yields undefined, so polling goes on
  // with the next day. The interval of a second gives the times of a day a chance to appear before
  // it is skipped.
  const free = find('radiogroup', 'Available timeslots').getByRole('radio').first();
  await expect
    .poll(async () => (await free.isVisible()) || day.press('ArrowRight'), {
      timeout: 60_000,
      interval: 1000,
    })
    .toBe(true);
  await free.click();
  await nextTo('Other radon info');
  await press(/^Equipment/);
  await choose(/^Radon monitor/);
  await nextTo('Fees');
  await nextTo('Service Details');
  await press('SAVE UPDATES');
  await shows('Your Ancillary service is successfully booked!');
  await press('GO TO CALENDAR');
  // Two events, as the steps above ask for a drop-off and for a pick-up.
  expect(await records(`event?radonOrderId=${order.orderId}`)).toHaveLength(2);
}

/**
 * Needs no connection once the order is on the device: the test calls it offline, both before and
 * after a reload.
 */
async function openFromCalendar() {
  await anna.openTab('Calendar');
  await anna.choose('Agenda');
  await anna.press(/\b120 Oak Street/);
  await headingOn(anna.page, `Order ${order.orderId}`).waitFor();
}

async function openFromSearch() {
  const { page, press, openTab } = office;
  await openTab('Inspections');
  await openTab('Search');
  await page.getByRole('searchbox').locator(seen).fill('quill');
  await page.keyboard.press('Enter');
  await press(FOUND);
  await headingOn(page, `Order ${order.orderId}`).waitFor();
}

async function setUpReportOffline() {
  const { page, press, tick, shows } = anna;
  // A press is turned away while a sync runs, which may have begun before the booking.
  const hasOrder = async () => {
    // A banner left from an earlier sync would satisfy the watch below at once.
    await textOn(page, 'SYNCED').waitFor({ state: 'hidden' });
    // The banner stays for seconds only, so the page itself watches for it.
    const synced = page.waitForFunction(() => document.body.textContent?.includes('SYNCED'));
    // The watch starts before the press, so that a quick sync cannot show and hide its banner
    // unnoticed.
    await Promise.all([synced, press('Sync now')]);
    const checks = await requests('/check-inspections-exist');
    // A check by Anna's app that names the order proves that the order has reached her device.
    return checks.some(({ user, body }) => user === ANNA && JSON.stringify(body).includes(order.id));
  };
  await expect.poll(hasOrder, { timeout: 90_000 }).toBe(true);
  // The test reloads this page offline, which works only if the service worker already controls it
  // and can answer with the stored page.
  await page.waitForFunction(() => navigator.serviceWorker.controller);
  await app.context.setOffline(true);
  await shows('OFFLINE');
  await openFromCalendar();
  await shows(/Nell Quill/);
  await writeReport(page);
  await press('ADD NEW TEMPLATE');
  for (const name of TEMPLATES) await tick(name);
  await press('ADD TO REPORT');
  await headingOn(page, 'Inspection overview').waitFor();
}

async function inspect() {
  const { page, find, press, tick, fill, sheetGone } = anna;
  await press(/^Attachments/);
  await pickFiles(page, 'Add attachment', PERMIT);
  await fill('File Name', 'Roof permit');
  await press('DONE');
  await find('button', 'Rename Roof permit').waitFor();
  await press('Back', 'Edit Inspection');

  await buttonOn(page, 'Inspection Details').click();
  await press('Weather');
  await tick('Rain');
  await sheetGone();
  await press('Back');
  await buttonOn(page, 'Plumbing').click();
  await press('Water Heater');
  await tick('50 Gallons');
  await press('Camera', 'Take photo', 'Take photo');
  await find('button', 'Gallery, 2').waitFor({ timeout: 60_000 });
  await press('Done', 'Photo 2');
  // Only the second photo gets an arrow, so the check of the uploaded pictures can tell the two
  // apart.
  await drawArrow(page, 0.5);
  await pictureShows(page, 'Photo 2');
  await press('Back', 'Back');

  // The narrative template's, which is the later of that name.
  await press(/^Electrical/, 'Receptacles', '+ NEW COMMENT');
  await fill('Title', 'Scorched outlet');
  // The text is edited in a frame, which locators of the page do not reach into. The toolbar, with
  // "Bold" and "Text input", is outside it.
  const editor = page.frameLocator('iframe[title="Comment"]');
  await editor.getByRole('textbox', { name: 'Comment' }).click();
  await find('button', 'Bold', find('group', 'Comment')).click();
  // Pressing "Bold" moves the focus out of the frame. The keyboard types into whatever has the
  // focus, so the letters would be lost if typing began before the editor had it back.
  await editor.locator('.ProseMirror-focused:focus').waitFor();
  await page.keyboard.type('Burn marks: ');
  await find('button', 'Text input', find('group', 'Comment')).click();
  await editor.getByRole('textbox', { name: 'Text input' }).fill('kitchen');
  await find('combobox', /^Tags/).click();
  await find('option', 'Electrical').click();
  await page.keyboard.press('Escape');
  await press('SAVE');
  await sheetGone();
  await press('Back', 'Back');

  await press('Property');
  await fill('Buildings inspected', 'House and shed');
  await press('Back', 'Signatures', 'Client: Tap here to sign');
  const pad = (await find('img', 'Signature pad').boundingBox())!;
  // A vertical stroke through the middle of the pad: with a top of 100 and a height of 200 it runs
  // from 160 to 240. `serviceHasEverything` later looks for ink at the centre.
  await page.mouse.move(pad.x + pad.width / 2, pad.y + pad.height * 0.3);
  await page.mouse.down();
  await page.mouse.move(pad.x + pad.width / 2, pad.y + pad.height * 0.7, { steps: 5 });
  await page.mouse.up();
  // The pad is left once the signature, and so all before it, is on disk.
  await press('ACCEPT');
  await find('button', 'Client: signed').waitFor();
}

/** Looks at all that Anna has entered, from the overview and back to it. */
async function seesTheWork(person: Person) {
  // Run on Anna's page after the reload, this shows that the device kept everything; run on the
  // office's page, that the service passed it on.
  const { page, find, press, shows } = person;
  await press(/^Attachments/);
  await shows('Roof permit');
  await press('Back', 'Edit Inspection');
  await buttonOn(page, 'Inspection Details').click();
  await shows('Rain');
  await press('Back');
  await buttonOn(page, 'Plumbing').click();
  await press('Water Heater');
  // `checked` is part of the query, so this waits for the tick and not merely for the box.
  await page.getByRole('checkbox', { name: '50 Gallons', checked: true }).locator(seen).waitFor();
  for (const name of ['Photo 1', 'Photo 2']) await pictureShows(page, name);
  await press('Back', 'Back', /^Electrical/, 'Receptacles');
  expect(await find('textbox', 'Text input', find('group', 'Scorched outlet')).inputValue()).toBe('kitchen');
  await press('Back', 'Back', 'Property');
  expect(await find('textbox', 'Buildings inspected').inputValue()).toBe('House and shed');
  await press('Back', 'Signatures');
  await pictureShows(page, 'Client: signed');
  await press('Back', 'Back');
  await headingOn(page, 'Inspection overview').waitFor();
}

/** The overview's counts of lines, comments and media. */
const countsOf = ({ page }: Person) =>
  page
    .getByRole('button', { name: /^(Incomplete items|Summary Items|Comments|Media): / })
    .locator(seen)
    .evaluateAll((buttons) => buttons.map(({ ariaLabel }) => ariaLabel));

const SET_UP = '/V3/setup_inspection_template';
const UPDATE = '/V3/update_inspection_templates_data';
const UPLOAD = '/V1/upload_media_for_inspection_template';
const COMPLETE = '/mark-qav-complete';

async function returnToBadConnection() {
  const { find, press } = anna;
  const fault = (path: string | undefined, how: object) =>
    app.services.control('POST', '/faults', { match: { service: 'rw', path }, ...how });
  for (const path of [SET_UP, UPDATE, UPLOAD, '/upload_attachments'])
    await fault(path, { fault: 'lost-answer' });
  // Without a path the match names the service alone. The faults are all in place before the
  // connection returns, or the app's own sync could get through unharmed.
  await fault(undefined, { fault: 'slow', ms: 300, times: 1000 });
  await app.context.setOffline(false);
  await press(/^(Yes|Continue)$/);
  // The app's own sync meets some of the lost answers first.
  const retry = find('button', 'Retry');
  // Each poll also does the work: it presses "Retry" if that is on show, then asks whether the
  // request that marks the report complete has arrived.
  const isComplete = async () => {
    if (await retry.isVisible()) await retry.click();
    return (await requests(COMPLETE)).length > 0;
  };
  await expect.poll(isComplete, { timeout: 120_000, interval: 250 }).toBe(true);
}

/**
 * Needs a report on the service, so it is called only after `returnToBadConnection`.
 */
const storedReport = async () =>
  (await records<{ document: Report }>(`report?guid=${order.id}`))[0]!.document;

/** Every photo, signature and attachment of a report. */
function filesIn(report: Report): MediaItem[] {
  const files: MediaItem[] = [];
  // `JSON.stringify` serves as a walk through the whole tree, and its text is dropped. Returning
  // the value unchanged makes it descend further, so files at any depth are found.
  JSON.stringify(report, (_, value) => {
    if (value?.online) files.push(value);
    return value;
  });
  return files;
}

async function serviceHasEverything() {
  // Two photos, the signature, the attachment, and a picture that came with the narrative template.
  await expect
    .poll(async () => filesIn(await storedReport()).map(({ online }) => online), { timeout: 90_000 })
    .toEqual(Array(5).fill('online'));
  const report = await storedReport();
  const templates = live(report.inspectiontemplates);
  expect([report.status, templates.map(({ name }) => name)]).toEqual([6, TEMPLATES]);
  const [standard, narrative, form] = templates;
  // Takes the first line of that name in any category. A missing template or line gives undefined,
  // so the expectations below fail instead of a property access.
  const lineOf = (template: typeof standard, name: string) =>
    template?.categories?.flatMap(({ lines = [] }) => lines).find(({ prompt }) => prompt === name);
  const answers = (name: string) => lineOf(standard, name)?.line_input_controls ?? [];
  const value = (id: string) => form?.pdf_data?.find(({ merge_id }) => merge_id === id)?.value;
  expect(answers('Weather')).toContainEqual(expect.objectContaining({ data: ['Rain'] }));
  expect(answers('Water Heater')).toContainEqual(expect.objectContaining({ data: ['50 Gallons'] }));
  // Comments that are not selected are filtered out, and exactly one must remain. The pattern
  // checks both the bold type and the value of the text input.
  expect(lineOf(narrative, 'Receptacles')?.comments?.filter(({ is_selected }) => is_selected)).toMatchObject([
    { title: 'Scorched outlet', comment_text: expect.stringMatching(/<strong>Burn marks: .*value:kitchen;/) },
  ]);
  expect(value('structures')).toBe('House and shed');

  const served = (item: unknown) => `${app.services.url}/rw/media/${(item as MediaItem).onlineUrl}`;
  // Looks at one pixel for red: (230, 40, 40) counts as arrow, (220, 220, 220) does not because of
  // its green. A missing pixel is read as 0, 0 and so as no arrow.
  const hasArrow = async (photo: MediaItem) => {
    const [[red = 0, green = 0] = []] = (await inspectPhoto(office.page, served(photo), [[0.3, 0.5]])).pixels;
    return red > 200 && green < 100;
  };
  const photos = answers('Water Heater').find(({ type }) => type === 'Media')?.data as MediaItem[];
  expect(await Promise.all(photos.map(hasArrow))).toEqual([false, true]);
  const signature = await inspectPhoto(office.page, served(value('client_signature')), [[0.5, 0.5]]);
  // Index 3 is the pixel's alpha: the stroke must be more than half opaque there.
  expect(signature.pixels[0]?.[3]).toBeGreaterThan(128);
  expect(await (await fetch(served(report.attachments?.[0]))).text()).toBe(String(PERMIT.buffer));
}

async function settleWithClient() {
  const { press, choose, shows } = office;
  await press('More actions', 'Add Payment');
  await shows('Total Due: $580.22');
  await choose('Check');
  await press('Apply Total Due', 'Log Payment', 'Ok');
  await shows('Paid');
  expect(await records(`order-payment?orderId=${order.orderId}`)).toMatchObject([{ amountDue: 580.22 }]);

  await press('More actions', 'Send Email', /^Email Template/);
  const sheet = office.page.getByRole('dialog');
  // The templates may be offered as options or as radio buttons; the first will do.
  await sheet.getByRole('option').or(sheet.getByRole('radio')).first().click();
  await office.fill('Message', 'Thank you');
  await office.tick(/\(Client\)$/);
  await press('Send Email');
  await shows('Email Sent!');
  await press('OK');
  expect(await app.services.control('GET', '/requests?path=/send-email-template')).toMatchObject([
    { query: expect.stringContaining(CLIENT_EMAIL) },
  ]);
}

test('a working day: booked at the office, written offline, sent over a bad connection, paid', async () => {
  const figures = await dashboard();
  // The starting figures must be on screen before they are taken, since the last comparison builds
  // on them.
  await expect.poll(figures).toBeDefined();
  const [revenue = 0, inspections = 0] = (await figures()) ?? [];
  await bookInspection();
  await addRadonTest();
  await setUpReportOffline();
  await inspect();

  // Still offline: what shows after this comes from the device and not from the page's memory.
  await reload(anna.page);
  await openFromCalendar();
  await writeReport(anna.page);
  await seesTheWork(anna);
  await anna.press('Mark Complete');
  await anna.shows('publish status: Complete');
  // Nothing has reached the service yet, so whatever it holds later was sent after the connection
  // returned.
  expect(await records(`report?guid=${order.id}`)).toEqual([]);

  await returnToBadConnection();
  await serviceHasEverything();
  await app.services.control('DELETE', '/faults');
  await openFromSearch();
  await writeReport(office.page);
  await office.shows('publish status: Complete');
  await seesTheWork(office);
  // Anna's page still shows her overview, so the counts of both pages can be compared directly.
  expect(await countsOf(office)).toEqual(await countsOf(anna));
  await office.press('Back');

  await settleWithClient();
  await office.press('Back');
  await office.find('button', FOUND).waitFor();
  await dashboard();
  // A precision of -1 allows a difference of less than 5: from a revenue of 1,200, anything
  // between 1,775 and 1,785 passes.
  await expect.poll(figures).toEqual([expect.closeTo(revenue + 580, -1), inspections + 1]);

  // Despite lost answers and retries the report was marked complete once.
  expect(await requests(COMPLETE)).toHaveLength(1);
  expect(await records(`order-file?orderId=${order.orderId}`)).toMatchObject([
    { title: 'Inspection Report' },
  ]);
}, 480_000);

/*
 * Runs the time tracker and then what is done to an order once it exists: payment, signature,
 * e-mail and reports. The second test opens order 1001, and the later ones go on from its page
 * without opening it again, so the sequence matters. Faults are set at the office shortly before
 * the press that should meet them. Results are read from the page and, for payments and e-mails,
 * from what the office has recorded.
 */
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { expectAccessible, pressChecked } from '../support/accessibility';
import type { App } from '../support/app';
import { buttonOn, headingOn, openOrder, openSignedIn, textOn } from '../support/report';

let app: App;
let page: Page;

beforeAll(async () => {
  app = await openSignedIn();
  page = app.page;
});
afterAll(() => app?.close());

const press = (name: string | RegExp) => pressChecked(buttonOn(page, name));
/**
 * Sheets can lie on top of each other, so the press goes to the last dialog in the document.
 */
const inSheet = (name: string) =>
  pressChecked(page.getByRole('dialog').last().getByRole('button', { name, exact: true }));
const shows = (text: string | RegExp) => textOn(page, text).waitFor();
const field = (name: string) => page.getByRole('textbox', { name, exact: true }).locator('visible=true');
/**
 * In these tests a fault hits one matching request: the next attempt gets through without the
 * fault being removed.
 */
const fault = (method: string, path: string, how: object) =>
  app.services.control('POST', '/faults', { match: { method, path }, ...how });
const records = <Row>(query: string) => app.services.control<Row[]>('GET', `/records/${query}`);

async function fromMenu(item: string) {
  await press('More actions');
  await inSheet(item);
}

test('the time tracker: in, break, out; the day and the week', async () => {
  // Someone may still be clocked in. Ending such an entry at its own start lets the tracker begin
  // with CLOCK IN.
  for (const open of await records<{ id: number; checkOutDate: string | null; checkInDate: string }>(
    'timeclock',
  ))
    if (!open.checkOutDate)
      await app.services.act('PUT', `/timeclock/${open.id}`, { checkOutDate: open.checkInDate });
  await press('Menu');
  await page.getByRole('link', { name: 'Time Tracker' }).click();
  // The answer to the clock-in is lost. After the message is dismissed a break can start at once,
  // so the entry counts without a second press.
  await fault('POST', '/timeclock', { fault: 'lost-answer' });
  await press('CLOCK IN');
  await press('OK');
  await press('START BREAK');
  await press('STOP BREAK');
  await press('CLOCK OUT');
  await buttonOn(page, 'CLOCK IN').waitFor();
  await shows('Stopped Break');
  await page.getByRole('tab', { name: 'This week' }).click();
  await shows('Sunday');
  await expectAccessible(page);
  await fault('GET', '/timeclock', { fault: 'status' });
  await page.getByRole('tab', { name: 'Today' }).click();
  // When loading fails the page offers a retry and no CLOCK IN. The wait for the retry has to come
  // first, because `count` does not wait.
  await buttonOn(page, 'Try again').waitFor();
  expect(await buttonOn(page, 'CLOCK IN').count()).toBe(0);
  await press('Close');
});

test('an order is paid in two parts, though a load fails and an answer is lost', async () => {
  await openOrder(app, 1001);
  await fault('GET', '/order-payment', { fault: 'status' });
  await fromMenu('Add Payment');
  await press('Try again');
  await shows('Total Due: $460.06');
  await pressChecked(page.getByRole('radio', { name: 'Cash' }));
  await field('Amount Due').pressSequentially('100.10');
  await fault('POST', '/order-payment', { fault: 'no-answer' });
  await press('Log Payment');
  await shows(/^The payment may have been logged/);
  await fault('POST', '/order-payment', { fault: 'lost-answer' });
  await press('Log Payment');
  await press('Yes');
  await shows('Payment Added Successfully $100.10');
  await press('Ok');

  await fromMenu('Add Payment');
  await pressChecked(page.getByRole('radio', { name: 'Check' }));
  await press('Apply Total Due');
  await press(/^Payment Date/);
  await press('Confirm');
  await press('Log Payment');
  await press('Ok');
  await shows('Paid');
  // One entry for each part: the repeated attempts left 100.10 in once, and Apply Total Due took
  // the rest, 460.06 - 100.10 = 359.96.
  const payments = await records<{ amountDue: number }>('order-payment?orderId=1001');
  expect(payments.map(({ amountDue }) => amountDue)).toEqual([100.1, 359.96]);
});

test('the agreement is signed, and a template and a waiting e-mail are sent', async () => {
  await fromMenu('Sign Agreement');
  const agreement = page.frameLocator('iframe[title="Agreement"]');
  await agreement.getByRole('textbox').fill('Nora Quinn');
  await agreement.getByRole('button').click();
  await agreement.getByText('The agreement was signed').waitFor();
  await press('Back');
  await shows('Signed');

  await fromMenu('Send Email');
  await press(/^Email Template/);
  await page
    .getByRole('dialog')
    .getByRole('option')
    .or(page.getByRole('dialog').getByRole('radio'))
    .first()
    .click();
  await field('Message').fill('See you & thanks');
  await page.getByRole('checkbox', { name: /\(Client\)$/ }).click();
  await press('Add Recipient');
  // Typed with a capital letter, but expected in lower case in the request below, after one other
  // address.
  await field('Email').fill('Friend@example.com');
  // The office answers with status 200 and puts the error in the body, so the app has to read the
  // body before it reports success.
  await fault('GET', '/send-email-template', {
    fault: 'status',
    status: 200,
    body: { status: 'error', message: 'No sender' },
  });
  await press('Send Email');
  await shows('No sender');
  await press('OK');
  await press('Send Email');
  await shows('Email Sent!');
  await press('OK');
  const sent = await app.services.control<{ query: string }[]>('GET', '/requests?path=/send-email-template');
  expect(sent.at(-1)?.query).toMatch(/emails=[^,]+,friend@example\.com&message=See you & thanks$/);

  await fromMenu('View Email Events');
  const waiting = page.getByRole('group', { name: 'Report Ready' });
  await waiting.waitFor();
  await waiting.getByRole('button', { name: 'Send now' }).click();
  await waiting.getByRole('button', { name: 'Resend' }).waitFor();
  await press('Close');
  await headingOn(page, 'Order 1001').waitFor();
});

test('a report is uploaded at the second try, opened and deleted', async () => {
  await fromMenu('View & Upload Reports');
  await shows('No Report');
  await press('Upload Report');
  // The wait has to begin before the press, or the file chooser could open unnoticed.
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), inSheet('Upload From device')]);
  await chooser.setFiles({ name: 'oak.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') });
  await field('Title').fill('Oak report');
  await fault('POST', '/order-file', { fault: 'status' });
  await press('Upload Report');
  await shows(/^The report may have been uploaded/);
  // The chosen file survives the failed upload, so the second press needs no new choice.
  await buttonOn(page, 'Remove file').waitFor();
  await press('Upload Report');
  await buttonOn(page, 'Open Oak report').waitFor();
  // As after a long download: the browser would block a new tab.
  await page.evaluate(() =>
    Object.defineProperty(navigator, 'userActivation', { value: { isActive: false } }),
  );
  await press('Open Oak report');
  await page.getByRole('dialog', { name: 'The report is ready' }).waitFor();
  // A browser may show the PDF in a new tab or download it; either counts as opened. Both waits
  // start before the press.
  await Promise.all([
    Promise.race([app.context.waitForEvent('page'), page.waitForEvent('download')]),
    press('Open'),
  ]);
  await page.bringToFront();
  await press('Delete Oak report');
  await shows('No Report');
});

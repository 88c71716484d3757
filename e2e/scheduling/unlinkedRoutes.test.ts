/*
 * Takes booking, editing and pricing through screens that are entered by route name with
 * openRoute, mixed with steps reached by buttons. The tests share one signed-in app and run in
 * order, and the last one reloads the page to start anew. The first two compare the office's
 * records with what was entered, while the last one checks the price on screen.
 */
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { pressChecked } from '../support/accessibility';
import { type App, recordsAt } from '../support/app';
import { controlsOf } from '../support/controls';
import { openRoute } from '../support/openRoute';
import { openSignedIn } from '../support/report';

let app: App;
let page: Page;
beforeAll(async () => {
  app = await openSignedIn();
  page = app.page;
});
afterAll(() => app?.close());

const { named, press, choose, fill, shows, leadsTo, nextTo } = controlsOf(() => page);
const records = (query: string) => recordsAt(app.services, query);

/** On the first day, from the one in view on, that has a free time. */
async function chooseFreeTime() {
  const times = named('radiogroup', 'Available timeslots').getByRole('radio');
  const day = named('radiogroup', 'Day').getByRole('radio', { checked: true });
  const look = async () => {
    const isFree = (await times.count()) > 0;
    // A look without a free time goes one day on and reports false, so the next look a second
    // later reads the new day. The locator is resolved at each use and so follows the day that is
    // checked.
    if (!isFree) await day.press('ArrowRight');
    return isFree;
  };
  await expect.poll(look, { timeout: 30_000, interval: 1000 }).toBe(true);
  await pressChecked(times.first());
}

async function openOptions() {
  await named('tab', 'Calendar').click();
  await named('tab', 'My Company').click();
  await press(/^New/i);
}

test('an inspection is booked with its radon visits, after a first try that lacked one', async () => {
  await openOptions();
  await press(/^Inspection Residential/);
  await page.getByRole('searchbox').fill('120 Oak');
  await named('button', /120 Oak/).click();
  await named('heading', 'Property info').waitFor();
  // The address is chosen before the jump, and the booking must carry it along: the order is
  // looked up by it at the end.
  await openRoute(page, 'CreateOrderAppointmentType');
  await app.context.setOffline(true);
  await shows(/only be booked while online/);
  expect(await named('radio', 'Radon Only').isDisabled()).toBe(true);
  await app.context.setOffline(false);
  // The choice must become possible again by itself once the connection is back, without a reload.
  await expect.poll(() => named('radio', 'Radon Only').isEnabled()).toBe(true);
  await choose('Inspection + Radon');
  await nextTo(/How long/);
  await nextTo('Book an inspection time');
  await page.getByText('Override availability').click();
  await press(/^Inspection Time/);
  await choose(/^9:00 am - /);

  await nextTo(/dropping off/);
  await nextTo(/drop off the radon/);
  await choose('Radon Drop @ The Inspection');
  await nextTo(/picking up/);
  await nextTo(/pick up the radon/);
  await chooseFreeTime();
  await nextTo('Other radon info');
  await nextTo('Customer info');
  await press('Add client');
  await named('button', 'Ada Abbott').click();
  await page.getByRole('dialog', { name: 'Add Client' }).waitFor({ state: 'detached' });
  await nextTo('Agent info');
  await nextTo('Fees');
  await nextTo('Order Summary');
  await shows('RADON - PERSON RESPONSIBLE');

  // The office refuses with status 200 and a list of errors, so the app has to read the body to
  // notice. The match covers the radon request alone, so the order itself gets through.
  const refusal = { fault: 'status', status: 200, body: { errors: ['No monitor is free.'] } };
  await app.services.control('POST', '/faults', { match: { method: 'POST', path: '/radon' }, ...refusal });
  await press('BOOK INSPECTION');
  await shows(/No monitor is free\.\sThe order itself is booked\.$/);
  // The second press has to add what is missing and not book again: one order, with two radon
  // visits, is expected below.
  await press('BOOK INSPECTION');
  await shows('Your inspection is successfully booked!');
  const orders = await records('order?addressLine1=120 Oak Street');
  expect(orders).toHaveLength(1);
  expect(await records(`event?radonOrderId=${orders[0].orderId}`)).toHaveLength(2);
  await press('GO TO CALENDAR');
});

test('an order is edited step by step from its summary', async () => {
  const [before] = await records('order?orderId=1017');
  const [client] = await records(`client?id=${before.client}`);
  await openRoute(page, 'EditInspection', { orderUUID: before.id });
  await named('heading', 'Order Summary').waitFor();
  // Nothing has been changed yet, so there is nothing to save.
  expect(await named('button', 'SAVE UPDATES').isDisabled()).toBe(true);

  await openRoute(page, 'EditOrderCustomerInfo');
  await fill('Last Name', 'Stepwise');
  await fill('Email', 'nonsense');
  expect(await named('button', 'Done').isDisabled()).toBe(true);
  // Puts the old address back, which allows Done again and leaves the last name as the one change.
  await fill('Email', client.email);
  await leadsTo('Done', 'Applicable fees');
  await leadsTo('Done', 'Order Summary');
  await openRoute(page, 'EditOrderBookingDuration');
  await nextTo('Book an inspection time');
  // Leaves by Close from the time step, so the date must stay as it was. The saved order is
  // compared with the earlier date for this.
  await leadsTo('Close', 'Order Summary');
  await press('SAVE UPDATES');
  await named('heading', 'Order 1017').waitFor();
  await shows('Inspection successfully updated');
  // The same client id shows that the existing client was changed and that no second one was made.
  expect(await records('order?orderId=1017')).toMatchObject([{ client: client.id, date: before.date }]);
  expect(await records(`client?id=${client.id}`)).toMatchObject([{ first: client.first, last: 'Stepwise' }]);
});

test('an ancillary service has a price', async () => {
  await page.goto(app.services.url);
  await openOptions();
  await press(/^Ancillary Service Radon/);
  await choose('Sewer Scope');
  await nextTo('Attach to order');
  await openRoute(page, 'AncillaryFees');
  await press(/^Sewer Scope\s*Add amount$/);
  await fill('Price($)', '150');
  await press('UPDATE');
  // The row now shows the amount in place of Add amount, and pressing it opens the price again.
  // Close leaves it as it is.
  await press(/^Sewer Scope\s*\$150\.00$/);
  await press('Close');
  await nextTo('Service Details');
});

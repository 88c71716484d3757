/*
 * Books and edits events, radon visits and sewer scopes from the calendar, and then asks the
 * office's records what really arrived. The tests share one app and run in order, and the three
 * that attach a service each use an order of their own. Faults set on the office make chosen
 * requests fail, so that a repeated press can be checked for doubles. The helpers ask for the page
 * at each use, which lets the last test put the page of another user in its place.
 */
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { pressChecked } from '../support/accessibility';
import { type App, recordsAt } from '../support/app';
import { phone } from '../support/browser';
import { controlsOf } from '../support/controls';
import { at } from '../support/daysAhead';
import { openSignedIn, seen } from '../support/report';
import { signInOn } from '../support/signIn';

let app: App;
let page: Page;
beforeAll(async () => {
  app = await openSignedIn();
  page = app.page;
});
afterAll(() => app?.close());

/**
 * Passes a function and not the page itself: the page is not there yet at this point, and the last
 * test replaces it.
 */
const { named, press, choose, shows, nextTo } = controlsOf(() => page);
async function closeMessage(text: string) {
  // A dialog may offer more than one Close, and the first will do. Waiting until the dialog is
  // gone keeps it from covering what is pressed next.
  await pressChecked(named('dialog', text).getByRole('button', { name: 'Close' }).first());
  await named('dialog', text).waitFor({ state: 'detached' });
}
const days = () => named('radiogroup', 'Day').getByRole('radio');
const chosenDay = () => days().and(page.locator('[aria-checked=true]'));
/** Whether an arrow key leads to another day of the week strip in view. */
async function turns(key: string) {
  // A key that is swallowed leaves the label as it was and gives false. The polling in turn then
  // presses again, and stops at the first press that moved the day.
  const before = await chosenDay().getAttribute('aria-label');
  await chosenDay().press(key);
  return (await chosenDay().getAttribute('aria-label')) !== before;
}
/** The loader takes the keys while free times are asked for. */
const turn = (key: string) => expect.poll(() => turns(key), { timeout: 30_000, interval: 500 }).toBe(true);
const firstFreeTime = () =>
  pressChecked(named('radiogroup', 'Available timeslots').getByRole('radio').first());

const records = (query: string) => recordsAt(app.services, query);
/**
 * The fields of what are added beside the match. Where no number of times is given, the tests
 * count on one request failing and the next one getting through.
 */
const fault = (method: string, path: string, what: object) =>
  app.services.control('POST', '/faults', { match: { service: 'office', method, path }, ...what });

async function create(what: string | RegExp, tab?: string) {
  await named('tab', 'Calendar').click();
  if (tab) await named('tab', tab).click();
  await press(/^New/i);
  await press(what);
}
async function editSection(link: string, section: string) {
  await press(link);
  await choose(section);
}
/**
 * Starts from the details of an event and ends there. The item passed in which decides whether one
 * event or the whole series is renamed.
 */
async function renameEvent(which: string, name: string) {
  for (const item of ['More actions', 'Edit Event', which]) await press(item);
  await editSection('Edit event details', 'Event Description');
  await named('textbox', 'Name of Event').fill(name);
  await press('Done');
  await press('SAVE EVENT');
  await closeMessage('Event successfully updated');
  await named('heading', name).waitFor();
}
async function openOrder(service: string, search: string) {
  await choose(service);
  await nextTo('Attach to order');
  await named('searchbox', 'Search by address or id').fill(search);
  // The search text also serves as the pattern for the result, so it must not hold characters with
  // a meaning in regular expressions.
  await press(new RegExp(search));
}

test('a weekly event is created, one event of it is edited, and offline the series', async () => {
  await create(/^Other Event/);
  await named('textbox', 'Name of Event').fill('Safety talk');
  await nextTo('Event date and time');
  await turn('ArrowDown');
  await press(/^Start time/);
  await choose('6:00 pm');
  // The end follows the chosen start by itself: 6:00 pm and a quarter of an hour.
  await named('button', 'End time, 6:15 pm').waitFor();
  await nextTo('Recurrence');
  await choose('Weekly');
  await press('Next');
  await shows('Choose an end date');
  await nextTo('Event summary');
  // Makes the first attempt fail. The second press must then create the series once.
  await fault('GET', '/create-calender-recurring-event', { fault: 'status', status: 500 });
  await press('SCHEDULE EVENT');
  await shows('Something went wrong. Please try again.');
  await press('SCHEDULE EVENT');
  await press('TAKE ME TO MY EVENT');
  await renameEvent('Edit this event only', 'First talk');
  // The series has two events. One was renamed just before, so one is left under the old title,
  // and a second here would mean that the failed attempt also left something.
  expect(await records('event?title=Safety talk')).toHaveLength(1);

  // From here the edit lives on the device. Both weeks must show the new name in the calendar
  // before the connection returns, and the office gets it afterwards.
  await app.context.setOffline(true);
  await renameEvent('Edit all events in this series', 'Ladder talk');
  await press('Back');
  await named('button', /Ladder talk/).waitFor();
  await turn('ArrowDown');
  await named('button', /Ladder talk/).waitFor();
  await app.context.setOffline(false);
  // Two, since the edit of the series also takes in the event that was renamed alone before.
  await expect.poll(() => records('event?title=Ladder talk'), { timeout: 60_000 }).toHaveLength(2);
  expect(await records('event?title=Safety talk')).toEqual([]);
  // The second event can be edited alone once the pull has put the office's in the place of the one made here.
  const second = (await records('event?title=Ladder talk')).find((one) => one.intId !== one.recurringId);
  // Opens the event and looks in the request log for the id that the office gave it. If the event
  // shows without such a request, or a message shows instead, it goes back and gives false, so
  // that the next try starts from the calendar. On success the event stays open for the steps
  // below.
  const opens = async () => {
    await press(/Ladder talk/);
    const [details, failure] = [named('heading', 'Ladder talk'), named('button', 'Ok')];
    await details.or(failure).waitFor();
    const asked = await app.services.control<{ path: string }[]>('GET', '/requests?service=office');
    const isOpen = await details.isVisible();
    if (isOpen && asked.some(({ path }) => path.includes(second.id))) return true;
    await (isOpen ? press('Back') : failure.click());
    // Both must be gone, or the next try would take the old screen for its own result.
    await details.or(failure).waitFor({ state: 'hidden' });
    return false;
  };
  await expect.poll(opens, { timeout: 60_000, interval: 500 }).toBe(true);

  // an edit that is given up does not turn the next event into that edit
  for (const item of ['More actions', 'Edit Event', 'Edit this event only']) await press(item);
  await editSection('Edit event details', 'Event Description');
  await named('textbox', 'Name of Event').fill('Never mind');
  // The first Close is taken back and has to keep the editor open. The second one really gives the
  // edit up.
  for (const item of ['Close', 'Continue Editing', 'Close', 'Discard Changes']) await press(item);
  await named('heading', 'Event summary').waitFor();
  for (const item of ['Close', 'Back']) await press(item);
  await create(/^Other Event/);
  expect(await named('textbox', 'Name of Event').inputValue()).toBe('');
  await press('Close');
  await press('Discard');
});

test('radon is attached to an order that otherwise stays as it is, and its drop-off is moved', async () => {
  const [{ id }] = await records('order?orderId=1017');
  // Puts the order on a known day first, because the days of the drop-off are counted from it
  // below.
  await app.services.control('POST', '/act', {
    as: 'owner@example.com',
    method: 'PUT',
    path: `/order/${id}`,
    body: { date: at('10:00') },
  });
  // A snapshot of what attaching radon must leave alone. The total of the fees is not part of it,
  // since the added fee changes it. The services and codes are sorted so that the order in which
  // the records arrive does not matter.
  const kept = async () => {
    const [{ date, duration, client, buyersAgent, sellersAgent, inspector1 }] =
      await records('order?orderId=1017');
    const services = (await records('order-service?orderId=1017')).map(({ serviceId }) => serviceId);
    const codes = (await records('control-value?orderId=1017')).map(({ value }) => value);
    return {
      date,
      duration,
      client,
      buyersAgent,
      sellersAgent,
      inspector1,
      services: services.sort(),
      codes: codes.sort(),
    };
  };
  const before = await kept();

  await create('Ancillary Services');
  await openOrder('Radon', '2528 Cat Mountain Trail');
  // The first attempt to attach fails on this request. After the message is closed, the same
  // button has to work.
  await fault('GET', '/coupon', { fault: 'status', status: 500 });
  await press('Attach to Order');
  await press('Okay');
  await press('Attach to Order');
  await nextTo(/drop off the radon/);
  await choose('Radon Drop Before The Inspection');
  await shows(/^Available timeslots for Olivia/);
  await firstFreeTime();
  await nextTo(/picking up/);
  await nextTo(/pick up the radon/);
  await nextTo('Other radon info');
  await press(/^Equipment/);
  await choose(/^Radon monitor/);
  await nextTo('Fees');
  await press(/^Radon Fee/);
  // The new fee is part of the $550.00 shown below, so the other fees come to $400.00.
  await named('textbox', 'Price($)').fill('150');
  await press('ADD FEE');
  await nextTo('Service Details');
  await shows('$550.00');
  // Empties the log here, so that it holds what saving sends and nothing from the steps before.
  await app.services.control('DELETE', '/requests');
  await press('SAVE UPDATES');
  await shows('Your Ancillary service is successfully booked!');
  const requests = await app.services.control<{ method: string }[]>('GET', '/requests?service=office');
  // Reads are left out, and the writes must be exactly these three in this order. A repeated or
  // additional write would fail the comparison.
  expect(requests.map(({ method }) => method).filter((method) => method !== 'GET')).toEqual([
    'POST',
    'POST',
    'PUT',
  ]);
  expect(await records('order?orderId=1017')).toMatchObject([{ feeTotal: 550 }]);
  expect(await kept()).toEqual(before);
  await press('GO TO CALENDAR');

  const dropOff = async () =>
    (await records('event?radonOrderId=1017&radonAppointmentTypeId=1'))[0].startDate.slice(0, 10);
  // The drop-off before the inspection was offered two days ahead of the order: with the order on
  // the 20th it is on the 18th.
  expect(await dropOff()).toBe(at('10:00', -2).slice(0, 10));
  await named('tab', 'My Company').click();
  // Down goes a week ahead and left a day back, so twelve weeks less two days lead to the day of
  // the drop-off.
  for (let week = 0; week < 12; week++) await turn('ArrowDown');
  for (const _ of [1, 2]) await turn('ArrowLeft');
  await press(/Cat Mountain/);
  for (const item of ['More actions', 'Edit Radon']) await press(item);
  await editSection('Edit appointment details', 'Drop Off');
  // The time booked so far has to be loaded and marked before the day is changed.
  await named('radiogroup', 'Available timeslots').getByRole('radio', { checked: true }).waitFor();
  await turn('ArrowLeft');
  await firstFreeTime();
  await nextTo('Other radon info');
  await press('Save');
  // Closing now asks first, as the new day is not saved yet. After Continue Editing that day must
  // still be there, which the check three days before the order proves.
  await press('Close');
  await press('Continue Editing');
  await press('Done');
  await press('SAVE UPDATES');
  await closeMessage('Radon successfully updated');
  expect(await dropOff()).toBe(at('10:00', -3).slice(0, 10));

  for (const item of ['More actions', 'Edit Radon']) await press(item);
  await editSection('Edit appointment details', 'Drop Off');
  // Nothing was changed this time, so Close asks nothing and the next step can press More actions
  // at once.
  await press('Close');

  // without equipment to choose, the time step saves at once, for the person just chosen
  await fault('GET', '/radon-equipment', { fault: 'status', status: 500 });
  for (const item of ['More actions', 'Edit Radon']) await press(item);
  await editSection('Edit appointment details', 'Drop Off Select User');
  await press('Olivia Hart Edit');
  await press(/^Anna/);
  await nextTo(/drop off the radon/);
  await shows('Available timeslots for Anna M.');
  await press('Next');
  await closeMessage('Radon successfully updated');
  // The owner with number 12 is Anna, who was chosen above.
  expect(await records('event?radonOrderId=1017&radonAppointmentTypeId=1')).toMatchObject([{ ownerId: 12 }]);
  await press('Back');
  // The calendar still stands on the old day, two days before the order. The visit is gone from
  // there and shows one day further left.
  await named('button', /Cat Mountain/).waitFor({ state: 'hidden' });
  await turn('ArrowLeft');
  await named('button', /Cat Mountain/).waitFor();
});

test('a sewer scope is booked from the options, after radon was attached and given up', async () => {
  await create(/^Ancillary Service Radon/, 'My Company');
  await openOrder('Radon', '1009');
  await press('Attach to Order');
  await named('heading', /dropping off/).waitFor();
  // Going back twice gives up the radon but keeps the order that was picked. The records at the
  // end must hold no radon for it.
  await press('Back');
  await named('heading', 'Attach to order').waitFor();
  await press('Back');
  await choose('Sewer Scope');
  // the order of before opens by itself
  await press('Next');
  await press('Inspection Details');
  await press('Pay at Close');
  await shows('OFFICER NAME');
  await press(/^Notes \(/);
  await press(/^Customer/);
  // The steps below are limited to this dialog, since the screen under it may have buttons of the
  // same names.
  const person = page.getByRole('dialog', { name: 'Client' });
  await person.getByRole('button', { name: 'Email' }).waitFor();
  // this sheet only shows the order
  expect(await person.getByRole('button', { name: 'Edit' }).count()).toBe(0);
  await pressChecked(person.getByRole('button', { name: 'Close' }).first());
  await person.waitFor({ state: 'detached' });
  await press('Attach to Order');
  await nextTo('Book an inspection time');
  await turn('ArrowDown');
  await firstFreeTime();
  await nextTo('Service Details');
  // The answer to the first attempt gets lost, so the app reports a failure and the same booking
  // is sent again. One sewer scope in the records shows that the repeat made no double.
  await fault('GET', '/create-ancillary-service', { fault: 'lost-answer' });
  await press('CREATE ANCILLARY');
  await page.getByRole('alert').locator(seen).first().waitFor();
  await press('CREATE ANCILLARY');
  await press('GO TO CALENDAR');
  expect(await records('event?orderId=1009&title=Sewer Scope')).toHaveLength(1);
  expect(await records('event?radonOrderId=1009')).toEqual([]);
  await named('tab', 'Me').click();
  for (const _ of [1, 2]) await turn('ArrowDown');
  // The address is looked up because the calendar shows the order by it and not by its number.
  const [{ addressLine1 }] = await records('order?orderId=1009');
  await named('button', new RegExp(addressLine1)).waitFor();
});

test('who may not see fees attaches radon without them, also by way of the client and the agents', async () => {
  // A new context has its own cookies and storage, so this sign-in does not meet the session of
  // the owner.
  page = await (await app.context.browser()!.newContext(phone)).newPage();
  await page.goto(app.services.url);
  await signInOn(page, 'carl@example.com');
  // Remembered to show at the end that attaching radon without seeing the fees did not change
  // their total.
  const [{ feeTotal }] = await records('order?orderId=1013');
  await fault('GET', '/radon-equipment', { fault: 'status', status: 500, times: 9 });
  // Fails the first search, so that its message and Try again can be used.
  await fault('GET', '/get-searchable-order', { fault: 'status', status: 500 });
  await create('Ancillary Services');
  await choose('Radon');
  await nextTo('Attach to order');
  await shows('The search failed');
  await press('Try again');
  await named('button', /Order ID:/).waitFor();

  // the answer to an older search comes last, and does not show
  const search = named('searchbox', 'Search by address or id');
  // The promise runs its function at once, so release already holds the real resolve when the
  // route below is set up.
  let release = () => {};
  const held = new Promise<void>((resolve) => {
    release = resolve;
  });
  // Holds back just the search for A&B #2, which is this text in encoded form: %26 is the
  // ampersand, %20 the space and %23 the hash. Other searches pass.
  await page.route(/search=A%26B%20%232&/, (route) => held.then(() => route.continue()));
  await search.fill('A&B #2');
  await search.fill('1013');
  // Counts the orders listed with a number other than 1013. Zero means that the newer search has
  // taken effect while the older one is still held.
  await expect.poll(() => page.getByRole('button', { name: /Order ID:(?!1013)/ }).count()).toBe(0);
  // The wait is set up before the release, or the answer could come before anyone listens for it.
  const late = page.waitForResponse(/search=A%26B/);
  release();
  await late;
  // An order that the search still lists but the records do not hold, under a fresh random id.
  // Opening it must end in a message, after which another order can be picked.
  const vanished = { uuid: crypto.randomUUID(), id: 9999, address: 'Deleted since' };
  await fault('GET', '/get-searchable-order', {
    fault: 'status',
    status: 200,
    body: { data: { data: [vanished] } },
  });
  await search.fill('9999');
  await press(/Order ID:9999/);
  await shows('Unable to load the inspection');
  await press('Ok');
  await search.fill('1013');
  await press(/Order ID:1013/);

  // Counts the visible signs of fees: an amount such as $150.00 or the words Edit fees.
  const amounts = () =>
    page
      .getByText(/^\$\d+\.\d\d$|^Edit fees$/)
      .locator(seen)
      .count();
  // Counting does not wait for anything, so the section has to be there first. Otherwise zero
  // would also be the result of a page that is still empty.
  await shows('Property Details');
  expect(await amounts()).toBe(0);
  await press('Attach to Order');
  await press('Add a person');
  await press(/^Anna/);
  await nextTo(/drop off the radon/);
  await choose('Radon Drop @ The Inspection');
  await nextTo(/picking up/);
  await nextTo(/pick up the radon/);
  // no key leads to a day before the equipment has stood for its time
  await shows(/^Available timeslots for Anna|^No timeslot/);
  // The wait above has to come first: turns also gives false when the loader takes the key.
  expect(await turns('ArrowUp')).toBe(false);
  await turn('ArrowDown');
  await firstFreeTime();
  for (const heading of ['Customer info', 'Agent info', 'Service Details']) await nextTo(heading);
  expect(await amounts()).toBe(0);
  await press('SAVE UPDATES');
  await shows('Your Ancillary service is successfully booked!');
  expect(await records('order?orderId=1013')).toMatchObject([{ feeTotal }]);
  // Two records, the drop-off and the pick-up, both for Anna.
  expect(await records('event?radonOrderId=1013')).toMatchObject([{ ownerId: 12 }, { ownerId: 12 }]);
  // its sign-in alone may take half of the usual limit
}, 240_000);

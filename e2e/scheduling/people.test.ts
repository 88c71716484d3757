/*
 * Works through the lists and pages of agents and clients: paging, search, creating, editing and
 * deleting. `fails` makes the office answer with an error, `asked` reads back the queries it
 * received, and `atOffice` reads the stored records, so a test can compare the page, the request
 * and the result. One page serves the whole run, and the last two tests start from where the test
 * before has left it.
 */
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { pressChecked } from '../support/accessibility';
import type { App } from '../support/app';
import { controlsOf } from '../support/controls';
import { openSignedIn, seen } from '../support/report';

let app: App;
let page: Page;
beforeAll(async () => {
  app = await openSignedIn();
  page = app.page;
});
afterAll(() => app?.close());

const { named: the, press, choose, fill } = controlsOf(() => page);
const shows = (text: string | RegExp) => page.getByText(text).locator(seen).first().waitFor();
const type = async (fields: Record<string, string>) => {
  for (const [label, text] of Object.entries(fields)) await fill(label, text);
};
/**
 * In these tests the error meets one request, and the retry after it succeeds.
 */
const fails = (method: string, path: string) =>
  app.services.control('POST', '/faults', { match: { method, path }, fault: 'status', status: 500 });
/**
 * Gives the queries decoded and in the order they were made, so they can be compared with plain
 * text and the latest is at the end.
 */
const asked = async (path: string) =>
  (
    await app.services.control<{ query: string }[]>('GET', `/requests?service=office&method=GET&path=${path}`)
  ).map(({ query }) => decodeURIComponent(query));
const atOffice = (kind: string, query: string) =>
  app.services.control<Record<string, unknown>[]>('GET', `/records/${kind}?${query}`);

/**
 * The wheel acts on what lies under the pointer, so that is moved over the list first. The check
 * runs after each turn, for up to 30 seconds, and ends at the first success.
 */
async function scrollUntil(isThere: () => Promise<boolean>) {
  await page.mouse.move(200, 400);
  await expect.poll(() => page.mouse.wheel(0, 1500).then(isThere), { timeout: 30_000 }).toBe(true);
}
async function search(text: string) {
  await the('searchbox', 'Search').fill(text);
  await page.keyboard.press('Enter');
}
async function view(row: string | RegExp) {
  await press(row);
  await press('View Contact');
  await the('button', /^Mobile Phone, /).waitFor();
}

test('the lists page, sort and filter, and outlast a failure and a lost connection', async () => {
  await the('tab', 'People').click();
  await the('button', /^Ada /).waitFor();
  await the('tab', 'Clients').click();
  await the('button', 'Ada Abbott').waitFor();
  await fails('GET', '/people-search');
  await scrollUntil(() => the('button', 'Try again').isVisible());
  await press('Try again');
  // Takes the offset out of the queries for clients; other searches give an empty list, which
  // `flatMap` drops.
  const skips = async () =>
    (await asked('/people-search')).flatMap(
      (query) => /skip=(\d+)&searchType=clients/.exec(query)?.[1] ?? [],
    );
  await scrollUntil(async () => (await skips()).includes('150'));
  // A page holds 50 people. The 50 stands twice because its first request failed and Try again
  // repeated it, without starting over or skipping a page.
  expect(await skips()).toEqual(['0', '50', '50', '100', '150']);
  await the('button', /^Victor /).waitFor();

  await press('Client Labels');
  const label = page.getByRole('radio').locator(seen).nth(1);
  const name = await label.getAttribute('aria-label');
  await label.click();
  await expect.poll(async () => (await asked('/people-search')).join()).toContain(`sort=a-z&types[]=${name}`);
  await app.context.setOffline(true);
  await press('A-Z');
  // Chosen without a connection. No further press follows once it is back, so the list has to
  // fetch the newest by itself.
  await choose('Newest');
  await shows('No internet connection.');
  await app.context.setOffline(false);
  await expect
    .poll(async () => (await asked('/people-search')).join(), { timeout: 30_000 })
    .toContain(`sort=newest&types[]=${name}`);
});

test('an agent is found, shows her inspections, gets her link and starts an order', async () => {
  await the('tab', 'Search').click();
  await search('a&b #1');
  await shows('No records found');
  // An unescaped # would cut the query off before the limit, so finding the limit shows that the
  // text arrived whole.
  expect((await asked('/people-search')).at(-1)).toContain('search=a&b #1&limit=50');
  await search('Kira');
  await view(/^Kira Marsh\s*Agent/);
  await shows('INSPECTIONS (5 OF 12)');
  const [kira] = await atOffice('agent', 'display=Kira Marsh');
  const orders = await atOffice('order', `buyersAgent=${kira?.id}`);
  // The lowest order number, compared as numbers. Its request fails, yet the count still reaches
  // 12 of 12; Try again then brings this one in.
  const [oldest] = orders.sort((one, other) => Number(one.orderId) - Number(other.orderId));
  await fails('GET', `/order/${oldest?.id}`);
  await press('Load More');
  await press('Load More');
  await shows('INSPECTIONS (12 OF 12)');
  await press('Try again');
  await shows(String(oldest?.orderId));
  expect(await the('button', 'Load More').count()).toBe(0);

  await press('Send via SMS');
  // Ticked in reverse, while the request is expected to list the types in ascending order.
  for (const last of [3, 2]) await the('checkbox', `Mobile Phone, 512-555-018${last}`).click();
  await press('Send URL');
  await shows('RED Link Sent!');
  expect((await asked('/send-red-link'))[0]).toMatch(/&contactTypes\[]=2&contactTypes\[]=3$/);

  await press('Start Order');
  await press("Seller's Agent");
  await the('searchbox', 'Search address').waitFor();
  await page.goto(app.services.url);
});

test('an agent is created, edited and deleted; a failure keeps the form', async () => {
  await the('tab', 'People').click();
  await press('Create');
  await press('Agent');
  await press('Save');
  await shows('Please enter first name');
  await type({
    'First Name': 'Aaron',
    'Last Name': 'Quill',
    Email: 'aq@example.com',
    'Mobile Phone': '+1 512 555 0142',
  });
  await type({ 'Agent Website': 'Example.com' });
  // `dispatchEvent` returns false when a listener cancels the event. That is expected while the
  // form has unsaved input, and no longer after saving.
  const mayReload = () => page.evaluate(() => dispatchEvent(new Event('beforeunload', { cancelable: true })));
  expect(await mayReload()).toBe(false);
  await press('Address');
  await press('Search address');
  await the('searchbox', 'Search').fill('12 Oak');
  await shows('Suggested addresses');
  await press(/^.?12 Oak/);
  await the('checkbox', 'Use Agency address and phone number').click();
  await press(/^Address, 12 Oak/);
  // Opens the state list and leaves it with Escape, which must not lose the state already filled
  // in; `stateId` is checked below.
  await press(/^State, \w/);
  await page.keyboard.press('Escape');
  await page.getByRole('dialog', { name: 'State' }).waitFor({ state: 'detached' });
  await press('Next');
  await press('Agency, ---');
  await pressChecked(page.getByRole('radio').locator(seen).nth(2));
  await press('Save');
  await shows('Agent created successfully');
  expect(await mayReload()).toBe(true);
  const [created] = await atOffice('agent', 'last=Quill');
  // The phone loses its country code and spaces: +1 512 555 0142 is stored as 5125550142.
  expect(created).toMatchObject({
    mobilePhone: '5125550142',
    websiteUrl: 'Example.com',
    addressLine1: expect.stringMatching(/^12 Oak/),
  });
  expect(created?.agencyId && created.stateId).toBeTruthy();

  // The request for agencies fails as the form opens. Saving the notes must still leave the agency
  // as it was, which is compared further down.
  await fails('GET', '/agency');
  await press('Edit');
  await the('button', 'Delete Agent').waitFor();
  await type({ Notes: 'Mornings only' });
  // The notes are typed once: after the failed save the form still has them for the second.
  await fails('PUT', '/agent');
  await press('Save');
  await shows('Something went wrong');
  // the reload after the save fails as well
  await fails('GET', `/agent/${created?.id}`);
  await press('Save');
  await shows('Agent info successfully updated');
  await shows('Mornings only');
  const { agencyId, stateId } = created!;
  expect(await atOffice('agent', 'last=Quill')).toMatchObject([
    { notes: 'Mornings only', agencyId, stateId },
  ]);

  await press('Edit');
  await fails('DELETE', '/agent');
  await press('Delete Agent');
  await press('Delete');
  await shows('Something went wrong');
  await press('Delete Agent');
  await press('Delete');
  // The list has to be back before the count, which does not wait.
  await the('button', /^Ada /).waitFor();
  expect(await the('button', 'Aaron Quill').count()).toBe(0);
});

test('a page shows and edits its own agent after another one was opened from its orders', async () => {
  const [kira] = await atOffice('agent', 'display=Kira Marsh');
  await press('Create');
  await press('Agent');
  await type({
    'First Name': 'Abe',
    'Last Name': 'Reed',
    Email: 'ar@example.com',
    'Mobile Phone': '5125550143',
  });
  await press('Agency, ---');
  await choose('Lakeside Realty');
  await the('checkbox', 'Use Agency address and phone number').click();
  await press('Save');
  await shows('Agent created successfully');
  const [abe] = await atOffice('agent', 'last=Reed');
  const [agency] = await atOffice('agency', 'name=Lakeside Realty');
  // No address was typed for him: both values come from the agency.
  expect(abe).toMatchObject({ addressLine1: agency?.addressLine1, stateId: agency?.stateId });
  // The order is added at the office while Abe's page is open. With Kira as the other agent, it
  // leads from his page to hers.
  const people = {
    client: { display: 'Acme Homes LLC' },
    buyersAgent: { id: abe?.id },
    sellersAgent: { id: kira?.id },
  };
  await app.services.act('POST', '/order', {
    ...people,
    date: '2031-03-04 09:00:00',
    addressLine1: '7 Cherry Street',
  });
  await press('Edit');
  await type({ Notes: 'New in town' });
  await press('Save');
  await shows('INSPECTIONS (1 OF 1)');
  await press(/7 Cherry Street/);
  await press('Client Acme Homes LLC');
  await press('Edit');
  await the('button', /^Acme Homes LLC/).waitFor();
  await press('Close');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  await press('Back');
  await press('Inspection options');
  await press('Contact Seller Agent');
  await the('heading', 'Kira Marsh').waitFor();
  await press('Back');
  await the('heading', 'Abe Reed').waitFor();
  // Kira's page was opened last, but the form has to load the agent whose page is showing.
  await press('Edit');
  expect(await the('textbox', 'First Name').inputValue()).toBe('Abe');
  await press('Cancel');
  await press('Back');
});

test('a client is created and edited, and an order starts for him', async () => {
  await press('Create');
  await press('Client');
  await type({
    'First Name': 'Abel',
    'Last Name': 'Stone',
    Email: 'as@example.com',
    'Mobile Phone': '5125550144',
  });
  await type({ 'Client Website': 'Example.com' });
  await press('Save');
  await shows('Client successfully added.');
  await press('Email, as@example.com');
  await press('Edit');
  const notes = 'Gate code 4411\nDog in the yard';
  await type({ Notes: notes });
  await press('Save');
  await shows('Client info successfully updated');
  // The client's website is stored in lower case, unlike the agent's above, and the line break in
  // the notes is kept.
  expect(await atOffice('client', 'last=Stone')).toMatchObject([{ url: 'example.com', notes }]);
  await press('Back');
  await the('tab', 'Clients').click();
  await press('Abel Stone');
  await press('Start Order');
  await the('searchbox', 'Search address').waitFor();
});

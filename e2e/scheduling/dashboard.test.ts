/*
 * Checks the company's figures on the dashboard: the periods, the rankings and the list behind
 * them, what a user without access to fees sees, and what stands there when loading fails.
 * beforeAll books an order for today, so there is something to count whichever period is chosen.
 * The owner's tests share one page and leave it on the dashboard for the next; the user without
 * fees gets a browser context of their own.
 */
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { expectAccessible, pressChecked } from '../support/accessibility';
import { type App, openApp } from '../support/app';
import { phone } from '../support/browser';
import { buttonOn, headingOn, textOn } from '../support/report';
import { signInOn } from '../support/signIn';

let app: App;
let page: Page;

const seen = 'visible=true';
const named = (role: 'tab' | 'radio' | 'checkbox' | 'group', name: string | RegExp) =>
  page.getByRole(role, { name, exact: true }).locator(seen);
const press = (name: string | RegExp) => pressChecked(buttonOn(page, name));
const summary = () => named('group', 'Summary').innerText();

async function choosePeriod(label: string) {
  await press(/^Period/);
  await pressChecked(named('radio', label));
  // Waits until the choice has closed, so that the next press does not meet the open list.
  await named('radio', label).waitFor({ state: 'hidden' });
}

beforeAll(async () => {
  app = await openApp();
  page = app.page;
  const [owner] = await app.services.control<{ id: string }[]>(
    'GET',
    '/records/user?email=owner@example.com',
  );
  // The first of today, whatever the sample company has on it.
  const date = `${new Date().toLocaleDateString('sv')} 00:05:00`;
  // The Swedish format writes the local date as year-month-day, such as 2030-01-05, which is the
  // form the office is sent. Five past midnight puts the order ahead of later ones that day.
  await app.services.act('POST', '/order', {
    ...{ date, scheduledDate: date, duration: 60, isInProgress: 0, inspector1Id: owner?.id },
    ...{ addressLine1: '1 Quince Street', city: 'Austin', zip: '78701' },
    client: { firstName: 'Ann', lastName: 'Lee' },
  });
  await signInOn(page);
  await named('tab', 'My Company').click();
});

afterAll(() => app?.close());

test('each period has its figures, and its whole rankings behind them', async () => {
  // Pairs a period with the smaller unit its summary is split into: a week into days, a year into
  // quarters.
  for (const [period, title] of [
    ['Week', 'DAILY'],
    ['Month', 'WEEKLY'],
    ['Quarter', 'MONTHLY'],
    ['Year', 'QUARTERLY'],
  ] as const) {
    await choosePeriod(`This ${period}`);
    await headingOn(page, `VS. LAST ${period.toUpperCase()}`).waitFor();
    await headingOn(page, `${title} SUMMARY`).waitFor();
    // At least one inspection is required, which the order of beforeAll provides, since today lies
    // in the current week, month, quarter and year. Polling bridges the time in which the figures
    // load.
    await expect.poll(summary, { timeout: 30_000 }).toMatch(/Revenue\s+\$[\d,]+\s+Inspections\s+[1-9]/);
    await textOn(page, 'O. Hart').waitFor();
  }
  // Read after the last round, so this is the year's revenue. The pattern stops at a decimal
  // point: "$1,234.50" would give "$1,234". The full metrics must then show the same figure.
  const [revenue] = /\$[\d,]+/.exec(await named('group', 'Revenue').innerText()) ?? [];

  // The ranking chosen here decides which tab the full metrics open on.
  await pressChecked(named('radio', 'AGENTS'));
  await press('Full Metrics');
  await page.getByRole('tab', { name: 'Agents', selected: true }).waitFor();
  await expect.poll(summary, { timeout: 30_000 }).toContain(revenue);
  await named('tab', 'Inspectors').click();
  await named('group', /^\d\. Olivia Hart/).waitFor();
  await expectAccessible(page);
  await page.goBack();
  await buttonOn(page, 'Period, This Year').waitFor();
});

test('the list shows each period, is narrowed by kind, and opens an order', async () => {
  await press('List of appointments');
  await headingOn(page, 'Appointments').waitFor();
  for (const period of ['Year', 'Quarter', 'Month', 'Week']) {
    await choosePeriod(`This ${period}`);
    await buttonOn(page, /Revenue:/).waitFor();
  }

  await press('Filter');
  // Once the four kinds have been clicked, nothing may be left in the list, not even the order
  // booked above.
  for (const kind of ['Schedule Inspections', 'Unschedule Inspections', 'Ancillary Services', 'Radon'])
    await named('checkbox', kind).click();
  await press('APPLY FILTERS');
  await textOn(page, 'No record found').waitFor();

  // Another week takes the filter back.
  await page.getByRole('radio', { checked: true }).locator(seen).focus();
  await page.keyboard.press('ArrowUp');
  await buttonOn(page, /^Period, \w{3} \d+-\d+$/).waitFor();
  await buttonOn(page, 'Filter').waitFor();
  // Returns to the current week, where the order of five past midnight is found again.
  await page.keyboard.press('ArrowDown');
  await press(/00:05.*Olivia Hart/);
  await textOn(page, /1 Quince Street/).waitFor();
  await page.goBack();
  await headingOn(page, 'Appointments').waitFor();
  await page.goBack();
});

test('who may not see fees gets the counts and shares, and no amount', async () => {
  // A new context has its own storage, so this sign-in leaves the owner's session on the other
  // page as it is.
  const context = await app.context.browser()!.newContext(phone);
  const other = await context.newPage();
  await other.goto(app.services.url);
  await signInOn(other, 'office@example.com');
  await other.getByRole('tab', { name: 'My Company' }).click();
  const amounts = () =>
    other
      .getByText(/\$\d|^Revenue$/i)
      .locator(seen)
      .count();
  // Counting does not wait. Without a name from the ranking on the page first, a page still
  // loading would also have no amounts and pass.
  await textOn(other, 'O. Hart').waitFor();
  expect(await amounts()).toBe(0);
  await buttonOn(other, 'Full Metrics').click();
  await textOn(other, /^\d\. Olivia Hart/).waitFor();
  expect(await amounts()).toBe(0);
  await context.close();
});

test('a failed load says so in place of figures', async () => {
  await buttonOn(page, 'Full Metrics').waitFor();
  const match = { method: 'GET', path: '/owner-stats' };
  // The error is in the body of an answer with status 200, so the status alone does not reveal it.
  // With 99 times the fault outlasts repeated requests and ends when it is deleted below.
  await app.services.control('POST', '/faults', {
    match,
    fault: 'status',
    status: 200,
    body: { status: 'error' },
    times: 99,
  });
  await choosePeriod('This Month');
  await textOn(page, 'Something went wrong. Please try again.').waitFor();
  await app.services.control('DELETE', '/faults');
  await press('Try again');
  await textOn(page, 'O. Hart').waitFor();

  await app.context.setOffline(true);
  await choosePeriod('This Week');
  await textOn(page, /^No internet connection/).waitFor();
  await expectAccessible(page);
  // Nothing is pressed after this: the figures have to come by themselves once the connection is
  // back.
  await app.context.setOffline(false);
  await textOn(page, 'O. Hart').waitFor();
});

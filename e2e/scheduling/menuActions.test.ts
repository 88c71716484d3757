/*
 * Chooses actions from an appointment's menu and checks what the user is told, what the calendar
 * then shows and, for deletions and cancellations, which requests reach the office. The setup
 * fills one day ahead with three inspections, two radon visits and a recurring event, at different
 * times, so that a test can pick its own by street, hour or title. The tests run in order on one
 * page: the inspection that the first fails to delete is deleted by the second, and the last
 * begins by leaving the edit that the fourth opened.
 */
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { pressChecked } from '../support/accessibility';
import { type App, openApp } from '../support/app';
import { at, openDayAhead } from '../support/daysAhead';
import { signInOn } from '../support/signIn';

let app: App;
let page: Page;

const sent = (method: string) =>
  app.services.control<{ body: object }[]>('GET', `/requests?service=office&method=${method}&path=/order`);

/**
 * A body makes it a POST; without one it is a GET.
 */
const act = <Answer>(path: string, body?: object) =>
  app.services.act<Answer>(body ? 'POST' : 'GET', path, body);

const seen = 'visible=true';
const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true }).locator(seen);
const press = (name: string | RegExp) => pressChecked(button(name).first());
const shows = (text: string) => page.getByText(text).locator(seen).first().waitFor();
const heading = (name: string | RegExp) => page.getByRole('heading', { name }).locator(seen).waitFor();
const calendar = () => page.getByRole('radiogroup', { name: 'Day' }).locator(seen).waitFor();

/** Opens an appointment of the day and chooses from its menu. */
async function choose(appointment: RegExp, ...items: string[]) {
  // The items are pressed in turn, so a follow-up question can be answered in the same call.
  await press(appointment);
  await press('More actions');
  for (const item of items) await press(item);
}

beforeAll(async () => {
  app = await openApp();
  page = app.page;
  const [user] = await app.services.control<{ id: string; intId: number }[]>(
    'GET',
    '/records/user?email=owner@example.com',
  );
  const book = (time: string, addressLine1: string) =>
    act<{ orderId: number }>('/order', {
      ...{ date: at(time), scheduledDate: at('08:00'), duration: 60, isInProgress: 0 },
      ...{ inspector1Id: user?.id, client: { first: 'Ann', last: 'Lee' } },
      ...{ addressLine1, city: 'Austin', zip: '78701' },
    });
  await book('08:00', '1 Elm Street');
  await book('09:30', '2 Elm Street');
  const { orderId } = await book('11:00', '3 Elm Street');
  // Both visits belong to the third inspection's order, which is how the radon test gets from a
  // visit to the order's documents.
  const visit = (radonAppointmentTypeId: number, startDate: string, endDate: string) =>
    act('/radon', { orderId, userId: user?.id, radonAppointmentTypeId, startDate, endDate });
  await visit(1, at('14:00'), at('14:30'));
  await visit(2, at('16:00'), at('16:30'));
  // The owner is given by intId here, while the orders and visits use id. Of the recurring date
  // only the first ten characters are sent, the day without the time.
  const talk = await act<{ id: string }>('/event', {
    ...{ title: 'Weekly talk', startDate: at('18:00'), endDate: at('18:30'), createdDate: at('08:00') },
    ...{ ownerId: user?.intId, isRecurring: 2, recurringDate: at('18:00', 28).slice(0, 10) },
  });
  // A further call, after the event exists, since it needs the event's id.
  await act(`/create-calender-recurring-event?eventUUId=${talk.id}`);
  // Signing in comes after all the bookings, so the app finds them when it first loads.
  await signInOn(page);
  await openDayAhead(page);
});

afterAll(() => app?.close());

test('an inspection that the office does not delete stays on the calendar', async () => {
  // The status says success but the body is empty. The app must not take the 200 alone for a
  // deletion.
  await app.services.control('POST', '/faults', {
    ...{ match: { method: 'DELETE', path: '/order' }, fault: 'status', status: 200, body: {} },
  });
  await choose(/1 Elm/, 'Delete Inspection', 'Delete Appointment');
  await shows('Please try again');
  await calendar();
  await button(/1 Elm/).waitFor();
});

test('an inspection deleted without a connection is gone at once, and at the office with the next sync', async () => {
  await app.context.setOffline(true);
  await shows('OFFLINE');
  await choose(/1 Elm/, 'Delete Inspection', 'Delete Appointment');
  await shows('Inspection successfully deleted');
  await calendar();
  await button(/1 Elm/).waitFor({ state: 'detached' });
  // The refused attempt of the test before is already in the log, so only the increase is checked.
  const before = (await sent('DELETE')).length;
  await app.context.setOffline(false);
  await page.getByRole('tab', { name: 'Home' }).click();
  await press('Sync now');
  await expect.poll(async () => (await sent('DELETE')).length, { timeout: 20_000 }).toBe(before + 1);
  await page.getByRole('tab', { name: 'Calendar' }).click();
});

test('an order is cancelled only when the user agrees', async () => {
  // Declining comes first. The check further down, that exactly one PUT was sent in all, also
  // shows that this sent none.
  await choose(/2 Elm/, 'Cancel Order', 'Never Mind');
  await press('More actions');
  await press('Cancel Order');
  // The menu's entry bears the same name as the button that confirms, so the search is kept to the
  // dialog.
  await page
    .getByRole('dialog', { name: 'Cancel Order?' })
    .getByRole('button', { name: 'Cancel Order' })
    .click();
  await shows('Inspection successfully cancelled.');
  const changes = await sent('PUT');
  expect(changes.map(({ body }) => body)).toMatchObject([{ isCancelled: 1, scheduledDate: '' }]);
  await press('More actions');
  // The menu must still open for a cancelled order; it is closed again before going back.
  await button('Reassign Inspection').waitFor();
  await pressChecked(page.getByRole('dialog').getByRole('button', { name: 'Close' }).first());
  await press('Back');
  await button(/2 Elm/).waitFor({ state: 'detached' });
});

test('a radon appointment leads to its order’s documents, and to the edit of both visits', async () => {
  await choose(/2:00 pm/, 'Sign Agreement');
  await heading('Sign Agreement');
  // Back retraces the way one page at a time: from the agreement to the order, and from there to
  // the visit.
  await press('Back');
  await heading(/^Order/);
  await press('Back');
  await heading(/^Event/);
  await press('More actions');
  await press('Edit Radon');
  await shows('Service Details');
});

test('an edit or a deletion of an event of a series first asks which events it is about', async () => {
  // Closes the radon edit and returns to the calendar, where the next appointment is chosen.
  for (const item of ['Close', 'Back']) await press(item);
  await choose(/Weekly talk/, 'Edit Event', 'Edit all events in this series');
  await shows('Event summary');
  await press('Close');
  // Choosing the whole series is one step, and "Delete Events" then confirms it.
  for (const item of ['More actions', 'Delete Event', /Delete all events/, 'Delete Events'])
    await press(item);
  await shows('Event successfully deleted');
  await calendar();
  await button(/Weekly talk/).waitFor({ state: 'detached' });
});

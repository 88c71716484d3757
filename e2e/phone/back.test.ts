/*
 * Checks that the system's way back leaves an untouched form at once but doesn't silently drop
 * what was entered. One signed-in phone serves all three tests, and they run in order, so each has
 * to end on a page from which the next can reach its first button. Android and iOS part ways in
 * two places: how a flow declines to close, and whether an open keyboard takes the first Back.
 */
import { afterAll, beforeAll, test } from 'vitest';
import { openPhone, type Phone } from './support/phone';
import { signIn } from './support/signIn';

let phone: Phone;

beforeAll(async () => {
  phone = await openPhone();
  await signIn(phone);
});
afterAll(() => phone?.close());

/** Back asks, as the cross does. A flow can't be swiped away, since an iPhone would not wait for the answer. */
async function stayInFlow(answer: string) {
  // On Android going back raises the question, and `answer` declines it. Elsewhere there is
  // nothing to answer, so the caller's next `see` or `tap` is what proves that the flow still
  // stands.
  await phone.goBack();
  if (phone.system === 'android') await phone.tap(answer);
}

test('neither Back nor the swipe ends a flow without a question', async () => {
  const { tap, type, see, gone, goBack } = phone;
  await tap('Calendar', 'My Company', 'New appointment');
  await see('New Inspection');
  await goBack();
  await tap('Close', 'New appointment', 'New Inspection', 'Property Info');
  await type('Square Footage', '2100');
  await tap('Done', 'Property Info');
  await type('Sale Price', '1');
  // Above the keyboard the sheet's cross is still below the clock.
  await tap('Close', 'Discard Changes');
  await gone('Done');
  await stayInFlow('Continue Scheduling');
  // The 2100 that was confirmed with Done outlives both the discarded sale price and the attempt
  // to go back. The page shows it with a thousands separator.
  await see('2,100');
  await tap('Close', 'Discard');

  await tap('Home', 'Create a New Appointment', 'Other Event');
  await type('Name of Event', 'Team lunch');
  await tap('Next', 'Next');
  await see('Recurrence');
  // Inside the flow each step back shows the page before it, without a question. Only on its first
  // page, with the name, does going back try to leave the flow.
  await goBack();
  await see('Event date and time');
  await goBack();
  await see('Name of Event');
  await stayInFlow('Continue Scheduling');
  await tap('Close', 'Discard');

  await tap('Calendar', 'Friday, May 15', /Lunch with Lakeside Realty/, 'More actions', 'Edit Event');
  await see('SAVE EVENT');
  await tap('Edit event details', 'Event Description');
  await type('Name of Event', 'Lunch');
  await tap('Done');
  await see('SAVE EVENT');
  await stayInFlow('Continue Editing');
  await tap('Close', 'Discard Changes', 'Back');
});

test('an e-mail asks only once something is entered', async () => {
  const { tap, type, see, goBack } = phone;
  await tap('Home', /Garden Villa/, 'Send Email');
  await see('Recipients');
  // Nothing is entered yet, so this returns straight to the order, where Send Email can be pressed
  // again.
  await goBack();
  await tap('Send Email');
  await type('Message', 'See you at five');
  // Android's keyboard takes the first.
  if (phone.system === 'android') await goBack();
  await goBack();
  await tap('Continue Editing', 'Close', 'Discard Changes', 'Back');
});

test('the form of a person asks only once something is typed', async () => {
  const { tap, type, see, goBack } = phone;
  await tap('People', 'Create', 'Client');
  await see('First Name');
  await goBack();
  await tap('Create', 'Client');
  await type('First Name', 'Ida');
  if (phone.system === 'android') await goBack();
  await goBack();
  await tap('Continue Editing', 'Cancel', 'Discard Changes', 'Create');
});

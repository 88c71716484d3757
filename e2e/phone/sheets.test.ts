/*
 * Tries out sheets and forms on one signed-in phone: a payment, an order's note and a new client.
 * The tests run in order and share the phone, so each starts from the screen that the one before
 * left. Errors are provoked by taking the phone offline or by asking the service for a delay.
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

test("an order's menu leads to a payment, whose button stays above the keyboard", async () => {
  await phone.tap(/Garden Villa/, 'More actions', 'Add Payment', 'Cash');
  await phone.see('Total Due: $0.00');
  await phone.type('Amount Due', '20');
  await phone.type('Notes', 'At the door');
  await phone.tap('Log Payment', 'Yes');
  await phone.see(/^Payment Added Successfully/);
  await phone.tap('Ok');
});

test('a note that the office does not get says so above its open sheet, and a slow one shows a loader there', async () => {
  await phone.tap(/^Edit notes/);
  await phone.type('Notes', 'Key under the mat');
  phone.setOnline(false);
  await phone.tap('Update');
  await phone.see('Error while adding note');
  // The sheet opens anew above the toast, but not above the next one.
  await phone.tap('Close', /^Edit notes/);
  await phone.type('Notes', 'Key under the mat');
  // The first message has to go, or the next `see` would be content with it and prove nothing
  // about the second attempt.
  await phone.gone('Error while adding note');
  await phone.tap('Update');
  await phone.see('Error while adding note');
  phone.setOnline(true);
  // Holds back the answer to the note for four seconds, long enough to catch the loader above the
  // sheet.
  await phone.services.control('POST', '/faults', {
    match: { path: '/order-note' },
    fault: 'slow',
    ms: 4000,
  });
  await phone.tap('Update');
  await phone.loadsAbove('Update');
  await phone.gone('Edit Note');
  await phone.see('Key under the mat');
});

test('the tabs can be read and pressed, and a form be filled in to its end', async () => {
  await phone.tap('Calendar', 'People', 'Create', 'Client');
  await phone.type('First Name', 'Ida');
  await phone.type('Last Name', 'Moss');
  await phone.type('Mobile Phone', '5125550142');
  await phone.type('Email', 'ida@example.com');
  await phone.type('Notes', 'Calls back in the evening');
  await phone.tap('Save');
  await phone.see('Client successfully added.');
});

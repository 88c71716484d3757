/*
 * Books an inspection page by page, creating its client on the way, and then asks the test
 * services what was stored. The success message alone would not show that the order reached the
 * office with the right client.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { openPhone, type Phone } from './support/phone';
import { signIn } from './support/signIn';

let phone: Phone;

beforeAll(async () => {
  phone = await openPhone();
  await signIn(phone);
});
afterAll(() => phone?.close());

test('an inspection is booked with a new client, and the keyboard covers neither field nor button', async () => {
  const { tap, type, see, services } = phone;
  await tap('Calendar', 'My Company', 'New appointment', /^Inspection/);
  await type('Search address', '120 Oak');
  await tap('120 Oak Street');
  await type('Square feet', '2100');
  await tap('Year built', '1990');
  await type('Sales price', '450000');
  await tap('Next', 'Next', 'Residential Inspection', 'Next', 'Crawl Space', 'Next', 'No', 'Next');
  await tap('Essential', 'Next', 'Next', 'Override availability', /^Inspection Time/, /^9:00 am/, 'Next');

  await tap('Add client', 'Create new');
  await type('First Name', 'Nell');
  await type('Last Name', 'Quill');
  await type('Email', 'nell@example.com');
  await type('Mobile Phone', '5125550142');
  await tap('SAVE', 'Next', 'Next', 'Next', 'BOOK INSPECTION');
  await see('Your inspection is successfully booked!');

  // The last name finds the client, since the test never learns its id from the app. Asking for
  // orders by that id then shows that order and client are linked.
  const [client] = await services.control<{ id: number }[]>('GET', '/records/client?last=Quill');
  const orders = await services.control<object[]>('GET', `/records/order?client=${client?.id}`);
  // The array has to match in length too, so an inspection booked twice fails here. Other fields
  // of the order are ignored.
  expect(orders).toMatchObject([{ addressLine1: '120 Oak Street' }]);
});

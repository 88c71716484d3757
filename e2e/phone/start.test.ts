/*
 * Takes one phone through its first sign-in, an offline restart and a biometric login, in this
 * order, as each test needs what the one before has left on the phone.
 */
import { afterAll, beforeAll, test } from 'vitest';
import { openPhone, type Phone } from './support/phone';
import { signIn } from './support/signIn';

let phone: Phone;

beforeAll(async () => {
  phone = await openPhone();
});
afterAll(() => phone?.close());

test('a new phone finds the company, signs in and shows the next inspection after the first sync', async () => {
  await signIn(phone);
  await phone.see('Next Inspection', /Garden Villa/);
});

test('the next start needs no connection', async () => {
  phone.setOnline(false);
  // Without a connection, the inspection seen below can only come from what the phone kept of the
  // first sync.
  await phone.restart();
  await phone.see('OFFLINE', 'Create a New Appointment');
  await phone.tap('Calendar');
  await phone.see(/Garden Villa/);
});

test('after a log-out, biometrics log in', async () => {
  phone.setOnline(true);
  await phone.gone('OFFLINE');
  await phone.tap('Home', 'Menu', 'ENABLE BIOMETRIC LOGIN', 'OK', 'LOG OUT');
  // The phone asks for them as soon as the company is chosen.
  await phone.tap('Select Company key', 'harborview');
  await phone.see('Next Inspection', /Garden Villa/);
});

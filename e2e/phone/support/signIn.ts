import type { Phone } from './phone';

/** From the first page to the home page, with the company's data on the phone. */
export async function signIn({ type, tap, see }: Phone, email = 'owner@example.com') {
  await type('Email', email);
  await tap('Find my qav', 'Select Company key', 'harborview');
  await type('Username', email);
  await type('Password', 'password');
  await tap('Log in');
  await see('Next Inspection');
}

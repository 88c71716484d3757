/*
 * Runs the company lookup and the log-in services against a freshly seeded store, without opening
 * a network port. `ask` builds a real `Request`, finds the service by the first part of the
 * address and calls its handler directly. The tests share one store and context, so tokens handed
 * out by one request can be used in the next.
 */
import { beforeAll, describe, expect, it } from 'vitest';
import { createClock } from '../clock.ts';
import { createJournal } from '../journal.ts';
import { seed } from '../seed/index.ts';
import { openStore } from '../store.ts';
import { userOfAccess } from '../tokens.ts';
import { services } from './index.ts';
import { lookupKey } from './remoteConfig.ts';

const store = openStore();
const context = {
  store,
  clock: createClock('2026-05-14 10:00:00'),
  base: 'http://localhost',
  journal: createJournal(),
};

/** Asks one service the way the app does. */
const ask = async (address: string, body?: string, headers: Record<string, string> = {}) => {
  // "lookup/api/search?email=x" splits into the name "lookup" and the path "/api/search". The
  // query is not part of the path; a handler reads it from the request's URL.
  const [, name, path = ''] = /^([^/]+)([^?]*)/.exec(address) ?? [];
  const form = { 'content-type': 'application/x-www-form-urlencoded' };
  // With a body the request becomes a form POST, and the `headers` argument is not used.
  const request = new Request(
    `http://localhost/${address}`,
    body === undefined ? { headers } : { method: 'POST', headers: form, body },
  );
  // An unknown service name leaves the answer undefined, so a test fails on its status instead of
  // throwing here.
  const answer = await services.find((service) => service.name === name)?.handle(request, path, context);
  return { status: answer?.status, body: await answer?.json() };
};

beforeAll(() => seed(store, 'standard', '2026-05-14 10:00:00'));

// Covers an address in other case, one with an encoded "@", and a plus sign that must not turn
// into a space. Unknown and empty addresses still get status 200, with an empty list.
it.each([
  ['owner@example.com', ['harborview', 'harborview-test']],
  ['ANNA@Example.com', ['harborview']],
  ['solo%40example.com', ['smallco']],
  ['an+na@example.com', []],
  ['', []],
])('finds the companies of "%s"', async (email, companies) => {
  const answer = await ask(`lookup/api/search?email=${email}`, undefined, { 'X-API-Key': lookupKey });
  expect(answer).toEqual({ status: 200, body: companies });
});

it('looks nothing up for a wrong key', async () => {
  // No key is sent at all here, and that counts as a wrong one.
  expect((await ask('lookup/api/search?email=owner@example.com')).status).toBe(401);
});

describe('the log-in', () => {
  // Tokens differ from one log-in to the next, so only their alphabet is checked. The lifetime is
  // 30 days in seconds: 30 × 86,400 = 2,592,000.
  const granted = {
    status: 200,
    body: {
      token_type: 'Bearer',
      access_token: expect.stringMatching(/^[\w.-]+$/),
      refresh_token: expect.stringMatching(/^[\w.-]+$/),
      expires_in: 2_592_000,
    },
  };
  // The same answer is expected for each cause of refusal, whether password, company or token.
  const refused = { status: 401, body: { error: 'invalid_grant', message: expect.any(String) } };

  // Company key and user name may differ in case, but the password may not. The rows also try
  // accounts in a company where they don't exist, empty fields, and an invented refresh token
  // behind a leading "&".
  it.each([
    ['ck=harborview&username=owner@example.com&password=password', granted],
    ['ck=HarborView&username=Owner%40Example.com&password=password', granted],
    ['ck=harborview&username=owner@example.com&password=Password', refused],
    ['ck=harborview&username=owner@example.com&password=', refused],
    ['ck=smallco&username=owner@example.com&password=password', refused],
    ['ck=harborview-test&username=anna@example.com&password=password', refused],
    ['ck=&username=&password=', refused],
    ['&ck=harborview&refresh_token=harborview.invented', refused],
  ])('answers %s', async (fields, expected) => {
    expect(await ask('auth/authorize', fields)).toEqual(expected);
  });

  it('accepts a refresh token again and again, for its own company and user only', async () => {
    const first = await ask('auth/authorize', 'ck=harborview&username=anna@example.com&password=password');
    const token = first.body.refresh_token;
    // The same token is used twice, first without and then with a user name, so a service that
    // used up a refresh token on renewal would fail in the second round.
    for (const fields of [
      `&ck=harborview&refresh_token=${token}`,
      `ck=harborview&username=Anna@example.com&refresh_token=${token}`,
    ]) {
      const renewed = await ask('auth/authorize', fields);
      expect(renewed).toEqual(granted);
      // Looks behind the new access token: it must lead to the user who logged in first.
      expect(userOfAccess(store, renewed.body.access_token, context.clock)?.user.email).toBe(
        'anna@example.com',
      );
    }
    // Both requests carry the token that was just accepted, so only the other company or the other
    // user can be the reason for the refusal.
    expect(await ask('auth/authorize', `&ck=smallco&refresh_token=${token}`)).toEqual(refused);
    expect(
      await ask('auth/authorize', `ck=harborview&username=ben@example.com&refresh_token=${token}`),
    ).toEqual(refused);
  });

  it('lets people in by the address that another provider vouches for', async () => {
    // The address has an account in the first company but none in the second, so the same request
    // succeeds once and fails once.
    expect(await ask('sso/apple', 'ck=harborview&email=ben@example.com&id_token=x')).toEqual(granted);
    expect(await ask('sso/apple', 'ck=smallco&email=ben@example.com&id_token=x')).toEqual(refused);
  });
});

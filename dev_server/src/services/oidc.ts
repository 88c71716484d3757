/*
 * Plays an OpenID Connect provider with the authorization code flow and PKCE. `authorize` first
 * shows a list of accounts; choosing one calls it again with that account, stores a grant under a
 * random code and sends the browser back. `token` then exchanges the code for an ID token, signed
 * with the key whose public half is at "/keys". Grants and keys live in module variables, so a
 * restart voids open codes and changes the signing key.
 */
import { createHash, generateKeyPairSync, randomBytes, sign } from 'node:crypto';
import type { Service, ServiceContext } from '../contract.ts';
import { accountsOf } from './accounts.ts';
import { formOf, json, notFound } from './answers.ts';
import { html, page } from './page.ts';

/**
 * What `authorize` saw when it issued a code, kept so that `token` can compare it with what the
 * app sends later.
 */
interface Grant {
  email: string;
  client: string;
  redirect: string;
  challenge: string;
  nonce: string;
  /**
   * Milliseconds on the real clock, not on the clock of the service context.
   */
  ends: number;
}

const minutes = 60_000;
const grants = new Map<string, Grant>();
let keys: ReturnType<typeof makeKeys> | undefined;
const makeKeys = () => generateKeyPairSync('ec', { namedCurve: 'P-256' });
const signingKeys = () => {
  // The pair is made on first use and then kept, because "/keys" must publish the same key that
  // signs the tokens.
  keys ??= makeKeys();
  return keys;
};

/**
 * The addresses must match the paths that `oidc` handles, and the issuer must equal the `iss` of
 * the ID tokens, since clients compare the two.
 */
const discovery = (issuer: string) => ({
  issuer,
  authorization_endpoint: `${issuer}/authorize`,
  token_endpoint: `${issuer}/token`,
  jwks_uri: `${issuer}/keys`,
  response_types_supported: ['code'],
  grant_types_supported: ['authorization_code'],
  subject_types_supported: ['public'],
  id_token_signing_alg_values_supported: ['ES256'],
  code_challenge_methods_supported: ['S256'],
  scopes_supported: ['openid', 'email', 'profile'],
});

/** The address to which the browser returns; never one that would run as a script. */
const returnAddress = (wanted: URLSearchParams): URL | undefined => {
  const address = wanted.get('redirect_uri') ?? '';
  // A relative address can't be parsed alone and is refused. An app's own scheme passes.
  if (!URL.canParse(address)) return undefined;
  const url = new URL(address);
  return /^(javascript|data|vbscript|file|blob):$/.test(url.protocol) ? undefined : url;
};

/** The address to return to, after an account was chosen or the sign-in was cancelled. */
const goBack = (back: URL, wanted: URLSearchParams, answer: Record<string, string>): string => {
  // `state` returns unchanged, so that the app can match the answer to its request. Empty values
  // are left out, and parameters already in the address stay. The URL object passed in is changed.
  for (const [name, value] of Object.entries({ ...answer, state: wanted.get('state') ?? '' }))
    if (value) back.searchParams.set(name, value);
  return back.href;
};

const authorize = (request: Request, { store }: ServiceContext): Response => {
  const here = new URL(request.url);
  const wanted = here.searchParams;
  const back = returnAddress(wanted);
  const challenge = wanted.get('code_challenge') ?? '';
  // Without a usable return address there is nowhere to send an error, so the browser gets a page
  // instead. The same holds for a missing challenge or a method other than S256.
  if (!back || !challenge || wanted.get('code_challenge_method') !== 'S256')
    return page('Sign-in', html`<p>The app did not say where to go after the sign-in.</p>`, 400);
  const email = wanted.get('account');
  // The second visit, after a choice: the code is bound to the client, return address and
  // challenge of this request and is valid for five minutes.
  if (email) {
    const code = randomBytes(24).toString('base64url');
    grants.set(code, {
      email,
      client: wanted.get('client_id') ?? '',
      redirect: wanted.get('redirect_uri') ?? '',
      challenge,
      nonce: wanted.get('nonce') ?? '',
      ends: Date.now() + 5 * minutes,
    });
    return new Response(null, { status: 302, headers: { location: goBack(back, wanted, { code }) } });
  }
  const choose = (address: string) => {
    // Copies the query, so each link carries the whole original request plus its own account. The
    // result starts with "?" and therefore leads back to this same path.
    const chosen = new URLSearchParams(wanted);
    chosen.set('account', address);
    return `?${chosen}`;
  };
  const accounts = store.companies().flatMap((company) => accountsOf(store, company));
  // An address with accounts in several companies appears once, with the name from the last of
  // them.
  const people = new Map(accounts.map((user) => [String(user.email), String(user.display)]));
  return page(
    'Choose an account',
    html`<p class="soft">to continue to QAV</p>${[...people].map(
      ([address, name]) =>
        html`<a class="button choice" href="${choose(address)}">${name}<small>${address}</small></a>`,
    )}<a class="button choice" href="${choose('nobody@example.com')}">Somebody without an office account<small>nobody@example.com</small></a>
<a class="button" href="${goBack(back, wanted, { error: 'access_denied' })}">Cancel</a>`,
  );
};

const idToken = (issuer: string, { email, client, nonce }: Grant): string => {
  const part = (value: object) => Buffer.from(JSON.stringify(value)).toString('base64url');
  const now = Math.floor(Date.now() / 1000);
  // `sub` is derived from the address, so the same person gets the same identifier even after a
  // restart. A nonce is included only if the app sent one.
  const text = `${part({ alg: 'ES256', kid: 'local', typ: 'JWT' })}.${part({
    iss: issuer,
    sub: createHash('sha256').update(email).digest('hex').slice(0, 24),
    aud: client,
    iat: now,
    exp: now + 3600,
    email,
    email_verified: true,
    ...(nonce && { nonce }),
  })}`;
  // ES256 in a JWT needs the two signature numbers side by side, 64 bytes in all; Node's default
  // would be DER, which JWT libraries reject.
  const signature = sign('sha256', Buffer.from(text), {
    key: signingKeys().privateKey,
    dsaEncoding: 'ieee-p1363',
  });
  return `${text}.${signature.toString('base64url')}`;
};

const token = async (request: Request, issuer: string): Promise<Response> => {
  const { code = '', code_verifier = '', redirect_uri, client_id } = await formOf(request);
  const grant = grants.get(code);
  // Removed before the checks, so a code is good for one attempt, even if that attempt fails.
  grants.delete(code);
  // The app sent this hash as the challenge at the start and reveals the verifier only now, which
  // shows that the same app is asking.
  const proof = createHash('sha256').update(code_verifier).digest('base64url');
  const accepted =
    grant &&
    grant.ends > Date.now() &&
    grant.challenge === proof &&
    grant.redirect === redirect_uri &&
    grant.client === client_id;
  if (!accepted) return json({ error: 'invalid_grant' }, 400);
  return json({
    token_type: 'Bearer',
    access_token: randomBytes(24).toString('base64url'),
    expires_in: 3600,
    id_token: idToken(issuer, grant),
  });
};

/** The sign-in of another provider: choose one of the seeded accounts, no password asked. */
export const oidc: Service = {
  name: 'oidc',
  handle: (request, path, context) => {
    // Derived from the base address in one place, so that the discovery document and the tokens
    // name the same issuer.
    const issuer = `${context.base}/oidc`;
    if (path === '/.well-known/openid-configuration') return json(discovery(issuer));
    if (path === '/authorize') return authorize(request, context);
    if (path === '/token' && request.method === 'POST') return token(request, issuer);
    if (path === '/keys')
      return json({
        keys: [
          {
            ...(signingKeys().publicKey.export({ format: 'jwk' }) as Record<string, string>),
            kid: 'local',
            use: 'sig',
            alg: 'ES256',
          },
        ],
      });
    return notFound();
  },
};

/** Log-ins. A token is the company key, a dot and a random part; only its hash is stored. */
import { createHash, randomBytes } from 'node:crypto';
import { wallClock } from './clock.ts';
import type { Clock, Company, Record_, Store } from './contract.ts';

const daysOfAccess = 30;

interface Tokens {
  token_type: 'Bearer';
  access_token: string;
  refresh_token: string;
  expires_in: number;
}

interface TokenOwner {
  company: Company;
  user: Record_;
}

const hashOf = (token: string) => createHash('sha256').update(token).digest('hex');

function daysAfter(moment: string, days: number): string {
  const date = new Date(moment.replace(' ', 'T'));
  date.setDate(date.getDate() + days);
  return wallClock(date);
}

/** A new log-in of this user. Earlier tokens stay valid. */
export function issueTokens(store: Store, company: Company, user: Record_, clock: Clock): Tokens {
  const issue = (kind: 'access' | 'refresh', expires: string | null) => {
    const token = `${company}.${randomBytes(24).toString('base64url')}`;
    store.insert('token', company, { hash: hashOf(token), kind, userId: user.intId ?? null, expires });
    return token;
  };
  return {
    token_type: 'Bearer',
    access_token: issue('access', daysAfter(clock.now(), daysOfAccess)),
    refresh_token: issue('refresh', null),
    expires_in: daysOfAccess * 24 * 60 * 60,
  };
}

function ownerOf(
  store: Store,
  token: string,
  kind: 'access' | 'refresh',
  now: string | null,
): TokenOwner | undefined {
  const company = token.slice(0, token.lastIndexOf('.'));
  const found = store.find('token', company, { hash: hashOf(token), kind });
  if (!found || (now && String(found.expires) <= now)) return undefined;
  const user = store.find('user', company, { intId: found.userId ?? null, isActive: true });
  return user && { company, user };
}

export const userOfAccess = (store: Store, token: string, clock: Clock) =>
  ownerOf(store, token, 'access', clock.now());

/** Refresh tokens never end and can be used again and again. */
export const userOfRefresh = (store: Store, token: string) => ownerOf(store, token, 'refresh', null);

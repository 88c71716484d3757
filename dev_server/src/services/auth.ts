import type { Record_, Service, ServiceContext } from '../contract.ts';
import { issueTokens, userOfRefresh } from '../tokens.ts';
import { accountByEmail } from './accounts.ts';
import { formOf, json, notFound } from './answers.ts';
import { isPassword } from './passwords.ts';

const refused = (message: string): Response => json({ error: 'invalid_grant', message }, 401);

const granted = ({ store, clock }: ServiceContext, company: string, user: Record_): Response =>
  json({ ...issueTokens(store, company, user, clock) });

/** One address for the log-in with a password, the one with a stored token, and the renewal. */
const authorize = async (request: Request, context: ServiceContext): Promise<Response> => {
  const { store } = context;
  const { ck = '', username, password, refresh_token } = await formOf(request);
  const company = ck.toLowerCase();
  if (refresh_token) {
    const owner = userOfRefresh(store, refresh_token);
    const named =
      username === undefined || String(owner?.user.email).toLowerCase() === username.trim().toLowerCase();
    return owner && owner.company === company && named
      ? granted(context, company, owner.user)
      : refused('The log-in has ended. Please log in again.');
  }
  const user = accountByEmail(store, company, username ?? '');
  return user && isPassword(password ?? '', String(user.passwordHash))
    ? granted(context, company, user)
    : refused('The user name or the password is wrong.');
};

export const auth: Service = {
  name: 'auth',
  handle: (request, path, context) =>
    path === '/authorize' && request.method === 'POST' ? authorize(request, context) : notFound(),
};

/** Log-in with an account of another provider; its token is not checked here, the address decides. */
export const sso: Service = {
  name: 'sso',
  handle: async (request, path, context) => {
    if (path !== '/apple' || request.method !== 'POST') return notFound();
    const { ck = '', email = '' } = await formOf(request);
    const company = ck.toLowerCase();
    const user = accountByEmail(context.store, company, email);
    return user
      ? granted(context, company, user)
      : refused('No user of this company has this e-mail address.');
  },
};

import type { Service } from '../contract.ts';
import { accountByEmail } from './accounts.ts';
import { decode, json, notFound } from './answers.ts';
import { lookupKey } from './remoteConfig.ts';

/** The companies that know an e-mail address. */
export const lookup: Service = {
  name: 'lookup',
  handle: (request, path, { store }) => {
    if (path !== '/api/search') return notFound();
    if (request.headers.get('x-api-key') !== lookupKey) return json({ message: 'Unknown key' }, 401);
    // The address stands in the query as it was typed, plus signs included.
    const email = decode(/[?&]email=(.*)$/.exec(new URL(request.url).search)?.[1] ?? '');
    return json(store.companies().filter((company) => accountByEmail(store, company, email)));
  },
};

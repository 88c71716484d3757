import { privateKeyValue } from '../keyValue';
import { vault } from '../vault';
import type { Credentials } from './types';

const entries = privateKeyValue('credentials');

export const credentials: Credentials = {
  async set(entry, account, secret) {
    await entries.set(entry, await vault.seal(JSON.stringify({ account, secret })));
  },
  async get(entry) {
    const sealed = await entries.get(entry);
    if (sealed === null) return null;
    // Null on a new phone that has restored this one's data, but not its key: the user signs in again.
    const text = await vault.open(sealed);
    return text === null ? null : JSON.parse(text);
  },
  remove: (entry) => entries.remove([entry]),
};

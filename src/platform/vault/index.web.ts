import { browserStore } from '../browserStore';
import type { Vault } from './types';
import { webCryptoVault } from './webCryptoVault';

const store = browserStore('vault');

const storedKey = async () => (await store('readonly', (keys) => keys.get('key'))) as CryptoKey | undefined;

export const vault: Vault = webCryptoVault(async () => {
  const known = await storedKey();
  if (known) return known;
  const created = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, [
    'encrypt',
    'decrypt',
  ]);
  try {
    await store('readwrite', (keys) => keys.add(created, 'key'));
    return created;
  } catch (error) {
    // Another tab, started at the same time, has stored its key first: use that one.
    const first = await storedKey();
    if (!first) throw error;
    return first;
  }
});

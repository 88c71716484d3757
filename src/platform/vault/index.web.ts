import { browserStore } from '../browserStore';
import type { Vault } from './types';
import { webCryptoVault } from './webCryptoVault';

const store = browserStore('vault');

export const vault: Vault = webCryptoVault(async () => {
  const known = await store('readonly', (keys) => keys.get('key'));
  if (known) return known as CryptoKey;
  const created = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, [
    'encrypt',
    'decrypt',
  ]);
  // of two tabs that start at once, the first to store its key wins
  await store('readwrite', (keys) => {
    const stored = keys.get('key');
    stored.onsuccess = () => {
      if (!stored.result) keys.put(created, 'key');
    };
  });
  return (await store('readonly', (keys) => keys.get('key'))) as CryptoKey;
});

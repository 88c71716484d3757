import { fromBase64, toBase64 } from '../base64';
import type { Vault } from './types';

const NONCE_BYTES = 12;

/** A sealed text is the base64 form of its nonce, the encrypted text and the tag. */
export function webCryptoVault(loadKey: () => Promise<CryptoKey>): Vault {
  let loading: Promise<CryptoKey> | undefined;
  const key = () => {
    loading ??= loadKey();
    loading.catch(() => {
      loading = undefined;
    });
    return loading;
  };
  return {
    async seal(text) {
      const iv = crypto.getRandomValues(new Uint8Array(NONCE_BYTES));
      const bytes = new TextEncoder().encode(text);
      const encrypted = await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, await key(), bytes);
      const sealed = new Uint8Array(NONCE_BYTES + encrypted.byteLength);
      sealed.set(iv);
      sealed.set(new Uint8Array(encrypted), NONCE_BYTES);
      return toBase64(sealed);
    },
    async open(sealed) {
      const ownKey = await key();
      try {
        const bytes = fromBase64(sealed);
        const iv = bytes.subarray(0, NONCE_BYTES);
        const encrypted = bytes.subarray(NONCE_BYTES);
        return new TextDecoder().decode(
          await crypto.subtle.decrypt({ name: 'AES-GCM', iv }, ownKey, encrypted),
        );
      } catch {
        return null;
      }
    },
  };
}

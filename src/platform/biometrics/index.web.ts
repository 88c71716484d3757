import { fromBase64, toBase64 } from '../base64';
import { privateKeyValue } from '../keyValue';
import type { Biometrics } from './types';

const store = privateKeyValue('biometrics');
const random = () => crypto.getRandomValues(new Uint8Array(32));

const available = async () =>
  (await globalThis.PublicKeyCredential?.isUserVerifyingPlatformAuthenticatorAvailable()) ?? false;

/** The browser verifies the user with a WebAuthn key, which is created at the first time. */
const createKey = () =>
  navigator.credentials.create({
    publicKey: {
      challenge: random(),
      rp: { name: 'QAV' },
      user: { id: new TextEncoder().encode('qav'), name: 'QAV', displayName: 'QAV' },
      pubKeyCredParams: [
        { type: 'public-key', alg: -7 },
        { type: 'public-key', alg: -257 },
      ],
      authenticatorSelection: { authenticatorAttachment: 'platform', userVerification: 'required' },
    },
  });

const askKey = (id: string) =>
  navigator.credentials.get({
    publicKey: {
      challenge: random(),
      allowCredentials: [{ type: 'public-key', id: fromBase64(id) }],
      userVerification: 'required',
    },
  });

export const biometrics: Biometrics = {
  hasHardware: available,
  isEnrolled: available,
  async authenticate() {
    const known = await store.get('key');
    try {
      const key = (await (known ? askKey(known) : createKey())) as PublicKeyCredential | null;
      if (key && !known) await store.set('key', toBase64(new Uint8Array(key.rawId)));
      return !!key;
    } catch (error) {
      if (!(error instanceof DOMException) || error.name !== 'NotAllowedError') throw error;
      // The user has refused, or has removed the key. The browser does not tell which, so the next call creates a new
      // one.
      await store.remove(['key']);
      return false;
    }
  },
};

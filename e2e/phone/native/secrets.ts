// The secure store, and Expo's keys and random numbers over Node's.
import { Buffer } from 'node:buffer';
import * as crypto from 'node:crypto';
import { type Bytes, bytesOf, define, ownBytes, real, SharedObject } from './expo';
import { device } from './outside';

/**
 * The values live in the device, not in this module.
 */
const { secrets } = device;
define('ExpoSecureStore', {
  WHEN_UNLOCKED: 5,
  AFTER_FIRST_UNLOCK: 0,
  WHEN_UNLOCKED_THIS_DEVICE_ONLY: 6,
  AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY: 1,
  // The value comes first and the key second, the reverse of `Map.set`.
  setValueWithKeyAsync: async (value: string, key: string) => void secrets.set(key, value),
  // An unknown key gives null, while an empty string that was stored comes back as it is.
  getValueWithKeyAsync: async (key: string) => secrets.get(key) ?? null,
  deleteValueWithKeyAsync: async (key: string) => void secrets.delete(key),
  canUseBiometricAuthentication: () => true,
});

/**
 * Node's names have no hyphen: 'SHA-256' becomes 'sha256'.
 */
const hash = (name: string) => crypto.createHash(name.replace('-', '').toLowerCase());
define('ExpoCrypto', {
  randomUUID: () => crypto.randomUUID(),
  // Nothing is returned: the caller finds the random bytes in its own array, so `bytesOf` has to
  // give the same memory and not a copy.
  getRandomValues: (values: Bytes) => void crypto.randomFillSync(bytesOf(values)),
  digestStringAsync: async (
    name: string,
    text: string,
    { encoding }: { encoding: crypto.BinaryToTextEncoding },
  ) => hash(name).update(text).digest(encoding),
  // The digest is written into `to`, which must have room for it; 'SHA-256' needs 32 bytes.
  digest: (name: string, to: Bytes, data: Bytes) =>
    void bytesOf(to).set(hash(name).update(bytesOf(data)).digest()),
});

/**
 * Any encoding but base64 and hex, or none, gives bytes instead of a string.
 */
const encoded = (bytes: Buffer, encoding?: string) =>
  encoding === 'base64' || encoding === 'hex' ? bytes.toString(encoding) : ownBytes(bytes);

class EncryptionKey extends SharedObject {
  key: Buffer;
  constructor(key: Buffer) {
    super();
    this.key = key;
  }
  get size() {
    // In bits, as `algorithm` needs it: 32 bytes give 256.
    return this.key.length * 8;
  }
  async bytes() {
    return ownBytes(this.key);
  }
  async encoded(encoding: BufferEncoding) {
    return this.key.toString(encoding);
  }
  /**
   * `size` is in bits, so 256 asks for 32 random bytes.
   */
  static generate = async (size = 256) => new EncryptionKey(crypto.randomBytes(size / 8));
  /**
   * `encoding` matters only for a string; bytes are taken as they are.
   */
  static import = async (key: Bytes, encoding: BufferEncoding) =>
    new EncryptionKey(typeof key === 'string' ? Buffer.from(key, encoding) : bytesOf(key));
}

/**
 * Both lengths describe the layout of `SealedData`. `decryptAsync` cuts by them, so data sealed
 * with other lengths cannot be opened.
 */
const IV_LENGTH = 12;
const TAG_LENGTH = 16;

/** The initialisation vector, the encrypted text and its tag, one after the other. */
class SealedData extends SharedObject {
  sealed: Buffer;
  constructor(sealed: Buffer) {
    super();
    this.sealed = sealed;
  }
  async combined(encoding?: string) {
    return encoded(this.sealed, encoding);
  }
  static fromCombined = (sealed: Bytes) => new SealedData(bytesOf(sealed));
}

/**
 * The key's length picks the cipher: 16, 24 or 32 bytes give AES-128, 192 or 256. Node throws on
 * any other.
 */
const algorithm = ({ size }: EncryptionKey) => `aes-${size}-gcm` as crypto.CipherGCMTypes;
define(
  'ExpoCryptoAES',
  {
    async encryptAsync(text: Bytes, key: EncryptionKey) {
      // New for each text, because GCM loses its protection when a key meets the same vector
      // twice.
      const iv = crypto.randomBytes(IV_LENGTH);
      const cipher = crypto.createCipheriv(algorithm(key), key.key, iv);
      // The order is the layout, and the tag exists only after `final()`. A text of 5 bytes gives
      // 12 + 5 + 16 = 33.
      const sealed = [iv, cipher.update(bytesOf(text)), cipher.final(), cipher.getAuthTag()];
      return new SealedData(Buffer.concat(sealed));
    },
    async decryptAsync({ sealed }: SealedData, key: EncryptionKey, { output }: { output?: string } = {}) {
      const cipher = crypto.createDecipheriv(algorithm(key), key.key, sealed.subarray(0, IV_LENGTH));
      // The tag must be set before `final()`, which throws if the key, the vector, the text or the
      // tag does not match.
      cipher.setAuthTag(sealed.subarray(-TAG_LENGTH));
      // What lies between vector and tag: of 33 bytes, the 5 from index 12 to 16.
      const text = sealed.subarray(IV_LENGTH, -TAG_LENGTH);
      return encoded(
        real(() => Buffer.concat([cipher.update(text), cipher.final()])),
        output,
      );
    },
  },
  { EncryptionKey, SealedData },
);

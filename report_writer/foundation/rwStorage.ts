import { keyValue } from '@/platform/keyValue';

const ignore = () => {};

/** Values as JSON in the device's key-value store. Nothing here rejects; calls take effect in their order. */
export const rwStorage = {
  storeItem: (key: string, value: unknown): Promise<void> =>
    keyValue.set(key, JSON.stringify(value ?? null)).catch(ignore),

  /** Null when the key is missing or holds no JSON. */
  getItem: <T = unknown>(key: string): Promise<T | null> =>
    keyValue
      .get(key)
      .then((text) => JSON.parse(text ?? 'null'))
      .catch(() => null),

  removeItem: (key: string): Promise<void> => keyValue.remove([key]).catch(ignore),
};

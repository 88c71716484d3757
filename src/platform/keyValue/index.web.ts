import { browserStore } from '../browserStore';
import type { KeyValue } from './types';

// Each operation is one transaction of the browser's own database, which runs them in the order of the calls, also
// when they come from several tabs.
function browserKeyValue(name: string): KeyValue {
  const store = browserStore(name);
  return {
    get: async (key) => ((await store('readonly', (texts) => texts.get(key))) as string | undefined) ?? null,
    async set(key, value) {
      await store('readwrite', (texts) => texts.put(value, key));
    },
    async remove(keys) {
      await store('readwrite', (texts) => {
        for (const key of keys) texts.delete(key);
      });
    },
    keys: async () => (await store('readonly', (texts) => texts.getAllKeys())) as string[],
    async clear() {
      await store('readwrite', (texts) => texts.clear());
    },
  };
}

export const keyValue = browserKeyValue('keyValue');

/** The same kind of store for the data of another module of `platform/`, which `keyValue` neither lists nor removes. */
export const privateKeyValue = browserKeyValue;

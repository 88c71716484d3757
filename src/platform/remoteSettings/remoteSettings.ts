import type { KeyValue } from '../keyValue/types';
import type { RemoteSettings } from './types';

type Values = Record<string, string>;

const asTexts = (values: object): Values =>
  Object.fromEntries(Object.entries(values).map(([key, value]) => [key, String(value ?? '')]));

/** The values of the last successful fetch are stored. They stay valid after a restart and when a fetch fails. */
export function createRemoteSettings(
  store: Pick<KeyValue, 'get' | 'set'>,
  fetchValues: () => Promise<unknown>,
): RemoteSettings {
  let defaults: Values = {};
  let remote: Values = {};
  const text = (key: string) => remote[key] ?? defaults[key] ?? '';

  return {
    async load() {
      const kept = await store.get('values');
      if (kept && !Object.keys(remote).length) remote = JSON.parse(kept) as Values;
    },
    async setDefaults(values) {
      defaults = asTexts(values);
    },
    async fetchAndActivate() {
      const values = await fetchValues();
      // The answer may be another server's JSON, such as that of a network's log-in page.
      const address = (values as Partial<Values> | null)?.API_DOMAIN;
      if (!address || typeof address !== 'string') throw new Error('The answer is no remote configuration');
      remote = asTexts(values as object);
      await store.set('values', JSON.stringify(remote));
    },
    text,
    number: (key) => Number(text(key)) || 0,
    all: () =>
      Object.keys({ ...defaults, ...remote }).map((key) => ({
        key,
        source: key in remote ? 'remote' : 'default',
        value: text(key),
      })),
  };
}

import { expect, it } from 'vitest';
import { createRemoteSettings } from './remoteSettings';

it('reads remote values before defaults, and keeps the last ones over failures and restarts', async () => {
  const kept = new Map<string, string>();
  const store = {
    get: async (key: string) => kept.get(key) ?? null,
    set: async (key: string, value: string) => void kept.set(key, value),
  };
  let answer: () => unknown = () => ({ FEEDBACK_SUPPRESSION_DURATION: 45, API_DOMAIN: 'https://a.example' });
  const start = () => createRemoteSettings(store, async () => answer());
  const defaults = { INFO_LOGGING: false, PRIVACY_DATE: 0, FEEDBACK_SUPPRESSION_DURATION: 30 };

  const first = start();
  await first.load();
  await first.setDefaults(defaults);
  expect([first.text('INFO_LOGGING'), first.text('PRIVACY_DATE'), first.text('API_DOMAIN')]).toEqual([
    'false',
    '0',
    '',
  ]);
  await first.fetchAndActivate();
  expect(first.text('FEEDBACK_SUPPRESSION_DURATION')).toBe('45');

  const second = start();
  await second.load();
  expect(second.text('API_DOMAIN')).toBe('https://a.example');
  await second.setDefaults(defaults);
  for (const broken of [
    () => {
      throw new Error('no connection');
    },
    () => ['not', 'settings'],
    () => null,
    () => ({ message: 'Please log in to the network' }),
  ]) {
    answer = broken;
    await expect(second.fetchAndActivate()).rejects.toThrow();
  }
  expect(second.number('FEEDBACK_SUPPRESSION_DURATION')).toBe(45);
  expect(second.number('nowhere')).toBe(0);
  expect(second.all()).toContainEqual({ key: 'INFO_LOGGING', source: 'default', value: 'false' });
  expect(second.all()).toContainEqual({ key: 'API_DOMAIN', source: 'remote', value: 'https://a.example' });
});

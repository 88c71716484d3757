import { expect, it, vi } from 'vitest';
import { remoteSettings } from '@/platform/remoteSettings';
import { settings } from '@/platform/settings';
import * as config from './remoteConfig';

const given = (values: Record<string, string>) =>
  vi.spyOn(remoteSettings, 'text').mockImplementation((key) => values[key] ?? '');

it('sends test companies to the test domain', () => {
  given({ API_DOMAIN: 'https://office', QA_API_DOMAIN: 'https://qa' });
  const second = settings.secondTestCompany;
  settings.secondTestCompany = 'trial';
  try {
    for (const [companyKey, domain] of [
      ['acme', 'https://office'],
      ['Acme-TEST', 'https://qa'],
      ['acme-test2', 'https://office'],
      ['Trial', 'https://qa'],
      ['', 'https://office'],
    ] as const)
      expect(config.getApiDomain(companyKey), companyKey).toBe(domain);
  } finally {
    settings.secondTestCompany = second;
  }
  expect(config.getForgotPasswordUrl('Acme-TEST')).toBe(
    'https://qa/Acme-TEST/welcome/password?renderWebView=1',
  );
});

it('reads the privacy date as a number', () => {
  given({ PRIVACY_DATE: ' 1700000000000 ' });
  expect(config.getPrivacyDate()).toBe(1700000000000);
  given({});
  expect(config.getPrivacyDate()).toBeNaN();
});

it('keeps the defaults readable when the fetch fails', async () => {
  const service = vi
    .spyOn(globalThis, 'fetch')
    .mockResolvedValueOnce(Response.json({ API_DOMAIN: 'https://office' }))
    .mockRejectedValueOnce(new Error('offline'));
  await config.initializeFirebaseConfig();
  await expect(config.initializeFirebaseConfig()).rejects.toThrow('offline');
  service.mockRestore();
  expect(config.IsInfoLoggingEnabled()).toBe('false');
  expect(config.getFeedbackSuppressionDuration('acme')).toBe('30');
  expect(config.getConfigFromFirebase('LOGGER_SECRET_ACCESS_KEY')).toBe('');
});

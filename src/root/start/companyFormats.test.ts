import { afterEach, expect, it } from 'vitest';
import { getData } from '@/foundation/storage/keyValueStorage';
import { keyValue } from '@/platform/keyValue';
import { companyFormats, defaultFormats, storeCountryLabels } from './companyFormats';

afterEach(() => keyValue.clear());

const country = (value: string) => [{ key: 'COMPANY_COUNTRY', value }];
const stored = () =>
  Promise.all(
    [
      'COMPANY_CURRENCY',
      'COMPANY_CURRENCY_LABEL',
      'COMPANY_STATE_LABEL',
      'COMPANY_ZIP_LABEL',
      'COMPANY_STATE_MAX_LENGTH',
    ].map(getData),
  );

it('takes over the formats that the company has set', () => {
  const settings = [
    { key: 'DATE_FORMAT', value: 'd.m.Y' },
    { key: 'TIME_FORMAT', value: '' },
  ];
  expect(companyFormats(settings, defaultFormats)).toEqual({
    globalDateTimeFormat: 'YYYY-MM-DD HH:mm:ss',
    globalDateFormat: 'DD.MM.YYYY',
    globalTimeFormat: 'HH:mm:ss',
  });
});

it('keeps what the country calls things, also while the settings are not loaded', async () => {
  await storeCountryLabels([]);
  expect(await stored()).toEqual(['currency-usd', '$', 'State', 'ZIP Code', '5']);
  await storeCountryLabels(country('CA'));
  expect(await stored()).toEqual(['currency-usd', '$', 'Province', 'Postal Code', '6']);
  expect(await getData('COMPANY_COUNTRY_CODE')).toBe('CA');
  await storeCountryLabels([]);
  expect((await stored())[2]).toBe('Province');
  await storeCountryLabels(country('UK'));
  expect(await stored()).toEqual(['currency-eur', '£', 'Province', 'Postal Code', '5']);
  await storeCountryLabels(country('FR'));
  expect(await stored()).toEqual(['currency-usd', '$', 'State', 'ZIP Code', '5']);
});

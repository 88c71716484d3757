import type { GlobalContextValue } from '@/components/hooks/GlobalContext';
import {
  COMPANY_COUNTRY,
  DATE_FORMAT_CONST,
  DATETIME_FORMAT_CONST,
  TIME_FORMAT_CONST,
} from '@/foundation/constants/settingKeys';
import {
  DATE_FORMAT,
  DATETIME_FORMAT,
  generatePHPDateToMoment,
  TIME_FORMAT,
} from '@/foundation/format/dateFormats';
import { getData, setData } from '@/foundation/storage/keyValueStorage';
import {
  COMPANY_COUNTRY_CODE,
  COMPANY_CURRENCY,
  COMPANY_CURRENCY_LABEL,
  COMPANY_STATE_LABEL,
  COMPANY_STATE_MAX_LENGTH,
  COMPANY_ZIP_LABEL,
} from '@/foundation/storage/storageKeys';
import type { Setting } from '@/session/records';

type CompanyFormats = Omit<GlobalContextValue, 'isOnline'>;

/** Used until the company's own formats are loaded. */
export const defaultFormats: CompanyFormats = {
  globalDateTimeFormat: DATETIME_FORMAT,
  globalDateFormat: DATE_FORMAT,
  globalTimeFormat: TIME_FORMAT,
};

const settingOf = (settings: readonly Setting[], name: string) =>
  settings.find(({ key }) => key === name)?.value;

/** How the company writes dates and times; a format that it has not set stays as it is. */
export function companyFormats(settings: readonly Setting[], current: CompanyFormats): CompanyFormats {
  const format = (name: string, otherwise: string) =>
    generatePHPDateToMoment(settingOf(settings, name)) || otherwise;
  return {
    globalDateTimeFormat: format(DATETIME_FORMAT_CONST, current.globalDateTimeFormat),
    globalDateFormat: format(DATE_FORMAT_CONST, current.globalDateFormat),
    globalTimeFormat: format(TIME_FORMAT_CONST, current.globalTimeFormat),
  };
}

const dollar = ['currency-usd', '$'] as const;

/** By country: the currency's icon and sign, the word for a postal code and its length, and the word for a state. */
const labels: Record<string, readonly [string, string, string, string, string?]> = {
  US: [...dollar, 'ZIP Code', '5', 'State'],
  CA: [...dollar, 'Postal Code', '6', 'Province'],
  AU: [...dollar, 'Postal Code', '4', 'State'],
  IE: ['currency-eur', '€', 'Postal Code', '3', 'State'],
  UK: ['currency-eur', '£', 'Postal Code', '5'],
  IN: ['currency-inr', '₹', 'Postal Code', '6'],
  NZ: [...dollar, 'Postal Code', '4'],
  SG: [...dollar, 'Postal Code', '6'],
  PH: ['currency-php', '₱', 'Postal Code', '5'],
  ZA: ['currency-usd', 'R', 'Postal Code', '5'],
  BS: [...dollar, 'Postal Code', '5'],
};

/** Stores the words and the currency of the company's country, which the screens read from the storage. */
export async function storeCountryLabels(settings: readonly Setting[]): Promise<void> {
  // The settings are not loaded yet: keep the values of an earlier start.
  if (!settings.length && (await getData(COMPANY_CURRENCY))) return;
  const country = settingOf(settings, COMPANY_COUNTRY) ?? '';
  const [icon, sign, zip, length, state] = labels[country] ?? labels.US!;
  setData(COMPANY_COUNTRY_CODE, country || 'US');
  setData(COMPANY_CURRENCY, icon);
  setData(COMPANY_CURRENCY_LABEL, sign);
  setData(COMPANY_ZIP_LABEL, zip);
  setData(COMPANY_STATE_MAX_LENGTH, length);
  setData(COMPANY_STATE_LABEL, state);
}

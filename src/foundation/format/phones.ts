import { tellIfNotOpened } from '@/foundation/tellIfNotOpened';
import { links } from '@/platform/links';
import { getFormattedUsPhoneNumber } from './formatters';

const namesOtherCountry = (phone: string) => /^\s*\+(?!\s*1)/.test(phone);

/** A number of the United States in their usual form; any other as it is kept. */
export const shownPhone = (phone: string): string =>
  namesOtherCountry(phone) ? phone.trim() : getFormattedUsPhoneNumber(phone);

/** What is dialled: the digits, after the plus of a number that names its country. */
export const dialledPhone = (phone: string): string =>
  (phone.trim().startsWith('+') ? '+' : '') + phone.replace(/\D/g, '');

/** Hands a call, a text message or an e-mail to the device. */
export const openContactLink = (kind: 'tel' | 'sms' | 'mailto', to: string): void =>
  tellIfNotOpened(`openContactLink ${kind}`, links.open(`${kind}:${to}`));

/** The ten digits of a whole North American number, without a leading 1; nothing for any other. */
export const tenDigitsOf = (phone: string): string | undefined =>
  namesOtherCountry(phone) ? undefined : /^1?(\d{10})$/.exec(phone.replace(/\D/g, ''))?.[1];

/** A stored number that the user has not touched is valid whatever its form. */
export const isValidPhone = (phone: string, stored?: string | null): boolean =>
  phone.trim() !== '' && (phone === stored || tenDigitsOf(phone) !== undefined);

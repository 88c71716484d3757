import { logError } from '@/foundation/logger';
import { links } from '@/platform/links';
import { getFormattedUsPhoneNumber } from './formatters';

const namesOtherCountry = (phone: string) => /^\s*\+(?!\s*1)/.test(phone);

/** A number of the United States in their usual form; any other as it is kept. */
export const shownPhone = (phone: string): string =>
  namesOtherCountry(phone) ? phone.trim() : getFormattedUsPhoneNumber(phone);

/** What is dialled: the digits, after the plus of a number that names its country. */
export const dialledPhone = (phone: string): string =>
  (phone.trim().startsWith('+') ? '+' : '') + phone.replace(/\D/g, '');

/** Hands a call, a text message or an e-mail to the device. One that has no app for it does nothing. */
export const openContactLink = (kind: 'tel' | 'sms' | 'mailto', to: string): void =>
  void links.open(`${kind}:${to}`).catch(() => logError(`openContactLink ${kind} failed`));

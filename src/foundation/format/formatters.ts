import { DATETIME_FORMAT } from './dateFormats';
import type { Moment } from './dates';

type Amount = number | string | null | undefined;

export const getFormattedMoment = (moment: Moment | null | undefined, format: string = DATETIME_FORMAT) =>
  moment ? moment.format(format) : null;

export const getStartOfDay = (moment: Moment, format: string = DATETIME_FORMAT) =>
  moment.startOf('day').format(format);
export const getEndOfDay = (moment: Moment, format: string = DATETIME_FORMAT) =>
  moment.endOf('day').format(format);

/** Hours, minutes and seconds, each of two digits; whole hundreds of hours drop out. */
export function secondsToHms(seconds: number | string): [string, string, string] {
  const all = Number(seconds);
  const twoDigits = (value: number) => `0${Math.floor(value)}`.slice(-2);
  return [twoDigits(all / 3600), twoDigits((all % 3600) / 60), twoDigits(all % 60)];
}

export function formatAddress(
  addressLine1?: string | null,
  addressLine2?: string | null,
  city?: string | null,
  zip?: string | null,
  state?: string | null,
): string {
  const street = [addressLine1, addressLine2, city, state].filter(Boolean).join(', ');
  return [street, zip].filter(Boolean).join(' ');
}

/** Anything but ten digits, with or without a leading 1, is given back as it is. */
export function getFormattedUsPhoneNumber<T>(phone: T): T | string {
  const parts = /^(1?)(\d{3})(\d{3})(\d{4})$/.exec(String(phone).replace(/\D/g, ''));
  if (!parts) return phone;
  const [, country, area, exchange, line] = parts;
  return `${country && '+1 '}(${area}) ${exchange}-${line}`;
}

const digitsAndDots = (text: string) => text.replace(/[^\d.]/g, '');

function withThousands(digits: string): string {
  const [whole = '', ...decimals] = digits.split('.');
  return [whole.replace(/\B(?=(\d{3})+$)/g, ','), ...decimals].join('.');
}

/** A half goes up, also where its binary form lies just below it (1.005). "" for a text without a number. */
const fixed = (value: number, decimals: number) =>
  Number.isNaN(value) ? '' : withThousands((value * (1 + Number.EPSILON)).toFixed(decimals));

/** "" for a missing amount and for the number 0. */
export function currencyFormatter(amount: Amount, decimals?: number): string {
  if (!amount) return '';
  return fixed(Number.parseFloat(String(amount)), decimals !== undefined && decimals >= 0 ? decimals : 2);
}

/** "-$1,234.50": the sign stands before the currency. */
export const showNegativePriceFormat = (amount: Amount, currencyLabel: string): string => {
  const value = Number(amount) || 0;
  return `${value < 0 ? '-' : ''}${currencyLabel}${currencyFormatter(Math.abs(value).toFixed(2), 2)}`;
};

/** For a chip: "$425", and "$425.50" with cents. */
export const shortPrice = (amount: Amount, currencyLabel: string): string =>
  currencyLabel + (Number(amount) || 0).toFixed(2).replace('.00', '');

export const numericFormatter = (text: string | null | undefined): string =>
  text ? withThousands(digitsAndDots(text)) : '';

/** "1 Appointment", "2 Appointments". */
export const renderQuantitativeLabel = (count: number, noun: string): string =>
  count === 1 ? `1 ${noun}` : `${count} ${noun}s`;

/** "J. Smith" for "John Smith". */
export function getInitials(name: string): string {
  const words = name.trim().split(' ');
  return `${words[0]?.charAt(0).toUpperCase()}. ${words.length > 1 ? words.at(-1) : ''}`;
}

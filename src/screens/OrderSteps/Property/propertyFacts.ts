import { STARTING_YEAR } from '@/foundation/constants/appConstants';
import { numericFormatter } from '@/foundation/format/formatters';
import { readPrice } from '@/foundation/format/numbers';
import type { OrderFilledData } from '@/orders/drafts/drafts';

export const ACCESS_CODES = [
  { key: 'gateCode', name: 'Gate' },
  { key: 'alarmCode', name: 'Alarm' },
  { key: 'lockboxCode', name: 'Lockbox' },
] as const;

/** All that the step holds but the answer to its question. A field that `codesOf` lacks would be emptied by each save. */
export type AccessCodes = Required<Omit<OrderFilledData['PROPERTY_ACCESS'], 'isRequiredPropertyAccessCode'>>;

export const codesOf = ({
  gateCode = '',
  alarmCode = '',
  lockboxCode = '',
}: Partial<AccessCodes>): AccessCodes => ({
  gateCode,
  alarmCode,
  lockboxCode,
});

/** "Gate 1234, Lockbox 77" */
export const codesInWords = (codes: AccessCodes): string =>
  ACCESS_CODES.flatMap(({ key, name }) => (codes[key] ? `${name} ${codes[key]}` : [])).join(', ');

/** The figures of a draft as they are shown and written back: texts, the price in whole units of the currency. */
export function figuresOf(
  { sqft, yearBuilt, salesPrice }: OrderFilledData['PROPERTY_INFO'],
  currency: string,
): Required<OrderFilledData['PROPERTY_INFO']> {
  const price = readPrice(salesPrice);
  return {
    sqft: numericFormatter(String(sqft ?? '')),
    yearBuilt: String(yearBuilt || ''),
    salesPrice: price === null ? '' : currency + numericFormatter(String(price)),
  };
}

/** What the field holds after a keystroke; nothing when the keystroke is refused. */
export const typedSquareFeet = (text: string): string | undefined =>
  /^[\d,]*$/.test(text) ? numericFormatter(text) : undefined;

/** As `typedSquareFeet`. */
export function typedPrice(text: string, currency: string): string | undefined {
  if (text.split('.').length > 2) return undefined;
  const amount = numericFormatter(text);
  return amount && currency + amount;
}

/** The years in which a house may have been built, the newest first. */
export const yearsUpTo = (thisYear: number) =>
  Array.from({ length: thisYear - STARTING_YEAR + 1 }, (_, age) => String(thisYear - age)).map((year) => ({
    label: year,
    value: year,
  }));

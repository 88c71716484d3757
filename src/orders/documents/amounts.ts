/** Amounts of payments: texts as the user types them, whole cents to reckon with. */

import { toCents } from '@/foundation/format/cents';

/** "359.96" */
export const centsText = (cents: number): string => (cents / 100).toFixed(2);

/** What the field holds after a keystroke; undefined for one that it ignores: a letter, a minus, a third decimal. */
export function typedAmount(text: string): string | undefined {
  const bare = text.replace(/[$\s]/g, '');
  return /^[\d,]*(\.\d{0,2})?$/.test(bare) ? bare : undefined;
}

/**
 * A typed amount with a point for its decimals and no other separator. A comma before three digits parts thousands,
 * before one or two last digits it is the point. Any other comma stays, so that the text is no number.
 */
export const withoutCommas = (typed: string): string =>
  (typed.includes('.') ? typed : typed.replace(/,(\d{1,2})$/, '.$1')).replace(
    /^-?[1-9]\d*(,\d{3})+(?=\.|$)/,
    (whole) => whole.replaceAll(',', ''),
  );

/** The amount as digits and a point; undefined when it is 0 or can't be read. */
export function readAmount(typed: string): string | undefined {
  const plain = withoutCommas(typed);
  if (!/^\d*(\.\d{0,2})?$/.test(plain) || toCents(plain) === 0) return undefined;
  return plain.replace(/^\./, '0.').replace(/\.$/, '');
}

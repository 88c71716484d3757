import { currencyFormatter } from '@/foundation/format/formatters';

const cents = (amount: number) => Math.round(amount * 100);

export const sumOf = (amounts: readonly number[]): number =>
  amounts.reduce((sum, amount) => sum + cents(amount), 0) / 100;

/** In whole percent, cut toward zero. Undefined when there was nothing before. */
export function percentChange(current: number, previous: number): number | undefined {
  // In cents and multiplied first: 0.29 * 100 is less than 29.
  const change = ((cents(current) - cents(previous)) * 100) / Math.abs(cents(previous));
  return Number.isFinite(change) ? Math.trunc(change) || 0 : undefined;
}

/** In percent; 0 when there is no whole. */
export function shareOf(part: number, whole: number): number {
  const share = (100 * part) / whole;
  return Number.isFinite(share) ? share : 0;
}

/** "-$1,235": whole units, with the sign before the currency. */
export function wholeAmount(amount: number, currencyLabel: string): string {
  const units = currencyFormatter(Math.abs(amount), 0) || '0';
  return `${amount < 0 && units !== '0' ? '-' : ''}${currencyLabel}${units}`;
}

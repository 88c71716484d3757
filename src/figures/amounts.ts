import { toCents } from '@/foundation/format/cents';
import { currencyFormatter } from '@/foundation/format/formatters';

/** In whole percent, cut toward zero. Undefined when there was nothing before. */
export function percentChange(current: number, previous: number): number | undefined {
  // In cents and multiplied first: 0.29 * 100 is less than 29.
  const change = ((toCents(current) - toCents(previous)) * 100) / Math.abs(toCents(previous));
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

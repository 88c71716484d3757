import { currencyFormatter } from './formatters';

/** "-$1,234.50": the sign stands before the currency. */
export const showNegativePriceFormat = (
  amount: number | string | null | undefined,
  currencyLabel: string,
): string => {
  const value = Number(amount) || 0;
  return `${value < 0 ? '-' : ''}${currencyLabel}${currencyFormatter(Math.abs(value).toFixed(2), 2)}`;
};

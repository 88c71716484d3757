/** Cuts the error of binary fractions first: 1.005 is stored just below itself and would be rounded down. */
export const toCents = (amount: unknown): number =>
  Math.round(Number(((Number(amount) || 0) * 100).toPrecision(15)));

export const sumOf = (amounts: readonly number[]): number =>
  amounts.reduce((cents, amount) => cents + toCents(amount), 0) / 100;

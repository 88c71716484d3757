/** Patterns of dates and times, for output and for parsing. */

export const DATETIME_FORMAT = 'YYYY-MM-DD HH:mm:ss' as const;
export const DATE_FORMAT = 'YYYY-MM-DD' as const;
export const TIME_FORMAT = 'HH:mm:ss' as const;
export const TIME_FORMAT_HH_MM = 'HH:mm' as const;
export const LONG_DATE_FORMAT = 'MM/DD/YYYY' as const;
export const INSPECTION_DETAIL_DATE_FORMAT = 'MM/DD/YYYY' as const;
export const SHORT_DATE_FORMAT = 'M/D/YY' as const;
export const MONTH_DATE_FORMAT = 'MMMM D' as const;
export const LANDING_PAGE_DATE_FORMAT = 'dddd, MMMM Do' as const;
export const LAST_SYNC_DATE_FORMAT = 'ddd, MMM Do h:mm A' as const;
export const DATE_IN_A_SENTENCE_FORMAT = 'MMMM DD, YYYY' as const;
export const NOTES_DATETIME_FORMAT = 'MMMM DD, YYYY, h:mm a' as const;
export const NOTES_INSPECTION_DETAIL_DATETIME_FORMAT = 'MMM, DD YYYY, hh:mma' as const;
export const RECURRENCE_END_DATE_FORMAT = 'MMMM DD YYYY' as const;
export const SHORT_TIME_FORMAT = 'h:mm a' as const;
export const SHORT_TIME_FORMAT_12_HOUR = 'h:mm a' as const;
export const SHORT_TIME_FORMAT_WITH_MERIDIAN = 'hh:mm A' as const;
export const DATE_MONTH_FORMAT = 'MMMM' as const;
export const DATE_YEAR_FORMAT = 'YYYY' as const;

// The office keeps a company's own formats in PHP's letters.
const PHP_LETTERS: Record<string, string> = {
  d: 'DD',
  D: 'ddd',
  j: 'D',
  l: 'dddd',
  N: 'E',
  S: 'o',
  w: 'e',
  z: 'DDD',
  W: 'W',
  F: 'MMMM',
  m: 'MM',
  M: 'MMM',
  n: 'M',
  o: 'YYYY',
  Y: 'YYYY',
  y: 'YY',
  a: 'a',
  A: 'A',
  g: 'h',
  G: 'H',
  h: 'hh',
  H: 'HH',
  i: 'mm',
  s: 'ss',
  u: 'SSS',
  e: 'zz',
  U: 'X',
  // without a counterpart
  ...Object.fromEntries([...'tLBIOPTZcr'].map((letter) => [letter, ''])),
};

/** The pattern for a format in PHP's letters; other characters stand for themselves. */
export const generatePHPDateToMoment = <T extends string | null | undefined>(format: T): T | string =>
  format ? format.replace(/[a-z]/gi, (letter) => PHP_LETTERS[letter] ?? letter) : format;

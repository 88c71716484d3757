/** How the company's country writes its postal codes. */
interface PostalCodeRule {
  /** Undefined where codes vary in length, or where ours is not certain. */
  length?: number;
  hasLetters: boolean;
}

const COUNTRIES_OF_ONE_LENGTH = ['US', 'CA', 'AU', 'IN', 'NZ', 'SG'];

/** Without a country, that of the United States. */
export const postalCodeRule = (country: string | null, length: string | null): PostalCodeRule =>
  COUNTRIES_OF_ONE_LENGTH.includes(country || 'US')
    ? { length: Number(length) || 5, hasLetters: country === 'CA' }
    : { hasLetters: true };

const lengthOf = (code: string) => code.replace(/ /g, '').length;

/** Whether a field that shows `before` takes `typed`. A stored code of another form can always be shortened. */
export const takesPostalCode = (
  typed: string,
  before: string,
  { length, hasLetters }: PostalCodeRule,
): boolean =>
  before.startsWith(typed) ||
  (length === undefined
    ? /^[\p{L}\d -]*$/u.test(typed)
    : (hasLetters ? /^[\w ]*$/ : /^\d*$/).test(typed) && lengthOf(typed) <= length);

export const isCompletePostalCode = (code: string, { length }: PostalCodeRule): boolean =>
  length === undefined ? lengthOf(code) > 0 : lengthOf(code) === length;

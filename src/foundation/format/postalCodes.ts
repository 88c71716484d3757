/** How the company's country writes its postal codes. */
interface PostalCodeRule {
  length: number;
  hasLetters: boolean;
}

export const postalCodeRule = (country: string | null, length: string | null): PostalCodeRule => ({
  length: Number(length) || 5,
  hasLetters: country === 'CA' || country === 'IE',
});

const lengthOf = (code: string) => code.replace(/ /g, '').length;

/** Whether a field that shows `before` takes `typed`. A stored code of another form can always be shortened. */
export const takesPostalCode = (typed: string, before: string, rule: PostalCodeRule): boolean =>
  before.startsWith(typed) ||
  ((rule.hasLetters ? /^[\w ]*$/ : /^\d*$/).test(typed) && lengthOf(typed) <= rule.length);

export const isCompletePostalCode = (code: string, rule: PostalCodeRule): boolean =>
  lengthOf(code) === rule.length;

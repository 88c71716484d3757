import { expect, it } from 'vitest';
import { isValidPhone } from '@/foundation/format/phones';
import { isCompletePostalCode, postalCodeRule, takesPostalCode } from '@/foundation/format/postalCodes';
import { shownInPhoneMask, typedIntoPhoneMask } from './mask';

it.each([
  ['+1 (555) 123-4567', '(555) 123-4567', '(555) 123-456'],
  ['5551234567', '(555) 123-4567', '(555) 123-456'],
  ['+44 20 7946 0958', '+44 20 7946 0958', '+44 20 7946 095'],
  ['555-123-4567 x12', '555-123-4567 x12', '555-123-4567 x1'],
])('the stored phone %s keeps its digits, also after a keystroke', (stored, shown, shortened) => {
  expect(shownInPhoneMask(stored)).toBe(shown);
  expect(isValidPhone(stored, stored)).toBe(true);
  expect(typedIntoPhoneMask(shown.slice(0, -1), stored)).toBe(shortened);
  expect(isValidPhone(shortened, stored)).toBe(false);
});

it('a pasted phone loses its leading 1', () => {
  expect(typedIntoPhoneMask('+1 555 123 4567', '')).toBe('(555) 123-4567');
});

it('a postal code follows the country; blanks do not count', () => {
  const [us, canada] = [postalCodeRule(null, null), postalCodeRule('CA', '6')];
  expect(['8020', '80202', '802021', '8a'].map((code) => takesPostalCode(code, '', us))).toEqual([
    true,
    true,
    false,
    false,
  ]);
  expect(takesPostalCode('80202-123', '80202-1234', us)).toBe(true);
  expect(takesPostalCode('K1A 0B1', 'K1A 0B', canada)).toBe(true);
  expect(['K1A 0B1', 'K1A 0B'].map((code) => isCompletePostalCode(code, canada))).toEqual([true, false]);
});

it.each([
  ['UK', 'SW1A 1AA'],
  ['ZA', '8001'],
  ['PH', '1000'],
  ['IE', 'A65 F4E2'],
  ['PT', '1000-205'],
])('in %s the postal code %s can be typed and is complete', (country, code) => {
  const rule = postalCodeRule(country, '5');
  for (let end = 1; end <= code.length; end += 1)
    expect(takesPostalCode(code.slice(0, end), code.slice(0, end - 1), rule)).toBe(true);
  expect([code, ' '].map((text) => isCompletePostalCode(text, rule))).toEqual([true, false]);
  expect(takesPostalCode(`${code}#`, code, rule)).toBe(false);
});

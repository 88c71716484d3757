import { expect, test } from 'vitest';
import { applyMask, type Mask, phoneMask } from './mask';

const price: Mask = { prefix: '$ ', delimiter: ',' };

test.each<[string, string, Mask | undefined, string, string]>([
  ['ten digits', '5551234567', phoneMask, '(555) 123-4567', '5551234567'],
  ['its own result', '(555) 123-4567', phoneMask, '(555) 123-4567', '5551234567'],
  ['a number pasted in another form', '+555.123.4567 ext 9', phoneMask, '(555) 123-4567', '5551234567'],
  ['deleting back over the punctuation', '(555) ', phoneMask, '(555', '555'],
  ['nothing typed', '(', phoneMask, '', ''],
  ['a price', '450000', price, '$ 450,000', '450000'],
  ['a price while it is typed', '$ 450,0001', price, '$ 4,500,001', '4500001'],
  ['a pasted price with cents', '$412,500.00', price, '$ 412,500', '412500'],
  ['a price with the last digit deleted', '$ ', price, '', ''],
  ['leading zeros', '007', price, '$ 7', '7'],
  ['no mask', 'AB1 2CD', undefined, 'AB1 2CD', 'AB1 2CD'],
])('%s', (_, text, mask, masked, raw) => {
  expect(applyMask(text, mask)).toEqual({ masked, raw });
});

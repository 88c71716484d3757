import { expect, it } from 'vitest';
import { dialledPhone, shownPhone } from './phones';

it.each([
  ['5551234567', '(555) 123-4567', '5551234567'],
  ['15551234567', '+1 (555) 123-4567', '15551234567'],
  ['+1 555 123 4567', '+1 (555) 123-4567', '+15551234567'],
  // ten digits, too, but of Belgium
  ['+32 2 123 45 67', '+32 2 123 45 67', '+3221234567'],
  ['555-1234', '555-1234', '5551234'],
])('%s', (kept, shown, dialled) => {
  expect([shownPhone(kept), dialledPhone(kept)]).toEqual([shown, dialled]);
});

import { afterEach, expect, it } from 'vitest';
import { keyValue } from '@/platform/keyValue';
import { dayjs } from './dates';
import * as format from './formatters';
import { readPrice, removeSpecialCharacterAndGetNumber } from './numbers';

afterEach(() => keyValue.clear());

it('writes amounts', async () => {
  for (const [amount, decimals, text] of [
    [1234567.891, 2, '1,234,567.89'],
    [1234567.891, undefined, '1,234,567.89'],
    ['1250', 0, '1,250'],
    [1.005, 2, '1.01'],
    [-1234.5, 2, '-1,234.50'],
    [0.123456, 5, '0.12346'],
    ['0.00', 2, '0.00'],
    [0, 2, ''],
    [null, 2, ''],
    ['.', 2, ''],
  ] as const)
    expect(format.currencyFormatter(amount, decimals), `${amount}`).toBe(text);
  expect(format.numericFormatter('12,500')).toBe('12,500');
});

it('reads typed numbers', () => {
  for (const [text, price, digits] of [
    ['$450,000.00', 450000, 45000000],
    ['1,500.5', 1501, 15005],
    ['2,450', 2450, 2450],
    ['$', null, Number.NaN],
    ['', null, null],
    [undefined, null, null],
  ] as const) {
    expect(readPrice(text), `${text}`).toBe(price);
    expect(removeSpecialCharacterAndGetNumber(text), `${text}`).toBe(digits);
  }
});

it('writes addresses, phone numbers and names', () => {
  expect(format.formatAddress('1 Main St', '', 'Salem', '0451', 'Ohio')).toBe('1 Main St, Salem, Ohio 0451');
  expect(format.formatAddress(null, undefined, '', '0451')).toBe('0451');
  expect(format.formatAddress()).toBe('');
  for (const [phone, text] of [
    ['555.123.4567', '(555) 123-4567'],
    [15551234567, '+1 (555) 123-4567'],
    ['12345', '12345'],
    [undefined, undefined],
  ] as const)
    expect(format.getFormattedUsPhoneNumber(phone)).toBe(text);
  expect(format.getInitials(' john smith ')).toBe('J. smith');
  expect(format.getInitials('cher')).toBe('C. ');
  expect([0, 1, 2].map((count) => format.renderQuantitativeLabel(count, 'Appointment'))).toEqual([
    '0 Appointments',
    '1 Appointment',
    '2 Appointments',
  ]);
});

it('writes times', () => {
  const noon = dayjs('2024-05-01 12:00');
  expect([format.getStartOfDay(noon), format.getEndOfDay(noon)]).toEqual([
    '2024-05-01 00:00:00',
    '2024-05-01 23:59:59',
  ]);
  expect(format.getFormattedMoment(undefined)).toBeNull();
  expect(format.secondsToHms('3725')).toEqual(['01', '02', '05']);
  expect(format.secondsToHms(360000)).toEqual(['00', '00', '00']);
});

it.each([
  [-1234.5, '$', '-$1,234.50'],
  ['-5', '€', '-€5.00'],
  [-0.004, '$', '-$0.00'],
  [1234567.891, '$', '$1,234,567.89'],
  [0.125, '', '0.13'],
  [null, '$', '$0.00'],
])('%j with "%s" is %s', (amount, label, text) => {
  expect(format.showNegativePriceFormat(amount, label)).toBe(text);
});

it('writes a short price with its cents, or with none', () => {
  expect([649.5, '1234.56', 425, 425.001, undefined].map((amount) => format.shortPrice(amount, '$'))).toEqual(
    [...['$649.50', '$1234.56', '$425', '$425', '$0']],
  );
});

import { expect, it } from 'vitest';
import { generatePHPDateToMoment, LAST_SYNC_DATE_FORMAT, LONG_DATE_FORMAT } from './dateFormats';
import { dayjs } from './dates';

it('writes every letter that a pattern may hold', () => {
  const afternoon = dayjs('2024-02-03 14:05:09.007');
  const offset = /[+-]\d\d:\d\d$/.exec(afternoon.format())?.[0];
  for (const [pattern, text] of Object.entries({
    'YYYY YY': '2024 24',
    'MMMM MMM MM M': 'February Feb 02 2',
    'DD D Do DDD': '03 3 3rd 34',
    'dddd ddd E e': 'Saturday Sat 6 6',
    'HH H hh h': '14 14 02 2',
    'mm ss SSS': '05 09 007',
    'A a': 'PM pm',
    W: '5',
    X: String(afternoon.unix()),
    'HH:mm zz': '14:05 ',
    'YYYY-MM-DDTHH:mm:ssZ': `2024-02-03T14:05:09${offset}`,
    [LAST_SYNC_DATE_FORMAT]: 'Sat, Feb 3rd 2:05 PM',
    'MMM, DD YYYY, hh:mma': 'Feb, 03 2024, 02:05pm',
  }))
    expect(afternoon.format(pattern), pattern).toBe(text);
  expect(dayjs('2024-12-31 23:30').format('DDD')).toBe('366');
});

it('reads a date by its pattern', () => {
  for (const [text, pattern, moment] of [
    ['2024-05-01 02:30 PM', 'YYYY-MM-DD HH:mm A', '2024-05-01 14:30:00'],
    ['2024-05-01 14:30 PM', 'YYYY-MM-DD HH:mm A', '2024-05-01 14:30:00'],
    ['2024-05-01 12:00 AM', 'YYYY-MM-DD HH:mm A', '2024-05-01 00:00:00'],
    ['05/01/2024', LONG_DATE_FORMAT, '2024-05-01 00:00:00'],
    ['May 1st, 2024 3:05 pm', 'MMMM Do, YYYY h:mm a', '2024-05-01 15:05:00'],
  ] as const)
    expect(dayjs(text, pattern).format('YYYY-MM-DD HH:mm:ss'), text).toBe(moment);
});

it("turns a company's format into a pattern", () => {
  for (const [format, pattern] of Object.entries({
    '': '',
    'm/d/Y': 'MM/DD/YYYY',
    'Y-m-d H:i:s': 'YYYY-MM-DD HH:mm:ss',
    'g:i A': 'h:mm A',
    'D, jS F y': 'ddd, Do MMMM YY',
    'l n.M G:h T': 'dddd M.MMM H:hh ',
    'N w z W o u e U a': 'E e DDD W YYYY SSS zz X a',
  }))
    expect(generatePHPDateToMoment(format), format).toBe(pattern);
});

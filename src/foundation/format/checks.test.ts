import { expect, it } from 'vitest';
import * as checks from './checks';

const accepted = (check: (text: string) => boolean, texts: string[]) => texts.filter(check);

it('tells e-mail addresses', () => {
  const long = 'a'.repeat(63);
  const good = ["o'hara+x@mail.example.com", `${long}a@example.com`, `a@${long}.com`, 'a@example.xn--p1ai'];
  expect(accepted(checks.isValidEmail, good)).toEqual(good);
  const tooLong = `a@${`${long}.`.repeat(4)}com`;
  expect(
    accepted(checks.isValidEmail, [
      '',
      'a',
      '@example.com',
      'a@example',
      'a@example.c',
      ' a@example.com',
      'a b@example.com',
      'a@b@example.com',
      '.a@example.com',
      'a@-x.com',
      'a@x..com',
      `${long}aa@example.com`,
      `a@${long}a.com`,
      tooLong,
    ]),
  ).toEqual([]);
});

it('tells web addresses, also of long words in no time', () => {
  const good = [
    'example.com',
    'HTTPS://my-site.example.com:8080/a/b%20c.html?x=1&y=2#top',
    '10.0.0.1/',
    'http://a.io',
  ];
  expect(accepted(checks.isValidURLReg, good)).toEqual(good);
  expect(
    accepted(checks.isValidURLReg, [
      '',
      'a'.repeat(50),
      `${'a'.repeat(5000)}!`,
      '-a.com',
      'a.c',
      'ftp://a.com',
      'a b.com',
    ]),
  ).toEqual([]);
  expect(accepted(checks.isValidUrl, ['https://example.com', 'example.com', ''])).toEqual([
    'https://example.com',
  ]);
});

it('tells UUIDs and tags', () => {
  expect(checks.checkIfValidUUID('0F9619FF-8B86-d011-b42d-00cf4fc964ff')).toBe(true);
  expect(checks.checkIfValidUUID('0f9619ff8b86d011b42d00cf4fc964ff')).toBe(false);
  const tags = ['a <b>c</b>', '</p>', '<BR\n/>'];
  expect(accepted(checks.isHTML, [...tags, '3 < 4 > 2', '<3>', 'a <b'])).toEqual(tags);
});

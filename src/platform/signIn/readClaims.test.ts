import { expect, it } from 'vitest';
import { readClaims } from './readClaims';

it('reads the claims of an identity token and refuses anything else', () => {
  const payload = Buffer.from(JSON.stringify({ email: 'zoë?>@example.com' })).toString('base64url');
  expect(readClaims(`e30.${payload}.c2ln`)).toEqual({ email: 'zoë?>@example.com' });
  for (const broken of ['', 'e30', `e30.${payload}`, 'e30.bm90IGpzb24.c2ln', 'e30.MQ.c2ln'])
    expect(() => readClaims(broken), broken).toThrow();
});

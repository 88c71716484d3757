import { expect, test } from 'vitest';
import { keyValue, privateKeyValue } from '../keyValue';
import { credentials } from '.';

test('an entry is kept sealed, survives the removal of all other texts, and can be removed', async () => {
  await credentials.set('login', 'ann@example.org', 'pass"word');
  await credentials.set('other', 'bob', 'x');
  await keyValue.clear();
  expect(await credentials.get('login')).toEqual({ account: 'ann@example.org', secret: 'pass"word' });
  expect(await privateKeyValue('credentials').get('login')).not.toMatch(/ann|pass/);
  await credentials.remove('login');
  expect([await credentials.get('login'), (await credentials.get('other'))?.account]).toEqual([null, 'bob']);
});

test('an entry sealed with the key of another phone counts as missing', async () => {
  await privateKeyValue('credentials').set('foreign', btoa('x'.repeat(60)));
  expect(await credentials.get('foreign')).toBeNull();
});

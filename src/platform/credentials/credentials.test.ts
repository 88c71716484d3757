import { expect, test, vi } from 'vitest';
import { keyValue, privateKeyValue } from '../keyValue';
import { vault } from '../vault';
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

test('an entry does not count as missing while the key can not be read', async () => {
  await credentials.set('login', 'ann', 'x');
  vi.spyOn(vault, 'open').mockRejectedValueOnce(new Error('The keychain is locked'));
  await expect(credentials.get('login')).rejects.toThrow('locked');
  expect(await credentials.get('login')).toMatchObject({ account: 'ann' });
});

test('an entry sealed with the key of another phone counts as missing', async () => {
  await privateKeyValue('credentials').set('foreign', btoa('x'.repeat(60)));
  expect(await credentials.get('foreign')).toBeNull();
});

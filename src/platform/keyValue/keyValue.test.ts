import { expect, test } from 'vitest';
import { keyValue, privateKeyValue } from '.';

test('operations take effect in the order in which they were asked for', async () => {
  void keyValue.set('a', 'one');
  void keyValue.set('b', '');
  void keyValue.set('a', 'two');
  expect(await Promise.all([keyValue.get('a'), keyValue.get('b'), keyValue.get('c')])).toEqual([
    'two',
    '',
    null,
  ]);
  void keyValue.remove(['a', 'c']);
  expect(await keyValue.keys()).toEqual(['b']);
});

test("clearing leaves the other ports' own data alone", async () => {
  const own = privateKeyValue('own');
  await own.set('entry', 'kept');
  await keyValue.clear();
  expect([await keyValue.keys(), await own.get('entry')]).toEqual([[], 'kept']);
});

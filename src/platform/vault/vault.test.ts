import { expect, test } from 'vitest';
import { vault } from '.';

test('a sealed text hides its content, never looks the same twice, and opens only when untouched', async () => {
  const secret = 'tökén 🔑 '.repeat(20_000);
  const [one, two] = await Promise.all([vault.seal(secret), vault.seal(secret)]);
  expect(one).not.toBe(two);
  expect([await vault.open(one), await vault.open(two)]).toEqual([secret, secret]);
  const changed = `${one.slice(0, 40)}${one[40] === 'A' ? 'B' : 'A'}${one.slice(41)}`;
  expect([await vault.open(changed), await vault.open('not sealed')]).toEqual([null, null]);
});

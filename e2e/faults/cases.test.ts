import { expect, test } from 'vitest';
import { CASES } from './cases';
import { play } from './play';

test.each(CASES)('once $name', async ({ seed, steps }) => {
  const { complaints, lines } = await play(seed, steps);
  expect(complaints, lines.join('\n')).toEqual([]);
});

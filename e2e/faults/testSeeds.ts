import { expect, test } from 'vitest';
import { play, shrink } from './play';
import { stepsOf } from './steps';

/** "1-50", or what the environment names. */
const [first = 1, last = 50] = (process.env.SEEDS ?? '').split('-').filter(Boolean).map(Number);
const PARTS = 4;

/** A quarter of the seeds: each test file has a processor of its own. */
export function testSeeds(part: number): void {
  const all = Array.from({ length: last - first + 1 }, (_, place) => first + place);
  const seeds = all.filter((seed) => seed % PARTS === part - 1);
  if (seeds.length === 0) test.skip('no seed of this part');
  test.each(seeds)('seed %i', async (seed) => {
    const steps = stepsOf(seed);
    if ((await play(seed, steps)).complaints.length === 0) return;
    const fewer = await shrink(seed, steps);
    const { complaints, lines } = await play(seed, fewer);
    expect.fail(
      [
        ...complaints,
        '',
        ...lines,
        '',
        'To be kept in cases.ts:',
        JSON.stringify({ seed, steps: fewer }),
      ].join('\n'),
    );
  });
}

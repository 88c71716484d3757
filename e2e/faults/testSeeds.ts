/*
 * Registers tests that play a game and fail on its complaints, either for kept cases with fixed
 * steps or for seeds whose steps the game draws. A failing seed is shrunk to fewer steps and
 * played again for the report.
 */
import { expect, test } from 'vitest';
import type { Case } from './cases';
import { play, shrink } from './play';
import type { Game } from './stage';

const PARTS = 4;

export function testCases(game: Game, cases: readonly Case[]): void {
  test.each(cases)('once $name', async ({ seed, steps }) => {
    const { complaints, lines } = await play(game, seed, steps);
    expect(complaints, lines.join('\n')).toEqual([]);
  });
}

/** A quarter of the first `usual` seeds, or of those that `SEEDS` names: each test file has a processor of its own. */
export function testSeeds(game: Game, part: number, usual = 50): void {
  // "7" gives seed 7 alone, "10-20" gives 10 to 20, and without SEEDS it is 1 to `usual`.
  const [first = 1, last = process.env.SEEDS ? first : usual] = (process.env.SEEDS ?? '')
    .split('-')
    .filter(Boolean)
    .map(Number);
  const all = Array.from({ length: last - first + 1 }, (_, index) => first + index);
  const seeds = all.filter((seed) => seed % PARTS === part - 1);
  // Vitest fails a file that has no tests, which a short range like "7" would cause in three
  // parts.
  if (seeds.length === 0) test.skip('no seed of this part');
  test.each(seeds)('seed %i', async (seed) => {
    const steps = game.stepsOf(seed);
    const first = await play(game, seed, steps);
    if (first.complaints.length === 0) return;
    const fewer = await shrink(game, seed, steps);
    const again = await play(game, seed, fewer);
    // If the shorter list passes, the report shows the first run's complaints instead.
    const isRare = again.complaints.length === 0;
    const { complaints, lines } = isRare ? first : again;
    expect.fail(
      [
        ...complaints,
        ...(isRare ? ['The same steps have passed since: it depends on the time.'] : []),
        '',
        ...lines,
        '',
        'To be kept in cases.ts:',
        JSON.stringify({ seed, steps: fewer }),
      ].join('\n'),
    );
  });
}

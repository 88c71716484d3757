import { appendFileSync, readdirSync } from 'node:fs';
import { expect, test } from 'vitest';
import { figuresOf, lineOf, measure } from './figure';

const { BENCH_RESULTS: results, BENCH_WANTED: wanted = '' } = process.env;

/**
 * `npm run bench` runs this test. BENCH_WANTED holds the word that picks the figures, BENCH_RESULTS the file for the
 * results.
 */
test.runIf(results)(
  'figures in Node',
  async () => {
    // the second folder's figures need the local services, which no browser can hold
    const files = [
      ...readdirSync(`${import.meta.dirname}/figures`).map((name) => import(`./figures/${name}`)),
      ...readdirSync(`${import.meta.dirname}/servicesFigures`).map(
        (name) => import(`./servicesFigures/${name}`),
      ),
    ];
    for (const figure of (await Promise.all(files)).flatMap((file) => figuresOf(file, wanted))) {
      const measured = await measure(figure);
      process.stdout.write(lineOf('Node', measured));
      appendFileSync(results ?? '', `${JSON.stringify(measured)}\n`);
      expect(measured.ms).toBeGreaterThan(0);
    }
  },
  3_600_000,
);

import { expect, test } from 'vitest';
import { homeOutcome } from './homeOutcome';

test.each([
  ['none', 1, 'empty'],
  ['failed', 0, 'empty'],
  ['failed', 1, 'failed'],
  ['offline', undefined, 'empty'],
  ['offline', 1, 'needsConnection'],
] as const)('%s with create_rw %s: %s', (found, create_rw, outcome) => {
  expect(homeOutcome(found, create_rw)).toBe(outcome);
});

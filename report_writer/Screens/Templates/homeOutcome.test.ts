/*
 * Pins the outcomes without a loaded report: a failed or skipped request counts as empty only
 * while none is known.
 */
import { expect, test } from 'vitest';
import { homeOutcome } from './homeOutcome';

test.each([
  ['none', true, 'empty'],
  ['failed', false, 'empty'],
  ['failed', true, 'failed'],
  ['offline', false, 'empty'],
  ['offline', true, 'needsConnection'],
] as const)('%s, a report is known %s: %s', (found, isKnown, outcome) => {
  expect(homeOutcome(found, isKnown)).toBe(outcome);
});

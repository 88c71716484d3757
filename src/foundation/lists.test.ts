import { expect, test } from 'vitest';
import { asRecords } from './lists';

test('an answer counts as records only when each of them is there', () => {
  expect(asRecords([{ id: 1 }])).toEqual([{ id: 1 }]);
  for (const answer of [[{ id: 1 }, null], null, '<html>']) expect(() => asRecords(answer)).toThrow();
});

/*
 * Checks the ranking, the renumbering and the reuse of nodes, by uuid and by another key.
 */
import { expect, test } from 'vitest';
import { inOrder } from './inOrder';

test('the kept order first, then what came meanwhile, then the deleted; nothing is lost', () => {
  const nodes = [
    { uuid: 'A', order: 0 },
    { uuid: 'D', order: 1, is_deleted: 1 },
    { uuid: 'B', order: 2, answer: 'pulled meanwhile' },
    { uuid: 'E', order: 3 },
    { uuid: 'C', order: 4 },
  ];
  // 'gone' matches no node and is passed over. D is deleted, so it goes last although its key is
  // listed.
  const ordered = inOrder(nodes, ['B', 'gone', 'D', 'C', 'A'], 0);
  expect(ordered.map(({ uuid, order }) => uuid + order)).toEqual(['B0', 'C1', 'A2', 'E3', 'D4']);
  expect(ordered[0]?.answer).toBe('pulled meanwhile');
  // E lands on its old number 3 and stays the same object.
  expect(ordered[3]).toBe(nodes[3]);
});

test('other keys and another first number', () => {
  const flags = [
    { guid: 'red', order: 1 },
    { guid: 'blue', order: 2 },
  ];
  expect(inOrder(flags, ['blue', 'red'], 1, ({ guid }) => guid)).toEqual([
    { guid: 'blue', order: 1 },
    { guid: 'red', order: 2 },
  ]);
});

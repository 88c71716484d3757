import { expect, it } from 'vitest';
import { filterByName, sortUsers } from './filterByName';

const people = [
  { first: 'joanna', last: 'Reed' },
  { first: 'Mark', last: 'Hannigan' },
  { first: 'Ann', last: null },
  { first: null, last: 'Moss' },
  { first: 'Siobhán', last: 'Núñez' },
];
const names = (found: readonly { first: string | null; last: string | null }[]) =>
  found.map(({ first, last }) => first ?? last);

it.each([
  ['an', ['joanna', 'Mark', 'Ann', 'Moss', 'Siobhán']],
  ['ANN', ['joanna', 'Mark', 'Ann']],
  ['moss', ['Moss']],
  ['Mark Hann', ['Mark']],
  ['ann ', ['joanna', 'Mark', 'Ann']],
  ['siobhan nun', ['Siobhán']],
  ['nobody', []],
])('"%s" finds %j', (text, expected) => {
  expect(names(filterByName(people, text))).toEqual(expected);
});

it('sorts by first name and leaves a list of the store alone', () => {
  expect(names(sortUsers(Object.freeze(people)))).toEqual(['Moss', 'Ann', 'Mark', 'Siobhán', 'joanna']);
});

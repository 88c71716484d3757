import { expect, it } from 'vitest';
import { hasPrivilege, opensCompanyPages } from './privileges';

it.each([
  [1, true, true],
  ['1', false, true],
  [true, false, true],
  [2, false, true],
  [0, false, false],
  ['0', false, false],
  ['yes', false, false],
  [undefined, false, false],
])('a flag of %j grants a privilege: %s, and opens the company pages: %s', (flag, grants, opens) => {
  expect(hasPrivilege({ EDIT_INSPECTIONS: flag as number }, 'EDIT_INSPECTIONS')).toBe(grants);
  expect(opensCompanyPages(flag)).toBe(opens);
});

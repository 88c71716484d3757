import { expect, test } from 'vitest';
import { fileAddress, inTodaysFolder, plainPath } from './paths';

test.each([
  ['/documents/7/a b.jpg', '/documents/7/a b.jpg'],
  ['file:///documents/7/a%20b.jpg', '/documents/7/a b.jpg'],
  ['file:/documents/7/a%2520b.jpg', '/documents/7/a b.jpg'],
  ['file:///documents//./Zo%C3%AB 100%.jpg', '/documents/Zoë 100%.jpg'],
  [fileAddress('/documents/50% #1?.jpg'), '/documents/50% #1?.jpg'],
])('%s means %s', (given, path) => {
  expect(plainPath(given)).toBe(path);
});

test.each(['/downloads/../documents/x', 'file:///downloads/%2E%2e%2Foffice.db', '/a%00b'])(
  '%s is refused',
  (given) => {
    expect(() => plainPath(given)).toThrow();
  },
);

test('a path from before an update of the app leads to the same file', () => {
  const documents = '/var/mobile/Containers/Data/Application/NEW-1/Documents';
  expect(
    inTodaysFolder('/private/var/mobile/Containers/Data/Application/OLD-9/Documents/7/a.jpg', documents),
  ).toBe(`${documents}/7/a.jpg`);
  expect(inTodaysFolder('/data/user/0/app/files/a.jpg', '/data/user/0/app/files')).toBe(
    '/data/user/0/app/files/a.jpg',
  );
});

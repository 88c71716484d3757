/*
 * Checks each validator against texts it must accept and texts it must reject.
 */
import { expect, test } from 'vitest';
import { IsValidEmail, IsValidNumber, IsYouTubeUrl, isURL } from './validators';

test.each([
  { check: IsValidEmail, yes: ['.a@b.co', '"a b"@[1.2.3.4]'], no: ['a b@c.de', 'a@b.c', 'a@b.c0m'] },
  { check: IsValidNumber, yes: ['3035550142'], no: ['303-555-0142', '30355501421'] },
  { check: IsYouTubeUrl, yes: ['youtu.be/abcdefghijk?t=1'], no: ['youtu.be/abcdefghij'] },
  { check: isURL, yes: ['roof', 'HTTP://example.org', 'http://a b'], no: ['https://example.org:80/a?b=1#c'] },
])('$check.name', ({ check, yes, no }) => {
  // The accepted texts come first, so one wrongly refused or one wrongly let through both break
  // the equality.
  expect([...yes, ...no].filter((text) => check(text))).toEqual(yes);
});

/*
 * Checks which text stands for a comment: its prompt or title first, then the body flattened to
 * one line, and "Untitled" when the body holds nothing but blanks.
 */
import { expect, test } from 'vitest';
import { commentText } from './commentText';

test.each([
  [{ prompt: 'Leak', recommendation: '<p>Mend it</p>', is_mannual_prompt: 0 }, 'Leak'],
  [{ title: 'Rot' }, 'Rot'],
  [{ prompt: '', recommendation: '<p>Mend&nbsp;it</p><p>soon</p>' }, 'Mend it soon'],
  [{ recommendation: '<p>&nbsp;</p>' }, 'Untitled'],
])('%o reads "%s"', (fields, text) => {
  expect(commentText({ uuid: 'k', ...fields })).toBe(text);
});

/*
 * Runs the placeholder code on short stored texts and compares the exact results. Reading comes
 * first: findFields turns a text into fields, and displayLines and plainText build on it. Writing
 * follows, where setTextBoxes finds a box by its id and nth and rebuilds only that placeholder.
 * The last test merges dropdown entries from three states: opened, edited and newest.
 */
import { expect, test } from 'vitest';
import { NO_SELECTION, withChangedDropdowns, withOptions, withSelection } from './dropdowns';
import { findFields } from './markup';
import { displayLines, plainText, setTextBoxes } from './storedText';

// In the third row the semicolon of the character reference also ends the pair, because "label:"
// follows directly, so the reference stays undecoded. In the first row a second semicolon ends the
// pair, and both quotes are decoded.
test.each([
  ['[textbox id:a;value:12&quot; x 8&quot;;label:]', 'a', '12" x 8"'],
  ['[textbox id:a; value:AT&T;label:]', 'a', 'AT&T'],
  ['[textbox id:a;value:R&amp;label:]', 'a', 'R&amp'],
  ['[textbox id:a;value: 10:30 ;other:x]', 'a', '10:30'],
  ['[textbox id:a;value:<b>old</b>]', 'a', '<b>old</b>'],
  ['[textbox 0f-1]', '0f-1', ''],
  ['[textbox value:5]', '', '5'],
])('reads %s', (text, id, value) => {
  expect(findFields(`<p>${text}</p>`)).toMatchObject([{ kind: 'textbox', id, value }]);
});

test('a bracket in a tag, a comment or a style is no field', () => {
  const text = `<img alt="a > [dropdown a]"><!-- [dropdown b] --><style>[dropdown c]{}</style>1 < [dropdown d]`;
  expect(findFields(text).map(({ id }) => id)).toEqual(['d']);
});

test('shows a line for each block, with brackets that are no field as text', () => {
  const text =
    '<p>It leaks.</p><p>Call&nbsp;Â[dropdown a] &amp; <b>[see photo 3]</b><br>[textbox value:x]</p>';
  expect(displayLines(text)).toMatchObject([
    ['It leaks.'],
    ['Call ', { kind: 'dropdown', id: 'a' }, ' & [see photo 3]'],
    [{ kind: 'textbox', value: 'x' }],
  ]);
  expect(plainText('<p><br></p>')).toBe('');
});

test('writes one box among equals, as typed, and leaves the rest as it was', () => {
  const twin = '[textbox id:a; value:1&quot;; size:3]';
  // The semicolon and the bracket are dropped because a placeholder can't escape them. Pairs other
  // than the four known ones, here size:3, move to the end.
  expect(setTextBoxes(`${twin}&nbsp;${twin}`, [{ id: 'a', nth: 1, value: ' AT&T <b>;] ' }])).toBe(
    `${twin}&nbsp;[textbox id:a;value:AT&T < b>;label:;class:narrative-input;size:3]`,
  );
  // The stored value decodes to the same text, so the box is not rewritten and keeps its old
  // spelling.
  expect(setTextBoxes(twin, [{ id: 'a', nth: 0, value: '1"' }])).toBe(twin);
});

test('the first write gives a box its id', () => {
  const text = setTextBoxes('[textbox bare] [textbox value:] [textbox label:L]', [
    { id: 'bare', nth: 0, value: '1' },
    { id: '', nth: 0, value: '2' },
    { id: '', nth: 1, value: '3' },
  ]);
  // Fields are numbered before any is replaced, so the second box without an id is still nth 1
  // after the first has got its uuid of 36 characters.
  expect(findFields(text).map(({ id, value }) => [id.length, value])).toEqual([
    [4, '1'],
    [36, '2'],
    [36, '3'],
  ]);
});

test('a save writes only what the user changed in the dropdowns', () => {
  const entry = (id: string) => ({ dropdown_uuid: id, selected_value: 'C', dropdowns_values: ['A', 'C'] });
  const opened = [entry('a'), entry('b')];
  const newest = withOptions(withSelection(opened, 'a', 'A'), 'b', ['A', 'Z'], NO_SELECTION);
  expect(newest[1]?.selected_value).toBe(NO_SELECTION);
  expect(withChangedDropdowns(newest, opened, opened)).toBe(newest);

  const edited = withSelection(withSelection(opened, 'b', 'A'), 'new', 'typed');
  // The user left "a" at C, so the newest A stays; "b" takes the user's A but keeps the newest
  // options.
  expect(withChangedDropdowns(newest, opened, edited)).toEqual([
    { dropdown_uuid: 'a', selected_value: 'A', dropdowns_values: ['A', 'C'] },
    { dropdown_uuid: 'b', selected_value: 'A', dropdowns_values: ['A', 'Z'] },
    { dropdown_uuid: 'new', selected_value: 'typed', dropdowns_values: [] },
  ]);
});

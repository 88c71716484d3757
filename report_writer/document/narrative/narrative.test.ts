/*
 * Checks how narrative comments are split, ordered, taken from the library, filled in and saved.
 * Most tests pass a change to `edited`, which applies it to a small report, stamps the result and
 * hands back the visible order and a lookup by uuid. Expectations therefore cover the change
 * together with its stamping. Several changes that build on each other are joined with `inTurn`,
 * so a later one sees what an earlier one left.
 */
import { expect, test } from 'vitest';
import {
  category,
  comment,
  control,
  line,
  OLD_STAMP,
  photo,
  reportOf,
  template,
} from '../../../tests/support/sampleReport';
import { type Change, changeComment, inTurn } from '../change';
import { findComment } from '../find';
import { withSelection } from '../inlineFields/dropdowns';
import { deleteMedia, placeMedia } from '../media/items';
import { stampEdit } from '../stampEdit';
import { addSeconds } from '../stamps';
import type { LineComment, NarrativeComment } from '../types';
import {
  changeCommentVisibility,
  changeDropdowns,
  fillTextBox,
  orderComments,
  removeComment,
  shownComments,
  takeFromLibrary,
} from './changes';
import { formOf, saveCommentForm } from './form';
import { addToReport } from './selecting';
import { splitAtFields, withDropdowns } from './texts';

const NOW = '2026-03-01 10:00:00';
const LINE = { template: 'Story', category: 'Outside', line: 'Deck' };
const at = (uuid: string) => ({ ...LINE, comment: uuid });
/**
 * A dropdown in which nothing is chosen yet.
 */
const entry = (id: string) => ({ dropdown_uuid: id, selected_value: null, dropdowns_values: ['x', 'y'] });

/**
 * Runs one change on a report with a single line. `stampEdit` needs the report from before as
 * well, since it stamps by comparing the two.
 */
function edited(comments: LineComment[], change: Change) {
  const before = reportOf([
    template('Story', [category('Outside', [line('Deck', { comments })])], { is_narrative_template: 1 }),
  ]);
  const { report } = stampEdit(before, change(before), NOW);
  // Compared by reference: true only when neither the change nor the stamping made a new report.
  return {
    isSame: report === before,
    shown: shownComments(report, LINE),
    get: (uuid: string) => findComment(report, at(uuid)),
  };
}

test('splits a text at its fields, with a line for each block', () => {
  // The end of a paragraph becomes a line break and `&amp;` is decoded. `[see photo 3]` has
  // brackets but is no field, so it stays in the lead. A field with nothing behind it gets an
  // empty text, and the space before "ft" is dropped.
  expect(
    splitAtFields('<p>It leaks.</p><p>Call A&amp;B [see photo 3] [dropdown a]</p>[textbox id:b;value:1] ft'),
  ).toMatchObject({
    lead: 'It leaks.\nCall A&B [see photo 3]',
    rest: [
      { field: { id: 'a' }, text: '' },
      { field: { value: '1' }, text: 'ft' },
    ],
  });
});

test('a move stamps the renumbered comments, so that the service takes it, but spares what a colleague enters', () => {
  const comments = [comment('gone', { is_deleted: 1 }), comment('a'), comment('b')];
  const { shown, get } = edited(comments, orderComments(LINE, ['b', 'a']));
  expect(shown).toEqual(['b', 'a']);
  // One second after the old stamp, not `NOW`: the move is then newer than the service's copy, yet
  // older than a text that a colleague enters later.
  expect(get('b')).toMatchObject({ order: 1, updated_at: addSeconds(OLD_STAMP, 1) });
  // Removed comments are numbered after the visible ones: b is 1, a is 2 and this one 3.
  expect(get('gone')?.order).toBe(3);
});

test('the library adds in the order of choosing, revives in place and leaves a live comment alone', () => {
  const media = [control('Media', { data: [photo('p')] })];
  // The removal runs first, so that the library finds a deleted comment whose photo is deleted
  // too.
  const { shown, get } = edited(
    [
      comment('live', { order: 1, title: 'mine', is_selected: 1 }),
      comment('removed', { order: 9, comment: 'old', comment_input_controls: media }),
      comment('last', { order: 3 }),
    ],
    inTurn(
      removeComment(at('removed')),
      takeFromLibrary(
        LINE,
        ['b', 'removed', 'live', 'a'].map((uuid) => ({ uuid, title: uuid, comment_text: 'new' })),
      ),
    ),
  );
  // The new b and a have no `order`, which counts as 1, and they stand first in the list. Reviving
  // sets 9 to 1, so "removed" ties with "live" and stays behind it, ahead of "last" with 3.
  expect(shown).toEqual(['b', 'a', 'live', 'removed', 'last']);
  expect(get('live')?.title).toBe('mine');
  // The entry brings only `comment_text`, but the new words must also replace the old ones in
  // `comment`. The photo stays deleted, because reviving a comment does not revive its media.
  expect(get('removed')).toMatchObject({
    is_selected: 1,
    comment: 'new',
    comment_input_controls: [{ data: [{ is_deleted: 1 }] }],
  });
});

test('the library puts a preset comment into the report as it stands, with what was picked for it', () => {
  const preset = comment('c', { comment_text: 'My own words', comment_dropdowns: [entry('a'), entry('b')] });
  // Generic because `takeFromLibrary` lays it over library entries and over comments of the line
  // alike.
  const fill = <Comment extends NarrativeComment>(old: Comment) =>
    withDropdowns(old, 'comment', (list) => withSelection(list, 'a', 'x'));
  // The entry's own text and empty dropdowns must not win: `fill` is applied to the comment on the
  // line, where dropdown a exists.
  const { shown, get } = edited(
    [comment('first'), preset],
    takeFromLibrary(LINE, [{ uuid: 'c', comment_text: 'From the library', comment_dropdowns: [] }], fill),
  );
  // It enters the report without moving to the head, unlike a comment that is new to the line.
  expect(shown).toEqual(['first', 'c']);
  expect(get('c')).toMatchObject({
    is_selected: 1,
    comment_text: 'My own words',
    comment_dropdowns: [{ selected_value: 'x' }, { selected_value: null }],
  });
});

test('a text box changes alone, and in the text that readers prefer', () => {
  const summary = '[textbox id:a;value:1] [textbox id:a;value:2]';
  // Both boxes have the id a, so `nth`, counted from 0, picks the second. The stale
  // `summary_comment_text` must not be the source of the edit.
  const { get } = edited(
    [comment('c', { summary, summary_comment_text: 'stale' })],
    fillTextBox(at('c'), 'summary', { id: 'a', nth: 1, value: '3' }),
  );
  expect(get('c')?.summary).toMatch(/^\[textbox id:a;value:1\] \[textbox id:a;value:3;/);
  // Both fields have to end up with the same text, or readers of the two would see different
  // summaries.
  expect(get('c')?.summary_comment_text).toBe(get('c')?.summary);
});

// The last column says whether the change counts as using the comment. Saving an unchanged form
// does, while writing the value 1 over 1, deleting a photo or opening a card does not.
test.each<[string, Change, boolean]>([
  ['a choice', changeDropdowns(at('c'), 'comment', (list) => withSelection(list, 'a', 'x')), true],
  ['a text', fillTextBox(at('c'), 'comment', { id: 'b', nth: 0, value: '3' }), true],
  ['a photo', placeMedia({ type: 'comment', at: at('c') }, [photo('new')]), true],
  ['"Add to report"', addToReport(at('c')), true],
  ['SAVE', saveCommentForm(at('c'), formOf(), formOf()), true],
  ['an untouched text box', fillTextBox(at('c'), 'comment', { id: 'b', nth: 0, value: '1' }), false],
  ['a deleted photo', deleteMedia({ type: 'comment', at: at('c') }, ['p']), false],
  ['an opened card', changeCommentVisibility(at('c')), false],
])('%s puts a preset comment into the report: %s', (_, change, isSelected) => {
  const preset = comment('c', {
    comment_text: '[textbox id:b;value:1]',
    comment_input_controls: [control('Media', { data: [photo('p')] })],
  });
  expect(edited([preset], change).get('c')).toMatchObject(
    isSelected ? { is_selected: 1, is_selected_updated_at: expect.any(String) } : { is_selected: 0 },
  );
  // The cards are sorted by this stamp.
  const known = { is_selected: 1, is_selected_updated_at: OLD_STAMP } as const;
  // A comment already in the report keeps its first stamp, whichever change is made. A fresh one
  // would move its card while the user is working on it.
  expect(edited([{ ...preset, ...known }], change).get('c')).toMatchObject(known);
  // None of these changes may select a removed comment, not even the ones that select a preset.
  const removed = edited([{ ...preset, is_deleted: 1 }], change);
  expect(removed.get('c')?.is_selected).toBe(0);
});

test('the form writes only what the user changed, and brings back a comment that was removed meanwhile', () => {
  const stored = comment('c', {
    is_selected: 1,
    is_selected_updated_at: OLD_STAMP,
    title: 'Old ',
    comment_text: '<P>Old',
    comment_dropdowns: [entry('a'), entry('b')],
    summaries: [{ id: 1, name: 'Repair', color: 'red', include_in_summary: 1 }],
  });
  const opened = formOf(stored);
  // The title's trailing space and the unclosed tag must not count as edits, so opening and saving
  // leaves the very same report.
  expect(edited([stored], saveCommentForm(at('c'), opened, formOf(stored))).isSame).toBe(true);

  // "typed" is not among the values x and y, as a user may enter words of their own.
  const dropdowns = withSelection(opened.comment.dropdowns, 'a', 'typed');
  // The first two changes play the colleague, made after `opened` was read. The form still holds
  // the old text and no choice for b, and neither may overwrite what is newer.
  const { get } = edited(
    [stored],
    inTurn(
      changeComment(at('c'), (old) => ({ ...old, comment_text: 'Theirs' })),
      changeDropdowns(at('c'), 'comment', (list) => withSelection(list, 'b', 'y')),
      saveCommentForm(at('c'), opened, {
        ...opened,
        title: 'New',
        comment: { ...opened.comment, dropdowns },
      }),
    ),
  );
  // Dropdown a comes from the form and b from the colleague. The summaries keep
  // `include_in_summary`, which rewriting them would have dropped.
  expect(get('c')).toMatchObject({
    title: 'New',
    comment_text: 'Theirs',
    comment_dropdowns: [{ selected_value: 'typed' }, { selected_value: 'y' }],
    summaries: stored.summaries,
  });

  const removed = { ...stored, is_deleted: 1 } as const;
  const retitled = saveCommentForm(at('c'), opened, { ...opened, title: 'New' });
  // The new title is what brings it back; the same save without a change would leave it removed.
  expect(edited([removed], retitled).get('c')).toMatchObject({ title: 'New', is_deleted: 0, is_selected: 1 });
});

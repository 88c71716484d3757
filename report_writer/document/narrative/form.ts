/*
 * Turns a stored comment into the plain values of a form and turns those values back into
 * comments. `formOf` makes the snapshot, and a caller keeps one as `opened` while a second becomes
 * `edited`. `saveCommentForm` then compares the two and puts the difference on the comment as it
 * stands at that moment, while `newNarrativeComment` builds a whole comment from a single form.
 */
import { type Change, changeComment } from '../change';
import { isDeleted, type Place } from '../find';
import { withChangedDropdowns } from '../inlineFields/dropdowns';
import { sameValue } from '../sameValue';
import type { NarrativeComment, NarrativeDropdown, NarrativeSummary, NarrativeTag } from '../types';
import { chosenNow } from './changes';
import { selected } from './selecting';
import {
  BOTH_TEXTS,
  dropdownsOf,
  storedText,
  unwrapped,
  type WhichText,
  withDropdowns,
  withText,
} from './texts';

/** What the comment form holds. */
export interface CommentForm extends Record<WhichText, { text: string; dropdowns: NarrativeDropdown[] }> {
  title: string;
  tags: NarrativeTag[];
  summaries: NarrativeSummary[];
}

/**
 * Called without a comment it gives an empty form, because the missing texts, lists and title all
 * get defaults.
 */
export function formOf(comment: NarrativeComment = { uuid: '' }): CommentForm {
  const textOf = (which: WhichText) => ({
    text: storedText(comment, which),
    dropdowns: dropdownsOf(comment, which) ?? [],
  });
  return {
    title: comment.title ?? '',
    comment: textOf('comment'),
    summary: textOf('summary'),
    tags: unwrapped(comment.tags, 'tag'),
    summaries: unwrapped(comment.summaries, 'summary'),
  };
}

/** What keeps the form from being saved. */
export const missingIn = ({ title, comment, tags }: CommentForm) => ({
  tags: tags.length === 0,
  words: !title.trim() && !comment.text.trim(),
});

/**
 * Only these three fields survive, so further ones such as `include_in_summary` are lost. That is
 * why a save writes the lists only after a change.
 */
const savedTags = (form: CommentForm) => form.tags.map(({ color, id, name }) => ({ color, id, name }));
const savedRatings = (form: CommentForm) =>
  form.summaries.map(({ color, id, name }) => ({ color, definition: null, id, name }));

export const newNarrativeComment = (
  uuid: string,
  form: CommentForm,
  add_to_template: boolean,
): NarrativeComment => ({
  uuid,
  title: form.title.trim(),
  comment_text: form.comment.text,
  comment_dropdowns: form.comment.dropdowns,
  summary_comment_text: form.summary.text,
  summary_comment_dropdowns: form.summary.dropdowns,
  tags: savedTags(form),
  summaries: savedRatings(form),
  comment_input_controls: [],
  add_to_template,
  ...chosenNow(),
});

/** It has the placeholders but no options: the service makes its own copy from `add_to_template`. */
export const templateCopy = ({ add_to_template: _, ...comment }: NarrativeComment): NarrativeComment => ({
  ...comment,
  comment_dropdowns: [],
  summary_comment_dropdowns: [],
  is_selected: 0,
});

/**
 * Sorted strings make the comparison ignore the order of picking, and 7 equals '7'.
 */
const idsOf = (list: NarrativeTag[]) => list.map(({ id }) => String(id)).sort();

/**
 * Selects the comment, and lays over the newest one only what the user changed between `opened` and `edited`. With such
 * a change it also brings back a comment that a colleague has removed since it was opened.
 */
export const saveCommentForm = (at: Place, opened: CommentForm, edited: CommentForm): Change =>
  changeComment(at, (newest) => {
    // Must stay the same object until something really changes, as the last step compares it with
    // `newest`.
    let comment = newest;
    const differs = (list: 'tags' | 'summaries') => !sameValue(idsOf(opened[list]), idsOf(edited[list]));
    if (edited.title.trim() !== opened.title.trim()) comment = { ...comment, title: edited.title.trim() };
    if (differs('tags')) comment = { ...comment, tags: savedTags(edited) };
    if (differs('summaries')) comment = { ...comment, summaries: savedRatings(edited) };
    for (const which of BOTH_TEXTS) {
      const [before, after] = [opened[which], edited[which]];
      // The test is against `before`, not `newest`, so a text that someone else changed meanwhile
      // survives if this user left it alone.
      if (after.text !== before.text) comment = withText(comment, which, after.text);
      comment = withDropdowns(comment, which, (list) =>
        withChangedDropdowns(list, before.dropdowns, after.dropdowns),
      );
    }
    // `chosenNow` sets `is_deleted` to 0. Without a change, a removed comment goes through
    // `selected` and keeps its removal.
    return isDeleted(newest) && comment !== newest ? { ...comment, ...chosenNow() } : selected(comment);
  });

import { type Change, changeComment } from '../change';
import { findTemplate, isDeleted, type Place } from '../find';
import { stampNow } from '../stamps';
import type { NarrativeComment } from '../types';

/**
 * Puts a comment into the report. A comment that came with a template or an import is not in it until the inspector
 * enters something, and its card has no check box. The merge sorts the cards by `is_selected_updated_at`, so a comment
 * that is in the report keeps it.
 */
export const selected = <Comment extends NarrativeComment>(comment: Comment): Comment =>
  Number(comment.is_selected) === 1 || isDeleted(comment)
    ? comment
    : { ...comment, is_selected: 1, is_selected_updated_at: stampNow() };

/** `change`, which also selects the comment when it is a narrative one. */
export const selecting =
  (at: Place, change: Change): Change =>
  (report) => {
    const changed = change(report);
    const isNarrative = Number(findTemplate(changed, at)?.is_narrative_template) === 1;
    return changed !== report && isNarrative ? changeComment(at, selected)(changed) : changed;
  };

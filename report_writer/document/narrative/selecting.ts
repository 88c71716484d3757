import { type Change, changeComment } from '../change';
import { findTemplate, isDeleted, type Place } from '../find';
import { stampNow } from '../stamps';
import type { NarrativeComment } from '../types';

/**
 * Whether the client reads it. A comment that came with a template or an import stands on its line without being in
 * the report, until the inspector adds it or enters something.
 */
export const isInReport = (comment: NarrativeComment): boolean =>
  Number(comment.is_selected) === 1 && !isDeleted(comment);

/**
 * Puts a comment into the report. The merge sorts the cards by `is_selected_updated_at`, so a comment that is in the
 * report keeps it.
 */
export const selected = <Comment extends NarrativeComment>(comment: Comment): Comment =>
  isInReport(comment) || isDeleted(comment)
    ? comment
    : { ...comment, is_selected: 1, is_selected_updated_at: stampNow() };

export const addToReport = (at: Place): Change => changeComment(at, selected);

/** `change`, which also selects the comment when it is a narrative one. */
export const selecting =
  (at: Place, change: Change): Change =>
  (report) => {
    const changed = change(report);
    const isNarrative = Number(findTemplate(changed, at)?.is_narrative_template) === 1;
    return changed !== report && isNarrative ? changeComment(at, selected)(changed) : changed;
  };

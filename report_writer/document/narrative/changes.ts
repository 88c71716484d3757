import { type Change, changeComment, changeLine } from '../change';
import { findLine, isDeleted, listOf, live, type Place } from '../find';
import { setTextBoxes, type TextBoxValue } from '../inlineFields/storedText';
import { inOrder } from '../inOrder';
import { deleteMedia, mediaOf } from '../media/items';
import { stampNow } from '../stamps';
import type { LineComment, NarrativeComment, Report } from '../types';
import { isInReport, selected, selecting } from './selecting';
import {
  BOTH_TEXTS,
  type DropdownsChange,
  storedText,
  type WhichText,
  withDropdowns,
  withText,
} from './texts';

/** A new comment has no `order` and heads the list, so it shows before the one numbered 1. */
const byOrder = (comments: LineComment[] | undefined) =>
  [...listOf<LineComment>(comments)].sort((one, other) => Number(one.order ?? 1) - Number(other.order ?? 1));

/** The uuids of a line's cards. */
export const shownComments = (report: Report, at: Place): string[] =>
  live(byOrder(findLine(report, at)?.comments)).map(({ uuid }) => uuid);

export const orderComments = (at: Place, uuids: readonly string[]): Change =>
  changeLine(at, (line) => ({ ...line, comments: inOrder(byOrder(line.comments), uuids, 1) }));

export const isExpanded = (comment: NarrativeComment) => Number(comment.is_expanded) === 1;

export const changeCommentVisibility = (at: Place): Change =>
  changeComment(at, (comment) => ({
    ...comment,
    is_expanded: isExpanded(comment) ? 0 : 1,
    is_checked: isExpanded(comment) ? 1 : 0,
  }));

export const changeDropdowns = (at: Place, which: WhichText, change: DropdownsChange): Change =>
  selecting(
    at,
    changeComment(at, (comment) => withDropdowns(comment, which, change)),
  );

export const fillTextBox = (at: Place, which: WhichText, box: TextBoxValue): Change =>
  selecting(
    at,
    changeComment(at, (comment) => withText(comment, which, setTextBoxes(storedText(comment, which), [box]))),
  );

/** Its photos and videos go with it. */
export const removeComment =
  (at: Place): Change =>
  (report) => {
    const target = { type: 'comment', at } as const;
    const ids = mediaOf(report, target).map(({ id }) => id);
    const emptied = ids.length > 0 ? deleteMedia(target, ids)(report) : report;
    return changeComment(at, (comment) => ({ ...comment, is_deleted: 1, is_selected: 0 }))(emptied);
  };

/** What a comment gets when it enters the report. */
export function chosenNow() {
  const now = stampNow();
  return { is_selected: 1, is_deleted: 0, is_expanded: 1, updated_at: now, is_selected_updated_at: now };
}

/** A second try after a failed write replaces the first. */
export const addNarrativeComment = (at: Place, comment: NarrativeComment): Change =>
  changeLine(at, (line) => ({
    ...line,
    comments: [comment, ...listOf<LineComment>(line.comments).filter(({ uuid }) => uuid !== comment.uuid)],
  }));

/**
 * New ones head the list, in the order given. A removed one comes back in its place. One that stands on the line
 * without being in the report enters it with its own texts; one that is in the report stays as it is. `fill` lays over
 * a comment what was picked for it in the library.
 */
export const takeFromLibrary = (
  at: Place,
  entries: readonly NarrativeComment[],
  fill = <Comment extends NarrativeComment>(comment: Comment) => comment,
): Change =>
  changeLine(at, (line) => {
    const chosen = chosenNow();
    const comments = listOf<LineComment>(line.comments);
    const taken = (old: LineComment): LineComment => {
      const entry = entries.find(({ uuid }) => uuid === old.uuid);
      if (!entry || isInReport(old)) return old;
      if (!isDeleted(old)) return selected(fill(old));
      if (live(comments).some(({ uuid }) => uuid === old.uuid)) return old;
      const renewed = BOTH_TEXTS.reduce(
        (each, which) => withText(each, which, storedText(entry, which)),
        old,
      );
      // `inOrder` gives removed comments the highest numbers. The service keeps a field that an upload lacks, so
      // `order` can't be left out.
      return { ...renewed, ...fill(entry), ...chosen, order: 1 };
    };
    const added = entries
      .filter((entry) => !comments.some(({ uuid }) => uuid === entry.uuid))
      .map((entry) => ({ ...fill(entry), comment_input_controls: [], ...chosen }));
    return { ...line, comments: [...added, ...comments.map(taken)] };
  });

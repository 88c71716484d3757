import { type Change, changeLine } from '../change';
import { controlIn, listOf, type Place } from '../find';
import { stampNow } from '../stamps';
import type { InputControl, LineComment, ReportComment, ReportRating } from '../types';
import { type Chip, chipOf } from './lineCard';

/** A comment of a standard template as its master holds it: not chosen. */
export function newComment(uuid: string, title: string, html: string): ReportComment {
  const now = stampNow();
  return {
    comment_id: null,
    uuid,
    prompt: title.trim(),
    recommendation: html,
    defaultRating_id: 1,
    default_location: '',
    is_deleted: 0,
    is_selected: 0,
    comment_input_controls: [],
    created_at: now,
    updated_at: now,
  };
}

/** Puts it first, chosen, and renumbers all. A second try after a failed write replaces the first. */
export const addComment = (at: Place, comment: ReportComment, add_to_template: boolean): Change =>
  changeLine(at, (line) => ({
    ...line,
    comments: [
      { ...comment, is_selected: 1, add_to_template },
      ...listOf<LineComment>(line.comments).filter(({ uuid }) => uuid !== comment.uuid),
    ].map((each, index) => (each.order === index + 1 ? each : { ...each, order: index + 1 })),
  }));

/** A "Rating" control whose `data` is null or an empty text stands for the comment's default rating. */
export function ratingChips(comment: ReportComment, offered: ReportRating[] | undefined): Chip[] {
  const data = controlIn(comment.comment_input_controls, { type: 'Rating' })?.data;
  const ratings =
    data === null || data === ''
      ? listOf<ReportRating>(offered)
          .filter(({ Id }) => String(Id) === String(comment.defaultRating_id))
          .slice(0, 1)
      : listOf<ReportRating>(data);
  return ratings.map(chipOf);
}

/** The text of a "Location" or "Information" control. Empty when it holds anything but texts. */
export function textOf(control: InputControl | undefined): string {
  const entries = [control?.data ?? []].flat();
  return entries.some((entry) => typeof entry === 'object') ? '' : entries.join(',');
}

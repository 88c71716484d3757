import { type Change, changeComment, changeControl } from '../change';
import { findControl, listOf, type Place } from '../find';
import { changeMedia } from '../media/items';
import { stampNow } from '../stamps';
import type { ControlOption, NameplateData, Report, ReportComment, ReportRating } from '../types';
import { plateToFill } from './nameplate';

/* What the editors of a line write. Where `at` names a comment, rating and location are that comment's. */

export const INFORMATION = { type: 'Information' };
export const LOCATION = { type: 'Location' };
export const NAMEPLATE = { type: 'Nameplate' };
const RATING = { type: 'Rating' };

/** Only a new control also gets the text in its `values`. */
export const setInformation = (at: Place, html: string): Change =>
  changeControl(at, INFORMATION, (control) => ({
    ...(!control && { values: [{ value: html } as ControlOption], created_at: undefined }),
    data: [html],
  }));

export const setLocation = (at: Place, text: string): Change =>
  changeControl(at, LOCATION, () => ({ data: [text] }));

export const chosenRatings = (report: Report, at: Place): ReportRating[] =>
  listOf(findControl(report, at, RATING)?.data);

/** A rating is known by its `Name`: its `Id` may have changed in the template since it was chosen. */
export const chooseRating = (at: Place, rating: ReportRating, isChosen: boolean): Change =>
  changeControl(at, RATING, (control) => {
    const others = listOf<ReportRating>(control?.data).filter(({ Name }) => Name !== rating.Name);
    return { data: isChosen ? [...others, rating] : others };
  });

/** Does nothing when there is no rating control. */
export const clearRating =
  (at: Place): Change =>
  (report) =>
    findControl(report, at, RATING) ? changeControl(at, RATING, () => ({ data: [] }))(report) : report;

export type PlateNumbers = Omit<NameplateData, 'image'>;

/** A number that was not typed stays as it is now, and so does the photo. */
export const setPlateNumbers = (at: Place, typed: PlateNumbers): Change =>
  changeControl(at, NAMEPLATE, (control) => ({
    ...(!control && { values: undefined }),
    data: { ...plateToFill(control), ...typed },
  }));

export const deletePlatePhoto = (at: Place, id: string): Change =>
  changeMedia({ type: 'nameplate', at }, id, (photo) => ({
    ...photo,
    is_deleted: 1,
    updated_at: stampNow(),
  }));

/** The editor shows only a title that was set by hand. */
export const ownTitle = (comment: ReportComment | undefined): string =>
  comment?.is_mannual_prompt === 0 ? '' : (comment?.prompt ?? '');

interface CommentInput {
  title?: string;
  html?: string;
}

/** What was not touched is taken from the comment as it is now. */
export const setCommentDetails = (at: Place, { title, html }: CommentInput): Change =>
  changeComment(at, (comment) => ({
    ...comment,
    prompt: title ?? ownTitle(comment),
    is_mannual_prompt: 1,
    recommendation: html ?? comment.recommendation,
  }));

import { shownLines } from '../categories/listing';
import { controlIn, isForm, listOf, live } from '../find';
import { remembered } from '../lineCounts';
import { IS_COMPLETE } from '../lines/complete';
import { isDetails } from '../templates/addTemplates';
import type {
  InputControl,
  InspectionTemplate,
  LineComment,
  MediaItem,
  Report,
  ReportCategory,
  ReportLine,
  ReportRating,
} from '../types';

/* The one walk behind the overview's counts and its four lists. */

export interface SelectedComment {
  line: ReportLine;
  comment: LineComment;
  /** The `ratingKey` of each of its ratings. */
  ratings: string[];
  media: MediaItem[];
}

interface CategoryReview {
  lineCount: number;
  /** By the overview's rule, which is not that of `unanswered`. */
  incompleteCount: number;
  unanswered: ReportLine[];
  comments: SelectedComment[];
  /** What the Media screen shows. */
  media: MediaItem[];
  /** These also count a line's disabled controls, and only the first control of a comment. */
  photos: number;
  videos: number;
}

/** Equal ratings of two templates are one, whatever their ids. */
export const ratingKey = ({ Color, Name, include_in_summary }: ReportRating): string =>
  JSON.stringify([Color ?? '', Name ?? '', Number(include_in_summary ?? 0)]);

const itemsOf = (control: InputControl | undefined) => live(listOf<MediaItem>(control?.data));
const mediaControls = (controls?: InputControl[]) => live(controls).filter(({ type }) => type === 'Media');
const shownItems = (controls?: InputControl[]) =>
  mediaControls(controls)
    .filter(({ is_disabled }) => is_disabled !== 1)
    .flatMap(itemsOf);

export const countMedia = (items: MediaItem[]) => ({
  photos: items.filter(({ filetype }) => filetype === 'image').length,
  videos: items.filter(({ filetype }) => filetype === 'video').length,
});

export const reviewOf = remembered((category): CategoryReview => {
  const lines = live(category.lines);
  const media = live(category.introductory_text_media);
  const counted = [...media];
  const comments: SelectedComment[] = [];
  for (const line of lines) {
    media.push(...shownItems(line.line_input_controls));
    counted.push(...mediaControls(line.line_input_controls).flatMap(itemsOf));
    for (const comment of live(line.comments)) {
      if (comment.is_selected !== 1) continue;
      const controls = comment.comment_input_controls;
      const ratings = listOf<ReportRating>(controlIn(controls, { type: 'Rating' })?.data).map(ratingKey);
      const own = itemsOf(controlIn(controls, { type: 'Media' }));
      comments.push({ line, comment, ratings, media: own });
      media.push(...shownItems(controls));
      counted.push(...own);
    }
  }
  const countedLines = category.optional === 1 ? [] : shownLines(category);
  return {
    lineCount: countedLines.length,
    incompleteCount: countedLines.filter((line) => !IS_COMPLETE.overview(line)).length,
    unanswered: countedLines.filter((line) => !IS_COMPLETE.incompleteItems(line)),
    comments,
    media,
    ...countMedia(counted),
  };
});

export const reviewedTemplates = (report: Report): InspectionTemplate[] =>
  live(report.inspectiontemplates).filter((template) => !isForm(template));

/** All but "Inspection Details". */
export const reviewedCategories = (template: InspectionTemplate): ReportCategory[] =>
  live(template.categories).filter((category) => !isDetails(category));

/** The photo fields of all forms. */
export const formMedia = (report: Report) =>
  live(report.inspectiontemplates)
    .filter(isForm)
    .flatMap((form) =>
      live(form.pdf_data)
        .filter(({ type }) => type === 'MediaUploader')
        .map(({ merge_id, value }) => ({ form, mergeId: merge_id, media: live(listOf<MediaItem>(value)) })),
    );

import { shownCategories, shownLines } from './categories/listing';
import { holdsMedia, kindOf } from './controlKinds';
import { isForm, listOf, live } from './find';
import { hasEntries, IS_COMPLETE } from './lines/complete';
import type {
  InputControl,
  InspectionTemplate,
  LineComment,
  MediaItem,
  Report,
  ReportCategory,
  ReportLine,
} from './types';

/*
 * The service gets two counts of complete lines, by two rules: a category's patch carries that of the category
 * list, a whole upload that of `getIncompleteLines`.
 */

interface LineCounts {
  completeLines: number;
  totalLines: number;
}

const NONE: LineCounts = { completeLines: 0, totalLines: 0 };

const sumOf = (counts: LineCounts[]): LineCounts =>
  counts.reduce(
    (sum, { completeLines, totalLines }) => ({
      completeLines: sum.completeLines + completeLines,
      totalLines: sum.totalLines + totalLines,
    }),
    NONE,
  );

function countLines(category: ReportCategory, isComplete: (line: ReportLine) => boolean): LineCounts {
  const lines = shownLines(category);
  return { completeLines: lines.filter(isComplete).length, totalLines: lines.length };
}

/** An edit copies only the category that it changes, so all others are counted once. */
export function remembered<Result>(count: (category: ReportCategory) => Result) {
  const known = new WeakMap<ReportCategory, Result>();
  return (category: ReportCategory): Result => {
    const counts = known.get(category) ?? count(category);
    known.set(category, counts);
    return counts;
  };
}

/** Only what the inspector can open: a line that no list shows could never be completed. */
const countedCategories = (report: Report, template: InspectionTemplate) =>
  isForm(template) ? [] : shownCategories(report, template);

const hasLiveMedia = ({ data }: InputControl) => live(listOf<MediaItem>(data)).length > 0;

/** The counts of a card of the category list. Marking the category complete does not change them. */
export const countCategory = remembered((category) => {
  if (category.is_inspection_details !== 2) return countLines(category, IS_COMPLETE.categoryList);
  return category.introductory_text ? { completeLines: 1, totalLines: 1 } : NONE;
});

export const countCategories = (report: Report): LineCounts =>
  sumOf(
    live(report.inspectiontemplates)
      .flatMap((template) => countedCategories(report, template))
      .map(countCategory),
  );

function controlsAnswer(line: ReportLine): boolean {
  for (const control of live(line.line_input_controls)) {
    // The first "Media" control decides, whatever the later ones hold.
    if (holdsMedia(control)) return hasLiveMedia(control);
    const { holds, fields } = kindOf(control);
    const data = (control.data ?? {}) as Record<string, unknown>;
    const isAnswer =
      holds === 'image' ? data.image || fields?.some((field) => data[field]) : Object.keys(data).length > 0;
    if (isAnswer) return true;
  }
  return false;
}

const commentAnswers = (comment: LineComment) =>
  Boolean(comment.is_selected) ||
  live(comment.comment_input_controls).some((control) =>
    holdsMedia(control) ? hasLiveMedia(control) : hasEntries(control.data),
  );

const countForUpload = remembered((category) =>
  countLines(
    category,
    (line) =>
      Boolean(category.is_completed || line.is_completed) ||
      controlsAnswer(line) ||
      live(line.comments).some(commentAnswers),
  ),
);

/** Zeros for a PDF form or a template that can't be counted: a wrong count must not stop the upload. */
export function getIncompleteLines(report: Report, template: InspectionTemplate): LineCounts {
  try {
    return sumOf(countedCategories(report, template).map(countForUpload));
  } catch {
    return NONE;
  }
}

/** The counts under the names by which the service takes them. */
export const countFields = ({ completeLines, totalLines }: LineCounts) => ({
  completed_line_input_controls: completeLines,
  incomplete_line_input_controls: totalLines - completeLines,
});

/** The body of a whole upload. */
export const withLineCounts = (report: Report): Report => ({
  ...report,
  ...countFields(
    sumOf(live(report.inspectiontemplates).map((template) => getIncompleteLines(report, template))),
  ),
});

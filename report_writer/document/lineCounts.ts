import { isDeleted, isForm, listOf, live } from './find';
import type {
  InputControl,
  InspectionTemplate,
  LineComment,
  MediaItem,
  NameplateData,
  Report,
  ReportCategory,
  ReportLine,
  TemperatureData,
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
  const lines = live(category.lines);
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

const countedCategories = (template: InspectionTemplate) =>
  isForm(template) || isDeleted(template) ? [] : live(template.categories);

const hasEntries = (data: unknown) => (Array.isArray(data) || typeof data === 'string') && data.length > 0;
const hasLiveMedia = ({ data }: InputControl) => live(listOf<MediaItem>(data)).length > 0;

function isFilled({ type, data }: InputControl): boolean {
  if (type === 'Temperature') return hasEntries((data as TemperatureData | null)?.value);
  if (type === 'Nameplate') {
    const plate = data as NameplateData | null;
    return hasEntries(plate?.modelNumber) || hasEntries(plate?.serialNumber);
  }
  return hasEntries(data);
}

const ANSWERS = ['Media', 'Description', 'Location', 'Nameplate'];
const isLooselySelected = ({ is_selected }: LineComment) => Number(is_selected) === 1;

/** Under all three rules a deleted photo completes a line, and so does a deleted comment that is still selected. */
const completeBy = (types: string[], isSelected: (comment: LineComment) => boolean) => (line: ReportLine) =>
  Number(line.is_completed) === 1 ||
  listOf<InputControl>(line.line_input_controls).some((it) => types.includes(it.type) && isFilled(it)) ||
  listOf<LineComment>(line.comments).some(isSelected);

/** Three screens, three rules for a complete line. They differ on purpose. */
export const IS_COMPLETE = {
  categoryList: completeBy([...ANSWERS, 'CheckBox', 'TextBox', 'Temperature'], isLooselySelected),
  overview: completeBy([...ANSWERS, 'Information'], ({ is_selected }) => is_selected === 1),
  incompleteItems: completeBy(ANSWERS, isLooselySelected),
};

/** The counts of a card of the category list. Marking the category complete does not change them. */
export const countCategory = remembered((category) => {
  if (category.is_inspection_details !== 2) return countLines(category, IS_COMPLETE.categoryList);
  return category.introductory_text ? { completeLines: 1, totalLines: 1 } : NONE;
});

export const countCategories = (report: Report): LineCounts =>
  sumOf(live(report.inspectiontemplates).flatMap(countedCategories).map(countCategory));

function controlsAnswer(line: ReportLine): boolean {
  for (const control of live(line.line_input_controls)) {
    const { type, data } = control;
    // The first "Media" control decides, whatever the later ones hold.
    if (type === 'Media') return hasLiveMedia(control);
    const plate = data as NameplateData | null;
    const isAnswer =
      type === 'Nameplate'
        ? plate?.serialNumber || plate?.modelNumber || plate?.image
        : Object.keys(data ?? {}).length > 0;
    if (isAnswer) return true;
  }
  return false;
}

const commentAnswers = (comment: LineComment) =>
  Boolean(comment.is_selected) ||
  live(comment.comment_input_controls).some((control) =>
    control.type === 'Media' ? hasLiveMedia(control) : hasEntries(control.data),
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

/** Zeros for a PDF form, a deleted template or one that can't be counted: a wrong count must not stop the upload. */
export function getIncompleteLines(template: InspectionTemplate): LineCounts {
  try {
    return sumOf(countedCategories(template).map(countForUpload));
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
  ...countFields(sumOf(live(report.inspectiontemplates).map(getIncompleteLines))),
});

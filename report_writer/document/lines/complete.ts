import { type AnswerRule, kindOf } from '../controlKinds';
import { listOf } from '../find';
import type { InputControl, LineComment, ReportLine } from '../types';

export const hasEntries = (data: unknown) =>
  (Array.isArray(data) || typeof data === 'string') && data.length > 0;

function isFilled(control: InputControl): boolean {
  const { fields } = kindOf(control);
  const data = control.data as Record<string, unknown> | null | undefined;
  return fields ? fields.some((field) => hasEntries(data?.[field])) : hasEntries(data);
}

const isLooselySelected = ({ is_selected }: LineComment) => Number(is_selected) === 1;

/** Under all three rules a deleted photo completes a line, and so does a deleted comment that is still selected. */
const completeBy = (rule: AnswerRule, isSelected: (comment: LineComment) => boolean) => (line: ReportLine) =>
  Number(line.is_completed) === 1 ||
  listOf<InputControl>(line.line_input_controls).some(
    (it) => kindOf(it).countsFor.includes(rule) && isFilled(it),
  ) ||
  listOf<LineComment>(line.comments).some(isSelected);

/** Three screens, three rules for a complete line. They differ on purpose. */
export const IS_COMPLETE = {
  categoryList: completeBy('categoryList', isLooselySelected),
  overview: completeBy('overview', ({ is_selected }) => is_selected === 1),
  incompleteItems: completeBy('incompleteItems', isLooselySelected),
};

import { type Change, changeCategory, changeLine, changePdfCategory } from '../change';
import { findCategory, findLine, findPdfCategory, type Place } from '../find';
import type { Report, ReportCategory, ReportLine } from '../types';

/** What categories, a form's categories and lines have in common. */
type Fields = Partial<
  Pick<ReportLine, 'prompt' | 'is_deleted' | 'is_completed' | 'is_printable' | 'inspector_flagging_guids'>
>;

/** The line that `at` names, else its category. */
export const findNode = (report: Report, at: Place): ReportLine | ReportCategory | undefined =>
  at.line ? findLine(report, at) : (findCategory(report, at) ?? findPdfCategory(report, at));

/** Sets fields of the line that `at` names, else of its category. */
export const setFields =
  (at: Place, fields: Fields): Change =>
  (report) => {
    const next = <Node>(node: Node): Node => ({ ...node, ...fields });
    if (at.line) return changeLine(at, next)(report);
    return (findCategory(report, at) ? changeCategory(at, next) : changePdfCategory(at, next))(report);
  };

/** A category's switch also sets all its lines, whatever they had. */
export function setSwitch(at: Place, field: 'is_completed' | 'is_printable', value: boolean): Change {
  if (at.line) return setFields(at, { [field]: value });
  return changeCategory(at, (category) => ({
    ...category,
    [field]: value,
    ...(category.lines && { lines: category.lines.map((line) => ({ ...line, [field]: value })) }),
  }));
}

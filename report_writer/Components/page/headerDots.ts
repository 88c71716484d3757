import { findCategory, findPdfCategory, listOf, live, type Place } from '../../document/find';
import type { InspectorFlag, Report } from '../../document/types';

interface Flagged {
  inspector_flagging_guids?: string[];
  lines?: (Flagged & { is_deleted?: number })[];
}

/** The colour indicators of a category and of its lines, each once, in the order of the report's list. */
export function headerDots(report: Report, at: Place): InspectorFlag[] {
  const category = (findCategory(report, at) ?? findPdfCategory(report, at)) as Flagged | undefined;
  if (!category) return [];
  const used = new Set(
    [category, ...live(category.lines)].flatMap((node) => listOf<string>(node.inspector_flagging_guids)),
  );
  return live(report.inspectorFlagList).filter((flag) => used.has(flag.guid));
}

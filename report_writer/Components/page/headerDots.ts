/*
 * Looks a place up with `findCategory`, then with `findPdfCategory`, and returns that category's
 * flags, or an empty list where neither finds one.
 */
import { categoryColorCodes } from '../../document/categories/listing';
import { findCategory, findPdfCategory, type Place } from '../../document/find';
import type { InspectorFlag, Report } from '../../document/types';

/** The same marks as on the category's card. */
export function headerDots(report: Report, at: Place): InspectorFlag[] {
  const category = findCategory(report, at) ?? findPdfCategory(report, at);
  return category ? categoryColorCodes(category, report.inspectorFlagList) : [];
}

/*
 * Times the work the category list has after a line in one category is ticked in a large report.
 * The edit gives a new report, the list is computed from it, and looks and colour codes are worked
 * out just for the categories that differ from before. The bare form makes the same edit and only
 * counts the lines of the edited category.
 */
import { cardLooks } from '../../report_writer/document/categories/cardLooks';
import { categoryColorCodes, shownCategories } from '../../report_writer/document/categories/listing';
import { changeLine } from '../../report_writer/document/change';
import { findCategory } from '../../report_writer/document/find';
import { countCategory } from '../../report_writer/document/lineCounts';
import { largeReport } from '../../tests/support/sampleReport';
import { figure } from '../figure';

const at = { template: 'Large', category: 'c3', line: 'l5' };
const tick = changeLine(at, (line) => ({ ...line, is_completed: !line.is_completed }));

/**
 * The cost for the list when something is changed in an editor above it: its selector, and the one card that has
 * changed.
 */
export const afterEdit = figure({
  name: 'Category list after one edit, 5 MB',
  prepare: () => largeReport(5),
  work(before) {
    const report = tick(before);
    const old = before.inspectiontemplates[0]!.categories!;
    // Categories are compared by identity and position, so an edit must keep the untouched objects
    // and their order; otherwise more cards would be computed.
    return shownCategories(report, report.inspectiontemplates[0]!)
      .filter((category, index) => category !== old[index])
      .map((category) => [
        cardLooks(category, false),
        categoryColorCodes(category, report.inspectorFlagList),
      ]);
  },
  bare: (before) => countCategory(findCategory(tick(before), at)!),
  times: 2000,
});

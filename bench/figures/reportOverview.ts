/*
 * Compares work over a whole 5 MB report with the least that the same task needs. The first figure
 * ticks a line and counts the entire report again, beside counting just the category that holds
 * the line. The second turns the report's templates into imported ones, beside a plain JSON copy
 * of them.
 */
import { changeLine } from '../../report_writer/document/change';
import { findCategory } from '../../report_writer/document/find';
import { countCategories, countCategory } from '../../report_writer/document/lineCounts';
import { reviewOf } from '../../report_writer/document/review/categoryReview';
import { overviewCounts } from '../../report_writer/document/review/overviewCounts';
import { templateDataExtractor } from '../../report_writer/document/templates/templateDataExtractor';
import { largeReport } from '../../tests/support/sampleReport';
import { figure } from '../figure';

/**
 * The tick and the search for the category share this place; with two different ones, the bare
 * side would count a category that had not changed.
 */
const AT = { template: 'Large', category: 'c3', line: 'l5' };
const tick = changeLine(AT, (line) => ({ ...line, is_completed: !line.is_completed }));

export const counts = figure({
  name: 'Overview and list counts after a tick, 5 MB',
  prepare() {
    const report = largeReport(5);
    // counted once, as when the report was opened
    overviewCounts(report);
    countCategories(report);
    return report;
  },
  work(report) {
    const edited = tick(report);
    return [overviewCounts(edited), countCategories(edited)];
  },
  // The tick is part of both sides, so the difference lies in the counting.
  bare(report) {
    const category = findCategory(tick(report), AT)!;
    return [reviewOf(category), countCategory(category)];
  },
  times: 500,
});

export const importing = figure({
  name: 'Import of 5 MB, beside a JSON copy',
  prepare: () => largeReport(5).inspectiontemplates,
  work: (templates) =>
    templates.map((it) =>
      templateDataExtractor(it, { persistData: false, persistMedia: false }, '2026-01-01 10:00:00'),
    ),
  bare: (templates) => JSON.parse(JSON.stringify(templates)),
  times: 5,
});

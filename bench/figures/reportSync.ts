/*
 * Times the two directions of report sync at 5 MB: making the patch for a ticked line, and merging
 * such a patch into a report. Both use the same line and its category as the piece to send. The
 * bare sides are serialising that one category and parsing the whole report.
 */
import { changeLine } from '../../report_writer/document/change';
import { findCategory } from '../../report_writer/document/find';
import { MergeInspectionTemplateData } from '../../report_writer/document/merge';
import type { Report } from '../../report_writer/document/types';
import { patchOf } from '../../report_writer/sync/send/patches';
import { largeReport } from '../../tests/support/sampleReport';
import { figure } from '../figure';

const AT = { template: 'Large', category: 'c3', line: 'l5' };
const PIECE = { kind: 'category', template: AT.template, category: AT.category } as const;

const tick = changeLine(AT, (line) => ({ ...line, is_completed: !line.is_completed }));

export const patch = figure({
  name: 'Patch of a tick in a 5 MB report',
  prepare() {
    const report = largeReport(5);
    // counted once, as when the report was opened
    patchOf(report, PIECE);
    return report;
  },
  work: (report) => JSON.stringify(patchOf(tick(report), PIECE)),
  bare: (report) => JSON.stringify(findCategory(report, AT)),
  times: 100,
});

export const merge = figure({
  name: 'Merge of a line into 5 MB, beside parsing it',
  prepare() {
    const report = largeReport(5);
    // The round trip through JSON gives the answer objects of its own, as if it had arrived as
    // text. Without it, the merge could meet parts shared with the report it merges into.
    const answer: Report = JSON.parse(JSON.stringify(patchOf(tick(report), PIECE)));
    return { report, answer, text: JSON.stringify(report) };
  },
  work: ({ report, answer }) => MergeInspectionTemplateData(report, answer),
  bare: ({ text }) => JSON.parse(text),
  times: 10,
});

/*
 * Times an edit of a report until it can be shown and until it is on disk, and the opening of a
 * stored report, for three report sizes. The edit figures share one change, which flips a single
 * line's completed mark. The first kind works on a report in memory; the other two need the report
 * stored on the phone and an open database before they start.
 */
import { OpenDb } from '../../report_writer/database/db';
import { changeLine } from '../../report_writer/document/change';
import { stampEdit } from '../../report_writer/document/stampEdit';
import { stampNow } from '../../report_writer/document/stamps';
import { editDocument, readDocument } from '../../report_writer/reports/documents';
import { forgetDocuments } from '../../report_writer/reports/heldReports';
import { GUID, largeReport } from '../../tests/support/sampleReport';
import { phoneWithReport } from '../../tests/support/storedReport';
import { figure } from '../figure';

/**
 * Flipping the mark, rather than setting it, makes each repeated edit a real change.
 */
const tick = changeLine({ template: 'Large', category: 'c3', line: 'l5' }, (line) => ({
  ...line,
  is_completed: !line.is_completed,
}));

const stored = async (megabytes: number) => ({
  report: await phoneWithReport(largeReport(megabytes)),
  db: await OpenDb(),
});

/** All that `editDocument` does before it tells the store, beside the change alone. */
const shown = (megabytes: number) =>
  figure({
    name: `Report edit until it shows, ${megabytes} MB`,
    prepare: () => largeReport(megabytes),
    work: (report) => stampEdit(report, tick(report), stampNow()),
    bare: tick,
    times: 200,
  });

const written = (megabytes: number) =>
  figure({
    name: `Report edit until it is on disk, ${megabytes} MB`,
    prepare: () => stored(megabytes),
    work: () => editDocument(GUID, tick),
    // The ticked report is put back into the state, so the next round flips the mark again instead
    // of writing the same text twice. The whole report is serialised for one changed line.
    bare(state) {
      state.report = tick(state.report);
      return state.db.run('UPDATE InspectionReportWriter SET data = ? WHERE guid = ?', [
        JSON.stringify(state.report),
        GUID,
      ]);
    },
    times: 4,
  });

const opened = (megabytes: number) =>
  figure({
    name: `Report opened, ${megabytes} MB`,
    prepare: () => stored(megabytes),
    // The held documents must be dropped first, or the read could be answered without going to the
    // database.
    work: () => forgetDocuments().then(() => readDocument(GUID)),
    async bare({ db }) {
      const { rows } = await db.run('SELECT data FROM InspectionReportWriter WHERE guid = ?', [GUID]);
      // A missing row becomes the text 'undefined', which `JSON.parse` rejects, so the figure
      // fails instead of timing an empty read.
      return JSON.parse(String(rows[0]?.data));
    },
    times: 4,
  });

export const [shown1, shown5, shown20] = [shown(1), shown(5), shown(20)];
export const [written1, written5, written20] = [written(1), written(5), written(20)];
export const [opened1, opened5, opened20] = [opened(1), opened(5), opened(20)];

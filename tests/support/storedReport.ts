/*
 * Puts one report into the local database and looks at its row there. `phoneWithReport` clears
 * what was held and stored before it writes, then returns the report as the app reads it. The
 * other two functions query the table directly, so they show what was really written.
 */
import { readRows, runStatements } from '../../report_writer/database/db';
import { emptyTables } from '../../report_writer/database/maintenance';
import type { Report } from '../../report_writer/document/types';
import { readDocument } from '../../report_writer/reports/documents';
import { forgetDocuments } from '../../report_writer/reports/heldReports';
import { storeReport } from '../../report_writer/reports/reportRows';
import { sampleReport } from './sampleReport';

/** A phone that holds just this report, with nothing unsent. It needs no services. */
export async function phoneWithReport(report: Report = sampleReport()): Promise<Report> {
  // Held documents go as well as the rows, so that the final read cannot return an earlier one.
  await forgetDocuments();
  await emptyTables();
  await runStatements([storeReport(report.guid, report, false)]);
  return (await readDocument(report.guid)) as Report;
}

export const isReportOnDisk = async (guid: string): Promise<boolean> =>
  (await readRows('InspectionReportWriter', { guid }, ['guid'])).length > 0;

/** What a killed app would find. */
export async function reportOnDisk(guid: string): Promise<{ report: Report; isEdited: boolean }> {
  const [row] = await readRows('InspectionReportWriter', { guid });
  return { report: JSON.parse(row?.data ?? ''), isEdited: row?.isEdited === 1 };
}

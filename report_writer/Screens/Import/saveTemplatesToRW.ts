/*
 * Copies templates from one report into another, clearing from them what the switches don't keep.
 * Online, the service sets the templates up first and the ids from its answer go into the local
 * report. Offline, the set-up is queued together with the local change, and the report is created
 * if the device has none. Callers rename the templates with withOwnIdentity beforehand and pass
 * the same copies again on a retry.
 */
import { settings } from '@/platform/settings';
import { newUuid } from '@/platform/uuid';
import { inTurn } from '../../document/change';
import { newReport } from '../../document/newReport';
import { stampNow } from '../../document/stamps';
import { takeServiceIds } from '../../document/takeServiceIds';
import { masterGuidOf } from '../../document/templates/addTemplates';
import {
  type ImportSwitches,
  templateDataExtractor,
  withoutHiddenDetails,
} from '../../document/templates/templateDataExtractor';
import type { InspectionTemplate, Report } from '../../document/types';
import { isOnlineMode } from '../../foundation/workMode';
import { GetAllTemplates } from '../../library/masterTemplates';
import { offlineSyc, setUpRequest } from '../../library/setUps';
import { importWithUploads } from '../../media/copyWithUploads';
import { createDocument, editDocument, readDocument } from '../../reports/documents';
import { queueSetUp } from '../../reports/outboxes';
import { postSetUp } from '../../sync/send/postSetUp';
import { unlessKept } from '../Templates/setUpFailed';

/**
 * Another report's template under a guid of its own. Never its master's: the service may hold a colleague's copy
 * under that one which the device has not seen yet, and the import would write over its answers.
 */
export function withOwnIdentity(template: InspectionTemplate): InspectionTemplate {
  const guid = newUuid();
  return {
    ...template,
    master_template_guid: masterGuidOf(template),
    template_guid: guid,
    template_id: guid,
  };
}

const importedReport = (guid: string): Report => ({
  ...newReport(guid, []),
  inspection_id: guid,
  order_id: guid,
  status: 3,
  qav_report_published_on: null,
  show_cl_dropdown: false,
  report_media_library_files: [],
  deletedInspectionTemplates: [],
  user_displayname: 'QAV QAV',
  user_email: settings.supportEmail,
  company: null,
});

/** Imports templates of another order's report, or starts the report with them. Rejects when nothing was imported. */
export async function saveTemplatesToRW(
  guid: string,
  source: Pick<Report, 'guid' | 'inspectorFlagList'>,
  templates: InspectionTemplate[],
  switches: ImportSwitches,
): Promise<void> {
  const now = stampNow();
  // One time stamp serves both this clearing and the later removal of hidden details, so the whole
  // import bears a single time.
  const cleared = templates.map((template) => templateDataExtractor(template, switches, now));
  // This must come before any local write: if the service refuses, the function rejects here and
  // the device is unchanged.
  const answer = isOnlineMode()
    ? await postSetUp({ ...setUpRequest(guid, cleared), keep_data: false })
    : undefined;
  const report = await readDocument(guid);
  const base = report ?? importedReport(guid);
  const { insert, uploads } = await importWithUploads(
    () => base,
    source,
    withoutHiddenDetails(cleared, base, now),
  );
  // The change is passed as a function, so it is applied to the report as it is when the edit
  // runs; the templates go in before the ids are taken over.
  if (answer) return editDocument(guid, inTurn(insert, takeServiceIds(answer)), uploads).catch(unlessKept);

  const result = insert(base);
  // The queued set-up is built from the full list of templates after the insertion, not just from
  // the imported ones.
  const setUp = queueSetUp(offlineSyc(guid, result.inspectiontemplates, await GetAllTemplates()));
  const alongside = [setUp, ...uploads];
  return report ? editDocument(guid, insert, alongside).catch(unlessKept) : createDocument(result, alongside);
}

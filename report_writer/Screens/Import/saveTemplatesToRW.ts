import { settings } from '@/platform/settings';
import { newUuid } from '@/platform/uuid';
import { inTurn } from '../../document/change';
import { newReport } from '../../document/newReport';
import { stampNow } from '../../document/stamps';
import { takeServiceIds } from '../../document/takeServiceIds';
import { importTemplates, masterGuidOf } from '../../document/templates/addTemplates';
import { type ImportSwitches, templateDataExtractor } from '../../document/templates/templateDataExtractor';
import type { InspectionTemplate, InspectorFlag, Report } from '../../document/types';
import { isOnlineMode } from '../../foundation/workMode';
import { GetAllTemplates } from '../../library/masterTemplates';
import { offlineSyc, setUpRequest } from '../../library/setUps';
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

/** Imports templates into the order's report, or starts it with them. Rejects when nothing was imported. */
export async function saveTemplatesToRW(
  guid: string,
  templates: InspectionTemplate[],
  flags: InspectorFlag[],
  switches: ImportSwitches,
): Promise<void> {
  const now = stampNow();
  const copies = templates.map((template) => templateDataExtractor(template, switches, now));
  const change = importTemplates(copies, flags);
  if (isOnlineMode()) {
    const answer = await postSetUp({ ...setUpRequest(guid, copies), keep_data: false });
    return editDocument(guid, inTurn(change, takeServiceIds(answer))).catch(unlessKept);
  }
  const library = await GetAllTemplates();
  const report = await readDocument(guid);
  const result = change(report ?? importedReport(guid));
  const alongside = [queueSetUp(offlineSyc(guid, result.inspectiontemplates, library))];
  return report ? editDocument(guid, change, alongside).catch(unlessKept) : createDocument(result, alongside);
}

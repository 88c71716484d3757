import { settings } from '@/platform/settings';
import { inTurn } from '../../document/change';
import { newReport } from '../../document/newReport';
import { stampNow } from '../../document/stamps';
import { takeServiceIds } from '../../document/takeServiceIds';
import { freeGuid, importTemplates, masterGuidOf } from '../../document/templates/addTemplates';
import { type ImportSwitches, templateDataExtractor } from '../../document/templates/templateDataExtractor';
import type { InspectionTemplate, InspectorFlag, Report } from '../../document/types';
import { isOnlineMode } from '../../foundation/workMode';
import { GetAllTemplates } from '../../library/masterTemplates';
import { offlineSyc, setUpRequest } from '../../library/setUps';
import { createDocument, editDocument, readDocument } from '../../reports/documents';
import { queueSetUp } from '../../reports/outboxes';
import { postSetUp } from '../../sync/sendNow';
import { unlessKept } from '../Templates/setUpFailed';

/** Another report's template under the identity that it will have in `report`. */
export function withOwnIdentity(report: Report, template: InspectionTemplate): InspectionTemplate {
  const master_template_guid = masterGuidOf(template);
  const template_guid = freeGuid(report, template.template_guid, master_template_guid);
  return { ...template, master_template_guid, template_guid, template_id: template_guid };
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

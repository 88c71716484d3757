import { notices } from '@/platform/notices';
import { stampNow } from '../../document/stamps';
import { AddTemplateInspection, newTemplate } from '../../document/templates/addTemplates';
import { isOnlineMode } from '../../foundation/workMode';
import { GetAllTemplates, GetTemplateData } from '../../library/masterTemplates';
import { offlineSyc } from '../../library/setUps';
import { editDocument, readDocument } from '../../reports/documents';
import { queueSetUp } from '../../reports/outboxes';
import { SyncSelectedOrder } from '../../sync/send/sender';
import { unlessKept } from '../Templates/setUpFailed';

/**
 * Adds copies of master templates to the report, with their set-up in the outbox, and gives their guids. It does not
 * wait for the service. Rejects when nothing was added.
 */
export async function SubmitTemplateChanges(guid: string, masterGuids: string[]): Promise<string[]> {
  const [library, ...masters] = await Promise.all([GetAllTemplates(), ...masterGuids.map(GetTemplateData)]);
  const report = await readDocument(guid);
  if (!report) throw new Error('Report not found.');
  const added = masters.map((master) => {
    if (!master) throw new Error('A chosen template is not on this device.');
    return newTemplate(report, master, stampNow());
  });
  const setUp = offlineSyc(guid, [...report.inspectiontemplates, ...added], library);
  await editDocument(guid, AddTemplateInspection(added), [queueSetUp(setUp)]).catch(unlessKept);
  if (isOnlineMode())
    void SyncSelectedOrder(guid).then((isSent) => isSent && notices.toast('Template Selected.', 'long'));
  return added.map(({ template_guid }) => template_guid);
}

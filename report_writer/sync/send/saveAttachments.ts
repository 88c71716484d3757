import type { Picked } from '@/platform/pickers/types';
import { askService } from '../../api/apiCall';
import { addAttachment } from '../../document/media/attachments';
import type { ReportAttachment } from '../../document/types';
import { isOnlineMode } from '../../foundation/workMode';
import { FileHandling, queueAttachment } from '../../media/attachments';
import { UnlinkFile } from '../../media/folders';
import { editDocument } from '../../reports/documents';
import { inSession } from '../session';
import { uploadRequest } from './uploadForm';

async function FIleUpload(guid: string, attachment: ReportAttachment, signal: AbortSignal): Promise<boolean> {
  const row = { mediatype: 'Attachment', inspection_id: guid, data: JSON.stringify(attachment) };
  const { success } = await askService({ ...(await uploadRequest(row)), signal });
  signal.throwIfAborted();
  return success;
}

/**
 * Attaches a picked file. Offline it is queued; online it enters the report only when the service has taken it.
 * False when the service refused it. Rejects when there was no answer, and as `editDocument` does. Until it is attached,
 * the picked file stays for another try.
 */
export const saveAttachments = (guid: string, picked: Picked, title: string): Promise<boolean> =>
  inSession(async (signal) => {
    const isQueued = !isOnlineMode();
    const attachment = await FileHandling(guid, picked, title);
    let isKept = false;
    try {
      isKept = isQueued || (await FIleUpload(guid, attachment, signal));
    } finally {
      await UnlinkFile(isKept ? picked.url : String(attachment.newUrl));
    }
    // From here on the file must stay: after a failed write, the edit is written again.
    if (isKept)
      await editDocument(
        guid,
        addAttachment(attachment),
        isQueued ? [queueAttachment(guid, attachment)] : [],
      );
    return isKept;
  });

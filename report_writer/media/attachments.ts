import { files } from '@/platform/files';
import type { Picked } from '@/platform/pickers/types';
import { attachmentOf, changeAttachment, newAttachment } from '../document/media/attachments';
import { isUploaded } from '../document/media/items';
import type { ReportAttachment } from '../document/types';
import { isOnlineMode } from '../foundation/workMode';
import { editDocument } from '../reports/documents';
import { fileNameOf, isInOrderFolder, nextStamp, orderFile, UnlinkFile } from './folders';
import { reportOf } from './placeNew';
import { queueUpload, unqueueUpload } from './uploadQueue';

export const queueAttachment = (guid: string, item: ReportAttachment) =>
  queueUpload({ guid, item, mediatype: 'Attachment' });

/** Copies a picked file into the order's folder, and gives its record. */
export async function FileHandling(guid: string, picked: Picked, title: string): Promise<ReportAttachment> {
  const file = orderFile(guid, `${nextStamp()}${fileNameOf(picked.url)}`);
  await files.copy(picked.url, file);
  return newAttachment(picked, title, file);
}

/** Offline the file is queued again with its new title, if this device has it. Rejects as `editDocument` does. */
export async function updateAttachment(guid: string, id: string, description: string): Promise<void> {
  const old = attachmentOf(await reportOf(guid), id);
  const isQueued = !isOnlineMode() && (await isInOrderFolder(guid, old.newUrl));
  await editDocument(
    guid,
    changeAttachment(id, { description }),
    isQueued ? [queueAttachment(guid, { ...old, description })] : [],
  );
}

/**
 * Deletes the file once the deletion of the record is on disk. One that only this device has stays with the report: a
 * colleague who renames the attachment meanwhile brings it back. Rejects as `editDocument` does.
 */
export async function deleteAttachment(guid: string, id: string): Promise<void> {
  const attachment = attachmentOf(await reportOf(guid), id);
  const { newUrl } = attachment;
  await editDocument(guid, changeAttachment(id, { is_deleted: 1 }), [unqueueUpload({ guid, id })]);
  if (newUrl && isUploaded(attachment) && (await isInOrderFolder(guid, newUrl))) await UnlinkFile(newUrl);
}

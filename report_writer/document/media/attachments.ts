/*
 * Makes the record of a picked file, and the changes that add it to a report or alter it there.
 * Both changes return a new report and leave the given one as it was.
 */
import type { Picked } from '@/platform/pickers/types';
import { newUuid } from '@/platform/uuid';
import type { Change } from '../change';
import { stampNow } from '../stamps';
import type { Report, ReportAttachment } from '../types';

/** `file` is the copy in the order's folder. */
export function newAttachment({ name, type, size }: Picked, title: string, file: string): ReportAttachment {
  // One stamp for both dates, so a new record has equal created_at and updated_at.
  const now = stampNow();
  return {
    id: newUuid(),
    url: file,
    newUrl: file,
    name,
    type,
    online: 'offline',
    orginName: name,
    OriginUrl: '',
    onlineUrl: '',
    filetype: type,
    description: title,
    edited: false,
    thumbnail: null,
    is_deleted: 0,
    size,
    updated_at: now,
    created_at: now,
  };
}

/** Also a deleted one. Throws when it is gone. */
export function attachmentOf(report: Report, id: string): ReportAttachment {
  const attachment = report.attachments?.find((one) => one.id === id);
  if (!attachment) throw new Error('Attachment not found.');
  return attachment;
}

export const addAttachment =
  (attachment: ReportAttachment): Change =>
  (report) => ({ ...report, attachments: [...(report.attachments ?? []), attachment] });

/**
 * The fields are laid over the old record as they come: updated_at moves only when the caller
 * passes it.
 */
export const changeAttachment =
  (id: string, fields: Partial<ReportAttachment>): Change =>
  (report) => {
    // Throws for an unknown id, so the report is never returned silently unchanged.
    const old = attachmentOf(report, id);
    return {
      ...report,
      attachments: report.attachments?.map((one) => (one === old ? { ...old, ...fields } : one)),
    };
  };

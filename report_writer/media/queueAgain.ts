import { runStatements } from '../database/db';
import { isDeleted, live } from '../document/find';
import { isUploaded } from '../document/media/items';
import { mapUses, type Use } from '../document/media/mapUses';
import { readDocument } from '../reports/documents';
import { isInOrderFolder } from './folders';
import { rowOf } from './rowOf';
import { queueUpload, readUploads, type Upload } from './uploadQueue';

/** The ids of the items of which a file is queued. */
export const queuedIds = async (guid: string): Promise<Set<string | null>> =>
  new Set((await readUploads(guid)).map(({ uuid }) => uuid));

/**
 * Queues the files that the report waits for, and that only this device can send, but no longer would. The row of a
 * refused photo goes with that of its edit, and the row of an edit when the photo is restored. A colleague who has
 * captioned the photo meanwhile brings the former version back, and one who has renamed a deleted attachment that.
 * `before` are the ids that were queued when the last pull left: the copy that it brought may not know of files that
 * were sent since.
 */
export async function queueAgain(guid: string, before: ReadonlySet<string | null>): Promise<void> {
  const report = await readDocument(guid);
  if (!report) return;
  const waiting: Upload[] = live(report.attachments)
    .filter((item) => !isUploaded(item))
    .map((item) => ({ guid, item, mediatype: 'Attachment' }));
  const note = ({ item, target, isLive }: Use) => {
    if (isLive && !isUploaded(item)) waiting.push(rowOf(report, target, item));
    return item;
  };
  const { cover_photo: cover } = report;
  if (cover) note({ item: cover, target: { type: 'cover' }, isLive: !isDeleted(cover) });
  mapUses(report, note);
  if (waiting.length === 0) return;

  const queued = await queuedIds(guid);
  for (const upload of waiting) {
    const { id, newUrl } = upload.item;
    if (!before.has(id) && !queued.has(id) && (await isInOrderFolder(guid, newUrl)))
      await runStatements([queueUpload(upload)]);
  }
}

import { inTurn } from '../document/change';
import { changeMedia, findMedia, isVideo } from '../document/media/items';
import type { MediaTarget } from '../document/media/targets';
import { editedRecord, restoredRecord, restoreLibraryEntry } from '../document/media/versions';
import type { MediaItem } from '../document/types';
import { editDocument } from '../reports/documents';
import { isInOrderFolder, isOnDevice, UnlinkFile } from './folders';
import { compressandSave, getLoggedUserId, inIntakeLane, makeThumbnail } from './intake';
import { reportOf } from './placeNew';
import { rowOf } from './rowOf';
import { queueUpload, unqueueUpload } from './uploadQueue';

/** One item of one report. */
export interface ItemPlace {
  guid: string;
  target: MediaTarget;
  id: string;
}

async function newest({ guid, target, id }: ItemPlace) {
  const report = await reportOf(guid);
  const item = findMedia(report, target, id);
  if (!item) throw new Error('Media not found.');
  return { report, item };
}

const kindOf = (item: MediaItem) => (isVideo(item) ? 'video' : 'image');

/** Makes an editor's export the item's new version. `opened` is the file that the editor was opened on. */
export async function EditSaveFile(place: ItemPlace, exported: string, opened: string): Promise<void> {
  const { guid, target, id } = place;
  const kind = kindOf((await newest(place)).item);
  const stored = await inIntakeLane(() => compressandSave(exported, kind, guid));
  const user = await getLoggedUserId();
  const edited = (item: MediaItem) => editedRecord(item, stored, opened, user);
  const { report, item } = await newest(place);
  await editDocument(guid, changeMedia(target, id, edited), [
    queueUpload(rowOf(report, target, edited(item))),
  ]);
  await UnlinkFile(exported);
}

/** Returns to the version before the first edit. False, with nothing changed, when its file is not on this device. */
export async function RevertFile(place: ItemPlace): Promise<boolean> {
  const { guid, target, id } = place;
  const { item: before } = await newest(place);
  let thumbnail = before.OriginThumbnail;
  if (!before.isOriginUploaded) {
    if (!(await isInOrderFolder(guid, before.OriginlocalUrl))) return false;
    if (!(thumbnail?.includes('/thumbnails/') && (await isOnDevice(thumbnail))))
      thumbnail = await inIntakeLane(() => makeThumbnail(String(before.OriginlocalUrl), kindOf(before)));
  }
  const restored = (item: MediaItem) => restoredRecord(item, thumbnail);
  const { report, item } = await newest(place);
  const row = rowOf(report, target, restored(item));
  await editDocument(guid, inTurn(changeMedia(target, id, restored), restoreLibraryEntry(item.uuid)), [
    unqueueUpload({
      guid,
      id,
      line_id: row.line_id ?? '',
      comment_id: row.comment_id ?? '',
      template_guid: row.template_guid,
    }),
    // Queued anew, so that it arrives after an edit that is on its way.
    ...(item.isOriginUploaded ? [] : [queueUpload(row)]),
  ]);
  return true;
}

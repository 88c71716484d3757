import { newUuid } from '@/platform/uuid';
import { type Change, inTurn } from '../change';
import { type AnyMedia, isVideo, placeMedia } from '../media/items';
import { mapUses } from '../media/mapUses';
import type { MediaTarget } from '../media/targets';
import { stampNow } from '../stamps';
import type { MediaItem, ReportMediaLibraryFile } from '../types';
import { editKeysOf, type LibraryEntry, mediaKey, versionKey, withdrawalBit } from './entries';
import { usesOf } from './uses';

/** The device's files of an entry that the service does not have yet. */
interface WaitingFiles {
  file: string;
  thumbnail: string | null;
}

/** A new use of an entry. With `waiting` it is "offline", and needs a queue row of its own. */
export function copyOf({ item, isUserMade }: LibraryEntry, waiting?: WaitingFiles): MediaItem {
  const onlineUrl = waiting ? '' : item.online_url || item.onlineUrl || '';
  const file = waiting?.file ?? (onlineUrl || item.newUrl || '');
  return {
    id: newUuid(),
    uuid: mediaKey(item),
    url: (!waiting && item.edited && item.url) || file,
    newUrl: file,
    localUrl: file,
    OriginlocalUrl: file,
    OriginUrl: file,
    onlineUrl,
    isOriginUploaded: !waiting,
    name: item.name,
    orginName: item.name,
    online: waiting ? 'offline' : 'online',
    filetype: isVideo(item) ? 'video' : 'image',
    type: (item as ReportMediaLibraryFile).media_type || item.type,
    description: null,
    edited: false,
    OriginThumbnail: waiting ? waiting.thumbnail : item.thumbnail_url || item.OriginThumbnail,
    thumbnail: waiting ? waiting.thumbnail : item.thumbnail_url || item.thumbnail,
    editCount: 0,
    is_deleted: 0,
    updated_at: stampNow(),
    created_at: item.created_at,
    uploaded_by: item.uploaded_by,
    ...(item.is_report_media_library_file && { is_report_media_library_file: true }),
    ...(isUserMade && { isUserMade }),
  };
}

const changeFiles =
  (next: (file: ReportMediaLibraryFile) => ReportMediaLibraryFile): Change =>
  (report) =>
    report.report_media_library_files
      ? { ...report, report_media_library_files: report.report_media_library_files.map(next) }
      : report;

/** Appends copies at the target, and raises the stored counts of their library files. */
export const placeCopies = (target: MediaTarget, copies: readonly MediaItem[]): Change =>
  inTurn(
    placeMedia(target, copies),
    changeFiles((file) => {
      const added = copies.filter(({ uuid }) => uuid === file.uuid).length;
      return added ? { ...file, times_used: (Number(file.times_used) || 0) + added } : file;
    }),
  );

/**
 * Takes a version out of the library, and its copies out of the report. An original's edits, and an edit's original,
 * stay, and their `is_deleted_from_rml` notes it. Another edit of the same photo is left alone.
 */
export const deleteMediaFile =
  ({ key, item: chosen, isEdit }: LibraryEntry): Change =>
  (report) => {
    const editKeys = editKeysOf(usesOf(report));
    const marked = <Item extends AnyMedia>(item: Item, goesWithAnyVersion = false): Item => {
      if (mediaKey(item) !== mediaKey(chosen)) return item;
      const isChosen = versionKey(item) === key;
      if (!isChosen && editKeys.has(versionKey(item)) === isEdit) return item;
      return {
        ...item,
        is_deleted_from_rml: Number(item.is_deleted_from_rml) | withdrawalBit(isEdit),
        ...((isChosen || goesWithAnyVersion) && { is_deleted: 1 }),
      };
    };
    return mapUses(changeFiles((file) => marked(file))(report), ({ item, target }) =>
      target.type === 'sign' ? item : marked(item, target.type === 'nameplate'),
    );
  };

import type { Change } from '../change';
import type { MediaItem } from '../types';

/** The fields that describe one stored file. */
const fileOf = ({ url, newUrl, localUrl, name, type, thumbnail, size }: MediaItem) => ({
  ...{ url, newUrl, localUrl, name, type, thumbnail, size },
  online: 'offline',
  onlineUrl: '',
});

/** `item` with the file of `stored` as its new version. `opened` is the file that the editor was opened on. */
export function editedRecord(
  item: MediaItem,
  stored: MediaItem,
  opened: string,
  user: MediaItem['edited_by'],
): MediaItem {
  const { online_url, thumbnail_url, is_deleted_from_rml: _, ...kept } = item;
  const origin = item.edited
    ? undefined
    : {
        OriginUrl:
          (item.isOriginUploaded ? item.onlineUrl || online_url || item.OriginUrl : item.newUrl) ?? '',
        OriginlocalUrl: opened,
        OriginThumbnail: item.thumbnail || thumbnail_url || null,
        orginName: item.name,
      };
  return {
    ...kept,
    ...origin,
    ...fileOf(stored),
    edited: true,
    editCount: (Number(item.editCount) || 0) + 1,
    edited_by: user,
  };
}

/** The item as it was before its first edit. Unless the service has the original, it must be uploaded again. */
export const restoredRecord = (item: MediaItem, thumbnail = item.OriginThumbnail): MediaItem => ({
  ...item,
  ...(item.isOriginUploaded
    ? { revertUrl: item.onlineUrl, onlineUrl: item.OriginUrl, localUrl: null, online: 'online' }
    : { newUrl: item.OriginlocalUrl, localUrl: item.OriginlocalUrl, online: 'offline' }),
  name: item.orginName,
  thumbnail,
  edited: false,
  editCount: 0,
  revert: true,
  is_deleted_from_rml: 0,
  edited_by: null,
});

/** After a restore the library offers the file's original again. */
export const restoreLibraryEntry =
  (uuid: string | undefined): Change =>
  (report) => ({
    ...report,
    ...(report.report_media_library_files && {
      report_media_library_files: report.report_media_library_files.map((entry) =>
        entry.uuid === uuid ? { ...entry, is_deleted_from_rml: 0, edited_by: null } : entry,
      ),
    }),
  });

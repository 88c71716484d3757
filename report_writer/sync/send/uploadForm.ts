/*
 * Turns one row of the upload queue into a request for the service. The row's JSON record names
 * the file and its thumbnail; both addresses are checked before use, and the media type then picks
 * one of three forms with their own field names.
 */
import { files } from '@/platform/files';
import { rwEndpoints } from '../../api/endpoints';
import type { ServiceRequest } from '../../api/request';
import type { MediaItem } from '../../document/types';
import { mayBeSent } from '../../media/folders';
import type { UploadMediaRow } from '../../media/uploadQueue';

/**
 * The request that uploads a queue row's file. Rejects when the file is gone or the row is damaged. A row's addresses may
 * have come from the service, and must not send any other file of the app.
 */
export async function uploadRequest(row: Partial<UploadMediaRow>): Promise<ServiceRequest> {
  const record = row.data ?? '';
  const item: MediaItem = JSON.parse(record);
  const guid = row.inspection_id ?? '';
  // The address is checked before the disk is asked, and both must agree.
  const isHere = async (url: string) => mayBeSent(guid, url) && files.exists(url);
  if (!item.newUrl || !(await isHere(item.newUrl))) throw new Error(`The file of ${item.id} is gone`);
  const file = {
    url: item.newUrl,
    name: item.name ?? item.id,
    type: item.type ?? 'application/octet-stream',
  };
  if (row.mediatype === 'Attachment')
    return {
      url: rwEndpoints.UPLOAD_ATTACHEMENT,
      form: [
        ['file', file],
        ['inspection_guid', guid],
        ['img_object', record],
      ],
    };

  // A thumbnail is optional: if it is absent, not allowed or its check fails, the upload goes on
  // with the file in its place.
  const hasThumbnail = item.thumbnail && (await isHere(item.thumbnail).catch(() => false));
  const thumbnail = {
    url: (hasThumbnail && item.thumbnail) || file.url,
    name: `${item.id}.jpg`,
    type: 'image/jpg',
  };
  if (row.mediatype === 'RML')
    return {
      url: rwEndpoints.UPLOAD_RML_MEDIA,
      form: [
        ['inspectionGuid', guid],
        ['thumbnail', thumbnail],
        ['fileGuid', item.uuid ?? ''],
        ['uploaded_by', String(item.uploaded_by ?? '')],
        ['fileToUpload', file],
      ],
    };
  // `template_guid` is stored as JSON text, so `"abc"` with its quotes is sent as abc, and a
  // missing or null one as an empty field. The record goes along exactly as the row holds it.
  return {
    url: rwEndpoints.UPLOAD_MEIDA_QUE,
    form: [
      [row.format === 'image' ? 'image' : 'video', file],
      ['video_thumbnail', thumbnail],
      ['inspection_guid', guid],
      ['template_id', row.template_id ?? ''],
      ['template_guid', String(JSON.parse(row.template_guid || 'null') ?? '')],
      ['category_id', row.category_id ?? ''],
      ['line_id', row.line_id ?? ''],
      ['comment_id', row.comment_id ?? ''],
      ['img_object', record],
      ['img_type', row.mediatype ?? ''],
    ],
  };
}

/** Files that devices send. A file and the item that names it may arrive in either order. */
import { randomUUID } from 'node:crypto';
import type { Record_, Upload, Value } from '../../contract.ts';
import { int, isRecord } from '../../office/values.ts';
import { type Endpoints, Refused, type ReportCall, required } from './call.ts';
import { filesOf, itemPath, pathOf, thumbnailOf } from './media.ts';
import { nodesIn } from './nodes.ts';
import { changeReport, hasReport } from './reports.ts';

function keep({ store, company }: ReportCall, path: string, file?: Upload, thumbnail?: Upload): void {
  if (!file) throw new Refused(422, 'The file is missing');
  store.writeFile(company, path, file);
  if (thumbnail) store.writeFile(company, thumbnailOf(path), thumbnail);
}

function itemOf(body: Record_): Record_ {
  try {
    const item = JSON.parse(required(body, 'img_object')) as Value;
    if (isRecord(item) && item.id && item.name) return item;
  } catch {
    // Refused below, like all invalid items.
  }
  throw new Refused(422, '"img_object" must be an item with "id" and "name"');
}

/** Photos and signatures of a form belong to the form itself, whatever category the device names. */
const placeOf = ({ template_guid, category_id, line_id, comment_id, img_type }: Record_) =>
  (/^(pdf|sign)$/i.test(String(img_type))
    ? [template_guid]
    : [template_guid, category_id, line_id, comment_id]
  ).filter((uuid): uuid is string => typeof uuid === 'string' && uuid !== '' && uuid !== 'null');

/** The file of a media item or an attachment. Another name is another version, and all versions stay. */
function keepItem(call: ReportCall, file?: Upload, thumbnail?: Upload): Record_ {
  const guid = required(call.body, 'inspection_guid');
  const item = itemOf(call.body);
  const path = itemPath(call.company, guid, placeOf(call.body), item);
  keep(call, path, file, thumbnail);
  if (hasReport(call, guid)) changeReport(call, guid, (report) => report);
  return { ...item, online: 'online', onlineUrl: path, thumbnail: thumbnail ? thumbnailOf(path) : null };
}

function keepLibraryFile(call: ReportCall): Value {
  const { store, company, body, files, user, now } = call;
  const [guid, uuid] = [required(body, 'inspectionGuid'), required(body, 'fileGuid')];
  keep(
    call,
    pathOf(company, guid, 'library', uuid, files.fileToUpload?.name),
    files.fileToUpload,
    files.thumbnail,
  );
  const entryIn = (report: Record_) =>
    nodesIn(report.report_media_library_files).find((one) => one.uuid === uuid);
  const entry = {
    uuid,
    ...filesOf(store, company, guid).ofLibrary(uuid),
    times_used: 0,
    uploaded_by: int(body.uploaded_by) ?? user.intId ?? null,
    is_deleted_from_rml: 0,
    is_deleted: 0,
    created_at: now,
    updated_at: now,
  };
  const added = (report: Record_) =>
    entryIn(report)
      ? report
      : { ...report, report_media_library_files: [...nodesIn(report.report_media_library_files), entry] };
  return entryIn(changeReport(call, guid, added)) ?? null;
}

export const uploadEndpoints: Endpoints = {
  'V1/upload_media_for_inspection_template': (call) =>
    keepItem(call, call.files.image ?? call.files.video, call.files.video_thumbnail),
  upload_attachments: (call) => ({ online_url: keepItem(call, call.files.file).onlineUrl ?? null }),
  'media-lib-file-upload': keepLibraryFile,
  'upload-error-log-file': (call) => {
    const path = pathOf(call.company, 'logs', randomUUID(), call.body.filename || 'errors.txt');
    keep(call, path, call.files.file);
    return { online_url: `${call.base}/rw/media/${path}` };
  },
};

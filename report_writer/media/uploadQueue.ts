import { readRows, runStatements } from '../database/db';
import type { RowOf } from '../database/schema';
import { deleteStatement, insertStatement, type Statement } from '../database/statements';
import type { MediaItem } from '../document/types';
import { rowStamp } from '../foundation/timeStamps';

export interface Upload {
  /** The report's guid. */
  guid: string;
  /** Its `newUrl` is the file that is sent. */
  item: MediaItem;
  /** The type of the media target; "RML" for a file of the report's library; "Attachment". */
  mediatype: string;
  template_id?: number | string | null;
  template_guid?: string | null;
  /** The uuids of category, line and comment. */
  category_id?: string | null;
  line_id?: string | null;
  comment_id?: string | null;
  fileDetails?: Partial<
    Record<'inspection_name' | 'template_name' | 'category_name' | 'line_name' | 'comment_name', string>
  >;
}

export type UploadMediaRow = RowOf<'uploadMedia'>;

// A copied line shares the ids of its uploaded photos.
const OF_ITEM = 'inspection_id = ? AND uuid = ? AND line_id = ? AND comment_id = ?';
const FILE_NAME = "CASE WHEN json_valid(data) THEN json_extract(data, '$.name') END";

const asJson = (value: unknown) => (value === undefined ? '' : JSON.stringify(value));

/** One row for each item id and file name: the same file again only renews the row's record. */
export function queueUpload(upload: Upload): Statement {
  const { guid, item } = upload;
  const data = JSON.stringify(item);
  return {
    sql: `UPDATE uploadMedia SET data = ?, retryCount = 0, isError = '0' WHERE ${OF_ITEM} AND ${FILE_NAME} IS ?`,
    args: [data, guid, item.id, upload.line_id ?? '', upload.comment_id ?? '', item.name ?? null],
    orElse: insertStatement('uploadMedia', {
      inspection_id: guid,
      template_id: asJson(upload.template_id),
      template_guid: asJson(upload.template_guid),
      category_id: upload.category_id ?? '',
      line_id: upload.line_id ?? '',
      comment_id: upload.comment_id ?? '',
      mediatype: upload.mediatype,
      format: item.filetype ?? '',
      data,
      uuid: item.id,
      fileDetails: JSON.stringify(upload.fileDetails ?? {}),
      createdDate: rowStamp(),
      isError: '0',
      retryCount: 0,
    }),
  };
}

interface TakenBack {
  guid: string;
  /** The item's id. */
  id: string;
  /** A copied line shares its photos' ids: with these two, only the rows of that line or comment go. */
  line_id?: string | null;
  comment_id?: string | null;
  /** Its copy in another template has the same line uuids too: with this, only the rows of that template go. */
  template_guid?: string | null;
}

/** For files that the inspector took back: a restored photo's edits, a deleted attachment. */
export const unqueueUpload = ({ guid, id, line_id, comment_id, template_guid }: TakenBack): Statement => ({
  sql: `DELETE FROM uploadMedia WHERE inspection_id = ?1 AND uuid = ?2 AND (?3 IS NULL OR line_id = ?3)
        AND (?4 IS NULL OR comment_id = ?4) AND (?5 IS NULL OR template_guid = ?5)`,
  args: [guid, id, line_id ?? null, comment_id ?? null, template_guid ? asJson(template_guid) : null],
});

/** Oldest first. */
export const readUploads = (guid?: string): Promise<UploadMediaRow[]> =>
  readRows('uploadMedia', guid === undefined ? {} : { inspection_id: guid });

/** Deletes each row only while it still holds what it held when it was read. */
export const DeleteUploadMedia = (rows: readonly UploadMediaRow[]) =>
  runStatements(rows.map(({ Id, data }) => deleteStatement('uploadMedia', { Id, data })));

/** Counts a failed attempt. `isError` notes that one has failed for another reason than the connection. */
export const UpdateErrorLog = ({ Id, data, isError }: UploadMediaRow, isRefusal: boolean) =>
  runStatements([
    {
      sql: 'UPDATE uploadMedia SET retryCount = coalesce(retryCount, 0) + 1, isError = ? WHERE Id = ? AND data IS ?',
      args: [isRefusal ? '1' : isError, Id, data],
    },
  ]);

/** The files of a row's item as they are queued now, oldest first. */
export const readItemUploads = ({
  inspection_id,
  uuid,
  line_id,
  comment_id,
  template_guid,
}: UploadMediaRow): Promise<UploadMediaRow[]> =>
  readRows('uploadMedia', { uuid, inspection_id, line_id, comment_id, template_guid });

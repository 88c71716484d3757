import { filesOf } from '../document/media/reportFiles';
import { readDocument } from '../reports/documents';
import { readUploads, type UploadMediaRow } from './uploadQueue';

/** The queue rows of the files that the report still holds: those of a deleted photo are left out. */
export async function readWaitingFiles(guid: string): Promise<UploadMediaRow[]> {
  const rows = await readUploads(guid);
  const report = rows.length > 0 && (await readDocument(guid));
  if (!report) return [];
  const held = new Set<unknown>(filesOf(report).flatMap(({ item, isLive }) => (isLive ? item.id : [])));
  return rows.filter(({ uuid }) => held.has(uuid));
}

/** An edited photo has a row for each version, but is one file to the user. */
export const countWaitingFiles = async (guid: string): Promise<number> =>
  new Set((await readWaitingFiles(guid)).map(({ uuid }) => uuid)).size;

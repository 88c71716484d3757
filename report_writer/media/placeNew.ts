import { notices } from '@/platform/notices';
import { placeMedia } from '../document/media/items';
import { hasTarget, type MediaTarget } from '../document/media/targets';
import type { MediaItem, Report } from '../document/types';
import { editDocument, NotStoredError, readDocument, type Statement } from '../reports/documents';
import { rowOf } from './rowOf';
import { queueUpload } from './uploadQueue';

export const LIBRARY: MediaTarget = { type: 'RML' };

export async function reportOf(guid: string): Promise<Report> {
  const report = await readDocument(guid);
  if (!report) throw new Error('Report not found.');
  return report;
}

/**
 * Saves new items and their queue rows in one transaction; when the target is gone, into the report's library. False
 * when the write failed: `editDocument` has shown a toast then, keeps the items in memory and writes them later.
 */
export async function placeNew(
  guid: string,
  wanted: MediaTarget,
  items: readonly MediaItem[],
  alongside: readonly Statement[] = [],
): Promise<boolean> {
  const report = await reportOf(guid);
  const target = hasTarget(report, wanted) ? wanted : LIBRARY;
  const rows = items.map((item) => queueUpload(rowOf(report, target, item)));
  try {
    await editDocument(guid, placeMedia(target, items), [...rows, ...alongside]);
  } catch (error) {
    if (error instanceof NotStoredError) return false;
    throw error;
  }
  if (target !== wanted) notices.toast('Added to the report media library.', 'long');
  return true;
}

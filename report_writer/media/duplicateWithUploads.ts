import { files } from '@/platform/files';
import { newUuid } from '@/platform/uuid';
import type { Statement } from '../database/statements';
import { type Duplicate, duplicateOf } from '../document/categories/copies';
import type { Place } from '../document/find';
import { isUploaded } from '../document/media/items';
import type { MediaTarget } from '../document/media/targets';
import type { MediaItem, Report } from '../document/types';
import { rowOf } from './rowOf';
import { queueUpload } from './uploadQueue';

const waitingFile = (item: MediaItem) => (isUploaded(item) ? undefined : item.newUrl);

/**
 * A copy of a category or line with the queue rows to write alongside. An upload reaches only the place that its
 * row names, so an item whose file still waits on this device gets an id and a row of its own.
 */
export async function duplicateWithUploads(
  newest: () => Report,
  at: Place,
): Promise<(Duplicate & { uploads: Statement[] }) | undefined> {
  const waiting = new Set<string>();
  duplicateOf(newest(), at, (item) => {
    const file = waitingFile(item);
    if (file) waiting.add(file);
    return item;
  });
  // A file that can't be checked is queued: a needless row costs less than a lost photo.
  for (const file of waiting) if (!(await files.exists(file).catch(() => true))) waiting.delete(file);

  const report = newest();
  const renewed: [MediaTarget, MediaItem][] = [];
  const duplicate = duplicateOf(report, at, (source, target) => {
    if (!waiting.has(waitingFile(source) ?? '')) return source;
    const item = { ...source, id: newUuid() };
    renewed.push([target, item]);
    return item;
  });
  if (!duplicate) return undefined;
  // `rowOf` looks the target up, so it needs the report that holds the copy.
  const withCopy = duplicate.insert(report);
  return {
    ...duplicate,
    uploads: renewed.map(([target, item]) => queueUpload(rowOf(withCopy, target, item))),
  };
}

import type { MediaTarget } from '../document/media/targets';
import type { MediaItem } from '../document/types';
import { logFailure } from '../foundation/errorLog';
import { UnlinkFile } from './folders';
import { compressandSave, type FileKind, getLoggedUserId, inIntakeLane } from './intake';
import { placeNew } from './placeNew';

export interface NewFile {
  /** A temporary file, which is removed once its item is saved. */
  url: string;
  filetype: FileKind;
  /** Laid over the item, such as a signature's `typeOfSign`. */
  fields?: Partial<MediaItem>;
}

/**
 * Stores the files and saves them at the target in one edit, the last one first. Gives the new items: a file
 * that can't be stored is left out. Rejects when the report can't take them.
 */
export async function addPicked(
  guid: string,
  target: MediaTarget,
  picked: readonly NewFile[],
  onFile?: (url: string) => void,
): Promise<MediaItem[]> {
  const uploaded_by = await getLoggedUserId();
  const items: MediaItem[] = [];
  const sources: string[] = [];
  for (const { url, filetype, fields } of picked) {
    onFile?.(url);
    try {
      const stored = await inIntakeLane(() => compressandSave(url, filetype, guid));
      items.unshift({ ...stored, uploaded_by, ...fields });
      sources.push(url);
    } catch (error) {
      logFailure(error, '(RW) Media', 'compressSave()', 'compressSave error  ===> ');
    }
  }
  if (items.length > 0 && (await placeNew(guid, target, items))) await Promise.all(sources.map(UnlinkFile));
  return items;
}

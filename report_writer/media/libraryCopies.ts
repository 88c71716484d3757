import { isUploaded } from '../document/media/items';
import { copyOf } from '../document/mediaLibrary/changes';
import type { LibraryEntry } from '../document/mediaLibrary/entries';
import type { MediaItem } from '../document/types';
import { isInOrderFolder, isOnDevice, orderFile, thumbnailFile } from './folders';

/** A new use of a library entry. `undefined` when neither the service nor this order's folder has its file. */
export async function copyFromLibrary(guid: string, entry: LibraryEntry): Promise<MediaItem | undefined> {
  const { name, localUrl, newUrl } = entry.item;
  if (isUploaded(entry.item)) return copyOf(entry);
  const small = thumbnailFile(name ?? '');
  const thumbnail = (await isOnDevice(small)) ? small : null;
  for (const file of [name && orderFile(guid, name), localUrl, newUrl])
    if (file && (await isInOrderFolder(guid, file))) return copyOf(entry, { file, thumbnail });
}

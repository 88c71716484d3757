/*
 * Takes the user from the device's picker to stored media items. The target decides what the
 * picker offers; the picks are then filtered by MIME type, confirmed if the caller asks for it,
 * and passed to `addPicked` together. Failures end in a toast and a short or empty list, so a
 * caller reads the result instead of catching.
 */
import { notices } from '@/platform/notices';
import { pickers } from '@/platform/pickers';
import type { MediaPick } from '@/platform/pickers/types';
import { holdsOne, type MediaTarget } from '../document/media/targets';
import type { MediaItem } from '../document/types';
import { logFailure } from '../foundation/errorLog';
import { addPicked, type NewFile } from './addPicked';
import type { FileKind } from './intake';

const MOST_FILES = 100;

const KINDS: Record<string, FileKind | undefined> = {
  'image/jpeg': 'image',
  'image/jpg': 'image',
  'image/png': 'image',
  'image/gif': 'image',
  'image/svg': 'image',
  'video/mp4': 'video',
  'video/mov': 'video',
  'video/webm': 'video',
  'video/quicktime': 'video',
};

interface PickSteps extends Pick<MediaPick, 'onCopying'> {
  /** Asked once something is picked, before any file is stored. */
  confirm?(): Promise<boolean>;
  onProgress?(nth: number, count: number): void;
}

/**
 * Opens the device's photo library, and saves what is picked at the target. Call it inside the tap: a browser
 * opens its picker only then. Never rejects.
 */
export async function devicePick(
  guid: string,
  target: MediaTarget,
  { onCopying, confirm, onProgress }: PickSteps = {},
): Promise<MediaItem[]> {
  const isSingle = holdsOne(target);
  try {
    const result = await pickers.media({
      ...(isSingle ? { type: 'photo', limit: 1 } : { type: 'mixed', limit: MOST_FILES }),
      onCopying,
    });
    // Any other outcome without picks ends silently.
    if (result.kind === 'error') notices.toast('The file format is invalid.', 'short');
    if (result.kind !== 'picked') return [];

    const accepted = result.files.flatMap(({ url, type }): NewFile[] => {
      const filetype = KINDS[type];
      return filetype && !(isSingle && filetype === 'video') ? [{ url, filetype }] : [];
    });
    // Without a `confirm` the missing answer counts as yes. When nothing was accepted, the user is
    // not asked at all.
    const isWanted = accepted.length > 0 && ((await confirm?.()) ?? true);
    const urls = result.files.map(({ url }) => url);
    // Counts among all picks, rejected ones included: if the first of three is rejected, progress
    // starts at 2 of 3.
    const onFile = (url: string) => onProgress?.(urls.indexOf(url) + 1, urls.length);
    const items = isWanted ? await addPicked(guid, target, accepted, onFile) : [];
    // One toast at most, and files that failed to store outrank rejected formats. A declined
    // `confirm` also leaves `items` empty, hence the check of `isWanted`.
    if (isWanted && items.length < accepted.length) notices.toast('Failed to pick file.', 'long');
    else if (accepted.length < result.files.length)
      notices.toast(
        target.type === 'sign' ? 'The file format is invalid.' : 'Some file formats are invalid.',
        'short',
      );
    return items;
  } catch (error) {
    logFailure(error, '(RW) Media', 'pickGallary()', 'pickGallary error  ===> ');
    notices.toast('Failed to pick file.', 'long');
    return [];
  }
}

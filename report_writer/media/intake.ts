import { files } from '@/platform/files';
import { images } from '@/platform/images';
import { jobQueue } from '@/platform/jobQueue';
import { newUuid } from '@/platform/uuid';
import { stampNow } from '../document/stamps';
import type { MediaItem } from '../document/types';
import { logFailure } from '../foundation/errorLog';
import { rwStorage } from '../foundation/rwStorage';
import { Strings } from '../foundation/strings';
import { fileNameOf, nextStamp, orderFile, thumbnailFile, UnlinkFile } from './folders';

export type FileKind = 'image' | 'video';

const COMPRESS_ABOVE_BYTES = 500_000;
const THUMBNAIL_SIDE = 480;
const FRAME_AT_MS = 10_000;

const report = (error: unknown, step: string) =>
  logFailure(error, '(RW) compressSaveFile', `${step}()`, ` ${step} error  ===> `);

export const getLoggedUserId = () => rwStorage.getItem<number | string>(Strings.USER_DATA_ID);

/** A decoded photo takes 50 MB: only one is in work at a time. */
export const inIntakeLane = jobQueue();

async function moveTo(temporary: string, file: string): Promise<void> {
  try {
    await files.copy(temporary, file);
  } finally {
    await UnlinkFile(temporary);
  }
}

/** Named after `file`. Null when none can be made: viewers and the upload then use the file itself. */
export async function makeThumbnail(file: string, kind: FileKind): Promise<string | null> {
  const thumbnail = thumbnailFile(fileNameOf(file));
  let frame: string | undefined;
  try {
    if (kind === 'video') frame = await images.videoFrame(file, FRAME_AT_MS);
    await moveTo(await images.fit(frame ?? file, THUMBNAIL_SIDE), thumbnail);
    return thumbnail;
  } catch (error) {
    report(error, 'createThum');
    return null;
  } finally {
    if (frame) await UnlinkFile(frame);
  }
}

/** Gives the stored name. */
async function storeCopy(source: string, guid: string, isReduced: boolean): Promise<string> {
  const stamp = nextStamp();
  const reduced = isReduced ? await images.compress(source) : undefined;
  const file = orderFile(
    guid,
    reduced ? `${stamp}${fileNameOf(reduced)}` : `${stamp}${stamp}${fileNameOf(source)}`,
  );
  await (reduced ? moveTo(reduced, file) : files.copy(source, file));
  return fileNameOf(file);
}

/**
 * Stores a copy of a photo or video in the order's folder, with its thumbnail, and gives its record. The source
 * stays: the caller removes it once the item is on disk.
 */
export async function compressandSave(source: string, filetype: FileKind, guid: string): Promise<MediaItem> {
  const size = await files.size(source);
  const isImage = filetype === 'image';
  let type = isImage ? 'image/jpg' : 'video/mp4';
  const name = await storeCopy(source, guid, isImage && size > COMPRESS_ABOVE_BYTES).catch((error) => {
    // A picture that can't be reduced is stored as it is.
    report(error, 'compressandSave');
    if (isImage) type = 'image/png';
    return storeCopy(source, guid, false);
  });
  const url = orderFile(guid, name);
  const thumbnail = await makeThumbnail(url, filetype);
  const now = stampNow();
  return {
    id: newUuid(),
    uuid: newUuid(),
    url,
    newUrl: url,
    localUrl: url,
    OriginlocalUrl: null,
    name,
    type,
    online: 'offline',
    orginName: name,
    OriginUrl: '',
    onlineUrl: '',
    filetype,
    description: '',
    edited: false,
    thumbnail,
    editCount: 0,
    is_deleted: 0,
    size,
    updated_at: now,
    created_at: now,
  };
}

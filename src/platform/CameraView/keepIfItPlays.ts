import { files } from '../files';
import { images } from '../images';
import type { FileUrl } from '../types';

/** Gives the file of a recording that ended with `error` if it can be played. Otherwise it rejects with `error`. */
export async function keepIfItPlays(video: FileUrl, error: unknown): Promise<FileUrl> {
  const frame = await images.videoFrame(video, 0).catch(() => Promise.reject(error));
  await files.remove(frame).catch(() => {});
  return video;
}

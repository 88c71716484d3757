import { files } from '../files';
import { images } from '../images';
import type { FileUrl } from '../types';

/** What a recording left behind when it ended with `error`. */
export async function keepIfItPlays(video: FileUrl, error: unknown): Promise<FileUrl> {
  const frame = await images.videoFrame(video, 0).catch(() => Promise.reject(error));
  await files.remove(frame).catch(() => {});
  return video;
}

import type { FileUrl } from '../types';

/**
 * Each result is a new file in the temporary folder, which the caller removes. It is upright whatever the
 * source's EXIF says, and never enlarged. A PNG stays a PNG (".png"), everything else becomes ".jpg".
 */
export interface Images {
  /** To a long side of 2048 pixels. */
  compress(image: string): Promise<FileUrl>;
  /** Into a square of `side` pixels. */
  fit(image: string, side: number): Promise<FileUrl>;
  /** The frame at `atMs`, or the last one of a shorter video. Rejects when the video can't be played. */
  videoFrame(video: string, atMs: number): Promise<FileUrl>;
}

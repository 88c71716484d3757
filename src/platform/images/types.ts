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
  /** A shorter video gives its last frame. Rejects when the video does not play. */
  videoFrame(video: string, atMs: number): Promise<FileUrl>;
}

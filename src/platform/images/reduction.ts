import { files } from '../files';

export const COMPRESSED_SIDE = 2048;
export const JPEG_QUALITY = 0.8;

export interface Size {
  width: number;
  height: number;
}

/** The size with a long side of at most `side`. */
export function sizeWithin({ width, height }: Size, side: number): Size {
  const scale = Math.min(1, side / Math.max(width, height));
  return { width: Math.max(1, Math.round(width * scale)), height: Math.max(1, Math.round(height * scale)) };
}

/** By the file's first bytes: names and recorded types are not reliable. */
export async function isPng(image: string): Promise<boolean> {
  return String.fromCharCode(...(await files.readPart(image, 0, 4))) === '\x89PNG';
}

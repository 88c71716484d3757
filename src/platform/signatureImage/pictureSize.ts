import type { Size } from '../images/reduction';

/** The size of a drawing's picture: as large as fits into 1280 × 800. */
export function pictureSize({ width, height }: Size): Size {
  const scale = Math.min(1280 / width, 800 / height);
  return { width: Math.round(width * scale), height: Math.round(height * scale) };
}

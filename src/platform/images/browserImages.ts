import { browserFiles } from '../files/browserFiles';
import { temporaryFile } from '../files/temporaryFile';
import type { FileUrl } from '../types';
import type { Size } from './reduction';

/** Draws `source`, or its middle when `zoom` is above 1, over the whole canvas. */
export function drawZoomed(
  canvas: OffscreenCanvas | HTMLCanvasElement,
  source: CanvasImageSource,
  { width, height }: Size,
  zoom = 1,
  smoothing: ImageSmoothingQuality = 'high',
): void {
  const context = canvas.getContext('2d') as CanvasRenderingContext2D;
  const [w, h] = [width / zoom, height / zoom];
  context.imageSmoothingQuality = smoothing;
  context.drawImage(source, (width - w) / 2, (height - h) / 2, w, h, 0, 0, canvas.width, canvas.height);
}

export const sizeOfVideo = (video: HTMLVideoElement): Size => ({
  width: video.videoWidth,
  height: video.videoHeight,
});

export async function storeTemporary(content: Blob, extension: string): Promise<FileUrl> {
  const file = temporaryFile(extension);
  await browserFiles.write(file, content.stream());
  return file;
}

export const storeJpeg = async (canvas: OffscreenCanvas, quality: number): Promise<FileUrl> =>
  storeTemporary(await canvas.convertToBlob({ type: 'image/jpeg', quality }), 'jpg');

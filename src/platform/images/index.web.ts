import { browserFiles } from '../files/browserFiles';
import { drawZoomed, sizeOfVideo, storeJpeg, storeTemporary } from './browserImages';
import { COMPRESSED_SIDE, isPng, JPEG_QUALITY, type Size, sizeWithin } from './reduction';
import type { Images } from './types';

const VIDEO_TIMEOUT_MS = 20_000;

function drawnWithin(source: CanvasImageSource, size: Size, side: number): OffscreenCanvas {
  const { width, height } = sizeWithin(size, side);
  const canvas = new OffscreenCanvas(width, height);
  drawZoomed(canvas, source, size);
  return canvas;
}

async function reduce(image: string, side: number) {
  const bitmap = await createImageBitmap(await browserFiles.read(image));
  const canvas = drawnWithin(bitmap, bitmap, side);
  bitmap.close();
  return (await isPng(image))
    ? storeTemporary(await canvas.convertToBlob(), 'png')
    : storeJpeg(canvas, JPEG_QUALITY);
}

const until = (video: HTMLVideoElement, event: 'loadeddata' | 'seeked') =>
  new Promise<void>((resolve, reject) => {
    // Photos and videos are imported one at a time, so a video without any event would block all later ones.
    const timer = setTimeout(() => reject(new Error('The video does not answer')), VIDEO_TIMEOUT_MS);
    video[`on${event}`] = () => {
      clearTimeout(timer);
      resolve();
    };
    video.onerror = () => {
      clearTimeout(timer);
      reject(new Error(`The video does not play: ${video.error?.message}`));
    };
  });

async function videoFrame(file: string, atMs: number) {
  const video = document.createElement('video');
  video.muted = true;
  video.preload = 'auto';
  video.src = await browserFiles.address(file);
  // Without it an iPhone loads no picture before the video plays.
  video.load();
  try {
    await until(video, 'loadeddata');
    // A recorded WebM has an infinite duration; seeking past its end stops at the last frame.
    video.currentTime = Math.max(0, Math.min(atMs / 1000, video.duration - 0.01));
    await until(video, 'seeked');
    if (video.videoWidth === 0) throw new Error('The video has no picture');
    return await storeJpeg(drawnWithin(video, sizeOfVideo(video), COMPRESSED_SIDE), JPEG_QUALITY);
  } finally {
    video.removeAttribute('src');
    video.load();
  }
}

export const images: Images = {
  compress: (image) => reduce(image, COMPRESSED_SIDE),
  fit: reduce,
  videoFrame,
};

import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';
import { createVideoPlayer, type VideoPlayer } from 'expo-video';
import { fileAt } from '../files/phoneFiles';
import { COMPRESSED_SIDE, isPng, JPEG_QUALITY, sizeWithin } from './reduction';
import type { Images } from './types';

const VIDEO_TIMEOUT_MS = 20_000;

type Source = Parameters<typeof ImageManipulator.manipulate>[0];

async function store(source: Source, side: number, format: SaveFormat) {
  const context = ImageManipulator.manipulate(source);
  // Decoded pictures are large, and the garbage collector does not see their size.
  const held: { release(): void }[] = [context];
  try {
    const whole = await context.renderAsync();
    held.push(whole);
    const small = await context.resize(sizeWithin(whole, side)).renderAsync();
    held.push(small);
    return (await small.saveAsync({ format, compress: JPEG_QUALITY })).uri;
  } finally {
    for (const one of held) one.release();
  }
}

const reduce = async (image: string, side: number) =>
  store(fileAt(image).uri, side, (await isPng(image)) ? SaveFormat.PNG : SaveFormat.JPEG);

const untilLoaded = (player: VideoPlayer) =>
  new Promise<void>((resolve, reject) => {
    const timer = setTimeout(() => reject(new Error('The video does not answer')), VIDEO_TIMEOUT_MS);
    player.addListener('statusChange', ({ status, error }) => {
      if (status !== 'readyToPlay' && status !== 'error') return;
      clearTimeout(timer);
      if (status === 'error') reject(new Error(`The video does not play: ${error?.message}`));
      else resolve();
    });
  });

async function videoFrame(video: string, atMs: number) {
  const player = createVideoPlayer(null);
  try {
    await Promise.all([untilLoaded(player), player.replaceAsync(fileAt(video).uri)]);
    const time = Math.max(0, Math.min(atMs / 1000, player.duration - 0.1));
    const [frame] = await player.generateThumbnailsAsync(time);
    if (!frame) throw new Error('The video has no picture');
    return await store(frame, COMPRESSED_SIDE, SaveFormat.JPEG);
  } finally {
    player.release();
  }
}

export const images: Images = {
  compress: (image) => reduce(image, COMPRESSED_SIDE),
  fit: reduce,
  videoFrame,
};

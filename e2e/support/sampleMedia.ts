import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import { pressChecked } from './accessibility';
import { project } from './servers';
import { buttonOn } from './waysToReport';

declare const Mediabunny: typeof import('mediabunny');

export interface SampleFile {
  name: string;
  mimeType: string;
  buffer: Buffer;
}

const withVideoTools = (page: Page) =>
  page.addScriptTag({ path: join(project, 'node_modules/mediabunny/dist/bundles/mediabunny.min.cjs') });

/** Grey, with a green square of 100 pixels in its top left corner. A PNG is transparent instead of grey. */
export async function samplePhoto(
  page: Page,
  width: number,
  height: number,
  format = 'jpeg',
): Promise<SampleFile> {
  const url = await page.evaluate(
    ({ format, ...size }) => {
      const context = Object.assign(document.createElement('canvas'), size).getContext('2d')!;
      context.fillStyle = '#808080';
      if (format !== 'png') context.fillRect(0, 0, size.width, size.height);
      context.fillStyle = '#00ff00';
      context.fillRect(0, 0, 100, 100);
      return context.canvas.toDataURL(`image/${format}`);
    },
    { width, height, format },
  );
  return {
    name: `photo.${format}`,
    mimeType: `image/${format}`,
    buffer: Buffer.from(url.split(',')[1]!, 'base64'),
  };
}

interface VideoPlan {
  /** One for each second. */
  colors: string[];
  /** In hertz; silent without it. */
  tone?: number;
  /** In seconds. */
  toneFrom?: number;
  /** As a phone stores an upright recording: lying frames and a note to turn them. */
  rotation?: 0 | 90;
}

/** Frames of 640 × 360, ten a second. */
export async function sampleVideo(page: Page, plan: VideoPlan): Promise<SampleFile> {
  await withVideoTools(page);
  const bytes = await page.evaluate(async ({ colors, tone, toneFrom = 0, rotation }) => {
    const {
      Output,
      Mp4OutputFormat,
      BufferTarget,
      CanvasSource,
      AudioBufferSource,
      QUALITY_LOW: quality,
    } = Mediabunny;
    const context = new OffscreenCanvas(640, 360).getContext('2d')!;
    const output = new Output({ format: new Mp4OutputFormat(), target: new BufferTarget() });
    const frames = new CanvasSource(context.canvas, { codec: 'avc', quality });
    const sound = new AudioBufferSource({ codec: 'opus', quality });
    output.addVideoTrack(frames, { rotation });
    if (tone) output.addAudioTrack(sound);
    await output.start();
    for (let frame = 0; frame < colors.length * 10; frame++) {
      context.fillStyle = colors[Math.floor(frame / 10)]!;
      context.fillRect(0, 0, 640, 360);
      await frames.add(frame / 10, 0.1);
    }
    if (tone) {
      const buffer = new AudioBuffer({ length: colors.length * 48_000, sampleRate: 48_000 });
      const samples = buffer.getChannelData(0);
      for (let i = toneFrom * 48_000; i < samples.length; i++)
        samples[i] = 0.4 * Math.sin((2 * Math.PI * tone * i) / 48_000);
      await sound.add(buffer);
    }
    await output.finalize();
    return [...new Uint8Array(output.target.buffer!)];
  }, plan);
  return { name: 'video.mp4', mimeType: 'video/mp4', buffer: Buffer.from(bytes) };
}

/** A place as shares of the width and the height. */
export type Spot = [x: number, y: number];

/** Size and type of the picture at `url`, and red, green, blue and alpha at each spot. */
export const inspectPhoto = (page: Page, url: string, spots: Spot[]) =>
  page.evaluate(
    async ({ url, spots }) => {
      const content = await (await fetch(url)).blob();
      const bitmap = await createImageBitmap(content);
      const { width, height } = bitmap;
      const context = new OffscreenCanvas(width, height).getContext('2d')!;
      context.drawImage(bitmap, 0, 0);
      const pixels = spots.map(([x, y]) => [...context.getImageData(x * width, y * height, 1, 1).data]);
      return { width, height, type: content.type, pixels };
    },
    { url, spots },
  );

/** The video at `url` as the browser plays it: the pixel at each moment, the loudness of each second, and
 * when the sound begins. */
export const inspectVideo = (page: Page, url: string, moments: [time: number, ...Spot][]) =>
  page.evaluate(
    async ({ url, moments }) => {
      const video = Object.assign(document.createElement('video'), { src: url });
      const until = (event: string) => new Promise((resolve) => video.addEventListener(event, resolve));
      await until('loadeddata');
      const { videoWidth: width, videoHeight: height, duration } = video;
      const context = new OffscreenCanvas(width, height).getContext('2d')!;
      const pixels: number[][] = [];
      for (const [time, x, y] of moments) {
        // On a busy machine "seeked" comes while the frame before is still the one that is drawn.
        const isShown = new Promise<void>((resolve) => {
          const look = () =>
            video.requestVideoFrameCallback((_, { mediaTime }) =>
              Math.abs(mediaTime - time) < 0.25 ? resolve() : look(),
            );
          look();
        });
        video.currentTime = time;
        await Promise.all([until('seeked'), isShown]);
        context.drawImage(video, 0, 0);
        pixels.push([...context.getImageData(x * width, y * height, 1, 1).data]);
      }
      const content = await (await fetch(url)).arrayBuffer();
      const samples = (await new OfflineAudioContext(1, 1, 48_000).decodeAudioData(content)).getChannelData(
        0,
      );
      const loudness = Array.from({ length: Math.round(duration) }, (_, second) => {
        const part = samples.subarray((second + 0.1) * 48_000, (second + 0.9) * 48_000);
        return Math.sqrt(part.reduce((sum, sample) => sum + sample ** 2, 0) / part.length);
      });
      const soundStart = samples.findIndex((sample) => Math.abs(sample) > 0.1) / 48_000;
      return { width, height, duration, pixels, loudness, soundStart };
    },
    { url, moments },
  );

/** Presses a button that opens the file chooser, and chooses these files. */
export async function pickFiles(page: Page, button: string, ...files: SampleFile[] | string[]) {
  const [chooser] = await Promise.all([
    page.waitForEvent('filechooser'),
    pressChecked(buttonOn(page, button)),
  ]);
  await chooser.setFiles(files);
}

/** Waits until the picture on a button has loaded. */
export const pictureShows = (page: Page, button: string) =>
  expect
    .poll(() =>
      buttonOn(page, button)
        .locator('img')
        .evaluate((image: HTMLImageElement) => image.naturalWidth),
    )
    .toBeGreaterThan(0);

/** In the photo editor: draws with the chosen tool across the picture at this share of its height. */
export async function drawAcross(page: Page, height: number) {
  const picture = page.getByRole('img', { name: 'Edited picture' });
  await picture.waitFor();
  // It takes its place in the frame after the layout.
  await page.evaluate(
    () => new Promise((resolve) => requestAnimationFrame(() => requestAnimationFrame(resolve))),
  );
  const { x, y, width, height: tall } = (await picture.boundingBox())!;
  await page.mouse.move(x + width * 0.2, y + tall * height);
  await page.mouse.down();
  await page.mouse.move(x + width * 0.8, y + tall * height, { steps: 4 });
  await page.mouse.up();
}

/** In the photo editor: draws an arrow and saves it. */
export async function drawArrow(page: Page, height: number) {
  await drawAcross(page, height);
  await pressChecked(buttonOn(page, 'Done'));
}

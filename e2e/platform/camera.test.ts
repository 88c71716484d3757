/*
 * Drives the workbench's camera page in a real browser and checks the photos, recordings, reduced
 * pictures and gravity readings that come out. One server and one browser serve all tests, while
 * each test opens a context of its own through `openCamera` and closes it at the end, so
 * permissions and files do not carry over. A test either presses the page's buttons and reads the
 * captures from its list, or calls `ports` inside the page. Sizes are then measured by decoding
 * the resulting file.
 */
import type { Browser, Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { Ports } from '../../workbench/ports';
import { launchBrowser, phone, withCamera } from '../support/browser';
import { type Running, serveFolder } from '../support/servers';

/**
 * A global of the page, not of the test: only functions handed to `page.evaluate` can use it.
 */
declare const ports: Ports;

let site: Running;
let browser: Browser;

beforeAll(async () => {
  site = await serveFolder(process.env.WORKBENCH_FOLDER ?? 'dist-workbench');
  browser = await launchBrowser();
});

afterAll(async () => {
  // If `beforeAll` failed halfway, one of these is unset, and the other must still be closed.
  await browser?.close();
  await site?.stop();
});

/**
 * Waiting for the status keeps a test from pressing buttons too early. It is also a check: the
 * test fails if the words never appear.
 */
async function openCamera(permissions: string[], status = 'Ready') {
  const page = await (await browser.newContext(phone)).newPage();
  await withCamera(page.context(), permissions);
  await page.goto(`${site.url}/#Camera`);
  await page.getByRole('status').getByText(status).waitFor();
  return page;
}

const press = (page: Page, name: string) => page.getByRole('button', { name }).click();
/**
 * The text of a list item is the file's path. Playwright waits for the item, so this may directly
 * follow a press.
 */
const capture = (page: Page, index: number) => page.getByRole('listitem').nth(index).innerText();
const sizeOf = (page: Page, image: string) =>
  page.evaluate(async (file) => {
    const { width, height } = await createImageBitmap(
      await (await fetch(await ports.files.displayUrl(file))).blob(),
    );
    return [width, height] as const;
  }, image);

test('photos are large and cropped by the zoom; a recording outlives the view that turns idle', async () => {
  const page = await openCamera(['camera']);
  // The order fixes the indexes below: 0 is the full photo, 1 the zoomed one, and the recording
  // becomes 2.
  for (const button of ['Photo', 'Zoom', 'Photo']) await press(page, button);
  const [width, height] = await sizeOf(page, await capture(page, 0));
  expect(width).toBeGreaterThan(1900);
  // The zoom keeps half of each side, so a photo of 1920 by 1080 would become 960 by 540.
  expect(await sizeOf(page, await capture(page, 1))).toEqual([width / 2, height / 2]);

  // The handle is taken while the camera is live, since the track can no longer be found through
  // the video element once the view lets go of it.
  const track = await page.evaluateHandle(
    () => (document.querySelector('video')!.srcObject as MediaStream).getTracks()[0]!,
  );
  await press(page, 'Record');
  const start = await page.evaluate(() => document.querySelector('video')!.currentTime);
  // Two seconds of playback give the recording some content before the view turns idle.
  await page.waitForFunction((from) => document.querySelector('video')!.currentTime > from + 2, start);
  await press(page, 'Rest');
  const video = await capture(page, 2);
  // An ended track shows that the camera itself was released, not just hidden.
  await page.waitForFunction((one) => one.readyState === 'ended', track);
  await page.waitForFunction(() => document.querySelector('video')?.played.length);
  // The time lies past the end of so short a recording, and a picture must come back all the same.
  const frame = await page.evaluate((file) => ports.images.videoFrame(file, 10_000), video);
  expect(await sizeOf(page, frame)).toEqual([1920, 1080]);
  await page.context().close();
});

test('a refused camera is told from a missing one', async () => {
  // Nothing more to assert: `openCamera` has already waited for the word.
  const page = await openCamera(['microphone'], 'Refused');
  await page.context().close();
});

test('pictures are reduced upright, never enlarged, and a PNG stays one', async () => {
  const page = await openCamera([], 'Refused');
  const made = await page.evaluate(async () => {
    const { files, images } = ports;
    const store = (name: string, content: Blob) =>
      files.writeParts(name, async (write) => write(0, new Uint8Array(await content.arrayBuffer())));
    const picture = (width: number, height: number, type: string) => {
      const canvas = new OffscreenCanvas(width, height);
      canvas.getContext('2d')!.fillRect(0, 0, 10, 10);
      return canvas.convertToBlob({ type });
    };
    // An EXIF block whose only entry is orientation 6.
    const exif = 'ffe100224578696600004d4d002a00000008000101120003000000010006000000000000';
    const block = Uint8Array.from(exif.match(/../g)!, (byte) => Number.parseInt(byte, 16));
    const jpeg = await picture(4032, 3024, 'image/jpeg');
    // The block goes right behind the two bytes that start every JPEG, where readers look for it.
    await store('/documents/turned.jpg', new Blob([jpeg.slice(0, 2), block, jpeg.slice(2)]));
    // A PNG under a JPEG's name: the result below must end in .png, so the content has to decide,
    // not the name.
    await store('/documents/misnamed.jpg', await picture(300, 100, 'image/png'));
    const compressed = await images.compress('/documents/turned.jpg');
    return {
      compressed,
      thumbnail: await images.fit(compressed, 480),
      small: await images.fit('/documents/misnamed.jpg', 480),
      noVideo: await images.videoFrame('/documents/turned.jpg', 0).catch(() => 'rejected'),
    };
  });
  // Orientation 6 is a quarter turn, so 4032 by 3024 stands upright as 3024 by 4032. Reduced to a
  // height of 2048, its width is 3024 × 2048 / 4032 = 1536.
  expect(await sizeOf(page, made.compressed)).toEqual([1536, 2048]);
  expect(await sizeOf(page, made.thumbnail)).toEqual([360, 480]);
  // Both sides are already below 480, so the size stays.
  expect(await sizeOf(page, made.small)).toEqual([300, 100]);
  expect(made).toMatchObject({ small: expect.stringMatching(/\.png$/), noVideo: 'rejected' });

  const readings = await page.evaluate(() => {
    const seen: number[][] = [];
    ports.gravity.subscribe(({ x, y }) => seen.push([Math.round(x), Math.round(y)]));
    // Upright, without data, and lying almost flat. Only the first may give a reading: 9.8 arrives
    // as about 1, and the other two are left out.
    for (const accelerationIncludingGravity of [{ x: 0, y: 9.8 }, {}, { x: 0.5, y: 1, z: 9.7 }])
      window.dispatchEvent(new DeviceMotionEvent('devicemotion', { accelerationIncludingGravity }));
    // `dispatchEvent` runs its listeners before it returns, so no waiting is needed.
    return seen;
  });
  expect(readings).toEqual([[0, 1]]);
  await page.context().close();
});

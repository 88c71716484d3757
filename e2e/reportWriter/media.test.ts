/*
 * Drives the media of one line of order 1001 in a real browser: photos and a video are taken,
 * captioned, edited, reordered and deleted, and a cover and a nameplate get a photo. The tests
 * share one app, page and order, and each starts from the screen and the items that the one before
 * has left: four items after the first test, five after the second, four after the third, five
 * after the fourth. They therefore pass only together and in this order. What the page shows is
 * one half of the proof; `served` supplies the other half by asking the service.
 */
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { MediaItem, Report } from '../../report_writer/document/types';
import { pressChecked } from '../support/accessibility';
import type { App } from '../support/app';
import { tablet, withCamera } from '../support/browser';
import {
  atService,
  buttonOn,
  dragToTop,
  guidOf,
  headingOn,
  openCategories,
  openReport,
  openSignedIn,
  reload,
  reportAt,
  textOn,
} from '../support/report';
import {
  drawArrow,
  inspectPhoto,
  inspectVideo,
  pickFiles,
  pictureShows,
  samplePhoto,
} from '../support/sampleMedia';
import { signInOn } from '../support/signIn';

const ORDER = 1001;

let app: App;
let page: Page;

beforeAll(async () => {
  app = await openSignedIn();
  page = app.page;
  await withCamera(app.context);
});
// `app` is still unset if `beforeAll` failed in `openSignedIn`, hence the question mark.
afterAll(() => app?.close());

/**
 * Presses strictly one after another, since a later button often appears only once an earlier
 * press has taken effect.
 */
async function press(...names: (string | RegExp)[]) {
  for (const name of names) await pressChecked(buttonOn(page, name));
}

/**
 * Takes the page as a parameter so that a second device can walk to the same line of the same
 * service.
 */
async function openLine(on: Page) {
  await openCategories({ page: on, services: app.services }, ORDER);
  for (const name of ['Plumbing', 'Water Heater']) await pressChecked(buttonOn(on, name));
}

/**
 * Looks in the first template only. A missing category, line or control gives undefined instead of
 * an error, so the polls below can simply try again.
 */
const controlOf = (report: Report, type: string) =>
  report.inspectiontemplates[0]?.categories
    ?.flatMap(({ lines = [] }) => lines)
    .find(({ prompt }) => prompt === 'Water Heater')
    ?.line_input_controls?.find((control) => control.type === type);

/**
 * Deleted items stay in the control's data with a flag, so they have to be filtered out before
 * anything is counted.
 */
const lineMedia = (report: Report) =>
  ((controlOf(report, 'Media')?.data ?? []) as MediaItem[]).filter((item) => !item.is_deleted);

/** The line's items once the service has all their files, with addresses. */
async function served(count: number, more: (items: MediaItem[]) => boolean = () => true) {
  // Count, upload state and the caller's own condition must hold in one and the same report, or a
  // half-finished state could pass.
  await atService(app.services, ORDER, (report) => {
    const items = lineMedia(report);
    return items.length === count && items.every(({ online }) => online === 'online') && more(items);
  }).toBe(true);
  // The poll yields no report, only that the condition was met, so the report is read once more.
  const report = (await reportAt(app.services, ORDER)) as Report;
  return lineMedia(report).map((item) => ({
    ...item,
    file: `${app.services.url}/rw/media/${item.onlineUrl}`,
    small: `${app.services.url}/rw/media/${item.thumbnail}`,
  }));
}

test('photos and a video taken offline outlast a reload, reach the service and show on a tablet', async () => {
  await openLine(page);
  // The reload further down happens without a connection. It needs a service worker that already
  // controls the page.
  await page.waitForFunction(() => navigator.serviceWorker.controller);
  await app.context.setOffline(true);
  await press('Continue', 'Camera', 'Take photo', 'Take photo', 'Take photo', /^Flash/);
  await textOn(page, 'No flash available').waitFor();
  // Items stand in the order in which their files were ready: a short video could pass a slow photo.
  await buttonOn(page, 'Gallery, 3').waitFor({ timeout: 60_000 });
  await pressChecked(page.getByRole('radio', { name: 'Video' }));
  await press('Start recording');
  // Matches from 00:02 on: 00:01 fails, 00:02 and 00:10 pass. The recording is then long enough
  // for the check that it lasts more than a second.
  await page
    .getByRole('timer')
    .getByText(/00:0[2-9]|00:[1-5]/)
    .waitFor();
  // Gravity along the x axis is what a phone held on its side reports. The timer must then be
  // drawn turned by 90 degrees.
  await page.evaluate(() =>
    dispatchEvent(
      new DeviceMotionEvent('devicemotion', { accelerationIncludingGravity: { x: 9.8, y: 0, z: 0 } }),
    ),
  );
  await page.locator('[style*="rotate(90deg)"]').getByRole('timer').waitFor();
  // Leaving keeps a running recording.
  await press('Done', 'Open Media (4)', /^Caption of Photo 1/);
  await page.getByRole('textbox', { name: 'Caption' }).fill('Rusty valve');
  await press('Save');
  await textOn(page, 'Caption Updated').waitFor();

  await reload(page);
  await openLine(page);
  await pictureShows(page, 'Photo 1: Rusty valve');
  await pictureShows(page, 'Video 4');
  // The service has no item yet, so the pictures just seen after the reload can only have come
  // from the browser's own storage.
  expect(lineMedia((await reportAt(app.services, ORDER)) as Report)).toEqual([]);

  await app.context.setOffline(false);
  // The app has an online mode of its own, which is switched on and confirmed after the connection
  // is back.
  await page.getByRole('switch', { name: 'Online mode' }).locator('visible=true').click();
  await press('Yes');
  const items = await served(4);
  // The video is among these four: its thumbnail is a picture of the same width.
  for (const { small } of items) expect(await inspectPhoto(page, small, [])).toMatchObject({ width: 480 });
  // The video is at index 3 because recording began only after all three photos were in the
  // gallery.
  expect((await inspectVideo(page, items[3]!.file, [])).duration).toBeGreaterThan(1);

  // A page opened straight from the browser gets its own context: no stored files, no session and
  // none of the camera permission given to `app.context`. The pictures must come from the service,
  // and the camera must be refused.
  const other = await app.context.browser()!.newPage(tablet);
  await other.goto(app.services.url);
  await signInOn(other);
  await openLine(other);
  for (const name of ['Photo 1: Rusty valve', 'Photo 2', 'Photo 3', 'Video 4'])
    await pictureShows(other, name);
  await buttonOn(other, 'Video 4').click();
  await other.getByRole('tab', { name: 'Trim' }).waitFor();
  await other.goBack();
  await buttonOn(other, 'Camera').click();
  await other.getByRole('alert').getByText('The camera may not be used.').waitFor();

  // The published report shows the file that the phone has sent.
  await other.goto(`${app.services.url}/report/?guid=${guidOf(ORDER)}`);
  const published = other.getByRole('img', { name: 'Rusty valve' }).first();
  // A picture that loads lazily has a natural width of 0 until it is scrolled into view.
  await published.scrollIntoViewIfNeeded();
  await expect
    .poll(() => published.evaluate((picture: HTMLImageElement) => picture.naturalWidth))
    .toBeGreaterThan(0);
  await other.close();
}, 240_000);

test('a picked photo is reduced, annotated twice and restored', async () => {
  // The longer side is brought down to 2048 and the shape is kept: 3024 × 2048 / 4032 = 1536.
  const large = await samplePhoto(page, 4032, 3024);
  // Bytes after the end of the picture make the file heavier without changing a pixel.
  large.buffer = Buffer.concat([large.buffer, Buffer.alloc(500_000)]);
  // Both files go in with one pick. The bad one is reported, and the good one must still arrive as
  // the fifth item.
  await pickFiles(page, 'Device', large, { name: 'b.bmp', mimeType: 'image/bmp', buffer: Buffer.from('BM') });
  await textOn(page, 'Some file formats are invalid.').waitFor();
  const original = (await served(5))[4]!;
  expect(await inspectPhoto(page, original.file, [])).toMatchObject({ width: 2048, height: 1536 });

  const HEIGHTS = [0.3, 0.7];
  // Counts arrows by colour: one pixel is read in the middle of the picture at each height, and a
  // red value above 200 counts as an arrow. The plain photo must stay below that at both points,
  // which the last check, with 0 arrows, confirms.
  async function arrowsAtService(editCount: number) {
    // The item was online before the edit too. Waiting for the edit count keeps the previous file
    // from being inspected.
    const { file } = (await served(5, (items) => items[4]?.editCount === editCount))[4]!;
    const { pixels } = await inspectPhoto(
      page,
      file,
      HEIGHTS.map((height) => [0.5, height]),
    );
    return pixels.filter(([red = 0]) => red > 200).length;
  }

  await press('Photo 5');
  await drawArrow(page, HEIGHTS[0]!);
  expect(await arrowsAtService(1)).toBe(1);
  await press('Photo 5');
  // Continuing keeps the first arrow in the picture, so two are found afterwards.
  await press('Continue to edit');
  await drawArrow(page, HEIGHTS[1]!);
  expect(await arrowsAtService(2)).toBe(2);
  await press('Photo 5', 'Restore to Original Image');
  await textOn(page, 'File Reverted.').waitFor();
  expect(await arrowsAtService(0)).toBe(0);
});

test('a video is edited, and items are reordered by dragging and deleted', async () => {
  await press('Video 4');
  await page.getByRole('tab', { name: 'Transform' }).click();
  await press(/^Rotate/, 'Done');
  const items = await served(5, (all) => all[3]?.edited === true);
  // The ids are noted before the drag, as the base for the final order.
  const ids = items.map(({ id }) => id);
  const turned = await inspectPhoto(page, items[3]!.small, []);
  expect(turned.height).toBeGreaterThan(turned.width);

  await press('Open Media (5)', 'More options', 'Reorder Media');
  // Numbers follow the position, so the captioned photo becomes number 2. By old index the items
  // now stand as 2, 0, 1, 3, 4.
  await dragToTop(page, 'Photo 3', 'Photo 1: Rusty valve');
  await buttonOn(page, 'Move Photo 2: Rusty valve').waitFor();
  await press('DONE');
  await textOn(page, 'Media order changed.').waitFor();

  await press('More options', 'Delete');
  // A handle stays bound to this one element, whereas a locator would search again by name and
  // could find another tile after the renumbering.
  const next = await buttonOn(page, /^Delete Photo 2/).elementHandle();
  await press('Delete Photo 1');
  await headingOn(page, 'Media ( 4 )').waitFor();
  // Its tile has moved up. A new one would blink.
  expect(await next!.isVisible()).toBe(true);
  // Leaving with Back and Ok drops the deletion, so five items are there again.
  await press('Back', 'Ok');
  await headingOn(page, 'Media ( 5 )').waitFor();
  await press('More options', 'Delete', 'Delete Photo 3', 'DONE', 'Ok');
  // Photo 3 of the order 2, 0, 1, 3, 4 is old index 1. Without it 2, 0, 3, 4 remain.
  expect((await served(4)).map(({ id }) => id)).toEqual([2, 0, 3, 4].map((index) => ids[index]));
});

test('a photo outlasts a tab that closes before it is stored', async () => {
  await press('+ CAMERA');
  // Not awaited here, because the promise settles only when a photo is about to be moved into the
  // order's folder. Awaiting it before the photo is taken would wait forever.
  const isStuck = page.evaluate(
    (orderFolder) =>
      new Promise<void>((stuck) => {
        const files = FileSystemFileHandle.prototype as unknown as {
          move(to: { name: string }, name: string): unknown;
        };
        const { move } = files;
        files.move = function (to, name) {
          // The move into the order's folder never finishes, which freezes the app just before the
          // photo is in place. Other moves go through to the real method.
          return to.name === orderFolder ? new Promise(() => stuck()) : move.call(this, to, name);
        };
      }),
    guidOf(ORDER),
  );
  await press('Take photo');
  await isStuck;
  // The reload discards the replaced method together with the page, so the app has to find the
  // photo again and finish the job by itself.
  await reload(page);
  await openReport(app, ORDER);
  await served(5);
});

test('a cover and a nameplate take one photo, also without the microphone', async () => {
  // Grants are cleared first, since the camera alone must be allowed from here on.
  await app.context.clearPermissions();
  await withCamera(app.context, ['camera']);
  const old = (await reportAt(app.services, ORDER))?.cover_photo?.id;
  await press('Change cover photo', 'Take photo');
  await pictureShows(page, 'Change cover photo');
  // Gives false while the old cover is still there, so its own online state can't end the wait too
  // early.
  await atService(app.services, ORDER, ({ cover_photo: cover }) => cover?.id !== old && cover?.online).toBe(
    'online',
  );

  await press('Edit Inspection', 'Plumbing', 'Water Heater', 'Add media');
  await press('Take photo');
  await pictureShows(page, "Replace the nameplate's photo");
  // A nameplate holds a single object with an image, not a list of items as the Media control
  // does.
  await atService(app.services, ORDER, (report) => controlOf(report, 'Nameplate')?.data).toMatchObject({
    image: { online: 'online' },
  });
});

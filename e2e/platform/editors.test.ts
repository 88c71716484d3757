/*
 * Drives the photo and video editors in a real browser: a test picks generated media, marks it by
 * touch or mouse, saves it, then compares pixels, size and sound of the result. The server and the
 * browser are shared, while each test opens its own context, which is closed after it. The helpers
 * act on the current `page`, so openWorkbench has to run first in a test. Spots are fractions of
 * an element's width and height, so they hold for whatever size the picture has on the screen.
 */
import type { Browser, BrowserContextOptions, Locator, Page } from 'playwright-core';
import { afterAll, afterEach, beforeAll, expect, test } from 'vitest';
import { pressChecked } from '../support/accessibility';
import { launchBrowser, phone, tablet } from '../support/browser';
import {
  inspectPhoto,
  inspectVideo,
  type SampleFile,
  type Spot,
  samplePhoto,
  sampleVideo,
} from '../support/sampleMedia';
import { type Services, startServices } from '../support/servers';

let services: Services;
let browser: Browser;
let page: Page;

beforeAll(async () => {
  services = await startServices({
    scenario: 'empty',
    app: process.env.WORKBENCH_FOLDER ?? 'dist-workbench',
  });
  browser = await launchBrowser();
});

afterEach(() => page.context().close());

afterAll(async () => {
  // The optional calls matter when the setup failed half-way: a variable that was never set then
  // adds no second error.
  await browser?.close();
  await services?.stop();
});

async function openWorkbench(device: BrowserContextOptions) {
  // A new context starts with empty storage, so a style that is remembered can only come from the
  // same test.
  page = await (await browser.newContext(device)).newPage();
  await page.goto(`${services.url}/#Editors`);
}

/**
 * `exact` counts for strings; Playwright ignores it for a RegExp, which is how `/^Clip 2,/` can
 * match the start of a longer name.
 */
const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
const press = async (...names: (string | RegExp)[]) => {
  for (const name of names) await pressChecked(button(name));
};
const openTab = (name: string) => pressChecked(page.getByRole('tab', { name }));
const picture = () => page.getByRole('img', { name: 'Edited picture' });

async function pick(name: string, ...files: SampleFile[]) {
  // The wait is registered before the click, or the chooser could open while nobody listens.
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), button(name).click()]);
  await chooser.setFiles(files);
}

async function pointOf(element: Locator, [x, y]: Spot) {
  // boundingBox gives null for an element that is not visible, and the assertion below relies on
  // having a box.
  await element.waitFor();
  // The picture takes its new place in the frame after a change of the layout.
  await page.evaluate(
    () => new Promise((resolve) => requestAnimationFrame(() => requestAnimationFrame(resolve))),
  );
  const box = (await element.boundingBox())!;
  // In a box of 300 by 400 at (10, 50), the spot [0.2, 0.1] becomes (70, 90). Values outside 0 to
  // 1 are allowed and lie beside the element.
  return { x: box.x + x * box.width, y: box.y + y * box.height };
}

/** A finger along spots of `element`; one spot is a tap. */
async function touch(spots: Spot[], element = picture()) {
  // Playwright's own touchscreen can only tap, so a moving finger goes through the DevTools
  // protocol, which ties these tests to Chromium.
  const session = await page.context().newCDPSession(page);
  // All points are measured before the finger goes down, so a layout that changes during the
  // gesture does not bend its path.
  const points = await Promise.all(spots.map((spot) => pointOf(element, spot)));
  const send = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: typeof points) =>
    session.send('Input.dispatchTouchEvent', { type, touchPoints });
  await send('touchStart', points[0]!);
  // `slice(1)` shifts the index by one, so `points[index]` is the point before `to`. A leg from x
  // 0.1 to 0.5 sends a move to 0.3 and then one to 0.5.
  for (const [index, to] of points.slice(1).entries()) {
    await send('touchMove', { x: (points[index]!.x + to.x) / 2, y: (points[index]!.y + to.y) / 2 });
    await send('touchMove', to);
  }
  // The protocol wants an empty list of points when the last finger is lifted.
  await send('touchEnd');
}

async function dragMouse(from: Spot, to: Spot, element = picture()) {
  const [start, end] = [await pointOf(element, from), await pointOf(element, to)];
  await page.mouse.move(start.x, start.y);
  await page.mouse.down();
  await page.mouse.move(end.x, end.y, { steps: 4 });
  await page.mouse.up();
}

const COLORS = {
  red: [255, 42, 31],
  green: [0, 255, 0],
  blue: [10, 108, 255],
  yellow: [255, 224, 0],
  black: [0, 0, 0],
  grey: [128, 128, 128],
};

/** Pixels by the names of the colours that they are close to. */
const named = (pixels: number[][]) =>
  pixels.map((pixel) => {
    // Comes first, because a transparent pixel of [0, 0, 0, 0] would otherwise pass as black.
    if (pixel[3] === 0) return 'clear';
    // Colours have three channels, so alpha is not compared. The margin absorbs what lossy
    // compression changes: [250, 60, 20] is off from red by 5, 18 and 11 and still counts as red.
    // A pixel near no colour is returned as its numbers, which a failed expectation then shows.
    const isClose = (color: number[]) =>
      color.every((value, channel) => Math.abs(value - pixel[channel]!) < 45);
    return Object.entries(COLORS).find(([, color]) => isClose(color))?.[0] ?? pixel.join();
  });

async function savedPhoto(spots: Spot[]) {
  await press('Done');
  const url = await page.getByLabel('Result').locator('img').getAttribute('src');
  const { pixels, ...rest } = await inspectPhoto(page, url!, spots);
  return { ...rest, colors: named(pixels), pixels };
}

async function savedVideo(moments: [number, ...Spot][]) {
  await press('Done');
  // getAttribute waits until the video element is there, and the long limit leaves time for the
  // export.
  const url = await page.locator('video').getAttribute('src', { timeout: 90_000 });
  const { pixels, ...rest } = await inspectVideo(page, url!, moments);
  return { ...rest, colors: named(pixels) };
}

test('every tool marks a photo by touch; a failed save loses nothing, and styles are remembered', async () => {
  await openWorkbench(phone);
  const photo = await samplePhoto(page, 1537, 2049);
  // Set before the photo is opened: the first "Done" below fails, and savedPhoto presses it again
  // with the same marks still in place.
  await page.getByLabel('The next save fails').click();
  await pick('Edit a file', photo);

  await touch([
    [0.2, 0.1],
    [0.6, 0.1],
  ]);
  // The first stroke ended at 0.6, so the red expected at [0.8, 0.1] is there only if this drag
  // stretches the mark to 0.9.
  await touch([
    [0.6, 0.1],
    [0.9, 0.1],
  ]); // its tip's handle
  await press('Rectangle', 'Color');
  await press('Blue');
  // Spans x 0.1 to 0.3 and y 0.2 to 0.35. The move adds 0.1 to x, and the corner then goes to
  // [0.5, 0.4], which leaves x 0.2 to 0.5. Hence blue edges are expected at 0.2 and 0.5, and bare
  // grey at 0.1.
  await touch([
    [0.1, 0.2],
    [0.3, 0.35],
  ]);
  await touch([
    [0.2, 0.28],
    [0.3, 0.28],
  ]); // moves it
  await touch([
    [0.4, 0.35],
    [0.5, 0.4],
  ]); // its corner
  // No colour is chosen here, and red is expected at [0.9, 0.3]: the blue of the rectangle must
  // not pass to the circle.
  await press('Circle');
  await touch([
    [0.6, 0.2],
    [0.9, 0.4],
  ]);
  await press('Pen');
  await touch([
    [0.1, 0.5],
    [0.5, 0.5],
    [0.9, 0.5],
  ]);
  await touch([
    [0.1, 0.6],
    [0.9, 0.6],
  ]);
  await press('Eraser');
  // Crosses the second pen stroke at x 0.5 only, yet [0.3, 0.6] is expected to be grey: the eraser
  // takes a whole stroke. The stroke at y 0.5 stays.
  await touch([
    [0.5, 0.56],
    [0.5, 0.66],
  ]);
  await press('Text', 'Color', 'Yellow');
  await touch([[0.5, 0.75]]);
  await page.getByRole('textbox').waitFor();
  await page.keyboard.type('i');
  await press('OK');
  await touch([[0.5, 0.75]]); // opens it again
  expect(await page.getByRole('textbox').inputValue()).toBe('i');
  await page.getByRole('textbox').fill('██');
  // A tap beside the entry takes the text, and presses nothing beneath.
  const eraser = await pointOf(button('Eraser'), [0.5, 0.5]);
  // A tap by coordinates, since a tap through the locator would wait until the button itself can
  // receive it. "Text" must still be the pressed tool afterwards.
  await page.touchscreen.tap(eraser.x, eraser.y);
  await page.getByRole('textbox').waitFor({ state: 'detached' });
  await page.getByRole('button', { name: 'Text', pressed: true }).waitFor();
  await openTab('Redact');
  await touch([
    [0.1, 0.85],
    [0.4, 0.95],
  ]);
  // The black expected at [0.2, 0.9] shows that the undo brought the deleted area back.
  await press('Delete selection', 'Undo');
  await openTab('Annotate');
  // Leaves this tool selected. The next photo is drawn on without choosing tool or colour, and its
  // blue edge shows that both were kept.
  await press('Rectangle');

  await page.keyboard.press('Escape');
  await page.getByText('Keep Editing').click();
  await press('Done');
  await page.getByText('Edit failed.').waitFor();
  const marks: [Spot, string][] = [
    [[0.8, 0.1], 'red'],
    [[0.1, 0.3], 'grey'],
    [[0.2, 0.3], 'blue'],
    [[0.5, 0.3], 'blue'],
    [[0.9, 0.3], 'red'],
    [[0.4, 0.5], 'red'],
    [[0.3, 0.6], 'grey'],
    [[0.48, 0.75], 'yellow'],
    [[0.2, 0.9], 'black'],
  ];
  expect(await savedPhoto(marks.map(([spot]) => spot))).toMatchObject({
    width: 1537,
    height: 2049,
    type: 'image/jpeg',
    colors: marks.map(([, color]) => color),
  });

  await pick('Edit a file', await samplePhoto(page, 600, 400, 'png'));
  await touch([
    [0.3, 0.3],
    [0.7, 0.7],
  ]);
  // The middle of the rectangle is not filled, and 'clear' there shows that a PNG keeps its
  // transparency.
  expect(
    await savedPhoto([
      [0.3, 0.5],
      [0.5, 0.5],
    ]),
  ).toMatchObject({ type: 'image/png', colors: ['blue', 'clear'] });
});

test('a photo is turned, flipped, cropped and brightened by mouse, and its marks go along', async () => {
  // Takes just the viewport of the tablet, without its touch settings, as this test works with a
  // mouse.
  await openWorkbench({ viewport: tablet.viewport });
  await pick('Edit a file', await samplePhoto(page, 1200, 800));
  await press('Width', 'Extra thick');
  // Turning right and flipping down takes a spot (x, y) to (1 - y, 1 - x), so this line then runs
  // from (0.5, 0.75) to (0.1, 0.75). The crop keeps x from 0.25 and y from 0.5, which puts the
  // line at half the height of the result, from its left edge to x 0.33: red at [0.2, 0.5].
  await dragMouse([0.25, 0.5], [0.25, 0.9]);
  await openTab('Crop');
  await press('Rotate right', 'Flip down');
  await dragMouse([0, 0], [0.25, 0.5]);
  await openTab('Finetune');
  await page.getByRole('slider', { name: 'Brightness' }).fill('20');
  const saved = await savedPhoto([
    [0.95, 0.95],
    [0.2, 0.5],
    [0.8, 0.2],
  ]);
  expect(saved.colors.slice(0, 2)).toEqual(['green', 'red']);
  // Compared as a number, because `named` would call anything up to 172 grey, brightened or not.
  expect(saved.pixels[2]![0]).toBeGreaterThan(138);
  // Three quarters of 800 and half of 1200 both give 600; the margin allows for a drag that lands
  // a little beside the exact pixel.
  expect(Math.abs(saved.width - 600) + Math.abs(saved.height - 600)).toBeLessThan(4);

  await pick('Edit a file', {
    name: 'broken.jpg',
    mimeType: 'image/jpeg',
    buffer: Buffer.from('no picture'),
  });
  await page.getByText('This photo could not be opened.').waitFor();
  await press('Close');
  await button('Edit a file').waitFor();
});

/**
 * One colour for each second, so the colour of a frame tells which second of the source it came
 * from.
 */
const SIX_SECONDS = { colors: ['#000', '#0a6cff', '#808080', '#808080', '#0f0', '#000'], tone: 440 };

async function trim(edge: 'start' | 'end', tenths: number) {
  await page.getByRole('slider', { name: `Trim ${edge}` }).focus();
  // One press moves the edge by a tenth of a second, so 15 presses cut off 1.5 seconds.
  for (let i = 0; i < tenths; i++) await page.keyboard.press(edge === 'start' ? 'ArrowRight' : 'ArrowLeft');
}

test('an upright video that is trimmed and drawn on keeps its size and its sound, also offline', async () => {
  await openWorkbench(tablet);
  await pick('Edit a file', await sampleVideo(page, { ...SIX_SECONDS, rotation: 90 }));
  await openTab('Audio');
  // From here on nothing can be fetched: the track has to fail, while trimming, drawing and saving
  // must still work.
  await page.context().setOffline(true);
  await press('Morning');
  await page.getByText('This track could not be loaded.').waitFor();
  await openTab('Trim');
  await trim('start', 15);
  await trim('end', 15);
  await openTab('Brush');
  await press('Width', 'Extra thick');
  await touch([
    [0.1, 0.1],
    [0.5, 0.1],
  ]);
  // The kept part runs from 1.5 to 4.5 seconds, so 0.05, 1 and 2.95 show the source at 1.55, 2.5
  // and 4.45: blue, grey and green. The last moment looks at the brush stroke.
  const saved = await savedVideo([
    [0.05, 0.5, 0.5],
    [1, 0.5, 0.5],
    [2.95, 0.5, 0.5],
    [1.1, 0.3, 0.1],
  ]);
  expect(saved).toMatchObject({ width: 360, height: 640, colors: ['blue', 'grey', 'green', 'red'] });
  expect(saved.duration).toBeCloseTo(3, 1);
  for (const loudness of saved.loudness) expect(loudness).toBeCloseTo(0.28, 1);
});

test('all eight tools end up in one video', async () => {
  await openWorkbench(phone);
  const silent = await sampleVideo(page, { colors: ['#808080', '#808080'] });
  const sticker = await samplePhoto(page, 100, 100);
  await pick('Edit a file', await sampleVideo(page, SIX_SECONDS));

  // Pulls the right edge of the crop to three quarters, 640 by 360 becoming 480 by 360; the turn
  // then makes it 360 by 480.
  await touch([
    [1, 0.5],
    [0.75, 0.5],
  ]);
  await press('Rotate left');
  await openTab('Adjust');
  await press('Clarity');
  await page.getByRole('slider', { name: 'Clarity' }).fill('50');
  await openTab('Trim');
  // Begins just left of the strip, on the start handle, and moves it by four sixths of the width.
  // Of six seconds the last two stay, green and black.
  await touch(
    [
      [-0.02, 0.5],
      [4 / 6 - 0.02, 0.5],
    ],
    page.locator('.ed-strip'),
  );
  await openTab('Clips');
  await pick('Add video', silent, { ...silent, buffer: Buffer.from('no video') });
  await page.getByText('Some file formats are invalid.').waitFor();
  // With the grey clip in front the order is grey for two seconds, then green, then black, four
  // seconds in all.
  await press(/^Clip 2,/, 'Earlier');
  await openTab('Brush');
  await press('Width', 'Extra thick');
  await touch([
    [0.1, 0.1],
    [0.9, 0.1],
  ]);
  await openTab('Sticker');
  await pick('Own image', sticker);
  // The sticker appears some time after the file was chosen, and the drag below needs it in place
  // and selected.
  await expect.poll(() => button('Delete selection').isEnabled()).toBe(true);
  await touch([
    [0.5, 0.5],
    [0.5, 0.8],
  ]);
  await press('arrow');
  await openTab('Text');
  await press('Color', 'Yellow', 'Add text');
  await page.getByRole('textbox').fill('██');
  await press('OK');
  await openTab('Audio');
  await press('Stroll');
  await button('Pause').waitFor();
  await page.getByText('0:04.0 / 0:04.0').waitFor();

  const saved = await savedVideo([
    [1, 0.1, 0.5],
    [2.5, 0.1, 0.5],
    [3.5, 0.1, 0.5],
    [1, 0.5, 0.1],
    [1.1, 0.5, 0.8],
    [3.6, 0.48, 0.5],
  ]);
  expect(saved).toMatchObject({ width: 360, colors: ['grey', 'green', 'black', 'red', 'green', 'yellow'] });
  expect(Math.abs(saved.height - 480)).toBeLessThan(5);
  expect(saved.duration).toBeCloseTo(4, 1);
  // First the track alone, then with the clip's own tone.
  expect(saved.loudness.map((loudness) => (loudness > 0.2 ? 'both' : loudness > 0.005))).toEqual([
    true,
    true,
    'both',
    'both',
  ]);
});

test('where sound can not be encoded it is copied, and the tab says why there is no music', async () => {
  await openWorkbench(phone);
  const video = await sampleVideo(page, { ...SIX_SECONDS, toneFrom: 4 });
  // Done after the sample with its tone was made and before the editor opens the file, so the
  // editor meets a page without audio coding.
  await page.evaluate(() => {
    Reflect.deleteProperty(globalThis, 'AudioEncoder');
    Reflect.deleteProperty(globalThis, 'AudioDecoder');
  });
  await pick('Edit a file', video);
  await openTab('Audio');
  await page.getByText("Music can't be added on this device.").waitFor();
  await openTab('Trim');
  // The tone and the green both start at second 4 of the source, which is 2.5 after this cut.
  // Frames at 2.4 and 2.6 lie on either side of it.
  await trim('start', 15);
  const saved = await savedVideo([
    [2.4, 0.5, 0.5],
    [2.6, 0.5, 0.5],
  ]);
  expect(saved.colors).toEqual(['grey', 'green']);
  // The tone begins with the green.
  expect(Math.abs(saved.soundStart - 2.5)).toBeLessThan(0.03);
});

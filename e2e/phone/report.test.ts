/*
 * Takes one signed-in phone through the work on a single report, from the first tick to marking it
 * complete. The tests share that phone and run in order: each starts on the screen where the one
 * before stopped, so none can be run or moved alone. Nearly all act by the words on the screen and
 * then ask the service whether the change has arrived in the report.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { MediaItem, Report } from '../../report_writer/document/types';
import { launchBrowser } from '../support/browser';
import { atService, buttonOn, reportAt } from '../support/report';
import { drawAcross, inspectVideo, sampleVideo } from '../support/sampleMedia';
import { openPhone, type Phone } from './support/phone';
import { signIn } from './support/signIn';

/**
 * The order that the first test opens by tapping Garden Villa; every question to the service is
 * about its report.
 */
const ORDER = 1002;

let phone: Phone;

beforeAll(async () => {
  phone = await openPhone();
  await signIn(phone);
});
// `phone` is still undefined when opening it has failed.
afterAll(() => phone?.close());

/**
 * Adds to the end of the comment in the web view's editor. The keys go to whatever has the focus,
 * hence the wait for it before typing. The space keeps the text apart from what is there already.
 * At the end the text serves as a pattern, because the phone may show it amid other words.
 */
async function write(text: string) {
  await phone.tap('Edit comment');
  const page = await phone.webPage();
  await page.locator('.ProseMirror > p').last().click();
  await page.locator('.ProseMirror-focused:focus').waitFor();
  await page.keyboard.press('End');
  await page.keyboard.type(` ${text}`);
  await phone.tap('SAVE');
  await phone.see(new RegExp(text));
}

/**
 * Searches the report as JSON, so a text given with its quotes, such as '"Rain"', matches only a
 * complete string and not a part of a longer one.
 */
const holds = (text: string) => (report: Report) => JSON.stringify(report).includes(text);

/** The name at the service of an edited photo or video that has arrived whole. */
function editedFile(report: Report | undefined, kind: string) {
  let found: MediaItem | undefined;
  // `JSON.stringify` serves only to walk the report: it calls this function for every value at any
  // depth. Returning the value lets the walk go on into its members. If several files match, the
  // last one counts.
  JSON.stringify(report, (_, value) => {
    if (value?.edited && value.filetype === kind && value.online === 'online') found = value;
    return value;
  });
  return found?.onlineUrl;
}

/**
 * Sorts by number, as text would put '10' before '9'. Without a template the answer is undefined.
 */
const namesOfCategories = ({ inspectiontemplates: [template] }: Report) =>
  template?.categories
    ?.toSorted((a, b) => Number(a.order) - Number(b.order))
    .map(({ prompt }) => prompt)
    .join();

test('a tick, a text and an annotated photo reach the service', async () => {
  await phone.tap(/Garden Villa/, 'Write Report', 'Edit Inspection', 'Inspection Details', 'Weather', 'Rain');
  await phone.see('Answer: Rain');
  await phone.tap('Back', 'Plumbing', 'Water Heater');
  await write('Rust at the base.');
  await phone.tap('Camera', 'Take photo', 'Done', /^Photo \d+$/);
  const editor = await phone.webPage();
  await drawAcross(editor, 0.5);
  await buttonOn(editor, 'Done').click();
  // The name shows again once the editor has closed, so the questions below come after the edit.
  await phone.see(/^Photo \d+$/);

  const { services } = phone;
  await atService(services, ORDER, holds('"Rain"')).toBe(true);
  await atService(services, ORDER, holds('Rust at the base.')).toBe(true);
  await atService(services, ORDER, (report) => editedFile(report, 'image')).toBeDefined();
});

test('a recorded video is trimmed, and the service gets the rest with its sound', async () => {
  const browser = await launchBrowser();
  const page = await browser.newPage();
  await page.goto(phone.services.url);
  const { buffer } = await sampleVideo(page, { colors: ['#f00', '#0f0', '#00f'], tone: 440 });
  phone.setFilmed(buffer);
  await phone.tap('Camera', 'Video', 'Start recording', 'Stop recording', 'Done', /^Video \d+$/);

  const editor = await phone.webPage();
  const picture = editor.getByRole('img', { name: 'Edited picture' });
  const firstPixel = () =>
    picture.evaluate((canvas: HTMLCanvasElement) => [
      ...canvas.getContext('2d')!.getImageData(0, 0, 1, 1).data,
    ]);
  // Red is the first colour of the film, so a strong red value proves that its first picture has
  // been drawn.
  await phone.until(async () => (await firstPixel())[0]! > 200, 'The video shows no picture before it plays');
  await editor.getByRole('tab', { name: 'Trim' }).click();
  await editor.getByRole('slider', { name: 'Trim start' }).focus();
  // Ten steps of a tenth take off the first second, which leaves two of three. The checks below
  // count on this: green near the new start, blue near the end.
  for (let tenths = 0; tenths < 10; tenths++) await editor.keyboard.press('ArrowRight');
  await buttonOn(editor, 'Done').click();

  const name = await phone.until(
    async () => editedFile(await reportAt(phone.services, ORDER), 'video'),
    'The service has no edited video',
  );
  const saved = await inspectVideo(page, `${phone.services.url}/rw/media/${name}`, [
    [0.1, 0.5, 0.5],
    [1.9, 0.5, 0.5],
  ]);
  // Closed before the expectations, so that a failing one doesn't leave the browser open.
  await browser.close();
  expect(saved.duration).toBeCloseTo(2, 1);
  expect(saved.pixels.map(([, green, blue]) => [green! > 200, blue! > 200])).toEqual([
    [true, false],
    [false, true],
  ]);
  // One decimal digit allows a difference of less than 0.05, here about 0.23 to 0.33. A silent
  // track would fail.
  for (const loudness of saved.loudness) expect(loudness).toBeCloseTo(0.28, 1);
});

test('what is written offline reaches the service once the phone is online again', async () => {
  phone.setOnline(false);
  await phone.tap('Continue');
  // `write` returns when the phone shows the text, which here happens without a connection.
  await write('Hot enough.');
  phone.setOnline(true);
  await phone.gone('OFFLINE');
  await phone.tap('Online mode', 'Yes');
  await atService(phone.services, ORDER, holds('Hot enough.')).toBe(true);
});

test('a form is signed with the finger', async () => {
  await phone.tap('Back', 'Back', 'Edit template', 'Manage templates', 'Add template', 'Termite Form');
  await phone.tap('ADD TO REPORT', 'DONE', 'Signatures', 'Client: Tap here to sign');
  await phone.drawOn('Signature pad');
  await phone.tap('ACCEPT');
  await phone.see('Client: signed');
  await atService(phone.services, ORDER, holds('"typeOfSign":"touchPad"')).toBe(true);
});

test('a category is dragged to the top', async () => {
  await phone.tap('Back', 'Edit template', 'Reorder Categories');
  await phone.dragToTop('Plumbing', 'Inspection Details');
  await phone.tap('DONE');
  // `seen` joins all words on the screen into one line, so this pattern checks their order.
  const inOrder = /Options for Plumbing .*Options for Inspection Details .*Options for Roof /;
  await phone.until(() => inOrder.test(phone.seen()), 'Plumbing is not the first category');
  await atService(phone.services, ORDER, namesOfCategories).toMatch(/^Plumbing,Inspection Details,Roof,/);
});

test('the report is marked complete', async () => {
  await phone.tap('Back', 'Mark Complete');
  await phone.see('publish status: Complete');
  await atService(phone.services, ORDER, ({ status }) => status).toBe(6);
});

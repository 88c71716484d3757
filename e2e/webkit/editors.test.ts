/*
 * Works the photo editor and the text editor in WebKit with real pointer and key input. One static
 * server, one WebKit window and one Chromium are started for both tests; on a machine without
 * WebKit nothing starts and both are skipped. The photo test looks up controls by label, turns
 * shares of their boxes into window points and drags between these. The text test plays the same
 * steps in both engines and compares what the editor reports as its text.
 */
import type { Browser } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { FromPage, ToPage } from '../../report_writer/Components/HtmlEditor/messages';
import { pageSource } from '../../report_writer/Components/HtmlEditor/pageSource';
import { launchBrowser } from '../support/browser';
import type { Spot } from '../support/sampleMedia';
import { type Running, serveFolder } from '../support/servers';
import { hasWebKit, openWebKit, type WebKitWindow } from './webkit';

let workbench: Running;
let window: WebKitWindow;
let chromium: Browser;

beforeAll(async () => {
  if (!hasWebKit) return;
  workbench = await serveFolder(process.env.WORKBENCH_FOLDER ?? 'dist-workbench');
  [window, chromium] = await Promise.all([openWebKit(), launchBrowser()]);
});

// The question marks matter: these stay undefined when WebKit is absent or the start has failed
// halfway.
afterAll(async () => {
  await window?.close();
  await chromium?.close();
  await workbench?.stop();
});

/** Where these spots of a control or picture lie in the window, once it is there and at rest. */
async function pointsIn(name: string, ...spots: Spot[]) {
  const boxOf = () =>
    window.run(async (wanted) => {
      await new Promise((resolve) => requestAnimationFrame(resolve));
      for (const element of document.querySelectorAll('button, [role=tab], [aria-label]')) {
        const label = element.getAttribute('aria-label') ?? element.textContent;
        const { x, y, width, height } = element.getBoundingClientRect();
        // An aria-label wins over the text. Elements without a width are passed over, so a hidden
        // one with the same label does not count.
        if (label === wanted && width > 0) return [x, y, width, height];
      }
      return null;
    }, name);
  let box: number[] | null = null;
  // At rest means that two looks in a row give the same box, so the first look never passes. The
  // boxes are compared as text because two arrays with equal numbers are still different objects.
  await expect
    .poll(async () => {
      const before = box;
      box = await boxOf();
      return box !== null && String(box) === String(before);
    })
    .toBe(true);
  const [x, y, width, height] = box!;
  // A box at x 10 with a width of 100 gives x 60 for a share of 0.5.
  return spots.map(([across, down]) => [x! + across * width!, y! + down * height!] as const);
}

const press = async (name: string) => {
  const [middle] = await pointsIn(name, [0.5, 0.5]);
  await window.drag(middle!);
};

test.skipIf(!hasWebKit)('a photo is marked, cropped and saved', async () => {
  await window.open(`${workbench.url}/#PhotoInWebView`);
  const dragOver = async (...spots: Spot[]) => {
    const [first, ...rest] = await pointsIn('Edited picture', ...spots);
    await window.drag(first!, ...rest);
  };
  for (const name of ['Width', 'Extra thick']) await press(name);
  await dragOver([0.3, 0.75], [0.6, 0.75], [0.9, 0.75]);
  await press('Crop');
  // To the middle of the green square in the corner.
  await dragOver([0, 0], [0.05, 0.05], [1 / 12, 1 / 8]);
  await press('Done');
  await pointsIn('Result');

  const { width, height, pixels } = await window.run(async () => {
    const image = new Image();
    image.src = document.querySelector<HTMLImageElement>('[aria-label=Result] img')!.src;
    // Width, height and pixels can be read only after the picture has been decoded.
    await image.decode();
    const { width, height } = image;
    const context = Object.assign(document.createElement('canvas'), { width, height }).getContext('2d')!;
    context.drawImage(image, 0, 0);
    const pixelAt = (x: number, y: number) => [...context.getImageData(x, y, 1, 1).data.slice(0, 3)];
    // The last spot lies on the stroke: 0.6 of 1200 and 0.75 of 800 give (720, 600), and the crop
    // takes 100 off the left and the top.
    return { width, height, pixels: [pixelAt(50, 50), pixelAt(150, 50), pixelAt(620, 500)] };
  });
  // Cutting 1/12 of the width and 1/8 of the height from 1200 × 800 leaves 1100 × 700. Both
  // deviations together must stay below 8 pixels.
  expect(Math.abs(width - 1100) + Math.abs(height - 700)).toBeLessThan(8);
  const [green, grey, red] = [
    [0, 2, 0],
    [1, 1, 1],
    [2, 0, 0],
  ];
  // Rounding to 0, 1 or 2 absorbs small colour shifts: 0 to 63 gives 0, 64 to 191 gives 1, and
  // more gives 2.
  expect(pixels.map((pixel) => pixel.map((value) => Math.round(value / 128)))).toEqual([green, grey, red]);
});

/**
 * Just what writeIn() needs, so that a Chromium page can be wrapped to fit.
 */
type Engine = Pick<WebKitWindow, 'run' | 'press'>;

const ELSEWHERE = `<body oncopy="document.title = 'copied'"><h2>Else<b>where</b></h2>
  <p style="color: blue">See <b>the</b> <a href="https://example.com/">guide</a></p><ul><li>one<li>two</ul>`;

/** Works in the text editor's page, which stands alone as in a phone's web view, and gives the stored text. */
async function writeIn({ run, press }: Engine): Promise<string> {
  const show = (html: string) =>
    run((source) => {
      document.open();
      document.write(source);
      document.close();
    }, html);
  // Keys may arrive after the call has returned.
  const reads = (text: string) =>
    expect
      .poll(() => run(() => (document.querySelector('.ProseMirror') ?? document.head).textContent))
      .toContain(text);
  // This page has no .ProseMirror, so reads() looks at its head, where the title is. "copied"
  // there shows that the copy event has fired before the page is replaced.
  await show(ELSEWHERE);
  await press('Control+a', 'Control+c');
  await reads('copied');

  // Takes the place of the phone's bridge and collects the messages. It goes to the start of the
  // body, so that it exists before any script after it there, and carries the nonce that is given
  // to pageSource().
  const bridge = `<script nonce="a">sent = []; ReactNativeWebView = { postMessage: (text) => sent.push(text) }</script>`;
  await show(pageSource('a').replace('<body>', `<body>${bridge}`));
  const post = (message: ToPage) =>
    run((data) => void dispatchEvent(new MessageEvent('message', { data })), JSON.stringify(message));
  const setup = { name: 'Text', isReadOnly: false, hasFields: true, noSelection: '' };
  await post({ type: 'load', text: '<p>Roof</p>', setup });
  await post({ type: 'action', action: 'bold' });
  // Spread into single characters, because press() takes a longer string for one key or a chord.
  await press(...': moss');
  await reads('Roof: moss');
  await post({ type: 'action', action: 'bullets' });
  await post({ type: 'color', value: '#FF0000' });
  await post({ type: 'size', value: '1' });
  await post({ type: 'insert', kind: 'textbox', id: 'a' });
  await press('Enter', ...'& more');
  await reads('& more');
  await press('Control+v');
  await reads('two');
  // An iPhone zooms in on a smaller one.
  expect(await run(() => parseFloat(getComputedStyle(document.querySelector('input')!).fontSize))).toBe(16);

  const sent = await run(() => (globalThis as unknown as { sent: string[] }).sent);
  // The last change holds the final text. The quotes are escaped in the JSON, hence the
  // backslashes in the pattern, which also takes whatever quoted attributes follow the style in
  // the same tag.
  const changes = sent.map((text): FromPage => JSON.parse(text)).filter(({ type }) => type === 'change');
  // Each browser writes its own styles to the clipboard.
  return JSON.stringify(changes.at(-1)).replace(/ style=\\"[^>]*\\"/g, '');
}

test.skipIf(!hasWebKit)('a text that is typed, formatted and pasted is stored as in Chromium', async () => {
  await window.open('about:blank');
  const page = await chromium.newPage();
  const stored = await writeIn({
    // page.evaluate() takes a single argument, so the script goes over as source text with its
    // arguments written in as JSON.
    run: (script, ...args) => page.evaluate(`(${script})(...${JSON.stringify(args)})`),
    async press(...keys) {
      for (const key of keys) await page.keyboard.press(key);
    },
  });
  // Equality alone would also hold if both engines had lost the formatting.
  expect(stored).toContain('<strong>: moss</strong>');
  expect(stored).toContain('Else<b>where</b>');
  expect(await writeIn(window)).toBe(stored);
});

/*
 * Compares two pieces of the app's media work in the browser with the least that the browser needs
 * for the same result. One takes in a large photo, the other draws a gallery of 300 thumbnails. In
 * both, `prepare` creates the pictures and its result goes to `work`, which runs the app's code,
 * and to `bare`, which does without it. The gallery's two sides are drawn by the same `show`, so
 * mounting and waiting weigh on both.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { type ComponentType, createElement as h, type ReactElement } from 'react';
import { createRoot } from 'react-dom/client';
import { Image } from 'react-native';
import { Provider } from 'react-redux';
import { files } from '@/platform/files';
import { browserFiles } from '@/platform/files/browserFiles';
import { placeMedia } from '../../report_writer/document/media/items';
import type { MediaTarget } from '../../report_writer/document/media/targets';
import { thumbnailFile } from '../../report_writer/media/folders';
import { compressandSave } from '../../report_writer/media/intake';
import { sendDataToReadSection } from '../../report_writer/store/actions';
import { configureStore } from '../../report_writer/store/configureStore';
import { ReportStoreContext } from '../../report_writer/store/hooks';
import { initPropsOf } from '../../report_writer/store/initProps';
import { GUID, photo, SHINGLES, sampleReport } from '../../tests/support/sampleReport';
import { figure } from '../figure';

/** Grainy, so that it is as large as a real photo. */
function noisyJpeg(width: number, height: number): Promise<Blob> {
  const context = new OffscreenCanvas(width, height).getContext('2d')!;
  const picture = context.createImageData(width, height);
  // Four bytes make a pixel, and the fourth is its opacity, fixed at 255. The others rise from
  // left to right with noise on top: at x = 2400 they lie between 100 and 152. At a width of 4032
  // they stay below 168 + 52 = 220, so nothing is clipped.
  for (let at = 0; at < picture.data.length; at++)
    picture.data[at] = at % 4 === 3 ? 255 : ((at / 4) % width) / 24 + Math.random() * 52;
  context.putImageData(picture, 0, 0);
  return context.canvas.convertToBlob({ type: 'image/jpeg', quality: 0.92 });
}

export const intake = figure({
  name: 'Media: take in a 12-megapixel photo',
  async prepare() {
    const content = await noisyJpeg(4032, 3024);
    const file = `${files.temporary}/large.jpg`;
    // `work` starts from this stored file, `bare` from the blob in memory.
    await browserFiles.write(file, content.stream());
    return { content, file };
  },
  work: ({ file }) => compressandSave(file, 'image', 'bench'),
  async bare({ content }) {
    // Half of 4032 by 3024 would be 2016 by 1512, so this is slightly more than half, in the same
    // 4:3 shape.
    const context = new OffscreenCanvas(2048, 1536).getContext('2d')!;
    const bitmap = await createImageBitmap(content);
    context.drawImage(bitmap, 0, 0, 2048, 1536);
    // Frees the decoded pixels at once, about 49 MB at four bytes each, instead of leaving them to
    // the garbage collector.
    bitmap.close();
    await context.canvas.convertToBlob({ type: 'image/jpeg', quality: 0.8 });
  },
});

/**
 * Lets `createElement` take components without checking their props.
 */
type Loose = ComponentType<Record<string, unknown>>;

const IN_SIGHT = 10;

/** Draws it on a phone's screen until the pictures in sight are there. */
async function show(content: ReactElement): Promise<void> {
  const host = document.body.appendChild(document.createElement('div'));
  host.style.cssText = 'position: fixed; top: 0; display: flex; flex-wrap: wrap; width: 390px; height: 844px';
  const root = createRoot(host);
  root.render(content);
  // `naturalWidth` stays 0 until a picture has loaded, and also if it fails. The loop looks again
  // on each frame and has no time limit, so at least `IN_SIGHT` pictures must be able to load.
  while ([...host.querySelectorAll('img')].filter((image) => image.naturalWidth > 0).length < IN_SIGHT)
    await new Promise(requestAnimationFrame);
  // Unmounting lets the components clean up, and the next drawing starts with a host of its own.
  root.unmount();
  host.remove();
}

export const gallery = figure({
  name: 'Media: open a gallery of 300 photos',
  async prepare() {
    const { Gallary } = await import('../../report_writer/Screens/Media/Gallary');
    const thumbnail = await noisyJpeg(480, 360);
    const items = Array.from({ length: 300 }, (_, index) => photo(`bench-${index}`));
    const urls: string[] = [];
    for (const { name = '' } of items) {
      // All 300 names get the same picture. A stream can be read once, so each file needs a new
      // one from the blob.
      await browserFiles.write(thumbnailFile(name), thumbnail.stream());
      urls.push(await files.displayUrl(thumbnailFile(name)));
    }
    // The photos are placed at this target and the screen opens with the same one; with two
    // different targets the gallery would not show them.
    const target: MediaTarget = { type: 'details', at: SHINGLES };
    const store = configureStore(initPropsOf({ id: GUID, orderId: 1 }, {}, false));
    // The store has to hold the report with its photos before the screen is drawn from it.
    store.dispatch(sendDataToReadSection(placeMedia(target, items)(sampleReport())));
    const { Navigator, Screen } = createNativeStackNavigator();
    const screen = { name: 'Gallary', component: Gallary, initialParams: { target } };
    const stack = h(NavigationContainer, null, h(Navigator as Loose, null, h(Screen as Loose, screen)));
    return {
      urls,
      page: h(Provider as unknown as Loose, { store, context: ReportStoreContext }, stack),
    };
  },
  work: ({ page }) => show(page),
  // Plain images of a fixed size, with no store, navigation or gallery code around them.
  bare: ({ urls }) =>
    show(
      h(
        'div',
        null,
        urls.map((uri) => h(Image, { key: uri, source: { uri }, style: { width: 180, height: 120 } })),
      ),
    ),
});

/*
 * Times how long the media screen takes to show its first pictures when the report holds 600
 * photos. One store is made beforehand, and a newly built report is dispatched into it before
 * every timed pass. The screen is then mounted in a real page, and the clock runs until enough
 * images exist and the tree is taken down again. The bare form sends a plain list of 600 equal
 * pictures through the same mounting code, so the ratio shows what the screen adds to the list.
 */
import { NavigationContext, NavigationRouteContext } from '@react-navigation/native';
import { FlashList } from '@shopify/flash-list';
import type { ReactElement } from 'react';
import { createRoot } from 'react-dom/client';
import { Image } from 'react-native';
import { Provider } from 'react-redux';
import { Media_Intermediary } from '../../report_writer/Screens/Review/Media_Intermediary';
import { sendDataToReadSection } from '../../report_writer/store/actions';
import { configureStore } from '../../report_writer/store/configureStore';
import { ReportStoreContext } from '../../report_writer/store/hooks';
import { initPropsOf } from '../../report_writer/store/initProps';
import { category, control, line, photo, reportOf, template } from '../../tests/support/sampleReport';
import { figure } from '../figure';

const PIXEL =
  'data:image/png;base64,iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==';
/** The number of pictures that fill the window of both lists. */
const IN_SIGHT = 8;

/**
 * The comma in the type parameter is needed in a .tsx file, where a lone T in angle brackets would
 * be read as an element.
 */
const times = <T,>(count: number, make: (index: number) => T) =>
  Array.from({ length: count }, (_, at) => make(at));
const photos = (name: string) =>
  times(10, (index) => photo(`${name}-${index}`, { online: 'online', thumbnail: PIXEL }));
const report = () =>
  reportOf([
    template(
      'Large',
      times(60, (index) =>
        category(`c${index}`, [
          line('l', { line_input_controls: [control('Media', { data: photos(`c${index}`) })] }),
        ]),
      ),
    ),
  ]);

/** From mounting until the first pictures are in the page. */
async function show(content: ReactElement): Promise<void> {
  const box = document.body.appendChild(document.createElement('div'));
  // The fixed box gives the list a bounded height, which a virtualised list needs to draw only
  // what is in sight.
  box.style.cssText = 'position: fixed; inset: 0; display: flex; flex-direction: column';
  const root = createRoot(box);
  root.render(content);
  // Rendering is asynchronous, so the page is checked once per frame. Content that never yields
  // eight images would keep this loop waiting.
  while (box.querySelectorAll('img').length < IN_SIGHT) await new Promise(requestAnimationFrame);
  root.unmount();
  box.remove();
}

const picture = () => <Image source={{ uri: PIXEL }} style={{ width: 300, height: 210 }} />;

export const mediaScreen = figure({
  name: 'Media screen with 600 photos',
  prepare: () => configureStore(initPropsOf({ id: 'bench', orderId: 1 }, {}, false)),
  reset: (store) => store.dispatch(sendDataToReadSection(report())),
  work: (store) =>
    show(
      <Provider store={store} context={ReportStoreContext}>
        <NavigationContext value={{} as never}>
          <NavigationRouteContext value={{ key: 'media', name: 'Media_Intermediary' }}>
            <Media_Intermediary />
          </NavigationRouteContext>
        </NavigationContext>
      </Provider>,
    ),
  bare: () => show(<FlashList data={times(600, String)} numColumns={4} renderItem={picture} />),
});

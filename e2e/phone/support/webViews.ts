// Chromium shows the pages of the app's web views: the text editor and the editors for photos and videos.
import { globSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import type { Browser, Page } from 'playwright-core';
import { launchBrowser } from '../../support/browser';
import { folderOf } from './bundle';
import { isWebView } from './kinds';
import type { Screen } from './screen';
import type { System, View } from './types';

export interface WebViews {
  /** Opens the pages of new web views, and closes those of web views that are gone. */
  update(): void;
  pageOf(view: View): Promise<Page> | undefined;
  /** When the app has all messages that the pages have sent. On a phone that takes less time than a tap. */
  heard(): Promise<void>;
  close(): Promise<void>;
}

interface Source {
  uri?: string;
  html?: string;
}

/** A development bundle asks Metro for the page of a component. The export has it, too, as a phone's build does. */
function fileOf(system: System, uri: string) {
  const component = new URL(uri).searchParams.get('file')?.replace('./', '');
  const folder = join(folderOf(system), 'www.bundle');
  const page = globSync('*.html', { cwd: folder }).find((name) => {
    const scripts = readFileSync(join(folder, name), 'utf8').matchAll(/src="\.\/([^"]+\.js)"/g);
    return [...scripts].some(([, script]) =>
      readFileSync(join(folder, script!), 'utf8').includes(`"${component}")`),
    );
  });
  if (!page) throw new Error(`the export has no page for ${uri}`);
  return pathToFileURL(join(folder, page)).href;
}

/** An iPhone loads only a video's first data, no picture, until the page calls `load` or `play`. */
function loadAsOnIos() {
  const { prototype } = HTMLMediaElement;
  const { get: readyState } = Object.getOwnPropertyDescriptor(prototype, 'readyState')!;
  const wanted = new WeakMap<HTMLMediaElement, string>();
  for (const name of ['load', 'play'] as const) {
    const own = prototype[name] as () => Promise<void>;
    prototype[name] = function (this: HTMLMediaElement) {
      wanted.set(this, this.src);
      return own.call(this);
    };
  }
  Object.defineProperty(prototype, 'readyState', {
    get(this: HTMLMediaElement) {
      const state = readyState!.call(this);
      return wanted.get(this) === this.src ? state : Math.min(state, HTMLMediaElement.HAVE_METADATA);
    },
  });
}

export function createWebViews(screen: Screen, fault: (text: string) => void): WebViews {
  /** `running` is set once scripts of the page itself run. */
  const pages = new Map<View, { page: Promise<Page>; running?: Page }>();
  const { boxes } = screen.layout;
  let browser: Promise<Browser> | undefined;

  const send = (view: View, type: string, event: object) => {
    if (boxes.has(view)) screen.native().dispatch(view.latest, type, event);
  };

  const open = async (view: View) => {
    const { width, height } = boxes.get(view)!;
    browser ??= launchBrowser();
    const page = await (await browser).newPage({
      viewport: { width: Math.round(width), height: Math.round(height) },
      hasTouch: true,
    });
    page.on('pageerror', (error) => fault(`web view: ${error.stack}`));
    const isOwn = view.name === 'RNCWebView';
    const begin = () => Object.assign(pages.get(view) ?? {}, { running: page });
    await page.exposeFunction('sendToApp', (data: string) => {
      begin();
      send(view, isOwn ? 'topMessage' : 'topOnMessage', { data, url: page.url(), title: '' });
    });
    await page.exposeFunction('setTyping', (isTyping: boolean) =>
      isTyping ? boxes.has(view) && screen.keyboard.focus(view) : screen.keyboard.blur(view),
    );
    const given = JSON.stringify(view.latest.props.injectedJavaScriptObject ?? '{}');
    await page.addInitScript(
      `window.ReactNativeWebView = {
        postMessage: (text) => void window.sendToApp(String(text)),
        injectedObjectJson: () => ${given},
      };
      const tell = ({ type, target }) =>
        (target.isContentEditable || /^(INPUT|TEXTAREA)$/.test(target.tagName)) && setTyping(type === 'focusin');
      addEventListener('focusin', tell);
      addEventListener('focusout', tell);`,
    );
    if (screen.device.system === 'ios') await page.addInitScript(loadAsOnIos);
    const { uri, html = '' } = (view.latest.props.newSource ?? view.latest.props.source) as Source;
    // Not with `setContent`, which would take the listeners above away.
    const address = uri ?? `data:text/html;charset=utf-8,${encodeURIComponent(html)}`;
    await page.goto(address.includes('/_expo/@dom/') ? fileOf(screen.device.system, address) : address);
    begin();
    const state = { url: page.url(), title: '', loading: false, canGoBack: false, canGoForward: false };
    if (isOwn) send(view, 'topLoadingFinish', { ...state, lockIdentifier: 0 });
    return page;
  };

  const run = (view: View, script: string) => {
    // Before that, a web view loses them.
    void pages
      .get(view)
      ?.running?.evaluate(script)
      .catch((error) => pages.has(view) && fault(`web view: ${error}`));
  };
  screen.commands.injectJavaScript = ({ view }, [script]) => run(view, String(script));

  return {
    update() {
      for (const [view, { page }] of pages)
        if (!boxes.has(view)) {
          pages.delete(view);
          void page.then((each) => each.close()).catch(() => {});
        }
      for (const view of boxes.keys())
        if (isWebView(view) && !pages.has(view)) {
          const page = open(view);
          pages.set(view, { page });
          page.catch((error) => pages.has(view) && fault(`web view: ${error}`));
        }
    },
    pageOf: (view) => pages.get(view)?.page,
    heard: async () =>
      void (await Promise.allSettled([...pages.values()].map(({ running }) => running?.evaluate('0')))),
    async close() {
      pages.clear();
      await (await browser)?.close();
    },
  };
}

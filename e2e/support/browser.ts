import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { type Browser, type BrowserContext, type BrowserContextOptions, chromium } from 'playwright-core';

/** The browser named by CHROMIUM_PATH, else the first Chromium on PATH. */
const findChromium = (): string => {
  const named = process.env.CHROMIUM_PATH;
  if (named) return named;
  for (const folder of (process.env.PATH ?? '').split(delimiter))
    for (const name of ['chromium', 'chromium-browser', 'google-chrome'])
      if (existsSync(join(folder, name))) return join(folder, name);
  throw new Error('no Chromium on PATH; set CHROMIUM_PATH');
};

const args = [
  '--disable-background-networking',
  '--disable-component-update',
  '--disable-sync',
  '--no-first-run',
  // A camera and a microphone that play a test picture and beeps. A page gets them only by `withCamera`.
  '--use-fake-device-for-media-stream',
];

export const launchBrowser = (more: string[] = []): Promise<Browser> =>
  chromium.launch({ executablePath: findChromium(), args: [...args, ...more] });

/** A browser whose storage lives in `folder`, so that it survives the end of the process. */
export const launchPersistent = (
  folder: string,
  options: BrowserContextOptions = {},
): Promise<BrowserContext> =>
  chromium.launchPersistentContext(folder, { executablePath: findChromium(), args, ...options });

export const phone: BrowserContextOptions = {
  viewport: { width: 390, height: 844 },
  deviceScaleFactor: 2,
  hasTouch: true,
};
export const tablet: BrowserContextOptions = { viewport: { width: 1024, height: 1366 }, hasTouch: true };

/** Grants the fake camera and microphone: `await withCamera(app.context)`. What is left out is refused. */
export const withCamera = (context: BrowserContext, granted = ['camera', 'microphone']): Promise<void> =>
  context.grantPermissions(granted);

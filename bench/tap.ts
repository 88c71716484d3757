import { join } from 'node:path';
import type { Locator, Page } from 'playwright-core';
import { launchPersistent, phone } from '../e2e/support/browser.ts';
import { type Services, startServices } from '../e2e/support/servers.ts';
import { signInOn } from '../e2e/support/signIn.ts';

/** An element that is not visible before the tap, and is once the user has what he tapped for. */
export interface Sign {
  css: string;
  /** Part of its text. */
  text?: string;
}

/** A tap in the built app. Each file in `taps/` exports `taps`, a list of these, and may export `arrange`. */
export interface Tap {
  name: string;
  /** Once: from the home page, freshly loaded, to the screen. */
  open(page: Page): Promise<void>;
  /** Before each pass, not timed: undoes the last pass, if there was one, and says what to tap. */
  ready(page: Page, pass: number): Promise<{ target: Locator; sign: Sign }>;
}

export interface TapFile {
  taps: Tap[];
  /** Makes at the office what the taps need, before the owner signs in. */
  arrange?(services: Services): Promise<void>;
}

export interface Taken {
  ms: number;
  /** Of React and of the databases, from the tap to the frame. */
  commits: number;
  statements: number;
}

/** `slowed` is `large` with the page's thread slowed four times, as on a modest phone. */
export type MeasuredTap = { name: string } & Record<'standard' | 'large' | 'slowed', Taken>;

declare const counts: Omit<Taken, 'ms'>;
declare const tapped: Promise<Taken>;

/** Runs in the page before the app. */
function countWork() {
  const counts = { commits: 0, statements: 0 };
  const hook = { supportsFiber: true, inject: () => 1, onCommitFiberRoot: () => counts.commits++ };
  Object.assign(globalThis, { counts, __REACT_DEVTOOLS_GLOBAL_HOOK__: hook });
  const post = Worker.prototype.postMessage as (...args: unknown[]) => void;
  Worker.prototype.postMessage = function (...args: unknown[]) {
    if ((args[0] as { type?: string })?.type === 'run') counts.statements += 1;
    post.apply(this, args);
  };
}

/** Runs in the page: times from the next release of the pointer to the end of the first frame with the sign. */
function watch({ css, text = '' }: Sign) {
  const isShown = () =>
    [...document.querySelectorAll(css)].some(
      (each) => each.textContent.includes(text) && each.checkVisibility(),
    );
  if (isShown()) throw new Error(`${css} ${text} is there before the tap`);
  const tapped = new Promise<Taken>((resolve, reject) => {
    const onTap = ({ timeStamp }: Event) => {
      Object.assign(counts, { commits: 0, statements: 0 });
      const onFrame = () => {
        if (performance.now() - timeStamp > 30_000) return reject(new Error(`${css} ${text} never shows`));
        if (!isShown()) return void requestAnimationFrame(onFrame);
        const work = { ...counts };
        const afterPaint = { priority: 'user-blocking' } as const;
        void scheduler.postTask(() => resolve({ ms: performance.now() - timeStamp, ...work }), afterPaint);
      };
      requestAnimationFrame(onFrame);
    };
    addEventListener('pointerup', onTap, { once: true, capture: true });
  });
  Object.assign(globalThis, { tapped });
}

/** Waits until the app has neither drawn nor read for a moment. */
async function untilQuiet(page: Page): Promise<void> {
  for (let before = '', tries = 0; tries < 200; tries += 1) {
    const now = JSON.stringify(await page.evaluate(() => counts));
    if (now === before) return;
    before = now;
    await page.waitForTimeout(400);
  }
}

const PASSES = 5;
/** The first download of `large` takes minutes on a busy machine. */
const FIRST_SYNC_MS = 600_000;

async function measureTap(page: Page, url: string, tap: Tap, rates: number[]): Promise<Taken[]> {
  await page.goto(url);
  await tap.open(page);
  const devTools = await page.context().newCDPSession(page);
  const middles: Taken[] = [];
  for (const rate of rates) {
    const taken: Taken[] = [];
    while (taken.length < PASSES) {
      const { target, sign } = await tap.ready(page, middles.length * PASSES + taken.length);
      await untilQuiet(page);
      await target.hover();
      await page.evaluate(watch, sign);
      await devTools.send('Emulation.setCPUThrottlingRate', { rate });
      await page.mouse.down();
      await page.mouse.up();
      taken.push(await page.evaluate(() => tapped));
      await devTools.send('Emulation.setCPUThrottlingRate', { rate: 1 });
    }
    middles.push(taken.sort((one, other) => one.ms - other.ms)[Math.floor(PASSES / 2)] as Taken);
  }
  await devTools.detach();
  return middles;
}

interface Places {
  /** The built app. */
  app: string;
  /** For the browser's storage. */
  folder: string;
}

async function measureIn(
  scenario: 'standard' | 'large',
  files: TapFile[],
  { app, folder }: Places,
): Promise<Taken[][]> {
  // a private window would keep the database in memory, behind a much slower interface
  const browser = await launchPersistent(join(folder, scenario), phone);
  const services = await startServices({ scenario, app });
  try {
    for (const { arrange } of files) await arrange?.(services);
    const page = await browser.newPage();
    await page.addInitScript(countWork);
    await page.goto(services.url);
    await signInOn(page, undefined, undefined, FIRST_SYNC_MS);
    const measured: Taken[][] = [];
    for (const tap of files.flatMap(({ taps }) => taps))
      measured.push(await measureTap(page, services.url, tap, scenario === 'large' ? [1, 4] : [1]));
    return measured;
  } finally {
    await browser.close();
    await services.stop();
  }
}

export async function measureTaps(files: TapFile[], places: Places): Promise<MeasuredTap[]> {
  if (files.length === 0) return [];
  const inStandard = await measureIn('standard', files, places);
  const inLarge = await measureIn('large', files, places);
  return files
    .flatMap(({ taps }) => taps)
    .map(({ name }, place) => {
      const [standard, large, slowed] = [inStandard[place], inLarge[place]].flat() as [Taken, Taken, Taken];
      return { name, standard, large, slowed };
    });
}

const inMs = ({ ms }: Taken) => `${ms.toFixed(0).padStart(4)} ms`;

export const lineOfTap = ({ name, standard, large, slowed }: MeasuredTap): string =>
  `${'Tap'.padEnd(9)}${name.padEnd(30)}large ${inMs(large)}   slowed ${inMs(slowed)}   standard ${inMs(standard)}   ` +
  `ratio ${(large.ms / standard.ms).toFixed(2)}   ${large.commits} commits, ${large.statements} statements\n`;

import { setTimeout as pause } from 'node:timers/promises';
import type { CDPSession, Locator, Page } from 'playwright-core';
import type { Services } from '../../e2e/support/servers.ts';
import { type Sign, type Taken, watch, whenShown, workSoFar } from './inPage.ts';

interface Input {
  target: Locator;
  /** Pressed in the target, in place of a tap on it. */
  key?: string;
  /** Without one, the frame after the input counts. */
  sign?: Sign;
}

/** A tap in the built app. Each file in `taps/` exports `taps`, a list of these, and may export `arrange`. */
export interface Tap {
  name: string;
  /** Called once: goes from the freshly loaded home page to the screen. */
  open(page: Page): Promise<void>;
  /** Before each pass, not timed: undoes the last pass, if there was one, and says what to tap. */
  ready(page: Page, pass: number): Promise<Input>;
  /**
   * The input comes several times in quick succession, and the slowest counts. This shows work that a frame has put
   * off.
   */
  isRun?: boolean;
}

export interface TapFile {
  taps: Tap[];
  /** Creates the records that the taps need at the office, before the owner signs in. */
  arrange?(services: Services): Promise<void>;
}

/** The median of the passes. */
export interface Timed extends Taken {
  /** The first pass, which meets cold code and caches. */
  firstMs: number;
}

/** `slowed` is `large` with the page's thread slowed four times, as on a modest phone. */
export type MeasuredTap = { name: string } & Record<'standard' | 'large' | 'slowed', Timed>;

const PASSES = 5;
const RUN = { times: 8, everyMs: 150 };

/** Waits until the app has neither drawn nor read for a moment. */
async function untilQuiet(page: Page): Promise<void> {
  for (let before = '', tries = 0; tries < 200; tries += 1) {
    const now = await page.evaluate(workSoFar);
    if (now === before) return;
    before = now;
    await pause(400);
  }
}

/** The page's thread, and those of frames that have a process of their own, as the text editor may. */
async function threadsOf(page: Page): Promise<CDPSession[]> {
  const sessions = await Promise.allSettled(page.frames().map((each) => page.context().newCDPSession(each)));
  return sessions.flatMap((each) => (each.status === 'fulfilled' ? [each.value] : []));
}

async function timeInput(page: Page, { target, key, sign }: Input, times: number, rate: number) {
  const element = await target.elementHandle();
  await (key ? target.focus() : target.hover());
  await untilQuiet(page);
  const frame = (await element?.ownerFrame()) ?? page;
  await target.evaluate(watch, { input: key ? 'keydown' : 'pointerup', times, sign } as const);
  const threads = await threadsOf(page);
  const slow = (by: number) =>
    Promise.all(threads.map((each) => each.send('Emulation.setCPUThrottlingRate', { rate: by })));
  await slow(rate);
  try {
    const give = () => (key ? page.keyboard.press(key) : Promise.all([page.mouse.down(), page.mouse.up()]));
    // At fixed times: a user does not wait until the page has handled the previous input.
    await Promise.all(
      Array.from({ length: times }, (_, index) => pause(index * RUN.everyMs).then<unknown>(give)),
    );
    return await frame.evaluate(whenShown);
  } finally {
    await slow(1);
    await Promise.all(threads.map((each) => each.detach()));
  }
}

/** One result for each of the `rates` by which the page's thread is slowed. */
export async function measureTap(page: Page, url: string, tap: Tap, rates: number[]): Promise<Timed[]> {
  await page.goto(url);
  await tap.open(page);
  const results: Timed[] = [];
  for (const rate of rates) {
    const taken: Taken[] = [];
    while (taken.length < PASSES) {
      const input = await tap.ready(page, results.length * PASSES + taken.length);
      taken.push(await timeInput(page, input, tap.isRun ? RUN.times : 1, rate));
    }
    const middle = taken.toSorted((one, other) => one.ms - other.ms)[Math.floor(PASSES / 2)] as Taken;
    results.push({ ...middle, firstMs: taken[0]?.ms ?? 0 });
  }
  return results;
}

const inMs = (ms: number) => `${ms.toFixed(0).padStart(4)} ms`;

export const lineOfTap = ({ name, standard, large, slowed }: MeasuredTap): string =>
  `${'Tap'.padEnd(9)}${name.padEnd(36)}large ${inMs(large.ms)} (first ${inMs(large.firstMs)})   slowed ${inMs(slowed.ms)}   ` +
  `standard ${inMs(standard.ms)}   ratio ${(large.ms / standard.ms).toFixed(2)}   ` +
  `${large.commits} commits, ${large.statements} statements\n`;

import nodeCrypto, { type randomUUID } from 'node:crypto';
import { syncBuiltinESMExports } from 'node:module';
import { vi } from 'vitest';
import { Chance } from '../../dev_server/src/seed/chance.ts';
import { countStatements, forgetKilledWork } from './phone';
import type { Game, Stage, Step } from './stage';
import { lives } from './traffic';

const START = new Date('2024-05-14T10:00:00');
const TIMERS = ['Date', 'setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] as const;

/**
 * Takes random numbers from the seed, and replaces the encryption, which runs in other threads: otherwise no run
 * could be repeated.
 */
function tameCrypto(seed: number): void {
  const chance = new Chance(seed);
  const byte = () => chance.between(0, 255);
  vi.spyOn(crypto, 'getRandomValues').mockImplementation((array) => {
    new Uint8Array((array as Uint8Array).buffer).forEach((_, index, bytes) => {
      bytes[index] = byte();
    });
    return array;
  });
  vi.spyOn(nodeCrypto, 'randomUUID').mockImplementation(() => {
    const text = Array.from({ length: 16 }, () => byte().toString(16).padStart(2, '0')).join('');
    return text.replace(/^(.{8})(.{4}).(.{3}).(.{3})/, '$1-$2-4$3-8$4-') as ReturnType<typeof randomUUID>;
  });
  syncBuiltinESMExports();
  const copy = async (_algorithm: unknown, _key: unknown, data: BufferSource) =>
    new Uint8Array(data as Uint8Array<ArrayBuffer>).buffer;
  vi.spyOn(crypto.subtle, 'encrypt').mockImplementation(copy as never);
  vi.spyOn(crypto.subtle, 'decrypt').mockImplementation(copy as never);
}

/** Adds what an app logs to its phone's log and to the lines of the run. */
function hearLog(world: Stage): void {
  vi.spyOn(console, 'info').mockImplementation(() => {});
  vi.spyOn(console, 'error').mockImplementation((line) => {
    const phone = world.phones.find(({ life }) => life === lives.getStore());
    const text = String(line).replace(/^.*?Date:\S+ \S+ /, '');
    phone?.log.push({ step: world.step, text });
    world.traffic.lines.push(`    ${phone?.name} ! ${text.slice(0, 200)}`);
  });
}

interface Outcome {
  complaints: string[];
  /** What has happened, to be read. */
  lines: string[];
}

/** Plays the steps and says what went wrong. The same seed and steps always end in the same way. */
export async function play(game: Game, seed: number, steps: readonly Step[]): Promise<Outcome> {
  vi.useFakeTimers({ now: START, toFake: [...TIMERS] });
  tameCrypto(seed);
  const world = game.newWorld(seed);
  const { lines, fetch } = world.traffic;
  const realFetch = globalThis.fetch;
  globalThis.fetch = fetch;
  const ends = [countStatements(), forgetKilledWork()];
  hearLog(world);
  try {
    await game.begin(world, seed);
    for (const [index, step] of steps.entries()) await game.playStep(world, step, index + 1);
    await world.calmDown();
    return { complaints: await world.complaints(), lines };
  } catch (error) {
    return { complaints: [`It broke: ${error instanceof Error ? error.stack : error}`], lines };
  } finally {
    for (const phone of world.phones) phone.remove();
    // unhandled rejections are reported a moment later
    await new Promise((resolve) => setImmediate(resolve));
    for (const end of ends) end();
    globalThis.fetch = realFetch;
    vi.restoreAllMocks();
    syncBuiltinESMExports();
    vi.useRealTimers();
  }
}

/** Leaves out the steps without which the run still fails, as far as they can be found in half a minute. */
export async function shrink(game: Game, seed: number, steps: readonly Step[]): Promise<Step[]> {
  const end = performance.now() + 30_000;
  let left = [...steps];
  for (let size = Math.ceil(left.length / 2); size > 0; size = size === 1 ? 0 : Math.ceil(size / 2))
    for (let from = 0; from < left.length && performance.now() < end; ) {
      const fewer = left.toSpliced(from, size);
      if ((await play(game, seed, fewer)).complaints.length > 0) left = fewer;
      else from += size;
    }
  return left;
}

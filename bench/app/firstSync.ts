// The first sync in the built app, beside its bare minimum: the page notes every request and insert, and
// then repeats them with nothing around them. The inserts go as messages to the worker of expo-sqlite.
import type { Page } from 'playwright-core';
import type { Measured } from '../figure.ts';

interface Write {
  source: string;
  /** Missing for fixed SQL text. */
  bound?: object;
}

interface Noted {
  requests: { url: string; init: RequestInit; status: number }[];
  writes: Write[];
  worker?: Worker;
  /** The time of the last press, which is the one on "Log in". */
  start: number;
  isOver: boolean;
}

declare const noted: Noted;

/** Runs in the page, before the app. Only the page that signs in takes notes. */
export function noteSync() {
  if (window !== top || sessionStorage.getItem('noted')) return;
  sessionStorage.setItem('noted', 'yes');
  const noted: Noted = { requests: [], writes: [], start: 0, isOver: false };
  Object.assign(globalThis, { noted });
  const onPress = ({ timeStamp }: Event) => Object.assign(noted, { start: timeStamp, requests: [] });
  addEventListener('pointerup', onPress, true);

  const realFetch = fetch;
  globalThis.fetch = async (input, init) => {
    const response = await realFetch(input as RequestInfo, init);
    // The stream of live events never ends, and is no part of the sync.
    if (!noted.isOver && response.headers.get('content-type')?.includes('event-stream') !== true)
      noted.requests.push({ url: String(input), init: { ...init, signal: null }, status: response.status });
    return response;
  };

  const sources = new Map<number, string>();
  type Message = { type?: string; data: { nativeStatementId: number; source: string } };
  const post = Worker.prototype.postMessage as (message: Message) => void;
  Worker.prototype.postMessage = function (message: Message) {
    const { type, data } = message;
    if (type === 'prepare') sources.set(data.nativeStatementId, data.source);
    if (!noted.isOver && (type === 'exec' || type === 'run')) {
      noted.worker = this;
      const source = data.source ?? sources.get(data.nativeStatementId);
      if (/^\s*(CREATE|ALTER|DROP|INSERT|PRAGMA (locking_mode|cache_size|page_size))/i.test(source))
        noted.writes.push({ source, bound: type === 'run' ? data : undefined });
    }
    post.call(this, message);
  };
}

/** Runs in the page. Repeats the requests, five at once as the sync mostly does, and does not parse the answers. */
async function repeatRequests(): Promise<number> {
  const start = performance.now();
  const waiting = noted.requests.splice(0).values();
  const lane = async () => {
    for (const { url, init, status } of waiting) {
      const response = await fetch(url, init);
      if (response.status !== status) throw new Error(`${url} now answers with ${response.status}`);
      await response.text();
    }
  };
  await Promise.all(Array.from({ length: 5 }, lane));
  return performance.now() - start;
}

/** Runs in the page. Writes the same tables, indexes and rows into a new file, in one transaction. */
async function repeatInserts(): Promise<number> {
  const worker = noted.worker as Worker;
  // Negative, so that they never meet the app's own numbers.
  let lastId = 0;
  const ask = (type: string, data: object) =>
    new Promise<void>((resolve, reject) => {
      const id = --lastId;
      const onAnswer = ({ data: answer }: MessageEvent) => {
        if (answer.id !== id) return;
        worker.removeEventListener('message', onAnswer);
        if (answer.error) reject(new Error(`${type}: ${answer.error}`));
        else resolve();
      };
      worker.addEventListener('message', onAnswer);
      worker.postMessage({ type, id, data: { ...data, nativeDatabaseId: -1 } });
    });

  const file = { databasePath: 'bare.db', options: {} };
  await ask('open', file);
  const writes = noted.writes.splice(0);
  const isSetting = ({ source }: Write) => source.startsWith('PRAGMA');
  for (const setting of writes.filter(isSetting)) await ask('exec', setting);
  const start = performance.now();
  const prepared = new Map<string, number>();
  await ask('exec', { source: 'BEGIN' });
  for (const { source, bound } of writes.filter((write) => !isSetting(write))) {
    if (bound && !prepared.has(source)) {
      prepared.set(source, -1 - prepared.size);
      await ask('prepare', { source, nativeStatementId: prepared.get(source) });
    }
    await (bound
      ? ask('run', { ...bound, nativeStatementId: prepared.get(source) })
      : ask('exec', { source }));
  }
  await ask('exec', { source: 'COMMIT' });
  const ms = performance.now() - start;
  for (const nativeStatementId of prepared.values()) await ask('finalize', { nativeStatementId });
  await ask('close', {});
  await ask('deleteDatabase', file);
  return ms;
}

export const FIRST_SYNC = 'First sync in the app';

interface MeasuredSync extends Measured {
  requestsMs: number;
  insertsMs: number;
}

/** Call it as soon as the sign-in has ended, on a page that was given `noteSync`. */
export async function measureFirstSync(page: Page): Promise<MeasuredSync> {
  const ms = await page.evaluate(() => {
    noted.isOver = true;
    return performance.now() - noted.start;
  });
  const requestsMs = await page.evaluate(repeatRequests);
  const insertsMs = await page.evaluate(repeatInserts);
  const bareMs = requestsMs + insertsMs;
  return { name: FIRST_SYNC, ms, bareMs, ratio: ms / bareMs, requestsMs, insertsMs };
}

const inSeconds = (ms: number) => `${(ms / 1000).toFixed(1)} s`;

export const lineOfSync = ({ name, ms, requestsMs, insertsMs, ratio }: MeasuredSync): string =>
  `${'Sync'.padEnd(9)}${name.padEnd(36)}large ${inSeconds(ms)}   ` +
  `bare requests ${inSeconds(requestsMs)} + inserts ${inSeconds(insertsMs)}   ratio ${ratio.toFixed(2)}\n`;

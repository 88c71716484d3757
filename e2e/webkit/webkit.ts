/*
 * Opens a WebKit window on a virtual screen and steers it with WebDriver commands over HTTP. The
 * order is fixed: the screen first, since the driver needs its number as DISPLAY, then the driver
 * on a free port, then one session, to which the commands of the returned window go. Closing ends
 * the session and then both processes.
 */
import { type ChildProcess, spawn } from 'node:child_process';
import { existsSync } from 'node:fs';
import { type AddressInfo, createServer } from 'node:net';
import { delimiter, join } from 'node:path';
import type { Readable } from 'node:stream';
import { vi } from 'vitest';

const isOnPath = (program: string) =>
  (process.env.PATH ?? '').split(delimiter).some((folder) => existsSync(join(folder, program)));

export const hasWebKit = ['WebKitWebDriver', 'Xvfb'].every(isOnPath);

type Point = readonly [x: number, y: number];

/** The codes that WebDriver has for keys without a character. */
const KEYS: Record<string, string> = {
  Control: '\uE009',
  Enter: '\uE007',
  End: '\uE010',
  Backspace: '\uE003',
};

/** A window of WebKit, the engine of the iPhone's web views. Its clicks and keys are real ones. */
export interface WebKitWindow {
  open(url: string): Promise<void>;
  /**
   * The script travels as source text, so it cannot use anything from the scope around it.
   * Arguments and result pass as JSON.
   */
  run<Args extends unknown[], Result>(
    script: (...args: Args) => Result,
    ...args: Args
  ): Promise<Awaited<Result>>;
  /** One point is a click. */
  drag(first: Point, ...rest: Point[]): Promise<void>;
  /** One after the other; "Control+c" is a chord. */
  press(...keys: string[]): Promise<void>;
  close(): Promise<void>;
}

const freePort = () =>
  new Promise<number>((resolve) => {
    const server = createServer().listen(0, '127.0.0.1', () => {
      const { port } = server.address() as AddressInfo;
      // The port is released before it is handed on, so that the driver can bind it.
      server.close(() => resolve(port));
    });
  });

/** A screen in memory, with the first number that is free. */
async function openScreen(): Promise<{ process: ChildProcess; display: string }> {
  // Xvfb picks the display number itself and writes it to descriptor 3, the fourth entry of stdio.
  // "99" and a line break become ":99".
  const screen = spawn('Xvfb', ['-displayfd', '3', '-nolisten', 'tcp'], {
    stdio: ['ignore', 'ignore', 'ignore', 'pipe'],
  });
  const number = await new Promise((resolve, reject) => {
    (screen.stdio[3] as Readable).once('data', resolve);
    screen.once('exit', () => reject(new Error('Xvfb has ended')));
  });
  return { process: screen, display: `:${String(number).trim()}` };
}

export async function openWebKit(): Promise<WebKitWindow> {
  const screen = await openScreen();
  const port = await freePort();
  const driver = spawn('WebKitWebDriver', [`--port=${port}`], {
    stdio: 'ignore',
    // Its sandbox needs rights that a container or root does not have.
    env: { ...process.env, DISPLAY: screen.display, WEBKIT_DISABLE_SANDBOX_THIS_IS_DANGEROUS: '1' },
  });

  async function call<Value>(method: string, path: string, body?: object): Promise<Value> {
    const answer = await fetch(`http://127.0.0.1:${port}${path}`, { method, body: JSON.stringify(body) });
    const { value } = await answer.json();
    // WebDriver reports a failure inside the value. Throwing it here lets callers treat it like a
    // failed connection.
    if (value?.error) throw new Error(`${value.error}: ${value.message}`);
    return value;
  }
  const stop = () => {
    driver.kill();
    screen.process.kill();
  };
  const begin = async () => {
    // Until the driver listens, the call rejects, and waitFor() tries again.
    await vi.waitFor(() => call('GET', '/status'), { timeout: 30_000 });
    return call<{ sessionId: string }>('POST', '/session', { capabilities: {} });
  };
  const { sessionId } = await begin().catch((error) => {
    // The caller gets no window to close in this case, so both processes have to be ended here.
    stop();
    throw error;
  });
  const session = `/session/${sessionId}`;
  const act = (source: object) => call<void>('POST', `${session}/actions`, { actions: [source] });

  return {
    open: (url) => call('POST', `${session}/url`, { url }),
    run: (script, ...args) =>
      call('POST', `${session}/execute/sync`, { script: `return (${script})(...arguments)`, args }),
    // Points count from the corner of the viewport, as getBoundingClientRect() does. With no
    // further points the button goes down and up in one place.
    drag: (first, ...rest) =>
      act({
        type: 'pointer',
        id: 'mouse',
        actions: [
          { type: 'pointerMove', x: first[0], y: first[1] },
          { type: 'pointerDown', button: 0 },
          ...rest.map(([x, y]) => ({ type: 'pointerMove', duration: 30, x, y })),
          { type: 'pointerUp', button: 0 },
        ],
      }),
    press: (...keys) =>
      act({
        type: 'key',
        id: 'keys',
        actions: keys.flatMap((chord) => {
          // A single character is not split, so "+" can be typed as itself. For "Control+c" the
          // order is Control down, c down, c up, Control up.
          const codes = (chord.length > 1 ? chord.split('+') : [chord]).map((key) => KEYS[key] ?? key);
          return [
            ...codes.map((value) => ({ type: 'keyDown', value })),
            ...codes.reverse().map((value) => ({ type: 'keyUp', value })),
          ];
        }),
      }),
    async close() {
      // A failure to end the session is ignored, so that the processes are still stopped.
      await call('DELETE', session).catch(() => {});
      stop();
    },
  };
}

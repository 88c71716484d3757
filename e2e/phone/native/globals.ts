// What React Native's C++ code puts into the global scope.
import { Buffer } from 'node:buffer';
import { clearTimeout as clear, setInterval as interval, setTimeout as timeout } from 'node:timers';
import { TextDecoder as NodeDecoder } from 'node:util';
import { fault, guarded, nothing, uptime } from './outside';

type Work = (...given: unknown[]) => unknown;

/**
 * Timers that may still fire, under the number that the app holds. endTimers stops whatever is
 * left in here.
 */
const running = new Map<number, NodeJS.Timeout>();

const timer =
  (start: typeof timeout | typeof interval) =>
  (work: Work, ms: unknown, ...given: unknown[]): number => {
    const call = guarded('timer', work);
    // A timeout leaves the map before its work runs, while an interval stays until it is cleared.
    // A delay that is no number counts as 0.
    const handle = start(() => {
      if (start === timeout) running.delete(+handle);
      call(...given);
    }, Number(ms) || 0) as unknown as NodeJS.Timeout;
    running.set(+handle, handle);
    // Node's handle turns into its number here, since the app expects a number and not an object.
    return +handle;
  };
const clearTimer = (id: number) => {
  // A number that is unknown, or already cleared, finds no handle, and clearing undefined does
  // nothing.
  clear(running.get(id));
  running.delete(id);
};

/** The app ends: nothing of it runs on. */
export const endTimers = () => [...running.keys()].forEach(clearTimer);

type CallableModule = { emit(name: string, ...given: unknown[]): void };
/**
 * Holds functions that give a module, not the modules. `emit` calls the function at each event, so
 * React Native must have registered 'RCTDeviceEventEmitter' before the first one.
 */
const callable = new Map<string, () => CallableModule>();

/** An event of a native module. */
export const emit = (name: string, ...given: unknown[]) =>
  guarded(`event ${name}`, () => callable.get('RCTDeviceEventEmitter')!().emit(name, ...given))();

/** React Native reports errors on the console as exceptions, too. */
export const isOnConsole = (error?: { message?: string; stack?: unknown }) =>
  [error?.message, error?.stack].some((text) => /^(Error: )?console\.error: /.test(String(text)));

const ERROR_LEVEL = 3;
/** Failures that the app itself notes, as it should. All other errors on the console are warnings of React or a package. */
const OWN_LOG = '##===> ERROR';

Object.assign(globalThis, {
  setTimeout: timer(timeout),
  setInterval: timer(interval),
  clearTimeout: clearTimer,
  clearInterval: clearTimer,
  // This goes through the timer above, so cancelAnimationFrame and endTimers can stop it as well.
  // A frame lasts 16 ms, about 60 in a second, and the time is taken when the frame runs.
  requestAnimationFrame: (work: Work) => setTimeout(() => work(uptime()), 16),
  cancelAnimationFrame: clearTimer,
  nativePerformanceNow: uptime,
  nativeLoggingHook(text: string, level: number) {
    if (level >= ERROR_LEVEL && !text.startsWith(OWN_LOG)) fault(`console.error: ${text}`);
  },
  // latin1 makes one character of each byte, as `atob` must: '/w==' gives the single character
  // with code 255.
  atob: (text: string) => Buffer.from(String(text), 'base64').toString('latin1'),
  btoa: (text: string) => Buffer.from(String(text), 'latin1').toString('base64'),
  TextEncoder: class TextEncoder {
    encoding = 'utf-8';
    /**
     * Copied out of the Buffer, because a small one may share its memory with others. The array's
     * own `buffer` then holds this text alone.
     */
    encode = (text = '') => new Uint8Array(Buffer.from(String(text)));
  },
  TextDecoder: class TextDecoder {
    /**
     * One decoder serves all calls, so that with `stream` a character cut in two between pieces is
     * completed by the next piece.
     */
    decoder: NodeDecoder;
    encoding: string;
    constructor(label = 'utf-8', { fatal = false } = {}) {
      this.decoder = new NodeDecoder(label, { fatal });
      this.encoding = this.decoder.encoding;
    }
    decode(bytes?: Uint8Array, { stream = false } = {}) {
      return this.decoder.decode(bytes, { stream });
    }
  },
  HermesInternal: {
    // React Native asks this before it installs its own Promise; with true it keeps the engine's.
    hasPromise: () => true,
    hasES6Class: () => true,
    // Node reports them.
    enablePromiseRejectionTracker: nothing,
    getRuntimeProperties: () => ({}),
  },
  RN$Bridgeless: true,
  RN$isRuntimeReady: () => true,
  RN$registerCallableModule: (name: string, make: () => CallableModule) => callable.set(name, make),
  RN$registerExceptionListener: nothing,
  RN$handleException(error: Error, isFatal: boolean) {
    // Errors from the console are left to nativeLoggingHook, which also knows the app's own log
    // lines. Counted here, they would be faults after all.
    if (!isOnConsole(error)) fault(`${isFatal ? 'fatal' : 'error'}: ${error?.stack ?? error}`);
    return true;
  },
  __nativeComponentRegistry__hasComponent: (name: string) => name !== 'DebuggingOverlay',
});

import { performance } from 'node:perf_hooks';
import type { Outside } from '../support/types';

// The code of this folder runs in the app's own scope; `openScope` wraps it in a function with this parameter.
declare const OUTSIDE: Outside;

export const { device, build, display, fault, evaluate, node } = OUTSIDE;

export const isIos = device.system === 'ios';

export const nothing = () => {};

/** Objects from another scope become objects of this one, so that `instanceof` holds. */
export const own = <Value>(value: Value): Value =>
  value === undefined ? value : JSON.parse(JSON.stringify(value));

/** Reports what the function throws, as a phone does when native code calls into JavaScript. */
export const guarded =
  <Given extends unknown[], Answer>(where: string, work: (...given: Given) => Answer) =>
  (...given: Given): Answer | undefined => {
    try {
      return work(...given);
    } catch (error) {
      fault(`${where}: ${(error as Error)?.stack ?? error}`);
      return undefined;
    }
  };

export const uptime = () => performance.now();

import { holdsOtherCompany } from '../api/token';
import { inSession } from './session';

/** Runs the work of one key strictly one after the other, as part of the session. */
export function lanes() {
  const last = new Map<string, Promise<unknown>>();
  return <T>(key: string, work: (signal: AbortSignal) => Promise<T>): Promise<T> => {
    const before = last.get(key);
    const result = inSession(async (signal) => {
      await before;
      // One company's reports must never go out with the next one's token.
      if (await holdsOtherCompany()) throw new Error('The reports on this device belong to another company');
      signal.throwIfAborted();
      return work(signal);
    });
    const ended: Promise<unknown> = result
      .catch(() => {})
      .then(() => last.get(key) === ended && last.delete(key));
    last.set(key, ended);
    return result;
  };
}

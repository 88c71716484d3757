/* The sync's work for one signed-in user. This file is part of the app's start: keep its imports small. */

let session = new AbortController();
const running = new Set<Promise<unknown>>();
let endings = 0;

/** Aborted by the next log-out or change of company. */
export const sessionSignal = (): AbortSignal => session.signal;

/** Runs work that `endSession` aborts and waits for. It must check the signal before each write. */
export function inSession<T>(work: (signal: AbortSignal) => Promise<T>): Promise<T> {
  const result = work(session.signal);
  const ended: Promise<unknown> = result.catch(() => {}).then(() => running.delete(ended));
  running.add(ended);
  return result;
}

/** Ends all senders, pulls and uploads, and waits for them. Until `afterwards` has ended, no new one runs. */
export async function endSession(afterwards?: () => Promise<void>): Promise<void> {
  endings++;
  session.abort();
  try {
    await Promise.all(running);
    await afterwards?.();
  } finally {
    if (--endings === 0) session = new AbortController();
  }
}

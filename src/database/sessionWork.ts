import { StoppableWork } from '@/foundation/stoppableWork';
import { db } from './db';

/** Runs a transaction of the phone's copy. */
export type Write = typeof db.writeTransaction;

export interface Session {
  /** For requests that only read. A change that was sent is awaited, like a push. */
  signal: AbortSignal;
  /** Rejects once the session has ended. */
  write: Write;
}

const running = new StoppableWork();

/**
 * For work that asks the office and then writes to the phone's copy. After a log-out that copy may be another
 * company's, so `work` writes only through the `write` that it is given. It must not wait for the user.
 */
export const duringSession = <Result>(work: (session: Session) => Promise<Result>): Promise<Result> =>
  running.run((signal) =>
    work({
      signal,
      write: (job) =>
        db.writeTransaction(async (tx) => {
          signal.throwIfAborted();
          return job(tx);
        }),
    }),
  );

/** To be called at a log-out, and awaited before the phone's copy is emptied. */
export const endSessionWork = (): Promise<void> => running.stop();

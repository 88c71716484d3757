/** Pieces of work that end together: each gets a signal, and `stop` waits until all of them have ended. */
export class StoppableWork {
  private readonly running = new Set<{ abort: AbortController; ended: Promise<unknown> }>();

  run<Result>(work: (signal: AbortSignal) => Promise<Result>): Promise<Result> {
    const abort = new AbortController();
    const result = work(abort.signal);
    const run = { abort, ended: result.catch(() => undefined) };
    this.running.add(run);
    return result.finally(() => this.running.delete(run));
  }

  async stop(): Promise<void> {
    for (const { abort } of this.running) abort.abort();
    await Promise.all([...this.running].map(({ ended }) => ended));
  }
}

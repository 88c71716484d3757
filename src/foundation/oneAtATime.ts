const running = new Map<string, Promise<unknown>>();

/** A second call with the same `what` while the first is running gets its result: nothing is sent twice. */
export function oneAtATime<Result>(what: string, work: () => Promise<Result>): Promise<Result> {
  const begun = running.get(what) ?? work().finally(() => running.delete(what));
  running.set(what, begun);
  return begun as Promise<Result>;
}

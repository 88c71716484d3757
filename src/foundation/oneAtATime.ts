const running = new Map<string, Promise<unknown>>();

/** Whoever asks for the same thing again while it is being done gets the same outcome: nothing is sent twice. */
export function oneAtATime<Result>(what: string, work: () => Promise<Result>): Promise<Result> {
  const begun = running.get(what) ?? work().finally(() => running.delete(what));
  running.set(what, begun);
  return begun as Promise<Result>;
}

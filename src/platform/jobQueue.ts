/**
 * A queue: gives a function that runs its jobs one after the other, in the order of the calls. A job that fails rejects
 * for its caller only, and the next one runs.
 */
export function jobQueue() {
  let last: Promise<unknown> = Promise.resolve();
  return <Result>(job: () => Promise<Result>): Promise<Result> => {
    const result = last.then(job);
    last = result.catch(() => {});
    return result;
  };
}

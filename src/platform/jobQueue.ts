/** Gives a function that runs its jobs one after the other, in the order of the calls. One that fails holds up none. */
export function jobQueue() {
  let last: Promise<unknown> = Promise.resolve();
  return <Result>(job: () => Promise<Result>): Promise<Result> => {
    const result = last.then(job);
    last = result.catch(() => {});
    return result;
  };
}

/** A signal that aborts when `hear` was not called for so long, or with `outer`: a time limit for long transfers. */
export function watchSilence(limitMs: number, outer?: AbortSignal) {
  const controller = new AbortController();
  let timer: ReturnType<typeof setTimeout> | undefined;
  const hear = () => {
    clearTimeout(timer);
    timer = setTimeout(() => controller.abort(new Error('No progress')), limitMs);
  };
  hear();
  return {
    signal: outer ? AbortSignal.any([controller.signal, outer]) : controller.signal,
    hear,
    end: () => clearTimeout(timer),
  };
}

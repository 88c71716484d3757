/**
 * A time limit for long transfers: the signal aborts with `outer`, or when `hear` was not called for `limitMs`.
 * `allow` gives the next sign of life another time.
 */
export function watchSilence(limitMs: number, outer?: AbortSignal) {
  const controller = new AbortController();
  let timer: ReturnType<typeof setTimeout> | undefined;
  let isOver = false;
  const allow = (ms: number) => {
    clearTimeout(timer);
    if (!isOver) timer = setTimeout(() => controller.abort(new Error('No progress')), ms);
  };
  const follow = () => controller.abort(outer?.reason);
  if (outer?.aborted) follow();
  outer?.addEventListener('abort', follow);
  allow(limitMs);
  return {
    signal: controller.signal,
    allow,
    hear: () => allow(limitMs),
    end() {
      isOver = true;
      clearTimeout(timer);
      outer?.removeEventListener('abort', follow);
    },
  };
}

export type SilenceWatch = ReturnType<typeof watchSilence>;

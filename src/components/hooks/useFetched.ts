import { useEffect, useRef, useState } from 'react';
import { useInternetStatus } from './useInternetStatus';

/** Calls `retry` when the connection returns while `hasFailed`. */
export function useRetryWhenOnline(hasFailed: boolean, retry: () => void): void {
  const { online } = useInternetStatus();
  const wasOnline = useRef(online);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new failure must not start another try
  useEffect(() => {
    if (online && !wasOnline.current && hasFailed) retry();
    wasOnline.current = online;
  }, [online]);
}

/**
 * Sends `request` for `key` and gives its answer. It is sent again when the key changes, by `retry`, and after a
 * failure when the connection returns; an earlier answer for the same key stays until then. `request` must be the same
 * function at every render.
 */
export function useFetched<Key, Answer>(request: (key: Key) => Promise<Answer>, key: Key) {
  const [tries, setTries] = useState(0);
  const [result, setResult] = useState<{ key: Key; tries: number; answer?: Answer; hasFailed?: true }>();
  useEffect(() => {
    let isNewest = true;
    request(key).then(
      (answer) => isNewest && setResult({ key, tries, answer }),
      () => isNewest && setResult((old) => ({ ...(old?.key === key && old), key, tries, hasFailed: true })),
    );
    return () => {
      isNewest = false;
    };
  }, [request, key, tries]);

  const own = result && result.key === key ? result : undefined;
  const isLoading = own?.tries !== tries;
  const hasFailed = !isLoading && Boolean(own?.hasFailed);
  const retry = () => setTries((count) => count + 1);
  useRetryWhenOnline(hasFailed, retry);
  return { answer: own?.answer, isLoading, hasFailed, retry };
}

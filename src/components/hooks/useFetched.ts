import { useEffect, useState } from 'react';
import { useInternetStatus } from './useInternetStatus';

/** Calls `retry` when the connection returns while `hasFailed`. */
export function useRetryWhenOnline(hasFailed: boolean, retry: () => void): void {
  const { online } = useInternetStatus();
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new failure must not start another try
  useEffect(() => {
    if (online && hasFailed) retry();
  }, [online]);
}

/**
 * What a request answers for `key`. It is sent again for another key and, after a failure, by `retry` or when
 * the connection returns. `request` must be the same function at every drawing.
 */
export function useFetched<Key, Answer>(request: (key: Key) => Promise<Answer>, key: Key) {
  const [tries, setTries] = useState(0);
  const [result, setResult] = useState<{ key: Key; tries: number; answer?: Answer; hasFailed?: true }>();
  useEffect(() => {
    let isNewest = true;
    request(key).then(
      (answer) => isNewest && setResult({ key, tries, answer }),
      () => isNewest && setResult({ key, tries, hasFailed: true }),
    );
    return () => {
      isNewest = false;
    };
  }, [request, key, tries]);

  const { answer, hasFailed = false } = result && result.key === key && result.tries === tries ? result : {};
  const retry = () => setTries((count) => count + 1);
  useRetryWhenOnline(hasFailed, retry);
  return { answer, hasFailed, retry };
}

import { useLayoutEffect, useRef } from 'react';

/**
 * The value of the last render, for a gesture or an animation that outlives the render in which it was set up.
 * For a function that only effects call, use `useEffectEvent`.
 */
export function useLatest<Value>(value: Value): { readonly current: Value } {
  const latest = useRef(value);
  useLayoutEffect(() => {
    latest.current = value;
  });
  return latest;
}

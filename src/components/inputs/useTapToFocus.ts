import { type RefObject, useEffect, useRef } from 'react';
import type { InputHandle } from './QavInput';

function focus(input: RefObject<InputHandle | null> | undefined) {
  try {
    input?.current?.focus();
  } catch (error) {
    console.warn('Focus operation failed:', error);
  }
}

/** Focuses the field shortly after a tap on the box around it, once for taps in quick succession. */
export function useTapToFocus(input: RefObject<InputHandle | null> | undefined): () => void {
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);
  return () => {
    clearTimeout(timer.current);
    timer.current = setTimeout(() => focus(input), 100);
  };
}

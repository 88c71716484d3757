import { useEffect, useSyncExternalStore } from 'react';

let count = 0;
const listeners = new Set<() => void>();

function add(step: number) {
  count += step;
  for (const listener of listeners) listener();
}

function subscribe(listener: () => void) {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

export const isSheetOpen = (): boolean => count > 0;

export const useIsSheetOpen = (): boolean => useSyncExternalStore(subscribe, isSheetOpen);

/** Holds the network modal back while `isOpen`, so that nothing typed into a sheet is lost to it. */
export function useCountAsOpenSheet(isOpen = true): void {
  useEffect(() => {
    if (!isOpen) return;
    add(1);
    return () => add(-1);
  }, [isOpen]);
}

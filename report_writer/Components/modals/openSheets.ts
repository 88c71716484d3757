import { useEffect, useSyncExternalStore } from 'react';
import { listeners } from '@/platform/listeners';

let count = 0;
const changes = listeners<[]>();

function add(step: number) {
  count += step;
  changes.tell();
}

const isSheetOpen = (): boolean => count > 0;

export const useIsSheetOpen = (): boolean => useSyncExternalStore(changes.add, isSheetOpen);

/**
 * Holds the network modal back while `isOpen`, so that nothing typed into a sheet is lost to it. Screens
 * without a header, such as the camera, call it too.
 */
export function useCountAsOpenSheet(isOpen = true): void {
  useEffect(() => {
    if (!isOpen) return;
    add(1);
    return () => add(-1);
  }, [isOpen]);
}

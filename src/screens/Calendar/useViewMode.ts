import { useEffect, useState } from 'react';
import { logError } from '@/foundation/logger';
import { getData, removeSetItem } from '@/foundation/storage/keyValueStorage';
import { MAP_OR_CAL_VIEW_TOGGLE } from '@/foundation/storage/storageKeys';

export type ViewMode = 'cal' | 'map';

/**
 * Timeline or map. Code that opens the calendar sets the key `MAP_OR_CAL_VIEW_TOGGLE` to go back to the timeline; it
 * is removed once it has been read.
 */
export function useViewMode(isShown: boolean) {
  const [mode, setMode] = useState<ViewMode>('cal');
  useEffect(() => {
    if (!isShown) return;
    const takeWish = async () => {
      if ((await getData(MAP_OR_CAL_VIEW_TOGGLE)) === 'cal') setMode('cal');
      await removeSetItem(MAP_OR_CAL_VIEW_TOGGLE);
    };
    takeWish().catch((error) => logError(`useViewMode: ${error}`));
  }, [isShown]);
  return [mode, setMode] as const;
}

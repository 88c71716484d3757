import { createContext, use, useEffect, useId } from 'react';
import { pageInput } from '@/navigation/leaving/pageInput';

/** A sheet gives its content an empty set. It fills while closing the sheet would lose input. */
export const SheetInput = createContext(pageInput);

/** For what a sheet or the page of an edit shows: `isChanged` while it holds input that is written nowhere else. */
export function useSheetInput(isChanged: boolean): void {
  const held = use(SheetInput);
  const id = useId();
  useEffect(() => {
    if (!isChanged) return;
    held.add(id);
    return () => void held.delete(id);
  }, [held, id, isChanged]);
}

import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useEffect, useRef } from 'react';
import { device } from '@/platform/device';

/** Saves when the screen is covered or closed, when the app goes to the background, and before a reload. */
export function useSaveOnLeaving(save: () => unknown): void {
  const newest = useRef(save);
  useEffect(() => {
    newest.current = save;
  });
  useEffect(() => device.onActive((isActive) => isActive || newest.current()), []);
  useEffect(
    () =>
      device.onUnload(() => {
        newest.current();
        // False lets the page go. The handler of `heldReports`, which runs after this one, holds it while this save
        // is being written.
        return false;
      }),
    [],
  );
  useFocusEffect(useCallback(() => () => void newest.current(), []));
}
